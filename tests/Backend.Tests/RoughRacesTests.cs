using Climbrace.Bench;

namespace Climbrace.Backend.Tests;

public sealed class RoughRacesTests
{
    /// <summary>Delays and cuts in seconds. The client goes through whole races with its views; the true heights are known beforehand.</summary>
    [Theory]
    [InlineData(0, .01, 1000, 0)]
    [InlineData(.3, 1.5, 1000, 0)]
    [InlineData(.02, .1, 7, 2.5)]
    [InlineData(.1, .6, 4, 1)]
    public void WhateverTheNetworkDoesTheClientEndsWithBothTrueHeights(double least, double most, double cutAfter, double cutFor)
    {
        using var races = new RoughRaces(seconds: 15);
        for (int seed = 1; seed <= 5; seed++)
        {
            var outcome = races.Play(seed, new(least, most, cutAfter, cutFor));
            Assert.True(outcome.IsInSync, $"race {seed}: {outcome}");
            Assert.True(outcome is { Own: > 10, Other: > 10 }, "nobody has climbed");
        }
    }
}
