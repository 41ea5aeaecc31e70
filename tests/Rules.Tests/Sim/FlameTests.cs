/*
 * Steps the rising flame through its scroll states with a table of player heights and elapsed
 * times. UpdateScroll is called on one flame throughout, so a row depends on the rows before it
 * and their order matters. Heights are in hundredths of a metre.
 */
using Climbrace.Host;
using Climbrace.Rules.Sim;
using static Climbrace.Rules.Sim.VuzaMapBottomFlame.ScrollState;

namespace Climbrace.Rules.Tests.Sim;

public class FlameTests
{
    [Fact]
    public void TheFlameAppearsWhenThePlayerStopsAndHidesWhenThePlayerEscapes()
    {
        using var host = TestHost.Start();
        var flame = new VuzaMapBottomFlame();
        flame.Init();

        (int Height, int Time, VuzaMapBottomFlame.ScrollState State, int Y)[] steps =
        [
            (1999, 60_000, None, -1),
            (2000, 16, Hide, -1),
            (2300, 16, Hide, 100),          // follows 22 m below
            (2300, 3999, Hide, 100),
            (2300, 1, Show, 100),
            (0, 750, Show, 550),            // halfway to 13 m below
            (2300, 750, SlowScroll, 1000),
            (2300, 250, SlowScroll, 1030),  // 0.15 m for each whole tenth of a second
            (2300, 50, SlowScroll, 1045),
            (2300, 3700, FastScroll, 1045),
            (2300, 200, FastScroll, 1145),
            (3345, 16, FastScroll, 1145),   // a lead of exactly 22 m is not enough
            (3346, 16, Hide, 1145),
            (3346, 16, Hide, 1146),
        ];
        // While the flame shows, the drop to height 0 does not move its target: 2300 - 1300 is
        // still 1000, and halfway there from 100 is 550.
        foreach (var (height, time, state, y) in steps)
        {
            flame.UpdateScroll(height, time);
            Assert.Equal((height, state, y), (height, flame.aScrollState, flame.aCoordY));
        }

        // The flame is only ever lowered to 22 m below the given height: 3400 - 2200 = 1200 is
        // above 1146 and changes nothing, 3000 - 2200 = 800 is below it.
        flame.PullDownScroll(3400);
        Assert.Equal(1146, flame.aCoordY);
        flame.PullDownScroll(3000);
        Assert.Equal(800, flame.aCoordY);
    }
}
