/*
 * Builds the attendance calendar for the login reply and pays out one day of it. The list of
 * claims is the state behind both: its length is the number of received days, and position i
 * belongs to day i + 1. List and Claim both take their dates from ReceivedAt, so the calendar and
 * the reply to a claim agree.
 */
namespace Climbrace.Backend.Requests;

internal static class AttendanceRequests
{
    private enum Highlight { Normal, Middle, Last }

    public static object List(Account account)
    {
        var claims = account.Attendance.Claims;
        return new
        {
            attendanceIndex = account.Attendance.Index,
            time_zone_offset = account.Progress.ZoneOffset,
            list = Attendance.Rewards.Select((reward, index) => new
            {
                day_count = index + 1,
                reward,
                reward_type = GIFT_TYPE.DIAMOND,
                highlight = HighlightOf(index),
                received = Replies.Flag(index < claims.Count),
                recv_date = index < claims.Count ? ReceivedAt(account, index) : WireJson.Never,
            }),
        };
    }

    public static object Claim(Call call)
    {
        int day = call.Int("day_count");
        // This must run before ReceivedAt below, which reads the claim at position day - 1.
        int reward = call.Account.Attendance.Claim(call.Int("type"), day, call.Account.Time);
        call.Wallet.Add(Currency.Diamonds, reward, Reason.Attendance);
        return new
        {
            user = Replies.Balances(call.Wallet),
            dailyReward = new
            {
                time_zone_offset = call.Account.Progress.ZoneOffset,
                day_count = day,
                received = 1,
                recv_date = ReceivedAt(call.Account, day - 1),
            },
        };
    }

    /// <summary>
    /// The client offers the next day from the midnight after this time. A journey can move the last claim's own time to
    /// another day than the one that was claimed.
    /// </summary>
    private static DateTime ReceivedAt(Account account, int index)
    {
        var attendance = account.Attendance;
        var claim = attendance.Claims[index];
        // Only the last claim decides when the next day is offered, so earlier ones are returned
        // as they are.
        if (index < attendance.Claims.Count - 1)
            return claim;

        var startOfDay = account.Time.StartOf(attendance.LastClaimDay);
        return claim >= startOfDay && claim < account.Time.EndOf(attendance.LastClaimDay) ? claim : startOfDay;
    }

    /// <summary>
    /// The last day is tested first, so it is Last whatever it pays. Rewards of 10, 10, 20, 10, 50
    /// give Normal, Normal, Middle, Normal, Last.
    /// </summary>
    private static Highlight HighlightOf(int index) =>
        index == Attendance.Rewards.Count - 1 ? Highlight.Last
        : Attendance.Rewards[index] > Attendance.Rewards.Min() ? Highlight.Middle
        : Highlight.Normal;
}
