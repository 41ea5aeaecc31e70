/*
 * Shows the server's notice and, when closed, lets the lobby's popup chain go on. The text and the
 * must-show flag are shared state outside any instance, so the text has to be set before a popup
 * is created, which reads it once.
 */
namespace Climbrace.Game.Lobby;

/// <summary>The server's notice, which the lobby requests once after each loading.</summary>
public sealed class LobbyNoticePopup : PopUpManagerObject
{
    private sealed class State
    {
        public bool vMustShow = true;
        public string vText = "";
    }

    public const string cPath = "Prefabs0/Popup/Popup_LobbyNotice";

    public Text vTitle = null!;
    public Text vMessage = null!;

    private static readonly Global<State> sState = new(() => new());

    public static bool sMustShow { get => sState.Value.vMustShow; set => sState.Value.vMustShow = value; }

    /// <summary>The first line is the title.</summary>
    public static string sNoticeText { get => sState.Value.vText; set => sState.Value.vText = value; }

    protected override void OnCreate()
    {
        this.CheckLinks([vTitle, vMessage]);
        string text = sNoticeText.ReplaceLineEndings("\n");
        // For "News\nHello" the title is "News" and the message keeps its leading line break.
        // Without a break the whole text is the title and the message is empty.
        int titleEnd = text.Contains('\n') ? text.IndexOf('\n') : text.Length;
        vTitle.Write(text.AsSpan(0, titleEnd));
        vMessage.Write(text.AsSpan(titleEnd));
    }

    public override void OnClickDestroy()
    {
        // A second tap while the popup is closing would otherwise resume the chain and post its
        // next step twice.
        if (Object.IsPendingDestroy)
            return;
        LobbyPopupFlowAlarm.Resume(LobbyPopupFlowAlarm.E_FLOW_TYPE.E_WAIT_PVP_RESULT);
        base.OnClickDestroy();
    }
}
