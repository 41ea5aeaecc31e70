/*
 * Plays seeded random sessions with faults, and checks that a seed gives the same result twice, so
 * a failure can be repeated.
 */
namespace Climbrace.Screens.Tests;

public sealed class MonkeyTests
{
    [Theory]
    [InlineData(2)] // rich account
    [InlineData(3)] // two friends
    [InlineData(4)] // new account
    public void TheGameSurvivesRandomInputAndFaults(int seed) => MonkeySession.Play(seed, moves: 150);

    [Fact]
    public void ASeedReplaysExactly() =>
        Assert.Equal(MonkeySession.Play(seed: 1, moves: 150), MonkeySession.Play(seed: 1, moves: 150));
}
