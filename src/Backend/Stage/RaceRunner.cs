using System.Text.Json;
using Climbrace.Rules.Sim;

namespace Climbrace.Backend.Stage;

/// <summary>
/// Runs the race simulation on the server, to replay a player's events or to generate a bot's jumps. As in the client,
/// characters, skills and flame use the default balance; only the course uses its map's.
/// </summary>
public sealed class RaceRunner
{
    /// <exception cref="ArgumentException">The map or a character is not in the sheets.</exception>
    public void Validate(Race race)
    {
        for (int seat = 0; seat < race.Players.Count; seat++)
            Start(race, seat).Dispose();
    }

    /// <summary>Replays each player's inputs. Heights reported by the clients are ignored.</summary>
    public RaceResult Judge(RaceRecord record) =>
        RaceResult.Of(record.Runs.Select((run, seat) => Replay(record.Race, seat, run)));

    /// <summary>A bot's jump times on this course, each followed by a comma.</summary>
    public string MakeJumpRecord(Race race, int seat) =>
        PlayAhead(race, seat, LookAheadPlayer.cCasual with { aTapCount = LookAheadPlayer.cAllTaps }, race.Seed).Jumps;

    /// <summary>Simulates a bot's run. Clients give a bot's skills all taps, so the skill must have them too.</summary>
    public (string Jumps, int Height) PlayAhead(Race race, int seat, LookAheadPlayer.Skill skill, int seed)
    {
        using var run = Start(race, seat);
        var jumps = new LookAheadPlayer(run, skill, seed).Play();
        return (string.Concat(jumps.Select(time => $"{time},")), run.aPlayer.aRecordHeight);
    }

    private RaceResult.Standing Replay(Race race, int seat, RaceRecord.Run record)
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
        return new(race.Players[seat].Account, run.aPlayer.aRecordHeight, record.HasLeft, run.aPlayer.aMaxComboCount);
    }

    private SoloRace Start(Race race, int seat)
    {
        var map = VuzaMapSpecTable.get.FindSpec(race.Map)
            ?? throw new ArgumentException($"unknown map {race.Map}");
        using var profile = JsonDocument.Parse(race.Players[seat].ToProfile());
        var character = VuzaCharacter.NewIntance(race.Players[seat].Character, profile.RootElement)
            ?? throw new ArgumentException($"unknown character {race.Players[seat].Character}");
        return new(map, race.Seed, character, seat);
    }

    private static SyncEvent[] ReadJumps(string record) =>
        [.. record.Split(',', StringSplitOptions.RemoveEmptyEntries)
            .Select(time => new SyncEvent(SyncEventKind.Jump, int.Parse(time), []))];

    private static void Apply(SyncEvent syncEvent, VuzaPlayer player)
    {
        switch (syncEvent.Kind)
        {
            case SyncEventKind.Jump:
                player.Jump();
                break;
            case SyncEventKind.TouchInput:
                player.aVuzaObject.ReceiveJumpInput(BitConverter.ToInt32(syncEvent.Payload));
                break;
            case SyncEventKind.HackCombo:
                player.UpdateComboCount(1);
                break;
        }
    }
}
