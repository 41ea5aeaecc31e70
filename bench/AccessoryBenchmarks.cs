using Climbrace.Game.Economy;
using Climbrace.Host;
using Climbrace.Kit;
using Climbrace.Rules.Data;

namespace Climbrace.Bench;

/// <summary>The accessory grid of a player who owns 1,000 accessories.</summary>
internal static class AccessoryBenchmarks
{
    private const int OwnedAccessories = 1000;
    private const int Rebuilds = 50;

    /// <summary>Median time of one rebuild of the craft tab.</summary>
    public static double RebuildMilliseconds()
    {
        using var world = OpenMenu();
        var tab = Scenes.FindOfType<AccCraftContentPanel>()!;
        return Enumerable.Range(0, 2 * Rebuilds).Select(_ => Measure.Milliseconds(tab.UpdateScrollView))
            .ToList().Skip(Rebuilds).Median();
    }

    /// <summary>The distinct views that the grid uses while it is rebuilt and scrolled to its end, twice.</summary>
    public static double Views()
    {
        const int scrollFrames = 200;
        using var world = OpenMenu();
        var grid = world.Client.AccessoryGrid;
        HashSet<AccItem> views = [];
        for (int frame = 0; frame < 2 * scrollFrames; frame++)
        {
            if (frame % scrollFrames == 0)
                grid.aUpdateListDelegate!();
            grid.aVerticalNormalizedPosition = 1 - frame % scrollFrames / (scrollFrames - 1f);
            world.Step();
            views.UnionWith(grid.Object.AllInChildren<AccItem>(includeInactive: true));
        }
        return views.Count;
    }

    private static TestWorld OpenMenu()
    {
        var world = TestWorld.Start();
        world.Client.EnterLobby(account =>
        {
            // Half of the kinds, so that the grid also has kinds to craft.
            int[] ids = [.. VuzaAccSpecTable.get.aAccSpecDic.Keys.Where(id => id % 2 == 0)];
            account.Dress(AccessoryActions.Runner);
            account.Own(Enumerable.Range(0, OwnedAccessories).Select(i => ids[i % ids.Length]));
        });
        world.Client.Driver.Tap("BottomSection/Accessory");
        world.Run(1);
        return world;
    }
}
