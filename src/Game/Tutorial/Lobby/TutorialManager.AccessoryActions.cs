using Climbrace.Game.App;
using Climbrace.Game.Economy;
using Climbrace.Game.Lobby;
using static Climbrace.Game.Lobby.LobbyMenuAccGachaCraft;
using static Climbrace.Rules.Data.VuzaAccSpec;

namespace Climbrace.Game.Tutorial;

// The step actions after the first fully upgraded character: the free draw, equipping and crafting.
// Their routines run on the open tutorial, so that they end with it.
public sealed partial class TutorialManager
{
    // Times in seconds.
    private const double cTabDelay = .2;
    private const double cFilterDelay = .5;
    private const double cEquipTime = 1;
    private const double cCraftTime = 4;

    // The phase of the equip tutorial that selects the left ring slot. A later one selects the right slot.
    private const int cLeftRingPhase = 1;

    private bool mIsFreeGachaClick;

    private IEnumerator _OpenDrawTab()
    {
        PVPLobbyMgr.sMain?.ShowLobbyAccessory(Tab.Gacha);
        yield return new Wait(cTabDelay);
        TutorialTargets.FreeDraw()?.SettingTutorialMode(true);
        _PlayNextPhase();
    }

    private static void _OfferFreeDraw()
    {
        var button = TutorialTargets.FreeDraw();
        button?.OnClickTutorialGacha();
        button?.SettingTutorialMode(false);
    }

    private void _ConfirmFreeDraw(CostPopup pPopup)
    {
        if (mIsFreeGachaClick)
        {
            Logger.LogError("Duplicate click!");
            return;
        }

        _SelectMaxLevelCharacter();
        int number = aUserData.aPlayerCharacter.aCharNumber;
        Logger.Log($"select char id : {number}");
        pPopup.OnClickCancel();
        mIsFreeGachaClick = true;
        _Report(() => _ContinueWith("EquipAcc"), number);
    }

    /// <summary>Any fully upgraded character starts these tutorials, but their steps use the selected one.</summary>
    private static void _SelectMaxLevelCharacter()
    {
        if (aUserData.aPlayerCharacter.aIsMaxLv)
            return;
        Logger.Log("not max lv");
        if (aUserData.aPlayerCharacterList.Find(static record => record.vVuzaCharacter!.aIsMaxLv) is { } upgraded)
            aUserData.SetPlayerCharacter(upgraded.vVuzaCharacter!);
    }

    private IEnumerator _SelectRingSlot()
    {
        var slot = aActiveTutorial?.aNowIdx == cLeftRingPhase ? Parts.Ring : Parts.Ring_Right;
        if (TutorialTargets.Slot(slot) is { } button)
            Scenes.FindOfType<AccCraftContentPanel>()?.OnClickAccParts(button);
        // The ring that was equipped first is listed first.
        yield return _SelectAccessory(Parts.Ring, pListIdx: slot == Parts.Ring ? 0 : 1);
        _PlayNextPhase();
    }

    private static IEnumerator _SelectAccessory(Parts pParts, int pListIdx)
    {
        _ListAccessories(pParts);
        yield return new Wait(cFilterDelay);
        if (Scenes.FindOfType<AccScrollViewPanel>() is { } grid)
            yield return grid.AutoEquipItemSelect(pListIdx);
    }

    /// <summary>Opens the craft tab with the accessories that the selected character can wear in a slot.</summary>
    private static void _ListAccessories(Parts pParts)
    {
        PVPLobbyMgr.sMain?.ShowLobbyAccessory(Tab.Craft);
        Scenes.FindOfType<AccCraftContentPanel>()?.OnFilterChanged(
            aUserData.aPlayerCharacter.aVuzaCharacterSpec.aCharacterType, (int)pParts, Grade.Num, pEffect: 0,
            VuzaAccOptionCondition.ConditionType.Num);
    }

    private IEnumerator _EquipLastRing()
    {
        Scenes.FindOfType<AccScrollViewPanel>()?.OnClickEquip();
        // The reply selects the ring, which must not replace the selection of the craft tutorial.
        yield return new WaitUntil(static () => !GameManager.main.vHttpNetwork.aIsBusy);
        yield return new Wait(cEquipTime);
        _ContinueWith("Craft");
    }

    private static IEnumerator _SelectCraftItem()
    {
        _SelectMaxLevelCharacter();
        _ListAccessories(Parts.Necklace);
        if (Scenes.FindOfType<AccScrollViewPanel>() is { } grid)
            yield return grid.AutoCraftItemSelect();
    }

    private void _ConfirmCraft(PayPopup pPopup)
    {
        pPopup.OnClickDestroy();
        _OnScreen<AccCraftDismantlePopup>(craft => _Report(
            () => aActiveTutorial?.RunLater(() => _ContinueWith("Craft2"), cCraftTime), craft.GetCraftSpecID()));
    }
}
