/*
 * Previews a character with its name, skills and ranks, and buys it through the purchase flow of
 * PurchasePopup. Init stores the callback, fills the preview and then hands the item to
 * _InitPurchase; the overload that takes a number first looks the item up in the character
 * category. The purchase closes the popup before it sends the request, so _OnPurchased works only
 * with the stored item, the stored callback and global state. It adds the character to the user
 * data, runs the callback and shows a message whose OK button leads to the character menu.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Sim;
using static Climbrace.Rules.Data.VuzaUpgradeUISpec;

namespace Climbrace.Game.Economy;

/// <summary>Sells a character. It closes with the request, so the reply is handled without it.</summary>
public sealed class PurchaseCharPopup : PurchasePopup
{
    /// <summary>The preview: the model, its name, its two skills and its ranks.</summary>
    public sealed class CharacterCommonInfo
    {
        public UiCharacter vCharacter3DRoot = null!;
        public SceneObject vCharacterInfoRoot = null!;
        public Image vCharImageTag = null!;
        public Text vCharName = null!;
        public MenuCharacterInfoSkill[] vInfoSkill = [new(), new()];
        public MenuCharacterInfoRank vInfoRank = new();

        /// <summary>
        /// Looks the character up among the lobby characters by number. When none matches, the info
        /// root is hidden and the rest is skipped, but Init still goes on to offer the item for
        /// sale.
        /// </summary>
        public void GenerateCharacter(int pCharNumber)
        {
            var character = Spawner.sGetLobbyCharactersBase()
                .Find(entry => entry.vVuzaCharacter.aCharNumber == pCharNumber)?.vVuzaCharacter;
            vCharacterInfoRoot.Active = character is not null;
            if (character is null)
                return;
            vCharacter3DRoot.Show(character.aLobbyPrefabAssetKey);
            vCharacter3DRoot.aModel?.Get<PvpLobbyCharacter>()
                ?.Initalize(character.aVuzaCharacterSpec.aSpecName, character, pLock: false);
            vCharacter3DRoot.aAnimator?.SetTrigger(cGreetTrigger);
            SetCharInfo(character);
        }

        public void SetCharInfo(VuzaCharacter pCharacter)
        {
            vCharName.Localize(pCharacter.aVuzaCharacterSpec.aBaseCostumeSpec!.aLabelKey);
            vCharImageTag.Sprite = PvpLobbyCharacter.GetNameTag(pCharacter, pIsUsable: true);
            vInfoSkill[0].Show(pCharacter, FactorType.SkillA);
            vInfoSkill[1].Show(pCharacter, FactorType.SkillB);
            vInfoRank.Show(pCharacter);
        }
    }

    public const string cPath = "Prefabs0/Shop/Popup_PurchaseChar";

    private const string cGreetTrigger = "Action0";

    public CharacterCommonInfo vCharacterCommonInfo = new();

    /// <summary>Called after a successful purchase, before the confirmation message is shown.</summary>
    public Action? aAfterPurchaseDelegate { get; private set; }

    public static PurchaseCharPopup Create() => ObjectUtil.InstantiateComponentObject<PurchaseCharPopup>(cPath)!;

    /// <summary>Closes the popup at once if the shop does not sell the character.</summary>
    public void Init(int pCharNumber, Action? pAfterPurchase)
    {
        var item = GameManager.main.vGameShopData.GetItemList(GameShopData.E_SHOP_CATEGORY.Character)
            .Find(item => item.aShopItemIndex == pCharNumber);
        // No menu is attached at this point, so closing has no aIsShowPopup flag to clear.
        if (item is null)
            OnClickDestroy();
        else
            Init(item, pAfterPurchase, pMenu: null);
    }

    public void Init(GameShopData.ShopItem pShopItem, Action? pAfterPurchase, LobbyMenuShop? pMenu)
    {
        aAfterPurchaseDelegate = pAfterPurchase;
        vCharacterCommonInfo.GenerateCharacter(pShopItem.aShopItemIndex);
        _InitPurchase(pShopItem, pMenu);
    }

    protected override void _RequestBuyShopItem()
    {
        // OnClickPurchase has already set aIsPurchasing. Closing clears the menu's aIsShowPopup,
        // so another popup can open while the request runs. A refusal goes straight to ShowError.
        OnClickDestroy();
        aShopItem.RequestPurchase(_OnPurchased, ShopPurchase.ShowError);
    }

    protected override void _OnPurchased(JsonObject pReply)
    {
        var user = GameManager.main.vUserData;
        if (aShopItem.ApplyPurchase(pReply).aResult.aCharInfo is { } character)
            user.AddCharacter(character);
        user.SortCharacter();
        TopUserInfo.UpdateUserInfo();

        // The caller's screen is gone if the player has left the lobby meanwhile.
        if (PVPLobbyMgr.sMain is not null)
            aAfterPurchaseDelegate?.Invoke();
        CommonPopup.MessageBox("", "Popup_Char_Purchased", UIPopupState.OK, pOKCallback: _ => _ShowInCharacterMenu());
    }

    private void _ShowInCharacterMenu()
    {
        if (PVPLobbyMgr.sMain is not { } lobby)
            return;
        var user = GameManager.main.vUserData;
        // The new character becomes the selected one only if the user data lists it as unlocked;
        // the menu opens in either case.
        if (user.GetUnlockedCharacter(aShopItem.aShopItemIndex) is { } character)
            user.SetPlayerCharacter(character);
        lobby.PressUnderButton(PvpButton.PvpButtonType.CharacterInfo);
    }
}
