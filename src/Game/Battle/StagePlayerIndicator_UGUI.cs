using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>Points to the opponent while he is above or below the picture.</summary>
public sealed class StagePlayerIndicator_UGUI : Component
{
    public bool aIsShowIndicator { get; set; }

    public void ShowIndicator(bool pIsShow)
    {
        aIsShowIndicator = pIsShow;
        Object.Active = pIsShow;
    }

    /// <summary>Called every frame with the way out of the picture, up +, and with the lead in meters.</summary>
    public void UpdateDistance(float pIndicatorDistance, int pRecordDistance)
    {
    }
}
