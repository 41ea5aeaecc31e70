/*
 * Checks the texts that StringBuilderUtil makes for amounts, remaining time and durations.
 */
namespace Climbrace.Game.Tests.Foundation;

public class StringBuilderUtilTests
{
    [Theory]
    [InlineData(0, "0", "0", "0"), InlineData(1500, "1,500", "+1,500", "-1,500")]
    [InlineData(1234567, "1,234,567", "+1,234,567", "-1,234,567")]
    public void AmountsAreGroupedByThousands(int value, string plain, string gained, string spent)
    {
        var texts = StringBuilderUtil.get;
        Assert.Equal(plain, texts.GetNumberComma(value));
        // The flag alone chooses the sign, and zero gets none.
        Assert.Equal(gained, texts.GetSignNumberComma(value, pSignPlus: true));
        Assert.Equal(spent, texts.GetSignNumberComma(value, pSignPlus: false));
    }

    /// <summary>
    /// Hours run on past a day: 93784.9 seconds are 26 hours, 3 minutes and 4 seconds, with the
    /// fraction dropped. A moment already past shows zero.
    /// </summary>
    [Theory]
    [InlineData(93784.9, "26:03:04"), InlineData(360_000, "100:00:00"), InlineData(.9, "00:00:00")]
    [InlineData(-7, "00:00:00")]
    public void RemainingTimeIsFormattedAndClampedAtZero(double seconds, string text)
    {
        using var host = TestHost.Start();
        // The fixed clock makes the remaining time exact.
        host.Utc = new(2030, 1, 1, 0, 0, 0, DateTimeKind.Utc);
        Assert.Equal(text, StringBuilderUtil.get.GetRemainTimeString(host.Utc.AddSeconds(seconds)));
        // The first argument is minutes taken off the end time, which cancels the 300 added
        // seconds.
        Assert.Equal(text, StringBuilderUtil.get.GetRemainTimeString(5, host.Utc.AddSeconds(seconds + 300)));
    }

    /// <summary>
    /// Unlike remaining time, a negative duration is not clamped.
    /// </summary>
    [Theory]
    [InlineData(59, "00:00:59"), InlineData(3600, "01:00:00"), InlineData(-5, "00:00:-05")]
    public void SecondsAreFormattedAsHoursMinutesAndSeconds(int seconds, string text) =>
        Assert.Equal(text, StringBuilderUtil.get.GetSecToTimeString(seconds));
}
