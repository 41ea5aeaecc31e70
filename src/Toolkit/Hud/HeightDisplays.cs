/*
 * Binds a height label to one player and gives an opponent's arrow its distance format. Init
 * stores the player and shows the object but writes no height, so the text changes only with
 * UpdateHeight.
 */
using Climbrace.Game.Battle;
using Climbrace.Rules.Sim;

namespace Climbrace.Toolkit;

/// <summary>Shows a player's best height.</summary>
public sealed class StagePlayerHeightSlider : Component
{
    public Text vHeightLabel = null!;

    public VuzaPlayer? aVuzaPlayer { get; private set; }
    public bool aIsShowHeightSlider => Object.Active;

    protected override void OnCreate() => this.CheckLinks([vHeightLabel]);

    public void Init(VuzaPlayer pVuzaPlayer)
    {
        aVuzaPlayer = pVuzaPlayer;
        ShowHeightSlider(true);
    }

    public void ShowHeightSlider(bool pIsShow) => Object.Active = pIsShow;

    /// <summary>
    /// Needs a player from Init, or it throws. The sign is dropped and the number grouped by the
    /// current culture, so -1234 reads "1,234m" in English.
    /// </summary>
    public void UpdateHeight() =>
        vHeightLabel.Write($"{Math.Abs(GameConfig.get.GetRecordHeight(aVuzaPlayer!.aMaxJumpHeight)):N0}m");
}

/// <summary>The game's arrow to an opponent, with thousands separators in its distance.</summary>
public sealed class StagePlayerIndicator : StagePlayerIndicator_UGUI
{
    protected override void WriteDistance(Text pLabel, int pMeters) => pLabel.Write($"{pMeters:N0}m");
}
