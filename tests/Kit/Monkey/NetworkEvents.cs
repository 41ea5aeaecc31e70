/*
 * Lists named network disturbances, each an action on the player's sockets, servers or coming
 * requests.
 */
namespace Climbrace.Kit.Monkey;

internal static class NetworkEvents
{
    /// <summary>
    /// A lobby cut of 0 seconds still ends the connection but refuses no new one.
    /// </summary>
    public static readonly MonkeyEvent[] All =
    [
        new("fail requests", FailRequests),
        new("fail requests", FailRequests),
        new("fail requests", FailRequests),
        new("cut the lobby socket", player => player.Client.Lobby.Cut(player.Pick(0, 2, 12))),
        new("cut the stage socket", player => player.Client.Stage.Cut(player.Pick(0, 2, 12))),
        new("delay stage packets", player =>
            player.Client.Stage.Conditions = new(MinDelay: .02, MaxDelay: player.Pick(.05, .3, 1.5))),
        new("restart the server", player => player.World.RestartServers()),
    ];

    /// <summary>
    /// Replaces any counts still pending: with 2 and after 3, three requests succeed, then two
    /// fail.
    /// </summary>
    private static void FailRequests(MonkeyPlayer player) =>
        player.Requests.Fail(player.Pick(1, 1, 2), after: player.Pick(0, 0, 1, 3));
}
