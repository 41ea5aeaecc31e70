/*
 * Plays whole races between the client and a server over a simulated network and checks that the
 * client ends with the true heights. `SimulatedRaces` holds the setup that the races of a test
 * share, and each `Play` runs one race for a seed and returns its outcome. The tests differ in
 * what disturbs the race: delays and cuts, pauses of the client, or packets damaged by `Corrupt`.
 */
using Climbrace.Kit;

namespace Climbrace.Backend.Tests;

public sealed class SimulatedRacesTests
{
    /// <summary>Times in seconds. The client plays whole races with its views; the true heights are precomputed.</summary>
    [Theory]
    [InlineData(0, .01, 1000, 0)]
    [InlineData(.3, 1.5, 1000, 0)]
    [InlineData(.02, .1, 7, 2.5)]
    [InlineData(.1, .6, 4, 1)]
    public void OnAnyNetworkTheClientEndsWithBothTrueHeights(
        double minDelay, double maxDelay, double cutAfter, double cutFor)
    {
        // A race lasts 15 seconds, so the cases with a cut after 1000 have delays only.
        using var races = new SimulatedRaces(seconds: 15);
        for (int seed = 1; seed <= 5; seed++)
        {
            var outcome = races.Play(seed, new(minDelay, maxDelay, cutAfter, cutFor));
            Assert.True(outcome.IsInSync, $"race {seed}: {outcome}");
            // Two heights of 0 would agree as well, so both players must have climbed for the
            // comparison to mean anything.
            Assert.True(outcome is { Own: > 10, Other: > 10 }, "nobody has climbed");
            Assert.DoesNotContain(races.Host.Lines, line => line.Level >= LogSeverity.Error);
        }
    }

    /// <param name="pauses">Start and duration of each, in ms.</param>
    [Theory]
    [InlineData(4000, 3000)] // the bot waits
    [InlineData(4000, 5500)] // the bot does not wait
    [InlineData(4000, 2000, 8000, 2000)]
    [InlineData(4000, 2000, 8000, 2000, 12_000, 2000, 16_000, 2000)]
    [InlineData(23_000, 9000)] // beyond the end of the race
    public void AfterAnyPausesTheClientEndsWithTheBotsJudgedHeight(params int[] pauses)
    {
        using var races = new SimulatedRaces(seconds: 25);
        foreach (int botSeed in new[] { 4, 8, 12 })
        {
            // The flat list is read in pairs: 4000, 2000, 8000, 2000 becomes pauses at 4 and 8
            // seconds, of 2 seconds each.
            var outcome = races.Play(
                botSeed, new(.01, .1), pauses: [.. pauses.Chunk(2).Select(pause => (pause[0], pause[1]))]);
            Assert.True(outcome.IsInSync, $"race {botSeed}: {outcome}");
        }
    }

    /// <summary>One leaked scene would add several megabytes.</summary>
    [Fact]
    public void RacesLeakNoMemory()
    {
        using var races = new SimulatedRaces(seconds: 5);
        long[] memory = new long[3];
        for (int round = 0; round < memory.Length; round++)
        {
            for (int seed = 1; seed <= 4; seed++)
                races.Play(seed, new(0, .1));
            memory[round] = GC.GetTotalMemory(forceFullCollection: true);
        }
        // Compares the third round with the second, because the first may also load things that
        // stay for good. The margin of 500,000 bytes is well below one scene.
        Assert.InRange(memory[2], 0, memory[1] + 500_000);
    }

    /// <summary>The client may lose the race, but must not throw.</summary>
    [Fact]
    public void CorruptServerPacketsAtWorstCloseTheConnection()
    {
        int played = 0;
        using var races = new SimulatedRaces(seconds: 5);
        for (int seed = 1; seed <= 40; seed++)
        {
            var random = new Random(seed);
            // About one packet in 15 is damaged. An exception in the client would leave `Play` and
            // fail the test.
            var outcome = races.Play(seed, new(.01, .1),
                bytes => random.Next(15) == 0 ? Corrupt(random, bytes) : bytes);
            played += outcome.Own > 0 ? 1 : 0;
        }
        // At least half of the races must get off the ground, or the damage would hardly reach a
        // running race.
        Assert.InRange(played, 20, 40);
    }

    /// <summary>
    /// Cuts a copy to a random length and overwrites up to three bytes, so the packet passed in
    /// stays as it is. At least two bytes remain, which requires a packet of two or more. The
    /// result can equal the input, when nothing is cut or changed.
    /// </summary>
    private static byte[] Corrupt(Random random, byte[] packet)
    {
        byte[] corrupt = packet[..random.Next(2, packet.Length + 1)];
        for (int changes = random.Next(4); changes > 0; changes--)
            corrupt[random.Next(corrupt.Length)] = (byte)random.Next(256);
        return corrupt;
    }
}
