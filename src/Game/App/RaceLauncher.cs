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

    protected override void OnStart() => SetPlayer(LaunchOptions.main);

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

    public void StartRace() => GameManager.main.RestartLoading();
}
