using Climbrace.Game.Lobby;
using Climbrace.Host;
using Climbrace.Kit;

namespace Climbrace.Bench;

/// <summary>The friend list of a player with 1,000 friends.</summary>
internal static class FriendBenchmarks
{
    private const int Friends = 1000;
    private const int Openings = 15;

    /// <summary>Median time from the button's handler to the end of the frame that creates the rows.</summary>
    public static double OpenMilliseconds()
    {
        using var world = TestWorld.Start();
        var client = world.Client;
        client.EnterLobby();
        client.PretendFriends(Enumerable.Range(0, Friends).Select(i => $"Friend_{i}"));
        return Enumerable.Range(0, Openings).Select(_ => Open()).Median();

        double Open()
        {
            double milliseconds = Measure.Milliseconds(() =>
            {
                TopUserInfo.sInst!.OnClickFriend();
                world.Step();
            });
            if (Scenes.Find("Friend5001") is null)
                throw new InvalidOperationException("the first frame has no rows");
            client.Driver.PressBack();
            world.Run(.5);
            return milliseconds;
        }
    }
}
