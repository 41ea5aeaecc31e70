using Climbrace.Rules.Sim;

namespace Climbrace.Kit;

/// <summary>A climber's race that the test moves by steps.</summary>
public abstract class RaceFixture : IDisposable
{
    public abstract VuzaRoom Room { get; }
    public abstract VuzaPlayer Player { get; }
    public VuzaMap Map => Room.aMap;
    public VuzaObject Body => Player.aVuzaObject;

    public abstract void Run(int milliseconds);

    /// <summary>Until something is true; a test that waits in vain fails after a minute of the race.</summary>
    public void RunUntil(Func<bool> isReached)
    {
        while (!isReached())
        {
            Assert.True(Room.aSyncTime < 60_000, "it never came to that");
            Run(Room.aFixedSyncDelta);
        }
    }

    /// <summary>Jumps when the climber has walked to a place, and waits for the landing.</summary>
    public void JumpAt(int x)
    {
        RunUntil(() => Body.aCoordX >= x);
        Assert.True(Player.Jump());
        RunUntil(() => Body.aIsBottomLanding);
    }

    public abstract void Dispose();
}
