namespace Climbrace.Game.LobbyNet;

public static class LobbyNetTemplates
{
    public static void Register()
    {
        Scenes.Add("Matching", MatchingTemplates.Scene);
        Scenes.Add("MatchReadyTip", ReadyTipTemplates.Scene);
        Templates.Add(WaitResultPopup.cPath, _WaitResultPopup);
    }

    /// <summary>The lobby-server client. It outlives the lobby scene; later copies destroy themselves.</summary>
    public static GameSocketNetwork SocketNetwork()
    {
        var holder = new SceneObject("GameSocketNetwork");
        holder.Add(new SocketIOComponent());
        return holder.Add(new GameSocketNetwork());
    }

    private static WaitResultPopup _WaitResultPopup()
    {
        var popup = new WaitResultPopup();
        return Ui.Popup("Popup_WaitResult", popup, Ui.Title("Comm_PopUp_Title"), height: 545,
            Ui.Panel("Panel", width: 530, height: 330,
                    Ui.Image("Hourglass", "Common/icon-hourglass").Scaled(1.5f).At(0, 80)
                        .Animated(UiMovement.Swing(20).Every(1.5f)),
                    Ui.Label("Message", "Ui_Result_Wait", Theme.Body).Boxed(490, 2).At(0, -30),
                    popup.vRemainTime = Ui.Text("RemainTime", size: 44).Tinted(Theme.Gold).At(0, -116))
                .At(0, 30),
            Ui.Image("Dots", "Common/spinner-dots").At(0, -202).Animated(UiMovement.Pulse()));
    }
}
