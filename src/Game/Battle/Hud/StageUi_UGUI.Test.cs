using System.Text;
using Climbrace.Game.App;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

// The testers' controls. They can select unowned characters, so players never see them.
public sealed partial class StageUi_UGUI
{
    /// <summary>Shown only while a tester has switched them on.</summary>
    public SceneObject[] vTestObjects = [];

    // The selection marks on the waiting panel, and the character number of each.
    public SceneObject[] vPlayerCharacterSelectionObjects = [];
    public int[] vPlayerCharacterSelectionNos = [1001, 2001];

    /// <summary>The names of the buffs, indexed by <see cref="VuzaBuffType"/>.</summary>
    public string[] vBuffNames = ["Spring", "Shoes", "JumpBoost", "ComboBoost", "Barrier"];

    private readonly StringBuilder mStringBuilder = new();
    private bool mIsPlayerCharacterChanged;

    public void ToggleTestObjects() => _ShowTestObjects(!GameManager.main.vIsTestShowTestObjects);

    private void _ShowTestObjects(bool pIsShow)
    {
        bool isShown = GameManager.main.vIsTestShowTestObjects = pIsShow && GameConfig.get.aIsTestCheatMenu;
        foreach (var item in vTestObjects)
            item.Active = isShown;
    }

    /// <summary>Joins a room, or only closes the panel if that has already happened.</summary>
    public void StartGame()
    {
        if (vStage.aVuzaRoom is null)
            vStage.Run(vStage.StartPlay());
        else
            ClosePopUp();
    }

    public void RestartGame() => GameManager.main.RetryGame();

    public void ResetRecord() => GameManager.main.ResetPlay();

    public void StartTimeAttackMode() => _StartMode(GameMode.TimeAttack);

    public void StartNoLimitMode() => _StartMode(GameMode.NoLimit);

    private void _StartMode(GameMode pGameMode)
    {
        if (GameManager.main.aGameMode == pGameMode && !mIsPlayerCharacterChanged)
        {
            ClosePopUp();
            return;
        }
        GameManager.main.SetGameMode(pGameMode);
        GameManager.main.RetryGame();
    }

    public void SelectCharacter_1() => SelectCharacter(vPlayerCharacterSelectionNos[0]);

    public void SelectCharacter_2() => SelectCharacter(vPlayerCharacterSelectionNos[1]);

    public void SelectCharacter(int pCharacterNo)
    {
        for (int i = 0; i < vPlayerCharacterSelectionObjects.Length; i++)
            vPlayerCharacterSelectionObjects[i].Active = vPlayerCharacterSelectionNos[i] == pCharacterNo;

        var userData = GameManager.main.vUserData;
        if (userData.aPlayerCharacter.aCharNumber == pCharacterNo)
            return;
        mIsPlayerCharacterChanged = true;
        userData.SetPlayerCharacter(
            userData.GetUnlockedCharacter(pCharacterNo) ?? VuzaCharacter.NewIntance(pCharacterNo));
        GameManager.main.SavePlay();
    }

    /// <summary>Returns one line per buff with its remaining seconds. The buffer is reused by the next call.</summary>
    public StringBuilder UpdateBuffState(List<VuzaBuff> pBuffs)
    {
        mStringBuilder.Clear();
        foreach (var buff in pBuffs)
            mStringBuilder.Append($"{vBuffNames[(int)buff.aType]} {buff.aDurationTime * .001f:0.0}\n");
        return mStringBuilder;
    }
}
