/*
 * Hands out each gift once, by its serial; taking one removes it and leaves the payout to the
 * caller.
 */
namespace Climbrace.Backend.Accounts;

/// <summary>Gold, diamonds or one box, waiting to be collected.</summary>
public sealed record Gift(int Serial, string Sender, string Message, GIFT_TYPE Type, int BoxId, int Count);

/// <summary>A player's uncollected gifts.</summary>
public sealed class Mailbox
{
    public List<Gift> Gifts { get; init; } = [];
    /// <summary>
    /// Stays as it is when gifts are taken, so no serial is reused: with 1 and 2 gone, the next is
    /// 3.
    /// </summary>
    public int LastSerial { get; set; }

    public void Add(string sender, string message, GIFT_TYPE type, int boxId, int count) =>
        Gifts.Add(new(++LastSerial, sender, message, type, boxId, count));

    public Gift Take(int serial)
    {
        // A second take of the same serial is refused here.
        var gift = Gifts.Find(gift => gift.Serial == serial) ?? throw new Refusal(CANNOT_FIND_PVP_GIFT);
        Gifts.Remove(gift);
        return gift;
    }
}
