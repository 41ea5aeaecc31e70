namespace Climbrace.Backend.Accounts;

/// <summary>The calendar of daily login rewards, which are claimed in order, one a day.</summary>
public sealed class Attendance
{
    /// <summary>Diamonds for each day of the calendar.</summary>
    public static List<int> Rewards => GameConfig.get.aAttendanceRewards;

    /// <summary>Counts the calendars, from 1.</summary>
    public int Index { get; set; } = 1;

    /// <summary>When each day of the current calendar was claimed.</summary>
    public List<DateTime> Claims { get; init; } = [];

    public DateOnly LastClaimDay { get; set; }

    /// <param name="day">Counted from 1.</param>
    /// <returns>The reward in diamonds.</returns>
    public int Claim(int index, int day, PlayerTime time)
    {
        if (index != Index || day != Claims.Count + 1 || day > Rewards.Count || time.Today <= LastClaimDay)
            throw new Refusal(CANNOT_FIND_DAILY_RESET);
        Claims.Add(time.Now);
        LastClaimDay = time.Today;
        return Rewards[day - 1];
    }

    internal void LimitWaits(PlayerTime time)
    {
        LastClaimDay = time.Limit(LastClaimDay);
        for (int i = 0; i < Claims.Count; i++)
            Claims[i] = time.Limit(Claims[i]);
        // The client offers the first day of a calendar at once, but a wrong clock can have started it too early.
        if (Claims.Count == 0 && LastClaimDay >= time.Today)
            LastClaimDay = time.Today.AddDays(-1);
    }

    internal void StartNewDay(PlayerTime time)
    {
        // The client offers the first day of a calendar at once, so a new one must wait until it can be claimed.
        if (Claims.Count < Rewards.Count || time.Today <= LastClaimDay)
            return;
        Index++;
        Claims.Clear();
    }
}
