using Climbrace.Game.App;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Economy;

/// <summary>The lobby's button for the start packages, labelled with the gold of the next one.</summary>
public sealed class StartPackage
{
    public SceneObject vStartPackage = null!;
    public Text vTextReward = null!;

    public static bool IsAvailable(GameShopData.ShopItem pPackage) => pPackage.aCurrentBuyCount < pPackage.aMaxBuyCount;

    /// <summary>The packages that the player's open maps have unlocked, with the used-up ones last.</summary>
    public static List<GameShopData.ShopItem> GetUnlockedPackages()
    {
        var manager = GameManager.main;
        var lastOpenMap = manager.vUserData.GetLastOpenChannel()?.vVuzaMapSpec;
        return
        [
            .. VuzaMapSpecTable.get.aSpecs
                .Select(map => map.aStartPackage)
                .Prepend(GameShopData.ShopItem.cBeginnerStartPackage)
                .Distinct()
                .Where(index => VuzaShopItemSpec.IsStartPackageUnlocked(index, lastOpenMap))
                .Select(manager.vGameShopData.GetSpecialOfferItem)
                .OfType<GameShopData.ShopItem>()
                .OrderByDescending(IsAvailable)
                .ThenBy(package => package.aShopItemIndex),
        ];
    }

    public void SetStartPackage(bool pEnable) => SetStartPackage(pEnable ? GetUnlockedPackages().FirstOrDefault() : null);

    /// <summary>
    /// Shows the button for this package. Hides it if there is none to buy, and during the training, whose progress is
    /// shown in the same place.
    /// </summary>
    public void SetStartPackage(GameShopData.ShopItem? pShopItem)
    {
        vStartPackage.Active =
            pShopItem is not null && IsAvailable(pShopItem) && GameManager.main.vUserData.IsClearTutorial();
        if (vStartPackage.Active)
            vTextReward.Write(pShopItem!.GetRewardRange()?.aRewardGoldString);
    }
}
