/*
 * Looks up lobby and matching controls by searching for the open screen that owns them. Nothing is
 * cached, so each call reflects the screens of that moment. TutorialPointer calls these lookups
 * again on each update until one returns a control, while TutorialManager uses some of them to
 * press or prepare the same control.
 */
using Climbrace.Game.Economy;
using Climbrace.Game.Lobby;
using Climbrace.Game.Matching;

namespace Climbrace.Game.Tutorial;

/// <summary>Finds the controls that the tutorials point at and press. Each is null while its screen is closed.</summary>
internal static class TutorialTargets
{
    // The tenfold draw for diamonds.
    private const int cFreeDrawPage = 1;
    private const int cFreeDrawButton = 1;

    public static INode? RematchButton() => Scenes.FindOfType<MatchingMgr>()?.buttonRematch;

    public static INode? StageButton() => Scenes.FindOfType<PvpLobbyStageInfo>()?.vStageUnlockedInfo.vStartButton;

    public static INode? StartButton() => Scenes.FindOfType<LobbyMenuSelectCharacter>()?.vEnterButton;

    public static INode? LobbyBox() => PVPLobbyMgr.sMain?.vContents.vButtonTreasureBox;

    /// <summary>
    /// Returns the button itself and not just a node, because starting the box also calls
    /// InitTutorialProgress on it.
    /// </summary>
    public static BoxRewardButton? BoxLine() =>
        Scenes.FindOfType<BoxRewardPopup>()?.arrButtons[BoxRewardPopup.cTutorialLine];

    public static INode? BoxArea() => BoxLine()?.vArea;

    public static INode? BoxStartButton() => Scenes.FindOfType<PopupOpenTreasureBox>()
        ?.vButtons[(int)PopupOpenTreasureBox.OPEN_TREASURE_STATE.AVAILIABLE].InChildren<Button>();

    public static INode? AccessoryMenuButton() => PVPLobbyMgr.sMain?.vContents.vUnderButtons
        .Find(static button => button.vButtonType == PvpButton.PvpButtonType.Accessory)?.buttonSprite;

    public static INode? DrawTab() =>
        Scenes.FindOfType<LobbyMenuAccGachaCraft>()?.vTabToggles[(int)LobbyMenuAccGachaCraft.Tab.Gacha];

    /// <summary>
    /// Index 1 is the second item among the children. A list that has not yet been filled that far
    /// gives null, so the pointer simply tries again.
    /// </summary>
    public static AccGachaButton? FreeDraw() => Scenes.FindOfType<AccGachaPageList>()
        ?.Object.AllInChildren<AccGachaListItem>().ElementAtOrDefault(cFreeDrawPage)?.vGachaButtons[cFreeDrawButton];

    public static INode? CostButton() => Scenes.FindOfType<CostPopup>()?.vOkButton;

    public static INode? EquipButton() => Scenes.FindOfType<AccItemSelect>()?.vActionButton;

    /// <summary>
    /// The button array begins with the necklace, so the part's offset from Necklace is its index:
    /// Necklace itself gives 0. Parts that come before it in the enum have no button here.
    /// </summary>
    public static CharAccButton? Slot(VuzaAccSpec.Parts pParts) => Scenes.FindOfType<AccCraftContentPanel>()
        ?.vCharSection.vCharAccPanel.vCharAccButtons[pParts - VuzaAccSpec.Parts.Necklace];

    public static INode? CraftMenuButton() => Scenes.FindOfType<AccItemSelect>()?.vCraftButton;

    public static INode? CraftButton() => Scenes.FindOfType<AccCraftDismantlePopup>()?.vCraftButton;

    /// <summary>
    /// The popup exposes only the text on its button, so the button is found by walking up from
    /// that text.
    /// </summary>
    public static INode? PayButton() => Scenes.FindOfType<PayPopup>()?.vActionText.Object.InParents<Button>();
}
