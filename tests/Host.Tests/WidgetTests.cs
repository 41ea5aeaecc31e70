/*
 * Drives buttons, toggles, sliders and dropdowns with simulated pointer and key input and checks
 * what they report. Callbacks append to a shared list of lines, which Take joins and empties, so
 * each assertion sees only what happened since the one before. Show centres a widget on a 720 by
 * 1280 screen, so (360, 640) is its middle. Host steps between the inputs let the widgets process
 * them.
 */
namespace Climbrace.Host.Tests;

public sealed class WidgetTests : IDisposable
{
    private readonly TestHost _host = TestHost.Start();
    private readonly List<string> _lines = [];

    public void Dispose() => _host.Dispose();

    private string Take()
    {
        string all = string.Join(", ", _lines);
        _lines.Clear();
        return all;
    }

    private static T Show<T>(T widget) where T : INode
    {
        Scenes.Place(Ui.Canvas("Canvas", widget));
        return widget;
    }

    [Fact]
    public void AButtonShowsItsHoveredPressedAndDisabledStates()
    {
        // The images must exist before the button is built, as it looks them up by the name
        // "button" and a suffix for the state.
        ContentFiles.Current = new ContentFiles();
        foreach (string name in (string[])["", "-hover", "-pressed", "-disabled"])
            ContentFiles.Current.With("Images0/button" + name,
                $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="-50 -50 100 100"/>""");
        var label = Ui.Text("Label", "OK");
        var button = Show(Widgets.Button("Button", "button", () => _lines.Add("click"), label));
        button.StateChanged = state => _lines.Add($"{state} {label.Transform.LocalPosition.Y}");

        _host.PointerMove(360, 640);
        _host.PointerDown(360, 640);
        // Leaving the button and returning before the next step adds no line, and the release
        // still clicks.
        _host.PointerMove(500, 640);
        _host.PointerMove(360, 640);
        _host.Step();
        _host.PointerUp(360, 640);
        _host.Step();
        button.Enabled = false;
        _host.Tap(button);
        // The tap on the disabled button reported nothing but left the pointer over it, so
        // enabling leads to Hovered, not Normal.
        button.Enabled = true;
        _host.PointerMove(0, 0);
        _host.Step();

        // The label moves down by 4 while pressed and is back at 0 before the click is reported.
        Assert.Equal("Hovered 0, Pressed -4, Hovered 0, click, Disabled 0, Hovered 0, Normal 0", Take());
        Assert.Equal((0, "button"), (label.Rect.AnchoredPosition.Y, button.Object.Get<Image>()!.Sprite!.Name));
    }

    [Fact]
    public void AButtonDisabledWhileHiddenIsShownDisabled()
    {
        var button = Show(Widgets.Button("Button", "button", () => { }));
        button.Object.Active = false;
        button.Enabled = false;

        button.Object.Active = true;

        Assert.Equal(ButtonState.Disabled, button.State);
    }

    [Fact]
    public void AGroupKeepsOneToggleCheckedAndEachReportsItsChanges()
    {
        var group = new ToggleGroup();
        var tabs = Ui.Repeat(3, i =>
            Widgets.Toggle("Tab", "", "", on => _lines.Add($"{i} {(on ? "on" : "off")}")).Sized(80, 80).At(i * 100, 0));
        foreach (var tab in tabs)
            tab.Group = group;
        Show(Ui.Group("Tabs", tabs));

        // Setting the same value twice reports once.
        tabs[1].IsChecked = true;
        tabs[1].IsChecked = true;
        Assert.Equal("1 on", Take());
        _host.Tap(tabs[2]);
        _host.Tap(tabs[2]); // the checked toggle stays checked
        // The toggle that loses the check reports before the one that gains it.
        Assert.Equal("1 off, 2 on", Take());
        Assert.Equal((tabs[2], false, true), (group.Checked, tabs[1].Mark!.Active, tabs[2].Mark!.Active));

        var alone = Show(Widgets.Toggle("Check", "", "", on => _lines.Add($"check {on}")).Sized(80, 80));
        // Without a group, a second tap removes the check.
        _host.Tap(alone);
        _host.Tap(alone);
        Assert.Equal("check True, check False", Take());
    }

    /// <summary>
    /// The slider spans x 250 to 470. Less a margin of 10 on each side, values run from 0 at x =
    /// 260 to 1 at x = 460, so 260 + 50 gives 50 / 200 = 0.25.
    /// </summary>
    [Fact]
    public void ASliderFollowsTheFingerWithinItsMargins()
    {
        var slider = Show(
            Widgets.Slider("Slider", "", "", "", 220, margin: 10, value => _lines.Add($"{value}")).Sized(220, 40));
        slider.Value = .5f;
        slider.Value = .5f;
        _host.PointerDown(260 + 50, 640);
        _host.Step();
        _host.PointerMove(260 + 150, 700); // far above it, without a threshold
        // Both moves come before one step, so 0.75 is never reported; x = 900 is limited to 1.
        _host.PointerMove(900, 700);
        _host.Step();
        _host.PointerUp(900, 700);
        _host.Step();
        Assert.Equal("0.5, 0.25, 1", Take());
        // The thumb is measured from the middle, so the right end of the 200 wide track is 100.
        Assert.Equal((100, 200), (slider.Thumb!.Transform.LocalPosition.X, slider.Fill!.Rect.Width));
    }

    /// <summary>
    /// Builds one list entry. The dropdown calls this for its rows, so every call must return new
    /// objects, with the label inside the button.
    /// </summary>
    private static DropdownRow Row()
    {
        var row = new DropdownRow { Label = Ui.Text("Label") };
        row.Button = Widgets.Button("Row", "", () => { }, row.Label).Sized(200, 54);
        return row.Button.With(row);
    }

    [Fact]
    public void ADropdownOpensOnTopAndReportsOnlyChanges()
    {
        // Reaches from y = -460 to 540 and comes after the dropdown in the group, so it would
        // cover the second row at y = 521 if the list did not open on top.
        var above = Widgets.Button("Above", "", () => _lines.Add("above")).Sized(720, 1000).At(0, -600);
        var dropdown = Widgets.Dropdown("Dropdown", "", 200, 60, "", Row, value => _lines.Add($"{value}"));
        Show(Ui.Group("Screen", dropdown, above));
        dropdown.SetOptions(["a", "<color=#FF0000FF>b</color>", "c"]);
        dropdown.Value = 2;
        dropdown.Value = 2;
        Assert.Equal(("2", "c"), (Take(), dropdown.Caption.Value.ToString()));

        _host.Tap(dropdown);
        // Down from the middle: half the dropdown (30), the list's padding (8), the first row (54)
        // and half the second (27).
        _host.Tap(360, 640 - 30 - 8 - 54 - 27); // the second row
        Assert.Equal(("1", false), (Take(), dropdown.List.Object.ActiveInHierarchy));

        _host.Tap(dropdown);
        _host.Tap(above); // only closes the list
        Assert.Equal(("", false), (Take(), dropdown.List.Object.ActiveInHierarchy));
        _host.Tap(above);
        Assert.Equal("above", Take());

        _host.Tap(dropdown);
        _host.KeyDown(Key.Escape);
        _host.Step();
        _host.KeyUp(Key.Escape);
        _host.Step();
        // The list uses up the Escape key, so nothing else sees it released.
        Assert.Equal((false, false), (Input.IsReleased(Key.Escape), dropdown.List.Object.ActiveInHierarchy));
    }

    /// <summary>
    /// Three rows take 3 * 54 + 2 * 8 = 178. At y = 0 the list hangs from the dropdown's lower
    /// edge, 610 to 432. At -500 only 110 remain below, so it stands on the upper edge at 170.
    /// Forty rows would need 2176, so the list stops 16 above the bottom of the screen.
    /// </summary>
    [Theory]
    [InlineData(0, 3, 432, 610)] // below
    [InlineData(-500, 3, 170, 348)] // above, where there is more space
    [InlineData(100, 40, 16, 710)] // limited by the screen
    public void ADropdownStaysOnTheScreen(float y, int options, float bottom, float top)
    {
        var dropdown = Show(Widgets.Dropdown("Dropdown", "", 200, 60, "", Row).At(0, y));
        dropdown.SetOptions(Enumerable.Range(0, options).Select(i => $"{i}"));
        _host.Tap(dropdown);
        var list = dropdown.List.Transform;
        Assert.Equal((bottom, top),
            (list.Position.Y + list.Rect!.Area.Bottom, list.Position.Y + list.Rect.Area.Top));
    }
}
