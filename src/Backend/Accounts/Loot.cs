using static Climbrace.Rules.Data.VuzaAccSpec;

namespace Climbrace.Backend.Accounts;

/// <summary>What a box has paid into an account.</summary>
public sealed record Payout(int Gold, int Diamonds, IReadOnlyList<Accessory> Accessories);

/// <summary>The random rewards: the contents of boxes and the accessory gacha.</summary>
public sealed class Loot(Random random)
{
    /// <summary>Draws the contents of a box and adds them to the account.</summary>
    public Payout OpenBox(Account account, VuzaBoxRewardSpec box, Reason reason)
    {
        int gold = 0;
        int diamonds = 0;
        List<VuzaAccSpec> accessories = [];
        foreach (var item in box.aRewardList.Select(id => VuzaItemSpecTable.get.GetSpec(id)!))
        {
            int amount = random.Next(item.aMinValue, item.aMaxValue + 1);
            if (item.aType == (int)GIFT_TYPE.GOLD)
                gold += amount;
            else if (item.aType == (int)GIFT_TYPE.DIAMOND)
                diamonds += amount;
            else
                accessories.AddRange(Draw(VuzaAccGachaSpecTable.get.GetSpec(item.aAccGachaId)!, amount));
        }

        account.Wallet.Add(Currency.Gold, gold, reason);
        account.Wallet.Add(Currency.Diamonds, diamonds, reason);
        return new(gold, diamonds, account.Accessories.AddRange(accessories, account.Time.Now));
    }

    /// <summary>
    /// If no accessory reaches the gacha's guaranteed grade, the last one is drawn again among those that do.
    /// </summary>
    public List<VuzaAccSpec> Draw(VuzaAccGachaSpec gacha, int count)
    {
        List<VuzaAccSpec> drawn = [.. Enumerable.Range(0, count).Select(_ => DrawOne(gacha, _ => true))];
        if (count > 0 && !drawn.Exists(IsGuaranteedGrade))
            drawn[^1] = DrawOne(gacha, IsGuaranteedGrade);
        return drawn;

        bool IsGuaranteedGrade(VuzaAccSpec spec) => (int)spec.aGrade >= gacha.aMinGrade;
    }

    /// <summary>Draws a grade by the gacha's odds, then any accessory of that grade that passes the filter.</summary>
    public VuzaAccSpec DrawOne(VuzaAccGachaSpec gacha, Func<VuzaAccSpec, bool> filter)
    {
        var grades = VuzaAccSpecTable.get.aAccSpecDic.Values
            .Where(spec => IsOffered(gacha, spec) && filter(spec))
            .GroupBy(spec => spec.aGrade);
        var grade = random.PickWeighted([.. grades], grade => gacha.aGachaProb[(int)grade.Key]);
        return random.Pick([.. grade]);
    }

    private static bool IsOffered(VuzaAccGachaSpec gacha, VuzaAccSpec spec) =>
        (gacha.aTargetParts == Parts.None || gacha.aTargetParts == spec.aPart)
        && gacha.aTargetCharacter.Any(type => type == 0 || VuzaAccSpecTable.ConvertToCharNumber(type) == spec.aCharNumber);
}
