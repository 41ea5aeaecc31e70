using System.Text.Json;
using Climbrace.Rules.Data;
using Climbrace.Rules.Sim;

namespace Climbrace.Backend.Stage;

/// <summary>
/// Runs races by the client's own rules: again, to see what a player's events are worth, or ahead, to make a bot.
/// Characters, skills and flame have the default balance, as in the client's matches; only the course has its map's own.
/// </summary>
public sealed class RaceRunner
{
    /// <exception cref="ArgumentException">The sheets hold no such map or character.</exception>
    public void Validate(Race race)
    {
        for (int seat = 0; seat < race.Players.Count; seat++)
            Start(race, seat).Dispose();
    }

    /// <summary>Heights come from what the players did. What their clients report of themselves counts for nothing.</summary>
    public RaceResult Judge(RaceRecord record) => RaceResult.Of(record.Runs.Select((run, seat) =>
        new RaceResult.Standing(record.Race.Players[seat].Account, ReplayHeight(record.Race, seat, run), run.HasLeft)));

    /// <summary>The times at which a bot jumps on this very course, each followed by a comma. Clients let bots' skills rise as often as they can.</summary>
    public string MakeJumpRecord(Race race, int seat)
    {
        using var run = Start(race, seat);
        var jumps = new LookAheadPlayer(run, LookAheadPlayer.cCasual with { aTapCount = LookAheadPlayer.cAllTaps }, race.Seed).Play();
        return string.Concat(jumps.Select(time => $"{time},"));
    }

    private int ReplayHeight(Race race, int seat, RaceRecord.Run record)
    {
        using var run = Start(race, seat);
        var events = race.Players[seat].JumpRecord is { } jumps ? ReadJumps(jumps) : record.Events;
        int next = 0;
        while (!run.aIsOver && run.aRoom.aSyncTime + run.aRoom.aFixedSyncDelta <= record.End)
        {
            for (; next < events.Count && events[next].Time <= run.aRoom.aSyncTime; next++)
                Apply(events[next], run.aPlayer);
            run.Step();
        }
        return run.aPlayer.aRecordHeight;
    }

    private SoloRace Start(Race race, int seat)
    {
        var map = VuzaMapSpecTable.get.FindSpec(race.Map) ?? throw new ArgumentException($"there is no map {race.Map}");
        using var profile = JsonDocument.Parse(race.Players[seat].ToProfile());
        var character = VuzaCharacter.NewIntance(race.Players[seat].Character, profile.RootElement)
            ?? throw new ArgumentException($"there is no character {race.Players[seat].Character}");
        return new(map, race.Seed, character, seat);
    }

    private static SyncEvent[] ReadJumps(string record) =>
        [.. record.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(time => new SyncEvent(SyncEventKind.Jump, int.Parse(time), []))];

    private static void Apply(SyncEvent happened, VuzaPlayer player)
    {
        switch (happened.Kind)
        {
            case SyncEventKind.Jump:
                player.Jump();
                break;
            case SyncEventKind.TouchInput:
                player.aVuzaObject.ReceiveJumpInput(BitConverter.ToInt32(happened.Payload));
                break;
            case SyncEventKind.HackCombo:
                player.UpdateComboCount(1);
                break;
        }
    }
}
