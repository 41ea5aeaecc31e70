/*
 * Checks that the install tracker outlives a restart inside the process, and that play-count
 * milestones are reported once per device. The simulated tracker's call list is the evidence, read
 * through the static callbacks object.
 */
using Climbrace.Game.Services;

namespace Climbrace.Journey.Tests.Services;

public sealed class AttributionTests
{
    private static AttributionSimulator Tracker => (AttributionSimulator)AppsFlyerTrackerCallbacks.main!.vTracker;

    [Fact]
    public void TheTrackerStartsOnceAndItsAnswerArrives()
    {
        using var world = TestWorld.StartInLobby();
        var first = AppsFlyerTrackerCallbacks.main;

        world.Client.Manager.RestartLoading();
        world.Run(2);

        Assert.Same(first, AppsFlyerTrackerCallbacks.main);
        Assert.Single(Tracker.aCalls, "init");
        Assert.Single(world.Client.Host.Lines, line => line.Text.EndsWith("Organic Install"));
    }

    [Fact]
    public void APlayCountMilestoneIsSentOncePerDevice()
    {
        using var world = TestWorld.StartInLobby();
        Play(matches: 4);
        // Four matches pass only the milestone of 3; 5 and 10 follow later, and the kill in
        // between must not repeat the 3.
        Assert.Equal(["event played_3_stages af_content_id=1"], Events());

        world.Client.Kill();
        world.Client.StartInLobby();
        Play(matches: 10);
        Assert.Equal(["event played_5_stages af_content_id=1", "event played_10_stages af_content_id=1"], Events());

        void Play(int matches)
        {
            // The argument is a total to reach, not a number of matches to add.
            while (world.Client.User.aPlayCount < matches)
            {
                world.Client.User.AddLoseCount();
                world.Client.User.SetPlayCount();
            }
        }

        static IEnumerable<string> Events() => Tracker.aCalls.Where(call => call.StartsWith("event"));
    }
}
