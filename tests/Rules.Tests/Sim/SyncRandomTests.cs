/*
 * Pins the numbers that SyncRandom produces and how many of them each operation uses up. Both
 * matter to rooms that must stay in step, since one extra draw would shift every later result. The
 * fixed expectations all start from seed 5, whose first draw is 2509244152.
 */
using Climbrace.Rules.Sim;

namespace Climbrace.Rules.Tests.Sim;

public class SyncRandomTests
{
    private static SyncRandom Seeded(int seed)
    {
        var random = new SyncRandom();
        random.RandomizeStatic(seed);
        return random;
    }

    private static uint[] Draw(SyncRandom random, int count = 20) =>
        [.. Enumerable.Range(0, count).Select(_ => random.Generate())];

    /// <summary>
    /// 21 is 5 + 16, and both seeds must give the same sequence.
    /// </summary>
    [Theory]
    [InlineData(5), InlineData(21)]
    public void ASeedProducesAFixedSequence(int seed)
    {
        uint[] draws = Draw(Seeded(seed), 1000);
        Assert.Equal([2509244152, 3636472744, 2775845256, 3844090456], draws[..4]);
        Assert.Equal(3052071849, draws[999]);
    }

    [Fact]
    public void ACopiedStateContinuesTheSameSequence()
    {
        var owner = Seeded(5);
        Draw(owner, 7);
        // Backup comes before the seed state is read, so the follower starts at the eighth draw,
        // just like the owner.
        owner.Backup();
        var follower = new SyncRandom();
        follower.RandomizeSync(owner.aSeedStates, owner.aSeedStateIdx);
        Assert.Equal(Draw(owner), Draw(follower));
    }

    [Fact]
    public void RestoringASnapshotRepeatsTheSequence()
    {
        var random = Seeded(5);
        Draw(random, 3);
        random.Backup();
        uint[] first = Draw(random);
        random.LoadBackup();
        Assert.Equal(first, Draw(random));
    }

    /// <summary>
    /// Each row holds an operation, its result and the draws it uses. The first draw explains the
    /// results: modulo 1000 it is 152, and modulo 10,000 it is 4152, which passes CheckProb only
    /// when the chance is larger. For the weights 2, 6 and 1 it is 7 modulo 9, which falls to index
    /// 1. Empty ranges and chances of zero or less draw nothing.
    /// </summary>
    public static TheoryData<Func<SyncRandom, object>, object, int> Operations => new()
    {
        { random => random.Range(1000), 152, 1 },
        { random => random.Range(10, 20), 12, 1 },
        { random => random.NormalDistributionRange(10, 20), 12, 1 },
        { random => random.Range(3, 3), 3, 0 },
        { random => random.Range(4, 2), 4, 0 },
        { random => random.CheckProb(0), false, 0 },
        { random => random.CheckProb(-5), false, 0 },
        { random => random.CheckProb(4152), false, 1 },
        { random => random.CheckProb(4153), true, 1 },
        { random => random.CheckProb(10_000), true, 1 },
        { random => random.CheckProb(52, 100), false, 1 },
        { random => random.RandomIndex([0, 0, 5]), 2, 1 },
        { random => random.RandomIndex([2, 6, 1]), 1, 1 },
        { random => random.RandomIndex([]), -1, 1 },
    };

    [Theory, MemberData(nameof(Operations))]
    public void EachOperationConsumesTheExpectedNumbers(Func<SyncRandom, object> operation, object result, int draws)
    {
        var random = Seeded(5);
        Assert.Equal(result, operation(random));
        // The index starts at 5 and moves down by one per draw. The mask wraps it within 16
        // states.
        Assert.Equal((5 - draws) & 15, random.aCurStateIdx);
    }

    [Fact]
    public void AShuffleKeepsEveryNumber()
    {
        // The upper bound is excluded, so the numbers are 10 to 29.
        Seeded(5).RandomNotOverlap(10, 30, out int[] values);
        Assert.Equal(Enumerable.Range(10, 20), values.Order());
        Assert.NotEqual(Enumerable.Range(10, 20), values);
    }
}
