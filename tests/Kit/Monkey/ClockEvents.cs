namespace Climbrace.Kit.Monkey;

/// <summary>Pauses of the window and of the machine, and clocks that are wrong.</summary>
internal static class ClockEvents
{
    public static readonly MonkeyEvent[] All =
    [
        new("idle", player => player.Tester.Wait(player.Random.Next(2, 15))),
        new("minimise", player => Minimise(player, player.Pick(1, 10, 100))),
        new("skip time", player => player.World.Skip(PickLongTime(player))),
        new("suspend the machine", Suspend),
        new("suspend the machine", Suspend),
        new("set the client's clock", SetClock),
        new("play under a wrong date", PlayUnderWrongDate),
        new("correct the client's clock", player => player.Client.ClockError = TimeSpan.Zero),
    ];

    private static TimeSpan PickLongTime(MonkeyPlayer player) =>
        TimeSpan.FromHours(player.Pick(.2, 1, 9, 24, 24, 8 * 24, 40 * 24));

    private static void SetClock(MonkeyPlayer player)
    {
        var error = player.Pick(
            TimeSpan.FromSeconds(20), TimeSpan.FromMinutes(5), TimeSpan.FromHours(3), TimeSpan.FromDays(1),
            TimeSpan.FromDays(3 * 365));
        player.Client.ClockError = player.Pick(error, -error);
        player.Client.Driver.Record($"clock error {player.Client.ClockError}");
    }

    /// <summary>The clock of the machine on which both programs run is ahead for a while.</summary>
    private static void PlayUnderWrongDate(MonkeyPlayer player)
    {
        var error = TimeSpan.FromDays(player.Pick(1, 3 * 365));
        player.World.Suspend(error);
        player.Tester.Run(actionCount: 30);
        player.World.Suspend(-error);
    }

    /// <summary>A minimised client runs no frames, while its sockets and the servers keep working.</summary>
    private static void Minimise(MonkeyPlayer player, int seconds)
    {
        var (world, client) = (player.World, player.Client);
        Device.Pause(true);
        var end = world.Clock.Elapsed + TimeSpan.FromSeconds(seconds);
        while (world.Clock.Elapsed < end)
        {
            foreach (var other in world.Clients.Where(other => other != client))
            {
                using var scope = other.Enter();
                other.Host.Step();
            }
            world.StepServers();
            client.Host.Utc = world.Clock.UtcNow + client.ClockError;
            Device.RaiseIdle();
        }
        Device.Pause(false);
    }

    /// <summary>Only the calendar advances on a suspended machine. Its servers may run elsewhere and go on.</summary>
    private static void Suspend(MonkeyPlayer player)
    {
        const double longestTimeLimit = 100; // of all that the servers allow a silent client

        if (player.Random.Next(2) == 0)
        {
            player.Client.IsSuspended = true;
            player.World.Run(longestTimeLimit);
            player.Client.IsSuspended = false;
        }
        player.World.Suspend(PickLongTime(player));
    }
}
