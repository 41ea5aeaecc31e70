using Climbrace.Game.LobbyNet;
using Climbrace.Game.Tutorial;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.App;

/// <summary>Starts races from the first scene and shows there how the last one ended, until the lobby does both.</summary>
public sealed class RaceLauncher : Component
{
    private const int cCharacterNo = 1001;
    private const int cTopLevel = 2;

    public Button vPlayButton = null!;
    public Text vResultText = null!;

    protected override void OnCreate() => this.CheckLinks([vPlayButton, vResultText]);

    protected override void OnStart()
    {
        var launch = LaunchOptions.main;
        var manager = GameManager.main;
        Scenes.FindOfType<AsyncLoadingTip>()?.UnloadLoadingTip(null);
        if (Scenes.ActiveName == "Title")
        {
            SetPlayer(launch);
            if (launch.aIsAutoplay || launch.aRoomId is not null)
                StartRace();
        }
        if (Scenes.ActiveName != manager.vBattleMatchingSceneName || manager.aGamePhase != GamePhase.EndGame)
            return;

        if (manager.aGameMode == GameMode.Tutorial)
            _ShowTrainingResult();
        else
            _ShowResult();
        if (launch.aIsOneRace)
            Device.Quit();
    }

    public static void SetPlayer(LaunchOptions pLaunch)
    {
        var manager = GameManager.main;
        manager.SetAccountGuid(pLaunch.aAccount ?? Device.Id);
        manager.vUserData.SetDisplayName(pLaunch.aAccount ?? "");
        manager.vUserData.SetTutorialWinCount(GameConfig.get.aConfigTutorialWinCount);
        manager.vUserData.SetPlayerCharacter(VuzaCharacter.NewIntance(cCharacterNo));
        manager.vUserData.SetStageVuzaMap(
            VuzaMapSpecTable.get.FindSpec(pLaunch.aMapNo) ?? throw new InvalidDataException($"there is no map {pLaunch.aMapNo}"));
    }

    /// <summary>Takes the character who wears the costume. The special ones are worn by those who have been trained in everything.</summary>
    public static void ChooseCharacter(VuzaUpgradeCostumeSpec pCostume)
    {
        foreach (var spec in VuzaCharacterSpecTable.get.aSpecs)
        {
            bool isSpecial = spec.aSpecialCostumeSpec?.aSpecNo == pCostume.aSpecNo;
            if (!isSpecial && spec.aBaseCostumeSpec?.aSpecNo != pCostume.aSpecNo)
                continue;
            var character = VuzaCharacter.NewIntance(spec);
            int level = isSpecial ? cTopLevel : 0;
            character.Bind(level, level, level, level, level, 0, 0, 0);
            GameManager.main.vUserData.SetPlayerCharacter(character);
        }
    }

    /// <summary>Joins the match that the client was started for, once; after that it races bots.</summary>
    public void StartRace()
    {
        vPlayButton.Enabled = false;
        if (!GameManager.main.vUserData.IsClearTutorial())
        {
            _EnterStage();
            return;
        }
        var lobby = GameSocketNetwork.main!;
        lobby.aOnMatchInfoDelegate = _EnterStage;
        if (GameManager.main.aGamePhase == GamePhase.None && LaunchOptions.main.aRoomId is { } room)
            lobby.Request_Room(room);
        else
            lobby.Request_Match(GameManager.main.vUserData.aStageVuzaMapSpec.aSpecNo);
    }

    private static void _EnterStage()
    {
        GameManager.main.SetGamePhase(GamePhase.NewGame);
        GameManager.main.LoadStage();
    }

    private void _ShowTrainingResult()
    {
        var (user, result) = (GameManager.main.vUserData, TutorialResult.Load());
        vResultText.Write($"{user.aDisplayName}  {result.aOwnHeight}m\n{result.aOpponentName}  {result.aOpponentHeight}m");
    }

    private void _ShowResult()
    {
        if (MatchResult.Read(GameSocketNetwork.main!.vResultInfo) is not { } result)
            return;
        vResultText.Write($"{LocalizingTable.get.GetLocalizingText(result.aVerdictKey)}\n{result.aOwn.aHeight}m : {result.aOther.aHeight}m");
        Logger.Log($"result: {result.aWinner.aAccountGuid}  {result.aWinner.aHeight}m, {result.aLoser.aAccountGuid}  {result.aLoser.aHeight}m");
    }
}
