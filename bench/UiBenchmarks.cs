using Climbrace.Host;

namespace Climbrace.Bench;

internal static class UiBenchmarks
{
    private const int Rows = 500;
    private const int ButtonsInRow = 5;

    /// <summary>
    /// Best frame time of a list with 2,500 labelled buttons while the pointer moves over it and one row changes its
    /// height.
    /// </summary>
    public static double FrameMicroseconds()
    {
        using var host = TestHost.Start();
        var list = Ui.Column("List", 4, Ui.Repeat(Rows, _ => Ui.Row("Row", 4, Ui.Repeat(ButtonsInRow, Button))));
        Scenes.Place(Ui.Canvas("Canvas", Ui.ScrollView("View", 600, 1000, list)));
        var row = list.Transform.Child(0).Rect!;
        return 1000 * Enumerable.Range(0, 3000).Min(i => Measure.Milliseconds(() =>
        {
            row.Height = 40 + i % 10;
            host.PointerMove(100 + i % 500, 640);
            host.Step();
        }));
    }

    private static Button Button(int number) =>
        Widgets.Button("Button", "", () => { }, Ui.Text("Label", $"{number}")).Sized(100, 40);
}
