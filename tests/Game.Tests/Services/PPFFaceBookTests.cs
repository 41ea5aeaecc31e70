/*
 * Checks that the daily share recorded by PPFFaceBook is blocked for the local calendar day on
 * which it was made and is available on a later or an earlier one.
 */
using Climbrace.Game.Services;

namespace Climbrace.Game.Tests.Services;

public sealed class PPFFaceBookTests
{
    [Theory]
    [InlineData(1, false)]
    [InlineData(3, true)]
    [InlineData(-23, true)]
    public void ADailyActionIsAvailableOnAnyOtherLocalDay(int hoursLater, bool isAvailable)
    {
        using var host = TestHost.Start();
        HostTime.Zone = TimeZoneInfo.CreateCustomTimeZone("East", TimeSpan.FromHours(9), null, null);
        // This is 22:00 local time. One hour later is 23:00 of the same day, three hours later is
        // 01:00 of the next, and 23 hours back is 23:00 of the day before.
        host.Utc = new(2026, 3, 2, 13, 0, 0, DateTimeKind.Utc);
        var record = new PPFFaceBook();
        Assert.True(record.GetAvailableDailyFeedShare());

        record.SetDailyFeedShare();
        host.Utc += TimeSpan.FromHours(hoursLater);

        Assert.Equal(isAvailable, record.GetAvailableDailyFeedShare());
    }
}
