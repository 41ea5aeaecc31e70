/*
 * Fills one player's row from an identity and a height text, choosing its colours by whether the
 * player is the local one.
 */
namespace Climbrace.Game.Matching;

/// <summary>One player's row under the verdict, with the height reached.</summary>
public sealed class GameEndPlayerInfo : Component
{
    private static readonly Color aMyBGColor = Color.Parse("#70cce6").Fade(.4f);
    private static readonly Color aOtherBGColor = Color.Parse("#000000").Fade(.4f);
    private static readonly Color aMyLineColor = Color.Parse("#15f7ff");
    private static readonly Color aOtherLineColor = Color.Parse("#ff1515");

    public Image vBG = null!;
    public DownloadProfileImage vPortrait = null!;
    public Image vPortraitLine = null!;
    public Image vFlag = null!;
    public Text vName = null!;
    public Text vHeight = null!;

    protected override void OnCreate() => this.CheckLinks([vBG, vPortrait, vPortraitLine, vFlag, vName, vHeight]);

    /// <summary>
    /// The height is written as given, so the caller formats it. Both outcomes of each choice set a
    /// colour, so calling this again for another player leaves no colour from the one before.
    /// </summary>
    public void Init(PlayerIdentity pPlayer, string pHeight)
    {
        pPlayer.Show(vName, vFlag, vPortrait);
        vHeight.Tinted(pPlayer.aIsMine ? Theme.Gold : Theme.White).Write(pHeight);
        vBG.Color = pPlayer.aIsMine ? aMyBGColor : aOtherBGColor;
        vPortraitLine.Color = pPlayer.aIsMine ? aMyLineColor : aOtherLineColor;
    }
}
