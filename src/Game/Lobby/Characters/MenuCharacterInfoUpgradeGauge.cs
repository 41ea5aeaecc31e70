namespace Climbrace.Game.Lobby;

/// <summary>Shows a character's total number of upgrades in ten steps.</summary>
public sealed class MenuCharacterInfoUpgradeGauge
{
    public const int cSteps = VuzaUpgradePriceGoldSpec.cMaxUpgradeCount;

    public SceneObject vTrack = null!;
    public Image vImageGauge = null!;
    public Text vFactor = null!;

    /// <summary>Replaces the gauge once the character is fully upgraded.</summary>
    public SceneObject vMax = null!;

    public void SetAllFactor(int pAllFactor)
    {
        bool isMax = pAllFactor >= cSteps;
        vImageGauge.FillAmount = (float)pAllFactor / cSteps;
        vMax.Active = isMax;
        vTrack.Active = !isMax;
        vFactor.Object.Active = !isMax;
        vFactor.Write($"<color=#FFC000FF>{pAllFactor}</color><color=#FFFFFFFF>/{cSteps}</color>");
    }
}
