/*
 * Checks where layouts put their children and how rows and columns take their size from them.
 * Positions turns the places of the active children into text for comparison. The expected numbers
 * are in the parent's coordinates, with the origin at its centre and Y upwards. The last test
 * requires that a settled screen allocates nothing.
 */
namespace Climbrace.Host.Tests;

public sealed class LayoutTests : IDisposable
{
    private readonly TestHost _host = TestHost.Start();

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// Leaves out inactive children, so a test also fails if one of them takes up space among the
    /// others.
    /// </summary>
    private static string Positions(Component layout)
    {
        var positions = new List<string>();
        for (int i = 0; i < layout.Transform.ChildCount; i++)
            if (layout.Transform.Child(i) is { Object.Active: true, LocalPosition: var at })
                positions.Add($"{at.X} {at.Y}");
        return string.Join(", ", positions);
    }

    /// <summary>
    /// Builds new nodes on each read, so no two cases share them. The pivot of B is its lower left
    /// corner, so its position is that corner and not its centre.
    /// </summary>
    private static INode[] Children =>
    [
        Ui.Group("A").Sized(100, 40),
        Ui.Group("Inactive").Sized(500, 500).Inactive(),
        Ui.Group("B").Sized(60, 80).Pivot(0, 0),
    ];

    /// <summary>
    /// The box reaches from -200 to 200 and from -150 to 150. In the first case A is 100 by 40, so
    /// its centre is at -150 130. B starts 10 below it at 100, is 80 high and so has its lower left
    /// corner at -200 20.
    /// </summary>
    public static TheoryData<string, Layout, string> Layouts => new()
    {
        { "below each other", new VerticalLayout { Spacing = 10 }, "-150 130, -200 20" },
        { "overlapping", new VerticalLayout { Spacing = -50 }, "-150 130, -200 80" },
        { "centred", new VerticalLayout { Spacing = 10, Alignment = Alignment.MiddleCenter }, "0 45, -30 -65" },
        { "in a row, lower right", new HorizontalLayout { Alignment = Alignment.LowerRight }, "90 -130, 140 -150" },
        { "within margins", new HorizontalLayout { Padding = new(5, 6, 7, 8) }, "-145 124, -95 64" },
        { "in cells", new GridLayout { CellSize = new(50, 30), Spacing = new(4, 6), Columns = 1 }, "-175 135, -200 84" },
        { "in as many columns as fit", new GridLayout { CellSize = new(200, 30) }, "-100 135, 0 120" },
    };

    [Theory]
    [MemberData(nameof(Layouts))]
    public void ALayoutPositionsItsActiveChildren(string how, Layout layout, string expected)
    {
        Scenes.Place(Ui.Canvas("Canvas", Ui.Group("Box", Children).Sized(400, 300).With(layout)));
        // Read without a Step, so placing the canvas must already have arranged the children.
        Assert.True(expected == Positions(layout), $"{how}: {Positions(layout)}");
    }

    [Fact]
    public void AListGrowsWithItsRowsAndLeavesThemAloneWhileDisabled()
    {
        var inner = Ui.Row("Inner", 0, Ui.Text("Text", "wide").Sized(10, 30));
        inner.ControlsWidth = true;
        inner.Transform.Rect!.Height = 30;
        var list = Ui.Column("List", 10, inner, Ui.Group("Second").Sized(100, 50));
        Scenes.Place(Ui.Canvas("Canvas", list));
        _host.Step();
        // The rows of 30 and 50 and one spacing of 10.
        Assert.Equal(90, list.Transform.Rect!.Height);
        var text = inner.Object.InChildren<Text>()!;
        Assert.Equal(text.PreferredWidth, inner.Transform.Rect.Width);

        float before = text.PreferredWidth;
        text.Write("much wider");
        Scenes.Place(Ui.Group("Third").Sized(100, 50), list.Transform);
        _host.Step();
        Assert.Equal((150, true), (list.Transform.Rect.Height, inner.Transform.Rect.Width > before));

        list.Enabled = false;
        var second = list.Transform.Child(1);
        // A position set by hand must survive a frame while the list is disabled.
        second.LocalPosition = new(7, 7, 0);
        _host.Step();
        Assert.Equal(new(7, 7, 0), second.LocalPosition);
        list.Enabled = true;
        // Enabling arranges the rows at once, without a Step. The list is 150 high, so its top is
        // at 75; less 30 for the first row, 10 spacing and half of 50, that leaves 10.
        Assert.Equal(new(0, 10, 0), second.LocalPosition);
    }

    [Fact]
    public void ARowShrinksALongTextAndCentresWhatItShows()
    {
        var icon = Ui.Group("Icon").Sized(40, 40);
        var label = Ui.Text("Label", "a very long label").ShrinkToFit(to: 10);
        label.IsSingleLine = true;
        label.MaxWidth = 120;
        var row = Ui.Row("Row", spacing: 10, icon, label);
        row.ControlsWidth = true;
        Scenes.Place(Ui.Canvas("Canvas", row));
        _host.Step();
        // 40 for the icon, 10 spacing and the label's maximum of 120 give 170. The row starts at
        // -85, so the centres are at -65 and 25.
        Assert.Equal((170, "-65 0, 25 0"), (row.Transform.Rect!.Width, Positions(row)));
        Assert.False(label.IsTruncated);

        icon.Active = false;
        _host.Step();
        // Without the icon its spacing goes too, and the label alone is centred.
        Assert.Equal((120, "0 0"), (row.Transform.Rect.Width, Positions(row)));

        label.Write("short");
        _host.Step();
        // The short text fits, so the font must grow back to its full size.
        Assert.Equal((label.PreferredWidth, label.FontSize), (row.Transform.Rect.Width, label.FittedFontSize));
    }

    [Fact]
    public void AnIdleScreenAllocatesNothing()
    {
        var clock = Ui.Text("Clock");
        var fields = Ui.Repeat(20, i => Ui.Column("Column", 4,
            Ui.Repeat(10, j => Widgets.Button("Button", "", () => { }, Ui.Text("Label", $"{i} {j}")))));
        Scenes.Place(Ui.Canvas("Canvas",
            Ui.ScrollView("View", 600, 600, Ui.Column("All", 0, fields)),
            clock, Widgets.InputField("Input", "", 300, 80)));
        _host.Run(1);

        long before = 0;
        for (int frame = 0; frame < 100; frame++)
        {
            // Ten frames show every digit from 0 to 9 at least once, so work done on a digit's
            // first appearance is not counted. The other 90 frames are.
            if (frame == 10)
                before = GC.GetAllocatedBytesForCurrentThread();
            clock.Write($"{frame % 10:D3}:{frame % 7:D2}");
            _host.PointerMove(300 + frame, 600);
            _host.Step();
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
