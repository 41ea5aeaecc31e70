namespace Climbrace.Backend.Accounts;

public enum CouponKind
{
    /// <summary>Each account can redeem the coupon once.</summary>
    Word,

    /// <summary>Only the first account can redeem the coupon.</summary>
    Serial,

    /// <summary>A serial; an account can use only one code of the group.</summary>
    Group,
}

/// <summary>A code that puts gifts into the mailbox, as the operator lists it in coupons.json.</summary>
public sealed record Coupon(string Code, CouponKind Kind, IReadOnlyList<CouponGift> Gifts, string? Group = null)
{
    public static IReadOnlyList<Coupon> Defaults { get; } =
        [new("WELCOME", CouponKind.Word, [new(GIFT_TYPE.GOLD, GiftCount: 1000), new(GIFT_TYPE.DIAMOND, GiftCount: 10)])];

    /// <summary>Describes what is wrong with the coupon; null if it can be redeemed.</summary>
    public string? FindError() =>
        Code.Length == 0 || !Code.All(letter => char.IsAscii(letter) && !char.IsLower(letter))
            ? "has a code that is not upper-case ASCII"
        : (Kind == CouponKind.Group) == (Group is null) ? "needs a group if, and only if, its kind is \"group\""
        : Gifts.Any(gift => gift is not { IsValid: true }) ? "has a gift that is not gold, diamonds or one known box"
        : null;
}

/// <param name="GiftVar">The box id of a box gift.</param>
public sealed record CouponGift(GIFT_TYPE GiftType, int GiftCount, int GiftVar = 0)
{
    internal bool IsValid => GiftType == GIFT_TYPE.BOX
        ? GiftCount == 1 && VuzaBoxRewardSpecTable.get.GetSpec(GiftVar) is not null
        : GiftCount > 0 && GiftType is GIFT_TYPE.GOLD or GIFT_TYPE.DIAMOND;
}

/// <summary>The valid coupons and the record of who has used them.</summary>
public sealed class Coupons(Store store, IReadOnlyList<Coupon> coupons)
{
    private const string Sender = "Climbrace";

    public void Redeem(Account account, string code)
    {
        var coupon = coupons.FirstOrDefault(coupon => coupon.Code == code) ?? throw new Refusal(CANNOT_FIND_COUPON);
        CheckUnused(account, coupon);
        store.Execute("INSERT INTO coupon_use VALUES ($1, $2, $3)", code, account.Number, coupon.Group);
        foreach (var gift in coupon.Gifts)
            account.Mailbox.Add(Sender, message: code, gift.GiftType, gift.GiftVar, gift.GiftCount);
    }

    private void CheckUnused(Account account, Coupon coupon)
    {
        if (coupon.Kind == CouponKind.Word)
        {
            if (store.Exists("SELECT 1 FROM coupon_use WHERE code = $1 AND account = $2", coupon.Code, account.Number))
                throw new Refusal(INVALID_USED_COUPON_WORD);
            return;
        }

        if (store.Exists("SELECT 1 FROM coupon_use WHERE code = $1", coupon.Code))
            throw new Refusal(INVALID_USED_COUPON_SRL);

        bool isGroupUsed = store.Exists(
            "SELECT 1 FROM coupon_use WHERE coupon_group = $1 AND account = $2", coupon.Group, account.Number);
        if (isGroupUsed)
            throw new Refusal(INVALID_USED_COUPON_GROUP);
    }
}
