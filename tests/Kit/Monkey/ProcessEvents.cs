namespace Climbrace.Kit.Monkey;

/// <summary>The ways in which the client's process ends. It is always started again from what is on disk.</summary>
internal static class ProcessEvents
{
    public static readonly MonkeyEvent[] All =
    [
        new("quit", player => Restart(player, player.Client.Quit)),
        new("kill", player => Restart(player, player.Client.Kill)),
        new("kill soon", player => player.KillAfterFrames(player.Random.Next(1, 300))),
        // The game acts on a reply in the frame after it has arrived.
        new("kill at the next reply", player => player.KillAfterRequest(player.Pick(0, 1, 2, 4))),
        new("kill at the next reply", player => player.KillAfterRequest(player.Pick(0, 1, 2, 4))),
    ];

    private static void Restart(MonkeyPlayer player, Action end)
    {
        end();
        player.Client.Launch();
    }
}
