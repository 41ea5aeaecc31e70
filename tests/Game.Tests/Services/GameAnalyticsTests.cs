/*
 * Checks which analytics hits game events produce and that they end up in the file. The
 * constructor logs a trained client in and dispatches what that queued, so a test then sees its
 * own hits through Actions, which renders the sink's queue as "label=value". The last test goes
 * past the queue and reads the file written when the game quits.
 */
using Climbrace.Game.Services;

namespace Climbrace.Game.Tests.Services;

public sealed class GameAnalyticsTests : IDisposable
{
    private readonly TestWorld _world = TestWorld.Start();
    private readonly GameAnalytics _analytics;

    public GameAnalyticsTests()
    {
        _world.Client.Grant(trained: true);
        _analytics = _world.Client.LogIn().Manager.vAnalytics;
        // Empties the queue of the hits from logging in; without this the exact lists expected
        // below would not match.
        _analytics.DispatchHits();
    }

    private string[] Actions => [.. ((AnalyticsFile)_analytics.vSink).aQueuedHits.Select(hit => $"{hit["label"]}={hit["value"]}")];

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// Up to 449 plays the bucket is the next multiple of 50 above the count, so 49 gives 50 but 50
    /// gives 100. The last two rows pin the counts from 450 on, which do not follow that rule.
    /// </summary>
    [Theory]
    [InlineData(49, 50)]
    [InlineData(50, 100)]
    [InlineData(449, 450)]
    [InlineData(450, 0)]
    [InlineData(777, 500)]
    public void HeightsAreFiledUnderABucketOfPlays(int plays, int bucket)
    {
        Preferences.SetInt("PvPPlayCount", plays);

        _analytics.LogHeightByPlayCount(120);

        Assert.Equal([$"HeightByPlay_{bucket}=120"], Actions);
    }

    [Fact]
    public void TodaysPlaysLeaveOutFriendMatchesAndRestartOnTheSameDayOfTheNextMonth()
    {
        var character = VuzaCharacterSpecTable.get.aSpecs[0];
        _analytics.LogCharacterUsage(character);
        _world.Skip(TimeSpan.FromDays(31));
        _analytics.LogCharacterUsage(character);
        _analytics.LogCharacterUsage(character);
        _world.Client.Manager.SetFriendMatch(true, "2");
        _analytics.LogCharacterUsage(character);

        _analytics.LogQuestClearTodayPlayCount(7);
        _analytics.LogFirstPurchase();
        _analytics.LogFirstPurchase();

        // The slice skips the three hits queued before these. Today's count is 2: the use before
        // the 31-day skip and the one in a friend match are left out.
        Assert.Equal(["Quest_Clear_PlayCount_7=2", "FirstPurchase:=3", "FirstPurchase:=0"], Actions[3..]);
    }

    [Fact]
    public void ADayCountsOnceForEveryRangeThatItFallsInto()
    {
        _world.Client.User.aPlayDay = 7;

        _analytics.LogDayCount();
        _analytics.LogDayCount();

        // Day 7 lies within both 15 and 30 days, hence two hits; the second call on the same day
        // adds none.
        Assert.Equal(["DayCount: In_15_Days_1_Times=1", "DayCount: In_30_Days_1_Times=1"], Actions);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(4 << 20)]
    public void QueuedHitsReachTheFileWhenTheGameQuitsAndAFullFileBeginsAgain(int fileBytes)
    {
        var folder = Directory.CreateTempSubdirectory();
        // The filler is either empty or 4 << 20 = 4,194,304 bytes. In the second case the x's must
        // be gone afterwards, or the first line would not parse as a hit.
        File.WriteAllText(Path.Combine(folder.FullName, AnalyticsFile.cFileName), new string('x', fileBytes));
        Preferences.Open(Path.Combine(folder.FullName, "preferences.json"));
        _analytics.LogFriendInvite();
        // One hit is dispatched and the next is left in the queue, so quitting has to write both
        // kinds, plus its own GameQuit_Scene.
        _analytics.DispatchHits();
        _analytics.LogFriendMatch();

        Device.Quit();

        string[] lines = File.ReadAllLines(Path.Combine(folder.FullName, AnalyticsFile.cFileName));
        // Deleted before the assertion, so a failing comparison leaves no folder behind.
        folder.Delete(recursive: true);
        Assert.Equal(
            ["FriendInvite", "FriendMatch", "GameQuit_Scene"],
            lines.Select(line => Json.ParseObject(line)!.GetText("category")));
    }
}
