/*
 * Handles taps on grid entries and the menu that opens on the tapped one. A click message reaches
 * OnClickAccItem, which remembers the entry in mSelectedAccItem, opens the shared menu, scrolls it
 * into view and binds its buttons. The button actions read mSelectedAccItem when they are pressed.
 * Equipping and taking off go through _RequestSlotChange, which changes the local user data only
 * after the server has accepted the request. Crafting and dismantling go through a popup, whose
 * closing makes the owner rebuild the grid.
 */
using Climbrace.Game.App;
using Climbrace.Game.ServerClient;
using static Climbrace.Rules.Data.VuzaAccSpec;

namespace Climbrace.Game.Economy;

// The selected entry, its menu and the menu's actions.
public sealed partial class AccScrollViewPanel
{
    private const float cAutoScrollSeconds = .2f;

    // The space that the menu needs below the centre of its entry, in cell heights.
    private const float cOwnedMenuCells = 1.55f;
    /// <summary>
    /// Smaller, because the menu of an unowned entry gets the craft button alone.
    /// </summary>
    private const float cUnownedMenuCells = 1.1f;

    /// <summary>Gets the serial to equip. The owner chooses the slot and calls <see cref="RequestEquip"/>.</summary>
    public Action<long>? aClickEquipDelegate { get; set; }

    /// <summary>Gets the character's number and the emptied slot.</summary>
    public Action<int, Parts>? aTakeOffResponseDelegate { get; set; }

    /// <summary>Whether the menu names the wearer, for a grid that lists the accessories of all characters.</summary>
    public bool aTakeOffUsingCharName { get; set; }

    /// <summary>
    /// Created on the first tap and reused for later ones, so it is null until then.
    /// </summary>
    private AccItemSelect? mAccItemSelectMenu;
    private AccItem? mSelectedAccItem;
    /// <summary>
    /// The scroll that brings the menu into view. While it runs, OnCloseAccItemSelect leaves the
    /// menu open.
    /// </summary>
    private Routine? mAutoScroll;

    protected override bool OnMessage(string pMethod, object? pArgument)
    {
        if (pMethod != AccItem.cClickMessage || pArgument is not AccItem item)
            return false;
        OnClickAccItem(item);
        return true;
    }

    /// <summary>Scrolls to an owned accessory and opens its menu.</summary>
    public IEnumerator ForceSelectAccItem(long pAccSN)
    {
        yield return null;
        int index = ForcusAccItem(pAccSN);
        // FocusListItem has just moved the list. The tap waits a frame because _TapEntry does
        // nothing for an entry that has no view yet.
        yield return null;
        _TapEntry(index);
    }

    /// <summary>Equips an accessory in place of another, or of none if that serial is 0.</summary>
    public static void RequestEquip(
        int pCharNumber, long pPrevAccSN, long pNewAccSN, Parts pParts, Action? pOnSuccessDelegate) =>
        _RequestSlotChange(pCharNumber, pParts, pNewAccSN, () =>
        {
            // Runs after the server's success reply. The replaced accessory loses its wearer
            // before the new one is assigned to the same character.
            aUser.RemoveAccEquipped(pPrevAccSN);
            aUser.UpdateAccEquipped(pNewAccSN, pCharNumber);
            SoundManager.main?.PlayUiResource("Sounds0/ACCESSORY_EQUIP");
            pOnSuccessDelegate?.Invoke();
        });

    /// <summary>The localised name of a character in its base costume.</summary>
    public static TextKey GetCharacterName(int pCharNumber) =>
        new(VuzaCharacterSpecTable.get.FindSpec(pCharNumber)?.aBaseCostumeSpec?.aLabelKey ?? "");

    public void OnClickAccItem(AccItem pAccItem)
    {
        var menu = mAccItemSelectMenu ??= Scenes.Instantiate(vResourceAccSelect, vViewPort.Transform);
        mAutoScroll?.Stop();
        // A second tap on the entry whose menu is open closes it and clears the selection.
        if (pAccItem == menu.aLastSelectedAccItem)
        {
            mSelectedAccItem = null;
            menu.OnClickClose();
            return;
        }

        mSelectedAccItem = pAccItem;
        // True for entries in the left half of a row. With 4 columns, index 5 is in column 1, and
        // 1 < 2 gives true; index 6 is in column 2 and gives false.
        menu.SetAccItem(pAccItem, pRightInfo: pAccItem.aRecycleListIndex % vCellCountX < vCellCountX / 2);
        menu.Object.Active = true;
        _ScrollMenuIntoView(pAccItem);
        // Serial 0 marks a kind that the player does not own. It can only be crafted, so the badge
        // and equip steps below do not apply.
        if (pAccItem.aAccSN == 0)
        {
            menu.SetButtons(OnClickCraft);
            return;
        }

        if (pAccItem.vNewImg is { Active: true })
        {
            // Opening the menu counts as having seen the accessory. The mark goes from both the
            // stored preference and the view, but the entry keeps its place until the grid is
            // rebuilt.
            aUser.RemovePlayerPrefNewAcc(pAccItem.aAccSN);
            pAccItem.ShowNewImg(false);
        }
        _SetAccItemSelectMenuButtonAction(menu, pAccItem);
    }

    /// <summary>Closes the menu, unless it is still being scrolled into view.</summary>
    public override void OnCloseAccItemSelect()
    {
        if (mAutoScroll is not { IsDone: false })
            mAccItemSelectMenu?.OnClickClose();
    }

    public void OnClickEquip()
    {
        if (mSelectedAccItem is { aAccSN: not 0 } item)
            aClickEquipDelegate?.Invoke(item.aAccSN);
    }

    public void OnClickTakeOff()
    {
        if (mSelectedAccItem is not { aAccSN: var serial } item)
            return;
        int wearer = aUser.GetCharNumberEquipped(serial);
        // If nobody unlocked wears the accessory, there is no slot to empty and no request is
        // sent.
        if (aUser.GetUnlockedCharacter(wearer) is not { } character)
            return;

        // The slot is read before the request, because the callback needs it after the accessory
        // has been removed from the character.
        var parts = character.GetEquippedParts(serial);
        _RequestSlotChange(wearer, parts, pAccSN: 0, () =>
        {
            SoundManager.main?.PlayUiResource("Sounds0/ACCESSORY_REMOVE");
            aUser.RemoveAccEquipped(serial);
            // The panel may be destroyed while the request is under way. The user data above must
            // still be updated; only the work on the view and the owner is skipped.
            if (IsDestroyed)
                return;
            // Views are recycled, so by now this one may show another accessory. It is refreshed
            // only if it still has the same serial.
            if (item.aAccSN == serial && aUser.GetAcc(serial) is { } accessory)
                item.SetUserAcc(accessory);
            aTakeOffResponseDelegate?.Invoke(wearer, parts);
        });
    }

    public void OnClickCraft()
    {
        if (mSelectedAccItem is { aAccSpec: { } spec, aAccSN: var serial })
            AccCraftDismantlePopup.Show(spec, serial, aUser.GetCharNumberEquipped(serial),
                pDismantleDelegate: aUser.RemoveAccEquipped, pPopupCloseDelegate: _OnAccCraftDismantlePopupClosed);
    }

    private void _OnAccCraftDismantlePopupClosed(long pAccSN)
    {
        if (aUpdateListDelegate is null)
            return;
        // Read before the rebuild, because InitList returns the grid to its top.
        float position = aVerticalNormalizedPosition;
        aUpdateListDelegate();
        // The popup reports either a marker or a serial. One dismantled accessory keeps the scroll
        // position, many go to the top, and any other value is looked up among the rebuilt serials
        // and scrolled to if listed.
        if (pAccSN == AccCraftDismantlePopup.cDismantledOne)
            aVerticalNormalizedPosition = position;
        else if (pAccSN == AccCraftDismantlePopup.cDismantledMany)
            aVerticalNormalizedPosition = 1;
        else
            ForcusAccItem(pAccSN);
    }

    private void _SetAccItemSelectMenuButtonAction(AccItemSelect pMenu, AccItem pAccItem)
    {
        // Chooses between equipping and taking off. With aTakeOffUsingCharName set and an
        // accessory worn by 2001, a filter on 2001 offers a plain take-off, no character filter
        // offers a take-off that names the wearer, and a filter on 3001 offers a change, which
        // runs the equip action.
        int wearer = aUser.GetCharNumberEquipped(pAccItem.aAccSN);
        if (!pAccItem.aIsEquiped)
            pMenu.SetButtons(OnClickCraft, OnClickEquip, Label("Accessory_Equip"));
        else if (!aTakeOffUsingCharName || mFilter.aCharNumber == wearer)
            pMenu.SetButtons(OnClickCraft, OnClickTakeOff, Label("Accessory_TakeOff"));
        else if (mFilter.aCharNumber == 0)
            pMenu.SetButtons(OnClickCraft, OnClickTakeOff, LabelWithWearer("Accessory_TakeOff"));
        else
            pMenu.SetButtons(OnClickCraft, OnClickEquip, LabelWithWearer("Acc_Change"));

        static Func<string> Label(string key) => new TextKey(key).ToString;

        Func<string> LabelWithWearer(string key) => () => $"{new TextKey(key)}\n({GetCharacterName(wearer)})";
    }

    private void _ScrollMenuIntoView(AccItem pAccItem)
    {
        // The entry's centre must lie between lowest and highest. For a viewport 800 high, cells
        // of 200 and a top padding of 20, an owned entry may lie between -90 and 280: y = -150
        // gives an excess of -60, y = 300 gives 20, and y = 0 needs no scroll.
        float y = Transform.ToLocal(pAccItem.Transform.Position).Y;
        float cellsBelow = pAccItem.aAccSN != 0 ? cOwnedMenuCells : cUnownedMenuCells;
        float lowest = -vViewPort.Height / 2 + vCellSize.Y * cellsBelow;
        float highest = vViewPort.Height / 2 - vPadding.Top - vCellSize.Y / 2;
        float excess = y < 0 ? Math.Min(0, y - lowest) : Math.Max(0, y - highest);
        if (excess != 0)
            mAutoScroll = Run(_AutoAdjustSelectScroll(excess));
    }

    private IEnumerator _AutoAdjustSelectScroll(float pDelta)
    {
        // Leftover scroll motion would otherwise keep moving the content against this animation.
        vScrollRect.Velocity = default;
        float start = vContent.AnchoredPosition.Y;
        for (float progress = 0; progress < 1;)
        {
            // A frame of .05 s adds a quarter. The cap at 1 makes the last step land exactly on
            // start - pDelta, however long the frame took.
            progress = Math.Min(1, progress + HostTime.Delta / cAutoScrollSeconds);
            vContent.AnchoredPosition = vContent.AnchoredPosition with { Y = start - pDelta * progress };
            yield return null;
        }
    }

    private void _CloseMenuNow()
    {
        mAutoScroll?.Stop();
        mAccItemSelectMenu?.OnClickClose();
    }

    /// <summary>Returns the entry's view, or null, without tapping, if the entry has none.</summary>
    private AccItem? _TapEntry(int pIndex)
    {
        // The recycler can hold hidden views past the last entry, so the index is checked against
        // the list before a view is looked up.
        if (pIndex >= mAccSpecList.Count || FindRecycleListItem(pIndex) is not AccItem item)
            return null;
        OnClickAccItem(item);
        return item;
    }

    /// <summary>
    /// Serial 0 empties the slot. On an error nothing changes and pOnSuccess does not run; on
    /// success the reply is applied first, so that pOnSuccess works on the updated character.
    /// </summary>
    private static void _RequestSlotChange(int pCharNumber, Parts pParts, long pAccSN, Action pOnSuccess) =>
        GameManager.main.vHttpNetwork.Request_CharAccessory(pCharNumber, $"{pAccSN}", (int)pParts, (error, reply) =>
        {
            if (error != GameNetworkProtocol.cERROR_SUCCESS)
                return;
            aUser.OnRecvCharacterAcc(reply);
            pOnSuccess();
        });
}
