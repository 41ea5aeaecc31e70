using static Climbrace.Rules.Data.VuzaQuestSpec;

namespace Climbrace.Backend.Accounts;

/// <summary>A player's or a bot's game state, loaded for the length of one transaction.</summary>
public sealed class Account(long number, Member member, Wallet wallet, Progress progress, DateTime now)
{
    /// <summary>The key in the database. It stays the same when the account moves to another member.</summary>
    public long Number => number;

    public Member Member => member;

    /// <summary>The id by which clients know the account.</summary>
    public string Id => $"{member.Id}";

    public required string Nickname { get; set; }
    public bool IsBot => member.IsBot;
    public DateTime? LastLogin { get; set; }

    public Wallet Wallet => wallet;
    public Progress Progress { get; private set; } = progress;

    public Accessories Accessories => Progress.Accessories;
    public Attendance Attendance => Progress.Attendance;
    public Boxes Boxes => Progress.Boxes;
    public Channels Channels => Progress.Channels;
    public Characters Characters => Progress.Characters;
    public FreeRewards FreeRewards => Progress.FreeRewards;
    public Mailbox Mailbox => Progress.Mailbox;
    public Purchases Purchases => Progress.Purchases;
    public Quests Quests => Progress.Quests;
    public Tutorial Tutorial => Progress.Tutorial;

    /// <summary>
    /// The standing in today's period. Reading it ends an earlier period, so that requests which do not concern the league
    /// leave that one open: after a journey to the west, its day may go on once the login has stored the new time zone.
    /// </summary>
    public League League
    {
        get
        {
            Progress.League.CatchUp(number, Time);
            return Progress.League;
        }
    }

    /// <summary>The time of the transaction, in the player's zone.</summary>
    public PlayerTime Time => new(now, Progress.ZoneOffset, Progress.LoginDay);

    /// <summary>Whether a day has begun that no login has started yet.</summary>
    public bool IsNewDayDue => Time.Today > Progress.LoginDay;

    /// <summary>
    /// Whether the player has to log in again: for a new day, or because the server's clock was ahead at the last login,
    /// since only a login repairs what was stored then.
    /// </summary>
    public bool IsLoginDue => IsNewDayDue || LastLogin > Time.Now;

    /// <summary>
    /// Repairs what was stored while the server's clock was ahead. Without this, everything that is counted by the day or
    /// has to wait would stop until that date.
    /// </summary>
    public void LimitWaits()
    {
        Progress.LoginDay = Time.Limit(Progress.LoginDay);
        if (Progress.LastInsurance is { } insurance)
            Progress.LastInsurance = Time.Limit(insurance);
        Attendance.LimitWaits(Time);
        Boxes.LimitWaits(Time);
        FreeRewards.LimitWaits(Time);
        League.LimitWaits(Time);
        Purchases.LimitWaits(Time);
        Quests.LimitWaits(Time);
    }

    /// <summary>Resets whatever is counted by the day and pays a returning player.</summary>
    /// <returns>The index of the comeback reward that was paid, or -1.</returns>
    public int StartNewDay(Random random)
    {
        int daysAway = LastLogin is null ? 0 : Time.Today.DayNumber - Progress.LoginDay.DayNumber;
        Progress.LoginDay = Time.Today;
        Quests.StartDay(Time.Today, random);
        Quests.Count(QuestType.Login);
        Purchases.StartNewDay();
        Attendance.StartNewDay(Time);

        var config = GameConfig.get;
        int reward = config.aSleepUserTargetDays.FindLastIndex(days => daysAway >= days);
        if (reward >= 0)
            wallet.Add(
                (GIFT_TYPE)config.aSleepUserRewardType[reward], config.aSleepUserRewardValue[reward], Reason.Comeback);
        return reward;
    }

    /// <summary>Removes all that the player owned. The row remains, because the ledger refers to it.</summary>
    internal void Erase()
    {
        foreach (var currency in Enum.GetValues<Currency>())
            wallet.Pay(currency, wallet[currency], Reason.Deletion);
        Nickname = "";
        LastLogin = null;
        Progress = new();
    }
}
