using Climbrace.Rules.Sim;

namespace Climbrace.Kit;

/// <summary>A single player's race that a test advances step by step.</summary>
public abstract class RaceFixture : IDisposable
{
    public abstract VuzaRoom Room { get; }
    public abstract VuzaPlayer Player { get; }
    public VuzaMap Map => Room.aMap;
    public VuzaObject Body => Player.aVuzaObject;

    public abstract void Run(int milliseconds);

    /// <summary>Steps the race until the condition holds; fails the test after one minute of race time.</summary>
    public void RunUntil(Func<bool> condition)
    {
        while (!condition())
        {
            Assert.True(Room.aSyncTime < 60_000, "the condition was not met within a minute");
            Run(Room.aFixedSyncDelta);
        }
    }

    /// <summary>Jumps once the player has walked to <paramref name="x"/>, then waits for the landing.</summary>
    public void JumpAt(int x)
    {
        RunUntil(() => Body.aCoordX >= x);
        Assert.True(Player.Jump());
        RunUntil(() => Body.aIsBottomLanding);
    }

    public abstract void Dispose();
}
