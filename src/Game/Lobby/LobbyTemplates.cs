/*
 * Builds the lobby scene in code and registers it with the lobby's popups. Register hands over the
 * factories, and _Scene then creates one PVPLobbyMgr and passes it, or its contents, to the
 * section and menu builders, which fill in its links. _Menus places the five panels and lists them
 * for the manager. The order in _Scene matters, since later parts need objects made by earlier
 * ones.
 */
using Climbrace.Game.App;
using Climbrace.Game.Economy;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Social;
using static Climbrace.Game.Lobby.PVPLobbyMgr;

namespace Climbrace.Game.Lobby;

/// <summary>The lobby scene and its own popups. Each menu is built by its own folder.</summary>
public static partial class LobbyTemplates
{
    public static void Register()
    {
        // These three calls pass the methods themselves, so registering does not yet build the
        // scene or the popups.
        Scenes.Add("BattleLobby", _Scene);
        Templates.Add(LobbyNoticePopup.cPath, _NoticePopup);
        Templates.Add(OptionManager.cPath, OptionTemplates.Popup);
        MatchMenuTemplates.Register();
        CharacterMenuTemplates.Register();
    }

    private static INode[] _Scene()
    {
        // The contents must exist before the builders below run, because _BottomSection and _Menus
        // receive them directly.
        var lobby = new PVPLobbyMgr { vContents = new() };
        var camera = new SceneObject("Camera") { Tag = Camera.MainTag }.At(0, 0, -1)
            .With(new Camera { IsOrthographic = true });
        camera.With(new LobbyCamera { vCamera = camera });

        // Created early because the lobby buttons need it, but attached to the root object only
        // further down, once that exists.
        var flowButtons = new ButtonAlarmExecutor();
        var topSection = _TopSection(lobby);
        var bottomSection = _BottomSection(lobby.vContents);
        lobby.toggleSection = [topSection, bottomSection];

        var matchMenu = MatchMenuTemplates.Menu(lobby, _LobbyButtons(lobby, flowButtons));
        // There is one character selection for two menus: it is made from the match menu, given to
        // the league menu, and placed on the canvas beside the menus instead of inside one. It
        // therefore does not slide with either of them.
        var characterSelection = MatchMenuTemplates.CharacterSelection(matchMenu);

        var canvas = Ui.Canvas(Theme.MainCanvas,
            lobby.vBGPos = Ui.Background("Panorama", "LobbyStage/panorama").With(new SlideObject()),
            _Menus(lobby.vContents,
                ShopTemplates.Menu(),
                LeagueTemplates.Menu(characterSelection),
                matchMenu,
                CharacterMenuTemplates.Menu(),
                AccessoryMenuTemplates.Menu()),
            characterSelection,
            Ui.Group(Theme.PopupLayer, bottomSection, topSection, BoxTemplates.Opening()).Stretch(),
            lobby.vQuestNotice = QuestTemplates.Notice(),
            PresentationTemplates.SystemNotice(),
            NetworkTemplates.NetworkStatus(),
            lobby.vLoadingClickLockObj = Ui.TouchArea("LoadingClickLock", width: 0, height: 0).Stretch().Object);
        canvas.Camera = camera;
        lobby.setCanvasMatchMod = canvas.With(new SetCanvasMatchMod());

        var root = new SceneObject("PVPLobbyMgr");
        root.With(flowButtons);
        lobby.vSoundBGMRelay = root.With(new SoundRelayInspector
        {
            vType = SoundRelayInspector.SOUND_PLAY_TYPE.BGM,
            vAssetInfo = new("BGM_LOBBY", "Sounds0"),
        });

        // Objects are created in this order. The manager is last, because it initialises the widgets.
        var atlases = new SceneObject("UIAtlasLoader").With(new UIAtlasLoader());
        return [.. AppTemplates.Managers(), LobbyNetTemplates.SocketNetwork(), atlases, camera, canvas, root.With(lobby)];
    }

    /// <summary>Lays the menus out side by side. Only the match menu is active.</summary>
    private static SceneObject _Menus(LobbyManagerContents pContents, params LobbyMenuPanel[] pMenus)
    {
        foreach (var menu in pMenus)
        {
            // A menu's distance from the centre is its enum value minus that of MainLobby, times
            // the screen width. The match menu is at 0, and its neighbours are one screen to
            // either side.
            menu.Stretch().At(LobbyMenuPanel.GetOffset(menu.GetMenuType(), ELobbyMenuType.MainLobby), 0);
            // No menu has been moved yet, so each still has MainLobby as its target, and only the
            // match menu finds itself selected.
            menu.Object.Active = menu.aIsTarget;
            pContents.vMenuPanel.Add(menu.Object);
        }
        return Ui.Group("Menus", pMenus).Stretch();
    }

    private static LobbyNoticePopup _NoticePopup()
    {
        var popup = new LobbyNoticePopup();
        popup.vTitle = Ui.Text("Title", size: Theme.Heading).ShrinkToFit();
        // The width matches the scroll view's 480. The height of 0 is left to the column, whose
        // ControlsHeight is set below.
        popup.vMessage = Ui.Text("Message", align: Alignment.UpperLeft).OnLightSurface().Sized(480, 0);
        var lines = Ui.Column("Lines", spacing: 0, popup.vMessage);
        lines.ControlsHeight = true;
        return Ui.Popup("Popup_LobbyNotice", popup, popup.vTitle, height: 900,
            Ui.Image("Letter", "Common/card-cream", width: 550, height: 660,
                    Ui.ScrollView("View", width: 480, height: 440, lines).At(0, 10),
                    Ui.Image("Icon", "Common/icon-mail").Scaled(1.1f).Rotated(6).At(0, 266),
                    Ui.Bird().Scaled(.8f).At(190, -258))
                .At(0, 30),
            Ui.MainButton("Ok", "TempPanel_Ok", popup.OnClickDestroy).At(0, -380));
    }
}
