using Climbrace.Game.App;
using Climbrace.Game.ServerClient;
using static Climbrace.Game.ServerClient.GameShopData;

namespace Climbrace.Game.Economy;

/// <summary>Draws one type of item inside a shop tile, and runs the free gold's countdown.</summary>
public sealed class ShopItemContent : Component
{
    private const int cShopPortraitNo = 5;
    private const float cLiftTime = .3f;

    private static readonly UiMovement cLift =
        new(cLiftTime, static (pose, t) => pose.Moved(0, 60 * t * t).Faded(1 - t * 1.2f));

    public Image vIcon = null!;
    public Text? vAmount;

    /// <summary>Covers an owned character, and the free gold during its cooldown.</summary>
    public SceneObject? vImageGray;

    public Text? vRemainTime;
    public Image? vAttentionIcon;

    public bool aIsFreeGold { get; private set; }

    /// <summary>Whether the item cannot be bought now.</summary>
    public bool aIsCovered { get; private set; }

    protected override void OnCreate() => this.CheckLinks([vIcon]);

    protected override void OnUpdate()
    {
        if (aIsFreeGold)
            _UpdateFreeGoldItem();
    }

    public void Init(GameShopData.ShopItem pShopItem)
    {
        int count = pShopItem.aItemKind1Count;
        var type = pShopItem.aShopItemType;
        vAmount?.Write($"{count:N0}");
        vIcon.Sprite = type switch
        {
            E_SHOP_ITEM_TYPE.Character => Spawner.sGetShopCharCutScene(count, cShopPortraitNo),
            E_SHOP_ITEM_TYPE.Package => Spawner.sGetTreasureBoxSprite(pShopItem.aVuzaBoxRewardSpec?.aBoxPrefabId ?? 0),
            _ => Spawner.sGetShopIcon($"slot_{pShopItem.aVuzaShopItemSpec?.aItemIconCode}"),
        };
        vIcon.SetNativeSize();

        aIsFreeGold = type == E_SHOP_ITEM_TYPE.Gold
            && pShopItem is { aShopCategory: E_SHOP_CATEGORY.Recommend, aIsFree: true };
        aIsCovered = type == E_SHOP_ITEM_TYPE.Character
            && GameManager.main.vUserData.GetUnlockedCharacter(count) is not null;
        vImageGray?.Active = aIsCovered;
        vAttentionIcon?.Object.Active = false;
        if (aIsFreeGold)
            _UpdateFreeGoldItem();
    }

    private void _UpdateFreeGoldItem()
    {
        bool wasCovered = aIsCovered;
        var cooldown = GameManager.main.vGameShopData.aFreeGoldResetTime - GameManager.main.vUserData.aServerUTCTime;
        aIsCovered = cooldown > TimeSpan.Zero;
        vAttentionIcon?.Object.Active = !aIsCovered;
        if (aIsCovered)
        {
            vImageGray?.Active = true;
            vRemainTime?.WriteTime(cooldown);
        }
        else if (wasCovered && vImageGray is { } cover)
        {
            _LiftCover(cover);
        }
    }

    private void _LiftCover(SceneObject pCover)
    {
        pCover.PlayMovement(cLift);
        vIcon.PlayMovement(UiMovement.Hop().After(cLiftTime / 2));

        // The cover is transparent shortly before its movement ends and would restore it.
        RunLater(() => pCover.Active = aIsCovered, cLiftTime * .85f);
    }
}
