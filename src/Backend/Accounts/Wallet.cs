/*
 * Holds an account's balances in one array and changes them through a single private step, Book,
 * which also queues the matching ledger entry in UnsavedEntries. Add and Pay check the amount and
 * decide how much to book on which balance. Their gift-type overloads translate the type first, so
 * they accept only gold and diamonds.
 */
namespace Climbrace.Backend.Accounts;

/// <summary>The four balances. Nothing else changes them, and every change becomes a ledger entry.</summary>
public sealed class Wallet(int gold, int diamonds, int paidDiamonds, int craftPoints)
{
    /// <summary>
    /// Indexed by the numeric value of Currency, so the order here must match that enum.
    /// </summary>
    private readonly int[] _balances = [gold, diamonds, paidDiamonds, craftPoints];

    public int this[Currency currency] => _balances[(int)currency];

    public int Gold => this[Currency.Gold];
    public int Diamonds => this[Currency.Diamonds];
    public int PaidDiamonds => this[Currency.PaidDiamonds];
    public int CraftPoints => this[Currency.CraftPoints];

    internal List<LedgerEntry> UnsavedEntries { get; } = [];

    public static Currency CurrencyOf(GIFT_TYPE type) => type switch
    {
        GIFT_TYPE.GOLD => Currency.Gold,
        GIFT_TYPE.DIAMOND => Currency.Diamonds,
        _ => throw new ArgumentOutOfRangeException(nameof(type), type, "not a currency"),
    };

    /// <summary>A balance stops at the largest number that the client can read.</summary>
    public void Add(Currency currency, int amount, Reason reason)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(amount);
        // The entry records what was really added: with a balance 10 below int.MaxValue, adding 25
        // books 10.
        Book(currency, Math.Min(amount, int.MaxValue - this[currency]), reason);
    }

    public void Add(GIFT_TYPE type, int amount, Reason reason) => Add(CurrencyOf(type), amount, reason);

    /// <summary>A price in diamonds takes the free ones first, then the paid ones.</summary>
    /// <exception cref="Refusal">The funds are short.</exception>
    public void Pay(Currency currency, int price, Reason reason)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(price);
        // With 70 free and 50 paid diamonds, a price of 100 leaves a shortfall of 30, booked below
        // as -70 and -30. Other currencies have no reserve, so a shortfall there refuses, before a
        // balance has changed.
        int shortfall = Math.Max(0, price - this[currency]);
        if (shortfall > (currency == Currency.Diamonds ? PaidDiamonds : 0))
        {
            throw new Refusal(currency switch
            {
                Currency.Gold => NOT_ENOUGH_GOLD,
                Currency.CraftPoints => CANNOT_CREATE_ACC,
                _ => NOT_ENOUGH_DIAMOND,
            });
        }

        Book(currency, shortfall - price, reason);
        Book(Currency.PaidDiamonds, -shortfall, reason);
    }

    public void Pay(GIFT_TYPE type, int price, Reason reason) => Pay(CurrencyOf(type), price, reason);

    private void Book(Currency currency, int amount, Reason reason)
    {
        if (amount == 0)
            return;
        _balances[(int)currency] += amount;
        UnsavedEntries.Add(new(currency, amount, reason));
    }
}
