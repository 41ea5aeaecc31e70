/*
 * Checks the game clock, its date parsers, the local timestamp, the singleton getters and the way
 * the time scales combine. Tests that need simulated time hold a TestHost in a using variable and
 * move time on with Step or Run. They reach the singletons through static get properties after the
 * host has started. The scale tests change PlayTime and read the combined result back from
 * HostTime.Scale.
 */
namespace Climbrace.Game.Tests.Foundation;

public class TimeTests
{
    [Fact]
    public void TheClockAdvancesFromTheTimeItIsSetTo()
    {
        using var host = TestHost.Start();
        var clock = TimeUtil.get;
        host.Step();
        Assert.Equal(HostTime.LocalNow, clock.aSyncTime);

        DateTime start = new(2017, 4, 12, 10, 20, 30);
        var end = start.AddSeconds(2);
        clock.aSyncTime = start;
        Assert.True(clock.IsAvailableTime(start, end));
        // Two seconds bring the clock to the end within a millisecond; the extra step below
        // carries it past the end, which closes the range.
        host.Run(seconds: 2);
        Assert.Equal(0, clock.GetRemainTime(end).TotalSeconds, 1e-3);
        host.Step();
        Assert.False(clock.IsAvailableTime(start, end));
    }

    [Fact]
    public void SingletonsAreNullOutsidePlayMode()
    {
        using var host = TestHost.Start();
        PlayMode.IsPlaying = false;
        Assert.Equal((null, null, null), (TimeUtil.get, GameConfig.get, LocalPushConfig.get));
        PlayMode.IsPlaying = true;
        Assert.NotNull(TimeUtil.get);
        Assert.NotNull(GameConfig.get);
    }

    [Fact]
    public void DatesAreParsedInBothFormats()
    {
        using var host = TestHost.Start();
        DateTime date = new(2017, 4, 12, 10, 20, 30);
        Assert.Equal(date, TimeUtil.get.ConvertStrToDateTime("20170412102030"));
        Assert.Equal(date, TimeUtil.get.ConvertStrToDateTimeInClient("2017/04/12 10:20:30"));
        Assert.Equal(date, TimeUtil.get.ConvertStrToDateTimeInClient("2017-04-12 10:20:30"));
        Assert.Throws<FormatException>(() => TimeUtil.get.ConvertStrToDateTime("20171312102030"));
    }

    /// <summary>
    /// The input is one second after the start of 1970, so 1000 is due for both kinds. A conversion
    /// through the machine's time zone would shift one of them wherever local time differs from
    /// UTC.
    /// </summary>
    [Theory]
    [InlineData(DateTimeKind.Utc), InlineData(DateTimeKind.Local)]
    public void ALocalTimestampIgnoresTheDateTimeKind(DateTimeKind kind) =>
        Assert.Equal(1000, NodeUtil.GetLocalJavaScriptMilliseconds(new(1970, 1, 1, 0, 0, 1, kind)));

    [Fact]
    public void PausingOverridesEveryOtherTimeScale()
    {
        using var host = TestHost.Start();
        var time = PlayTime.get;
        time.aNormalTimeScale = .5f;
        Assert.Equal(.5f, HostTime.Scale);
        time.AccelTime(3);
        // The debug factor multiplies the acceleration, 3 × .1 = .3, and the normal scale of .5
        // has no part in it. Undoing pause, debug and acceleration in turn uncovers 3 and then .5.
        time.DebugAccelTime(.1f);
        Assert.Equal((.3f, .3f), (HostTime.Scale, time.aAccelTimeScale));
        time.PauseTime(true);
        Assert.Equal(0, HostTime.Scale);
        time.PauseTime(false);
        time.DebugAccelTime(false);
        Assert.Equal(3, HostTime.Scale);
        time.AccelTime(false);
        Assert.Equal(.5f, HostTime.Scale);
    }

    [Fact]
    public void TheAlternativeSlowKeyOverridesTheFastKey()
    {
        using var host = TestHost.Start();
        PlayTime.get.AccelTime(2);
        PlayTime.get.vAccelKeyCode = Key.Space;
        PlayTime.get.vSlowKeyCode = Key.S;
        PlayTime.get.vSlowAltKeyCode = Key.LeftShift;

        float ScaleAfter(Action<Key> change, Key key)
        {
            change(key);
            host.Step();
            return HostTime.Scale;
        }

        // With an acceleration of 2, a slow key gives 2 × .1 = .2 and the fast key 2 × 10 = 20.
        // Space only takes effect once Left Shift is released.
        Assert.Equal(.2f, ScaleAfter(host.KeyDown, Key.LeftShift));
        Assert.Equal(.2f, ScaleAfter(host.KeyDown, Key.Space));
        Assert.Equal(20, ScaleAfter(host.KeyUp, Key.LeftShift));
        Assert.Equal(2, ScaleAfter(host.KeyUp, Key.Space));
        Assert.Equal(.2f, ScaleAfter(host.KeyDown, Key.S));
        Assert.Equal(2, ScaleAfter(host.KeyUp, Key.S));
    }

    [Fact]
    public void ASecondPlayTimeInstanceIsDestroyed()
    {
        using var host = TestHost.Start();
        var first = PlayTime.get;
        var second = Scenes.Place(FoundationTemplates.PlayTime());
        host.Step();
        Assert.Same(first, PlayTime.get);
        Assert.True(second.IsDestroyed);
        Assert.Equal("Climbrace.Game.Foundation.PlayTime", first.Object.Name);
    }
}
