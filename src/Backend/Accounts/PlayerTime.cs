namespace Climbrace.Backend.Accounts;

/// <summary>A moment in a player's time zone, where days begin at local midnight.</summary>
/// <param name="Now">In UTC.</param>
/// <param name="ZoneOffset">Minutes ahead of UTC.</param>
/// <param name="EarliestDay">Keeps the day from going back when the player changes the zone.</param>
public readonly record struct PlayerTime(DateTime Now, int ZoneOffset, DateOnly EarliestDay)
{
    /// <summary>
    /// No real zone is further from UTC, and each larger offset would start another day with its rewards.
    /// </summary>
    public const int MaxZoneOffset = 14 * 60;

    public DateOnly Today
    {
        get
        {
            var day = DateOnly.FromDateTime(Now.AddMinutes(ZoneOffset));
            return day > EarliestDay ? day : EarliestDay;
        }
    }

    /// <summary>The day, or today if only a wrong clock can have stored it.</summary>
    public DateOnly Limit(DateOnly day) =>
        day > DateOnly.FromDateTime(Now.AddMinutes(MaxZoneOffset)) ? DateOnly.FromDateTime(Now.AddMinutes(ZoneOffset)) : day;

    /// <summary>The date, or the end of the longest wait from now on if that is earlier.</summary>
    public DateTime Limit(DateTime date, TimeSpan longestWait = default)
    {
        var latest = Now + longestWait;
        return date > latest ? latest : date;
    }

    /// <summary>The player's midnight at which the day starts, in UTC.</summary>
    public DateTime StartOf(DateOnly day) =>
        day.ToDateTime(TimeOnly.MinValue, DateTimeKind.Utc).AddMinutes(-ZoneOffset);

    /// <summary>The player's midnight at which the day ends, in UTC.</summary>
    public DateTime EndOf(DateOnly day) => StartOf(day.AddDays(1));
}
