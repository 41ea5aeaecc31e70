/*
 * Writes a height between a localized prefix and postfix, as in "500m" for 500; Localize receives
 * a function instead of a finished string, so both lookups happen inside it. Only heightText is
 * written here.
 */
namespace Climbrace.Game.Social;

/// <summary>A row that names the reward for passing a height.</summary>
public sealed class LobbyRankRewardPanel : Component
{
    public const string cPath = "Prefabs0/Ranking/LobbyRankRewardPanel";

    public Image gradeIconImage = null!;
    public Text heightText = null!;
    public Text goldText = null!;

    protected override void OnCreate() => this.CheckLinks([gradeIconImage, heightText, goldText]);

    /// <param name="pHeight">In metres.</param>
    public void UpdateHeightText(int pHeight) => heightText.Localize(() =>
        LocalizingTable.get.GetLocalizingText("UI_OverHeightPrefix") + $"{pHeight}m"
        + LocalizingTable.get.GetLocalizingText("UI_OverHeightPostfix"));
}
