using System.Text.Json.Nodes;
using Climbrace.Backend.Accounts;
using Climbrace.Game.App;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Services;
using Climbrace.Rules.Protocol;

namespace Climbrace.Kit;

// Logs a client in without the loading scene, and talks to the game server as its screens do.
public sealed partial class TestClient
{
    /// <summary>Blank scenes that take the place of the loading scene and the lobby.</summary>
    public const string BlankLoadingScene = "BlankLoading", BlankLobbyScene = "BlankLobby";

    static TestClient()
    {
        Scenes.Add(BlankLoadingScene, BuildBlankScene);
        Scenes.Add(BlankLobbyScene, BuildBlankScene);
    }

    public GameManager Manager
    {
        get
        {
            using var scope = Enter();
            return GameManager.main;
        }
    }

    public GameUserData User => Manager.vUserData;

    /// <summary>The member id. Before a login it is that of the device's guest, whose account is then created.</summary>
    public string Id => Manager?.vDuduPlus.aDuduLoginInfo?.aMemberId ?? (_guestId ??= CreateGuestAccount());

    /// <summary>Creates the managers and loads a blank scene that can show popups and the busy circle.</summary>
    public void StartBlank(string scene = BlankLobbyScene)
    {
        using var scope = Enter();
        Scenes.Place(AppTemplates.Managers());
        Manager.vLoadingSceneName = BlankLoadingScene;
        Manager.vBattleLobbySceneName = BlankLobbyScene;
        Scenes.Load(scene);
        World.RunUntil(() => Scenes.ActiveName == scene);
    }

    /// <summary>Does what precedes the game's login: "alive" and the guest's member login.</summary>
    public GameDuduPlus.DuduLoginInfo SignIn()
    {
        using var scope = Enter();
        Ask((network, callback) => network.Request_Check_Alive(callback));

        var guest = Manager.GetPlatformProtocol(GamePlatformProtocol.PLATFORM_TYPE.GUEST)!;
        using var request = Http.Post(
            ServerAddress.cDefault + "sdk/login", new() { { "udid", Device.Id }, { "provider", guest.aProvider } });
        World.RunUntil(() => request.IsDone);

        var info = new GameDuduPlus.DuduLoginInfo();
        info.Init(guest, Json.ParseObject(request.Text)!.GetObject("value").GetObject("member"));
        return Manager.vDuduPlus.aDuduLoginInfo = info;
    }

    /// <summary>Logs in as the device's guest. A client without managers starts in the blank lobby.</summary>
    public TestClient LogIn()
    {
        using var scope = Enter();
        if (GameManager.main is null)
            StartBlank();
        GameManager.main!.Login(SignIn(), pIsRelogin: false);
        Settle();
        Assert.True(Manager.aIsAuthenticated);
        return this;
    }

    /// <summary>Sends one request and steps the world until its callback has run.</summary>
    public (ERRCODE Error, JsonObject Reply) Ask(Action<GameHttpNetwork, GameNetworkProtocol.OnResponseDelegate> send)
    {
        using var scope = Enter();
        (ERRCODE, JsonObject)? answer = null;
        send(Manager.vHttpNetwork, (error, reply) => answer = (error, reply));
        Settle();
        return answer ?? throw new InvalidOperationException("the request ended without a callback");
    }

    /// <summary>Steps the world until no request is left, confirming every retry box on the way.</summary>
    public void Settle()
    {
        using var scope = Enter();
        string retryText = LocalizingTable.get.GetLocalizingText("Popup_Network_Error_Retry_Status");
        for (int tries = 0; tries < 100; tries++)
        {
            World.RunUntil(() => !Manager.vHttpNetwork.aIsBusy);
            World.Step(); // routines that waited for the reply continue
            if (Scenes.FindOfType<CommonPopup>() is { } box && box.vMessageLabel.Value.SequenceEqual(retryText))
                box.OnClickedOk();
            if (!Manager.vHttpNetwork.aIsBusy)
                return;
        }
        throw new TimeoutException("a request fails again and again");
    }

    /// <summary>Reads this player's account on the backend.</summary>
    public T ReadAccount<T>(Func<Account, T> read)
    {
        string id = Id;
        using var scope = World.EnterBackend();
        return read(World.Servers.Services.Accounts.Find(id)!);
    }

    /// <summary>Changes this player's account on the backend. The client learns of it with its next refresh.</summary>
    public void ChangeAccount(Action<Account> change)
    {
        string id = Id;
        using var scope = World.EnterBackend();
        World.Servers.Services.Accounts.Update(id, change);
    }

    private static INode[] BuildBlankScene() =>
        [Ui.Canvas(Theme.MainCanvas, Ui.Group(Theme.PopupLayer, NetworkTemplates.NetworkStatus()).Stretch())];
}
