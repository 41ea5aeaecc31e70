using System.Runtime.CompilerServices;
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Sim;
using static Climbrace.Rules.Data.VuzaAccOptionCondition;
using static Climbrace.Rules.Data.VuzaAccSpec;

namespace Climbrace.Game.Economy;

/// <summary>The craft tab of the accessory menu: a character's slots above the filtered accessory grid.</summary>
public sealed class AccCraftContentPanel : Component
{
    /// <summary>The chosen character with its slots, or with what it still needs before it can wear accessories.</summary>
    public sealed class AccCharacterSection
    {
        public SceneObject vAllCharacter = null!;
        public SceneObject vSelectCharNotice = null!;
        public SceneObject vCharacter = null!;
        public UiCharacter vCharacterPos = null!;
        public Text vCharName = null!;
        public SceneObject vLock = null!;
        public Button vActionButton = null!;
        public Text vActionText = null!;
        public SceneObject vUpgradeNotice = null!;
        public MenuCharacterAccessoryPanel vCharAccPanel = null!;
        public SceneObject vLeftArrow = null!;
        public SceneObject vRightArrow = null!;

        /// <summary>The character whose accessories are listed; 0 for all characters.</summary>
        public int aSelectedCharNumber { get; private set; }

        private AssetKey? mModelKey;

        /// <param name="pIndex">The value of the character dropdown, which has this many options.</param>
        public void UpdateSection(int pIndex, int pOptionCount)
        {
            aSelectedCharNumber = VuzaAccSpecTable.ConvertToCharNumber(pIndex);
            vLeftArrow.Active = pIndex > 0;
            vRightArrow.Active = pIndex < pOptionCount - 1;
            vAllCharacter.Active = pIndex == 0;
            vCharacter.Active = pIndex != 0;
            vSelectCharNotice.Active = false;
            if (pIndex != 0)
                _ShowCharacter(aUser.GetUnlockedCharacter(aSelectedCharNumber));
        }

        private void _ShowCharacter(VuzaCharacter? pOwned)
        {
            var character = pOwned ?? VuzaCharacter.NewIntance(aSelectedCharNumber);
            if (character.aLobbyPrefabAssetKey != mModelKey)
            {
                mModelKey = character.aLobbyPrefabAssetKey;
                vCharacterPos.Show(mModelKey);
                vCharacterPos.PlayMovement(UiMovement.Squash());
            }

            bool canWear = pOwned?.aAllFactor >= UnlockCharUpgrade;
            vCharName.Localize(character.aLabelKey ?? "");
            vLock.Active = pOwned is null;
            vUpgradeNotice.Active = pOwned is not null && !canWear;
            vActionButton.Object.Active = !canWear;
            vActionText.Localize(pOwned is null ? "Buy_Character" : "Upgrade_Character");
            vCharAccPanel.Object.Active = canWear;
            if (canWear)
                vCharAccPanel.SetAccessory(character);
        }
    }

    private const int cCharNumbersPerType = 1000;

    private static readonly Global<StrongBox<bool>> sRefreshAccList = new(() => new());

    public AccCharacterSection vCharSection = new();

    /// <summary>0 is all characters, n the character numbered n * 1000 + 1.</summary>
    public Dropdown vDropDownCharacter = null!;

    /// <summary>0 is all parts, 1 necklaces, 2 rings.</summary>
    public Dropdown vDropDownParts = null!;

    public Transform vScrollViewParent = null!;

    /// <summary>Whether the grid must be rebuilt when the tab is next shown.</summary>
    public static bool aRefreshAccList { get => sRefreshAccList.Value.Value; set => sRefreshAccList.Value.Value = value; }

    public Grade aFilterGrade { get; private set; } = Grade.Num;
    public int aFilterEffect { get; private set; }
    public ConditionType aFilterCondition { get; private set; } = ConditionType.Num;

    private static GameUserData aUser => GameManager.main.vUserData;

    private bool aIsFiltered =>
        vDropDownCharacter.Value != 0 || vDropDownParts.Value != 0
        || aFilterGrade != Grade.Num || aFilterEffect != 0 || aFilterCondition != ConditionType.Num;

    private AccScrollViewPanel? mScrollViewPanel;
    private AccItemFilterPanel? mFilterPanel;

    // Set while code changes both dropdowns, so that the grid is rebuilt once.
    private bool mIsSettingDropdowns;

    protected override void OnCreate()
    {
        this.CheckLinks([vDropDownCharacter, vDropDownParts, vScrollViewParent, vCharSection.vCharAccPanel]);
        AccItemFilterPanel.UpdateDropdown(vDropDownCharacter, AccItemFilterPanel.GetLocalizingAllCharacterNames(), 0);
        AccItemFilterPanel.UpdateDropdown(vDropDownParts, AccItemFilterPanel.GetLocalizingAllParts(), 0);
        vDropDownCharacter.Changed += _OnDropdownChanged;
        vDropDownParts.Changed += _OnDropdownChanged;
        aRefreshAccList = true;
    }

    protected override void OnEnable()
    {
        // A filter from the last visit would hide new accessories.
        if (aIsFiltered)
            FocusCharacter(0);
        else if (mScrollViewPanel is null || aRefreshAccList)
            UpdateScrollView();
        else
        {
            mScrollViewPanel.aVerticalNormalizedPosition = 1;
            vCharSection.vSelectCharNotice.Active = false;
        }
    }

    protected override void OnDisable() => mScrollViewPanel?.OnCloseAccItemSelect();

    /// <summary>Rebuilds the grid and the character section.</summary>
    public void UpdateScrollView()
    {
        aRefreshAccList = false;
        mScrollViewPanel ??= _CreateGrid();
        mScrollViewPanel.InitList(new()
        {
            aCharNumber = VuzaAccSpecTable.ConvertToCharNumber(vDropDownCharacter.Value),
            aParts = (Parts)vDropDownParts.Value,
            aGrade = aFilterGrade,
            aEffectTypeExpand = aFilterEffect,
            aConditionType = aFilterCondition,
            aEquippedSerialDic = aUser.aAccDicEquipped,
            aOtherAccMaskOn = true,
        });
        _UpdateCharacterSection();
        AccItemFilterPanel.UpdateDropdownColor(vDropDownCharacter);
        AccItemFilterPanel.UpdateDropdownColor(vDropDownParts);
    }

    /// <summary>Lists everything that this character can wear; 0 clears all filters.</summary>
    public void FocusCharacter(int pCharNumber) =>
        OnFilterChanged(pCharNumber / cCharNumbersPerType, pDropdownParts: 0, Grade.Num, pEffect: 0, ConditionType.Num);

    /// <summary>Offers to buy the character, after a message that explains why unless it is immediate.</summary>
    public void GotoShop(int pCharNumber, bool pImmediately) =>
        _OfferDetour(pImmediately, "Acc_Equip_LockCharacter", "Buy_Character", () => Run(_OpenPurchase(pCharNumber)));

    /// <summary>Leads to the character's upgrades, after a message that explains why unless it is immediate.</summary>
    public static void GotoCharacterUpgrade(int pCharNumber, bool pImmediately) =>
        _OfferDetour(pImmediately, "Acc_Equip_LowUpgrade", "Upgrade_Character", () =>
        {
            GameManager.main.SetLoseOffer(PvpButton.PvpButtonType.CharacterInfo);
            PVPLobbyMgr.sMain?.ShowLobbyCharacter(pCharNumber, Parts.None);
        });

    public void OnFilterChanged(
        int pDropdownCharacter, int pDropdownParts, Grade pGrade, int pEffect, ConditionType pCondition)
    {
        aFilterGrade = pGrade;
        aFilterEffect = pEffect;
        aFilterCondition = pCondition;
        _SetDropdowns(pDropdownCharacter, (Parts)pDropdownParts);
    }

    public void OnClickFilter()
    {
        mFilterPanel ??= ObjectUtil.InstantiateComponentObject<AccItemFilterPanel>(AccItemFilterPanel.cPath)!;
        mFilterPanel.vCraftContentPanel = this;
        mFilterPanel.Show();
    }

    /// <param name="pDir">1 for the next character, -1 for the previous one.</param>
    public void OnClickArrow(int pDir) => _SetDropdowns(vDropDownCharacter.Value + pDir, Parts.None);

    public void OnClickCharAction()
    {
        int number = vCharSection.aSelectedCharNumber;
        if (number == 0)
            return;
        if (aUser.GetUnlockedCharacter(number) is null)
            GotoShop(number, pImmediately: true);
        else
            GotoCharacterUpgrade(number, pImmediately: true);
    }

    public void OnClickAccParts(CharAccButton pButton)
    {
        if (vCharSection.vCharAccPanel.aSelectedParts == pButton.vParts)
            _SetDropdowns(vDropDownCharacter.Value, Parts.None);
        else
            _SelectSlot(vCharSection.aSelectedCharNumber, pButton.vParts, pButton.aUserAcc?.aAccSN ?? 0);
    }

    /// <summary>A necklace goes to its own character, a ring to the chosen one.</summary>
    public void OnClickEquip(long pNewAccSN)
    {
        GameManager.main.vAnalytics.LogAccEquipPath("AccessaryTab");
        if (aUser.GetAcc(pNewAccSN) is not { aSpec: var spec })
            return;

        bool isRing = spec.aPart == Parts.Ring;
        int number = isRing ? vCharSection.aSelectedCharNumber : spec.aCharNumber;
        if (number == 0)
        {
            // Showing it again restarts its animation.
            vCharSection.vSelectCharNotice.Active = false;
            vCharSection.vSelectCharNotice.Active = true;
        }
        else if (aUser.GetUnlockedCharacter(number) is not { } character)
            GotoShop(number, pImmediately: false);
        else if (character.aAllFactor < UnlockCharUpgrade)
            GotoCharacterUpgrade(number, pImmediately: false);
        else
            _ConfirmEquip(character, isRing ? _ChooseRingSlot(character) : Parts.Necklace, pNewAccSN);
    }

    public void OnTakeOffResponse(int pCharNumber, Parts pParts)
    {
        if (vDropDownCharacter.Value == 0)
            _SetDropdowns(pCharNumber / cCharNumbersPerType, pParts);
        else
            _UpdateCharacterSection();
        vCharSection.vCharAccPanel.ShowSelected(pParts);
        mScrollViewPanel?.OnCloseAccItemSelect();
    }

    private AccScrollViewPanel _CreateGrid()
    {
        var grid = AccScrollViewPanel.CreateObject(vScrollViewParent).At(0, -6);
        grid.aClickEquipDelegate = OnClickEquip;
        grid.aTakeOffResponseDelegate = OnTakeOffResponse;
        grid.aUpdateListDelegate = UpdateScrollView;
        grid.aTakeOffUsingCharName = true;
        return grid;
    }

    private void _OnDropdownChanged(int pValue)
    {
        if (!mIsSettingDropdowns)
            UpdateScrollView();
    }

    private void _SetDropdowns(int pCharacterIndex, Parts pParts)
    {
        mIsSettingDropdowns = true;
        vDropDownCharacter.Value = pCharacterIndex;
        vDropDownParts.Value = (int)(pParts == Parts.Ring_Right ? Parts.Ring : pParts);
        mIsSettingDropdowns = false;
        UpdateScrollView();
    }

    // Shows the character that the dropdown names, with no slot selected.
    private void _UpdateCharacterSection() =>
        vCharSection.UpdateSection(vDropDownCharacter.Value, vDropDownCharacter.Options.Count);

    /// <summary>Lists what fits the slot, and opens the menu of the accessory that is in it.</summary>
    private void _SelectSlot(int pCharNumber, Parts pParts, long pWornAccSN)
    {
        _SetDropdowns(pCharNumber / cCharNumbersPerType, pParts);
        vCharSection.vCharAccPanel.ShowSelected(pParts);
        if (pWornAccSN != 0)
            mScrollViewPanel!.Run(mScrollViewPanel.ForceSelectAccItem(pWornAccSN));
    }

    // The necklace slot can be selected while rings are listed, after a necklace was taken off.
    private Parts _ChooseRingSlot(VuzaCharacter pCharacter) => vCharSection.vCharAccPanel.aSelectedParts switch
    {
        (Parts.Ring or Parts.Ring_Right) and var selected => selected,
        _ => pCharacter.aAccLeftRing != 0 && pCharacter.aAccRightRing == 0 ? Parts.Ring_Right : Parts.Ring,
    };

    /// <summary>Asks first if the accessory would be taken from another wearer.</summary>
    private void _ConfirmEquip(VuzaCharacter pCharacter, Parts pParts, long pNewAccSN)
    {
        int number = pCharacter.aCharNumber;
        int wearer = aUser.GetCharNumberEquipped(pNewAccSN);
        if (wearer == 0)
        {
            Equip();
            return;
        }

        const string key = "Acc_Change_Confirm";
        CommonPopup.MessageBox("", key, UIPopupState.CANCEL, pOKCallback: _ => Equip())?.vMessageLabel
            .Localize(key, AccScrollViewPanel.GetCharacterName(wearer), AccScrollViewPanel.GetCharacterName(number));

        void Equip() => AccScrollViewPanel.RequestEquip(number, pCharacter.GetPartsAcc(pParts), pNewAccSN, pParts, () =>
        {
            // Otherwise the player has left the tab, and it is rebuilt when it is next shown.
            if (IsActiveAndEnabled)
                _SelectSlot(number, pParts, pNewAccSN);
        });
    }

    // Waits for the message box that may have led here to leave the popup stack.
    private IEnumerator _OpenPurchase(int pCharNumber)
    {
        yield return null;
        PurchaseCharPopup.Create().Init(pCharNumber, () =>
        {
            TopUserInfo.UpdateUserInfo();
            if (IsActiveAndEnabled)
                _UpdateCharacterSection();
        });
    }

    private static void _OfferDetour(bool pImmediately, string pMessageKey, string pButtonKey, Action pDetour)
    {
        if (pImmediately)
            pDetour();
        else
            CommonPopup.MessageBox("", pMessageKey, UIPopupState.OK, pOKCallback: _ => pDetour())
                ?.SetChangeLabelButton(UIPopupState.OK, "", pButtonKey);
    }
}
