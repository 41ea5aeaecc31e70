using Climbrace.Game.App;
using Climbrace.Game.LobbyNet;
using Climbrace.Rules.Sim;

namespace Climbrace.Kit;

/// <summary>Prepares a client without a backend for races whose servers the test plays itself.</summary>
public static class OfflineClient
{
    /// <summary>Takes the place of the matching scene, which would settle the result on the game server.</summary>
    public const string ResultScene = "BlankResult";

    static OfflineClient() => Scenes.Add(ResultScene, () => []);

    /// <summary>Creates the managers and a trained player "ann", who has been matched with "bob" in that room.</summary>
    public static LobbyWire Start(TestHost host, string room)
    {
        RaceCheck.Install();
        Scenes.Place(AppTemplates.Managers());
        var manager = GameManager.main;
        manager.vBattleMatchingSceneName = ResultScene;
        manager.SetAccountGuid("ann");
        manager.vUserData.SetDisplayName("ann");
        manager.vUserData.SetTutorialWinCount(GameConfig.get.aConfigTutorialWinCount);
        manager.vUserData.SetPlayerCharacter(VuzaCharacter.NewIntance(1001));
        manager.vUserData.SetStageVuzaMap(VuzaMapSpecTable.get.aSpecs[0]);

        var wire = new LobbyWire();
        SocketIOComponent.aTransport = wire;
        Scenes.Place(LobbyNetTemplates.SocketNetwork());
        while (wire.Count("connectlumoid") == 0)
        {
            host.Step();
            wire.Step();
        }
        wire.Inject("matchinfo", $$$"""{"stageserver":"127.0.0.1:1","roomid":"{{{room}}}","other":{"lumoid":"bob"}}""");
        return wire;
    }
}
