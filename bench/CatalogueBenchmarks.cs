/*
 * Measures two costs of the shared widgets in a test host: the bytes that an idle catalogue scene
 * allocates per frame, and the item views that a recycling grid needs for a long scroll. Both
 * build their scene first and then step the host frame by frame.
 */
using Climbrace.Game.Presentation;
using Climbrace.Host;
using SkiaSharp;

namespace Climbrace.Bench;

/// <summary>Benchmarks of the shared UI widgets that every screen is built from.</summary>
internal static class CatalogueBenchmarks
{
    private const int Frames = 120;

    /// <summary>Managed bytes allocated per idle frame, including rendering.</summary>
    public static double FrameBytes()
    {
        using var host = TestHost.Start();
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        using var drawing = new FrameRenderer();
        Scenes.Load("Catalogue");
        // An unmeasured first round keeps one-time allocations, such as those of first use, out of
        // the result.
        RunFrames();
        return Measure.Bytes(RunFrames) / Frames;

        void RunFrames()
        {
            for (int frame = 0; frame < Frames; frame++)
            {
                host.Step();
                drawing.Draw(surface.Canvas);
            }
        }
    }

    /// <summary>
    /// Number of item views that a 4 x 3 recycling grid creates while scrolling through 10,000 entries.
    /// </summary>
    public static double FlingViews()
    {
        const int entries = 10_000, cell = 100;
        using var host = TestHost.Start();
        // A set counts each view once, however often the list reports it as loaded.
        var created = new HashSet<ScrollViewRecycleListItem>();
        var list = new ScrollViewRecycleList
        {
            vRecycleListItemPrefab = Templates.Of(
                static () => Ui.Image("Item", "Common/card").With(new ScrollViewRecycleListItem())),
            aOnItemLoadedDelegate = item => created.Add(item),
        };
        Scenes.Place(Ui.Canvas("Canvas", Ui.Grid("View", list, 4 * cell, 3 * cell, new(cell), columns: 4)));
        list.InitRecycleListItems(entries);
        // The position falls to 0 at the end of the list. The velocity is set again before each
        // step, so the scroll keeps its speed.
        while (list.aVerticalNormalizedPosition > 0)
        {
            list.vScrollRect.Velocity = new(0, 20_000);
            host.Step();
        }
        // A count from a scroll that stopped early would look too good, so a missing last entry is
        // an error.
        return list.FindRecycleListItem(entries - 1) is null
            ? throw new InvalidOperationException("the list did not reach its end")
            : created.Count;
    }
}
