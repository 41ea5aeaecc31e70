/*
 * Shows a character's accessory slots and lets the player select one to open its inventory.
 * SetAccessory binds the panel to a character and redraws the slots; it has to run before slots
 * can be used, since a panel without a character counts as locked. A click marks the slot and
 * opens the inventory, which reports back through delegates to close or to redraw the slots.
 * Panels of the same group share a static dictionary that holds the one with the selection, so a
 * click in one cancels the selection in another.
 */
using System.Collections.Immutable;
using Climbrace.Game.App;
using Climbrace.Game.Economy;
using Climbrace.Rules.Sim;
using static Climbrace.Rules.Data.VuzaAccSpec;

namespace Climbrace.Game.Lobby;

/// <summary>The three accessory slots of a character. They are locked until it is fully upgraded.</summary>
public sealed class MenuCharacterAccessoryPanel : Component
{
    /// <summary>Among the panels of a group, only one has a selected slot.</summary>
    public enum GroupType { None, Ranking }

    private const double cOpenDelay = .3;
    private const double cOpenDelayAfterTabChange = .75;
    private const double cOpenInterval = .4;
    private const double cOpenEndTime = 1;

    /// <summary>The slots in the order of <see cref="vCharAccButtons"/>.</summary>
    public static readonly ImmutableArray<Parts> cSlots = [Parts.Necklace, Parts.Ring, Parts.Ring_Right];

    /// <summary>
    /// ShowSelected enters a panel and CancelGroupActiveAccPanel removes it. Panels of group None
    /// are not entered.
    /// </summary>
    private static readonly Global<Dictionary<GroupType, MenuCharacterAccessoryPanel>> sGroupActiveAccPanelDic =
        new(() => []);

    public CharAccButton[] vCharAccButtons = [];

    /// <summary>The selection mark. Without it, no slot can be selected.</summary>
    public Image? vImgSelected;

    public SceneObject? vPanelLock;
    public AccItemTooltipController? vTooltips;

    /// <summary>The template of the effect that plays on each slot when it first unlocks.</summary>
    public SceneObject? vResourceAccOpen;

    /// <summary>The template of the inventory that a selected slot opens. It moves itself to the popup layer.</summary>
    public AccInventoryPanel? vResourceAccInventory;

    public GroupType vGroup;

    public Parts aSelectedParts { get; private set; }

    private VuzaCharacter? mVuzaCharacter;
    private AccInventoryPanel? mAccInventoryPanel;
    private SceneObject[] mAccOpenEffects = [];

    /// <summary>
    /// A missing character fails the pattern too, so the panel is locked until SetAccessory has
    /// run.
    /// </summary>
    private bool aIsLocked => mVuzaCharacter is not { aAllFactor: >= UnlockCharUpgrade };

    protected override void OnCreate() => this.CheckCount(vCharAccButtons, cSlots.Length);

    /// <summary>
    /// The inventory is in the popup layer and would stay open when this panel is disabled.
    /// </summary>
    protected override void OnDisable() => OnCloseAccInventory();

    /// <summary>Cancels the selection of the group's panel that has one, unless that is the excepted panel.</summary>
    public static void CancelGroupActiveAccPanel(GroupType pGroup, MenuCharacterAccessoryPanel? pExcept)
    {
        var panels = sGroupActiveAccPanelDic.Value;
        if (!panels.TryGetValue(pGroup, out var panel) || panel == pExcept)
            return;
        // Removed before CancelSelected, which calls this method again with no exception. If the
        // entry were still there, the two would call each other without end.
        panels.Remove(pGroup);
        panel.CancelSelected();
        panel.vTooltips?.HideTooltip();
    }

    public void SetAccessory(VuzaCharacter pCharacter)
    {
        // The same character keeps its inventory open, which _RefreshSlots relies on when the
        // inventory asks for a redraw.
        if (pCharacter != mVuzaCharacter)
            OnCloseAccInventory();
        mVuzaCharacter = pCharacter;
        CancelSelected();
        vTooltips?.HideTooltip();
        vPanelLock?.Active = aIsLocked;
        foreach (var button in vCharAccButtons)
            button.SetAccInfo(aIsLocked, (int)pCharacter.GetPartsAcc(button.vParts), pCharacter.aCharNumber);
        // Must follow CancelSelected, which stops _PlayOpenEffects and would cut off effects
        // started earlier.
        _CheckFirstOpen(pCharacter);
    }

    /// <param name="pUseSerials">False for another player's character, whose slots hold spec IDs.</param>
    public void SetUsingAccSerials(bool pUseSerials)
    {
        foreach (var button in vCharAccButtons)
            button.vUseAccSerial = pUseSerials;
    }

    public void OnClickAccParts(Parts pParts) => OnClickAccParts(_GetButton(pParts));

    public void OnClickAccParts(CharAccButton pButton)
    {
        if (vImgSelected is null)
            return;
        // Comes before the lock test, so a click on a locked panel also cancels the selection of
        // another panel in the group.
        CancelGroupActiveAccPanel(vGroup, this);
        if (aIsLocked)
            vPanelLock?.PlayMovement(UiMovement.Shake(pDistance: 6));
        else if (aSelectedParts == pButton.vParts)
            OnCloseAccInventory();
        else
        {
            ShowSelected(pButton);
            _ShowInventory(pButton);
        }
    }

    public void ShowSelected(Parts pParts) => ShowSelected(_GetButton(pParts));

    public void ShowSelected(CharAccButton pButton)
    {
        aSelectedParts = pButton.vParts;
        vImgSelected?.Object.Active = true;
        vImgSelected?.Transform.LocalPosition = pButton.Transform.LocalPosition;
        // Replaces the group's entry without cancelling the panel in it. OnClickAccParts does that
        // beforehand.
        if (vGroup != GroupType.None)
            sGroupActiveAccPanelDic.Value[vGroup] = this;
    }

    public void CancelSelected()
    {
        aSelectedParts = Parts.None;
        vImgSelected?.Object.Active = false;
        Stop(_PlayOpenEffects);
        // Nothing is excepted here, so whichever panel holds the group's selection loses it, even
        // if it is not this one.
        CancelGroupActiveAccPanel(vGroup, null);
    }

    public void OnCloseAccInventory()
    {
        mAccInventoryPanel.Alive()?.ClosePopUp();
        CancelSelected();
    }

    private void _ShowInventory(CharAccButton pButton)
    {
        if (vResourceAccInventory is null)
            return;
        // Created for the first selected slot and reused for later ones. The delegates are set
        // before Show.
        mAccInventoryPanel ??= Scenes.Instantiate(vResourceAccInventory);
        mAccInventoryPanel.aOnCloseDelegate = OnCloseAccInventory;
        mAccInventoryPanel.aOnRefreshDelegate = _RefreshSlots;
        mAccInventoryPanel.Object.Active = true;
        // The character is not null here, because OnClickAccParts gets this far only when the
        // panel is unlocked.
        mAccInventoryPanel.Show(pButton.vParts, mVuzaCharacter!.aCharNumber, pButton.aUserAcc);
    }

    private void _RefreshSlots()
    {
        // SetAccessory clears the selection, so it is saved first and put back afterwards.
        var selected = aSelectedParts;
        SetAccessory(mVuzaCharacter!);
        if (selected != Parts.None)
            ShowSelected(selected);
    }

    /// <summary>
    /// The necklace maps to index 0, so the buttons must be in slot order. Parts.None has no button
    /// and must be ruled out by the caller.
    /// </summary>
    private CharAccButton _GetButton(Parts pParts) => vCharAccButtons[pParts - Parts.Necklace];

    private void _CheckFirstOpen(VuzaCharacter pCharacter)
    {
        var user = GameManager.main.vUserData;
        // The effect is for an unlocked, visible panel whose slots are all empty and whose
        // character has no recorded opening.
        if (aIsLocked || vResourceAccOpen is null || !Object.ActiveInHierarchy
            || cSlots.Any(slot => pCharacter.GetPartsAcc(slot) != 0)
            || user.GetCharacterAccOpen(pCharacter.aCharNumber) != 0)
            return;
        // Recorded before the effects start, so an interrupted run is not repeated on the next
        // visit.
        user.SetCharacterAccOpen(pCharacter.aCharNumber);
        Run(_PlayOpenEffects);
    }

    private IEnumerator _PlayOpenEffects()
    {
        // One effect per slot is created under its button on the first run and reused afterwards.
        if (mAccOpenEffects.Length == 0)
            mAccOpenEffects =
                [.. vCharAccButtons.Select(button => Scenes.Instantiate(vResourceAccOpen!, button.Transform))];
        try
        {
            // In the character menu, the slots are hidden until the upgrade view has closed.
            if (Object.InParents<LobbyMenuCharacter>() is { } menu)
            {
                // Read before the wait, when it still tells whether the profile was already
                // visible. If not, the longer delay follows the end of the tab change.
                bool isVisible = menu.aIsInfoShown;
                yield return new WaitUntil(() => menu.aIsInfoShown);
                yield return new Wait(isVisible ? cOpenDelay : cOpenDelayAfterTabChange);
            }
            // With three slots the effects start at 0, .4 and .8. The last interval ends at 1.2,
            // and after the end time all are hidden together at 2.2.
            foreach (var effect in mAccOpenEffects)
            {
                effect.Active = true;
                yield return new Wait(cOpenInterval);
            }
            yield return new Wait(cOpenEndTime);
        }
        finally
        {
            foreach (var effect in mAccOpenEffects)
                effect.Active = false;
        }
    }
}
