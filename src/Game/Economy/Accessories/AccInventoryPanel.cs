/*
 * Lets the player equip or take off an accessory in one slot of a character. Show stores the slot
 * and fills a grid that is created once and then reused. The grid's take-off and list callbacks
 * and the equip request all end in _Refresh, which tells the opener and then calls Show again with
 * what the user data now holds for that slot.
 */
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Economy;

/// <summary>The accessory grid for one slot of one character. Closing only hides it.</summary>
public sealed class AccInventoryPanel : PopUpManagerObject
{
    public Text vTitle = null!;
    public Transform vScrollViewParent = null!;

    public Action? aOnCloseDelegate { get; set; }

    /// <summary>Raised when the slot's content may have changed.</summary>
    public Action? aOnRefreshDelegate { get; set; }

    private int mCurrentCharNumber;
    private VuzaAccSpec.Parts mCurrentParts;
    /// <summary>
    /// The serial in the slot when it was last shown, 0 for an empty slot. The equip request sends
    /// it along with the new serial.
    /// </summary>
    private long mCurrentEquippedAccSN;
    private AccScrollViewPanel? mScrollViewPanel;

    protected override void OnCreate() => this.CheckLinks([vTitle, vScrollViewParent]);

    /// <param name="pUserAcc">The accessory in the slot, or null.</param>
    public void Show(VuzaAccSpec.Parts pParts, int pCharNumber, GameUserData.GameUserAcc? pUserAcc)
    {
        mCurrentParts = pParts;
        mCurrentCharNumber = pCharNumber;
        mCurrentEquippedAccSN = pUserAcc?.aAccSN ?? 0;
        vTitle.Localize(VuzaAccSpec.GetPartsLocalizingKey(pParts));

        // A copy, because the removal below must not change the user's own dictionary. If serials
        // 11 and 12 are worn and 11 is in this slot, only 12 stays in the copy.
        var wornElsewhere = new Dictionary<long, int>(GameManager.main.vUserData.aAccDicEquipped);
        wornElsewhere.Remove(mCurrentEquippedAccSN);
        mScrollViewPanel ??= _CreateGrid();
        mScrollViewPanel.InitList(new()
        {
            aParts = pParts,
            aCharNumber = pCharNumber,
            aEquippedSerialDic = pUserAcc is null ? null : new() { [pUserAcc.aAccSN] = pCharNumber },
            aExceptSerialDic = wornElsewhere,
            aOtherAccMaskOn = true,
        });
    }

    public void OnClickGotoGacha()
    {
        // Closing comes first, so aOnCloseDelegate has run before the lobby changes its screen.
        // Without a lobby the panel just closes.
        OnClickDestroy();
        PVPLobbyMgr.sMain?.ShowLobbyAccessory(LobbyMenuAccGachaCraft.Tab.Gacha);
    }

    public override void OnClickDestroy()
    {
        ClosePopUp();
        aOnCloseDelegate?.Invoke();
    }

    private AccScrollViewPanel _CreateGrid()
    {
        var grid = AccScrollViewPanel.CreateObject(vScrollViewParent);
        grid.aClickEquipDelegate = _OnClickEquip;
        grid.aTakeOffResponseDelegate = (_, _) => _Refresh();
        grid.aUpdateListDelegate = _Refresh;
        return grid;
    }

    private void _OnClickEquip(long pNewAccSN)
    {
        GameManager.main.vAnalytics.LogAccEquipPath("CharacterTab");
        AccScrollViewPanel.RequestEquip(mCurrentCharNumber, mCurrentEquippedAccSN, pNewAccSN, mCurrentParts, _Refresh);
    }

    // It reads the slot from the model, because the player may have chosen another slot before a reply arrived.
    private void _Refresh()
    {
        // A reply can arrive late. After destruction nothing happens; while the panel is merely
        // hidden, the opener is still told, but the grid is not refilled.
        if (IsDestroyed)
            return;
        aOnRefreshDelegate?.Invoke();
        if (!Object.Active)
            return;

        var user = GameManager.main.vUserData;
        long worn = user.GetUnlockedCharacter(mCurrentCharNumber)?.GetPartsAcc(mCurrentParts) ?? 0;
        Show(mCurrentParts, mCurrentCharNumber, user.GetAcc(worn));
    }
}
