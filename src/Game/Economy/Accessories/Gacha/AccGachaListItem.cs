/*
 * Fills one gacha page from its sheet entry, hands each draw button its own entry, and opens the
 * odds popup for the page. Each time the page is enabled it also schedules a check that may offer
 * diamonds to a player who is short of them.
 */
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Economy;

/// <summary>One gacha page: a banner with two draw buttons.</summary>
public sealed class AccGachaListItem : Component
{
    /// <summary>
    /// Gives the page time to be filled and the popup stack time to settle before the offer is
    /// considered.
    /// </summary>
    private const float cOfferDelaySeconds = .3f;
    private const int cMinOfferDrawCount = 10;

    public Text vTitle = null!;
    public Text vDesc = null!;
    public Image vInnerBgImg = null!;
    public SceneObject vSale = null!;
    public Text vSaleText = null!;
    public SceneObject vGachaProbButton = null!;
    public AccGachaButton[] vGachaButtons = [];

    /// <summary>
    /// Set by SetGachaPage and read later by the odds popup and the offer. The offer copes with
    /// null, but the odds button needs a page.
    /// </summary>
    private VuzaAccGachaPage? mAccGachaPage;

    protected override void OnCreate() =>
        this.CheckLinks([vTitle, vDesc, vInnerBgImg, vSale, vSaleText, vGachaProbButton]);

    protected override void OnEnable() => RunLater(_PromptSpecialOffer, cOfferDelaySeconds);

    public void SetGachaPage(VuzaAccGachaPage pPage, AccGachaPageList.SpriteResouceManager pSprites)
    {
        mAccGachaPage = pPage;
        Object.Name = $"GachaPage{pPage.aIndex}";
        vTitle.Localize(pPage.aTitleKey);
        vDesc.Localize(pPage.aDescKey);
        // The banner is matched by sprite name; a name that is not in the list leaves the image
        // without a sprite.
        vInnerBgImg.Sprite = Array.Find(pSprites.vInnerBgSprites, sprite => sprite?.Name == pPage.aBanner);
        // Pairs buttons and entries by position and stops at the shorter list.
        foreach (var (button, pageButton) in vGachaButtons.Zip(pPage.aButtons))
            button.SetGachaButton(pageButton, pSprites);
        vSale.Active = pPage.aDiscount > 0;
        vSaleText.Localize("Accessory_Gacha_Sale", pPage.aDiscount);
        vGachaProbButton.Active = LocalizingTable.get.aLanguage == LocalizingLanguage.Korean;
    }

    public void OnClickGachaProb() =>
        ObjectUtil.InstantiateComponentObject<GachaProbabilityPopup>(GachaProbabilityPopup.cPath)
            ?.Init(mAccGachaPage!.aIndex);

    /// <summary>Offers diamonds to a player who cannot afford this page's large draw.</summary>
    private void _PromptSpecialOffer()
    {
        const GameShopData.E_SPECIAL_OFFER_TYPE offer = GameShopData.E_SPECIAL_OFFER_TYPE.Diamond;
        var game = GameManager.main;
        if (!AccGachaButton.aIsGachaTutorialCleared || game.aIsReviewServer)
            return;

        // A quick player is already confirming a draw or watching it open.
        if (PopUpManager.main?.PeekItem() is not AccGachaContentPanel)
            return;
        // Takes the first draw on the page that costs diamonds and gives at least 10; a page
        // without one yields null.
        var largeDraw = mAccGachaPage?.aButtons
            .Select(button => VuzaAccGachaSpecTable.get.GetSpec(button.aGachaIndex))
            .FirstOrDefault(gacha => gacha is { aGachaCount: >= cMinOfferDrawCount, aCostType: GIFT_TYPE.DIAMOND });
        // A null price makes the comparison false, so a page without a large diamond draw never
        // prompts. A balance equal to the price does not prompt either.
        if (game.vUserData.aTotalCash < largeDraw?.aCostValue
            && game.vGameShopData.GetSpecialOfferView(offer) is { aCanView: true })
            PVPLobbyMgr.sMain?.OnClickSpecialOffer(offer);
    }
}
