/*
 * Shows one player on a card and switches it between a connecting and a ready look. SetUserInfo
 * ends by resetting the card to connecting, so it has to run before any UpdateReadyStatus whose
 * result should last.
 */
namespace Climbrace.Game.Matching;

/// <summary>One player's card in the tip before a match. It is faded until that player is ready.</summary>
public sealed class MatchReadyUserInfo : Component
{
    private const float cConnectingAlpha = .4f;

    private static readonly Color cMyNameColor = Color.Parse("#90e1ff");
    private static readonly Color cConnectingColor = Color.Parse("#e1d8c7");
    private static readonly Color cReadyColor = Color.Parse("#1e81ee");

    public CanvasGroup vCanvasGroup = null!;
    public Text vPlayerName = null!;
    public DownloadProfileImage vPortrait = null!;
    public Image vPortraitFrame = null!;
    public Image vFlag = null!;

    /// <summary>The local player's frame, then the opponent's.</summary>
    public Sprite?[] vFrameSprites = [];

    public Text vReadyText = null!;
    public SceneObject vReadyImage = null!;

    protected override void OnCreate() =>
        this.CheckLinks([vCanvasGroup, vPlayerName, vPortrait, vPortraitFrame, vFlag, vReadyText, vReadyImage]);

    public void SetUserInfo(PlayerIdentity pPlayer)
    {
        pPlayer.Show(vPlayerName, vFlag, vPortrait);
        vPlayerName.Color = pPlayer.aIsMine ? cMyNameColor : Color.White;
        // Both sprites must be set by now, as ReadyTipTemplates does; the empty default array has
        // no index 0.
        vPortraitFrame.Sprite = vFrameSprites[pPlayer.aIsMine ? 0 : 1];
        UpdateReadyStatus(false);
    }

    public void UpdateReadyStatus(bool pIsReady)
    {
        // The ready text lies on the cream image that is switched on below, so it is styled for a
        // light surface only in that state.
        vReadyText.Localize(pIsReady ? "Matching_Ready" : "Matching_Connecting").OnLightSurface(pIsReady);
        vReadyText.Color = pIsReady ? cReadyColor : cConnectingColor;
        vReadyImage.Active = pIsReady;
        vCanvasGroup.Alpha = pIsReady ? 1 : cConnectingAlpha;
    }
}
