/*
 * Checks which objects receive pointer events, and in what order, when simulated fingers touch
 * nested or overlapping canvases. A test starts a TestHost, places a small tree, sends input and
 * steps the host, while listeners or tap callbacks append a line to _lines for what they receive.
 * Take joins and empties that list, so an assertion covers what happened since the previous Take.
 * Positions are screen pixels, and (360, 640) is the centre of the default 720 × 1280 screen.
 */
namespace Climbrace.Host.Tests;

public class PointerTests
{
    private readonly List<string> _lines = [];

    private class Listener(string name, List<string> lines) : Component, IPressable, IClickable, IHoverable
    {
        public void OnPointerDown(Pointer pointer) => lines.Add($"{name} down");
        public void OnPointerUp(Pointer pointer) => lines.Add($"{name} up");
        public void OnPointerClick(Pointer pointer) => lines.Add($"{name} click");
        public void OnPointerEnter(Pointer pointer) => lines.Add($"{name} enter");
        public void OnPointerExit(Pointer pointer) => lines.Add($"{name} exit");
    }

    /// <summary>
    /// Begin records the distance from the press and drag the distance of one move, so a mix-up of
    /// the two shows. Moves to 30 and then 40 pixels right of the press give "begin 30, drag 30,
    /// drag 10".
    /// </summary>
    private sealed class DragListener(string name, List<string> lines) : Component, IDraggable
    {
        public void OnBeginDrag(Pointer pointer) => lines.Add($"{name} begin {pointer.Position.X - pointer.PressPosition.X}");
        public void OnDrag(Pointer pointer) => lines.Add($"{name} drag {pointer.Delta.X}");
        public void OnEndDrag(Pointer pointer) => lines.Add($"{name} end");
    }

    private string Take()
    {
        string all = string.Join(", ", _lines);
        _lines.Clear();
        return all;
    }

    /// <summary>A draggable list of 400 × 400 at the centre of the screen, containing a button of 100 × 100.</summary>
    private TestHost Start(bool buttonDrags = false)
    {
        var host = TestHost.Start();
        var button = Ui.TouchArea("Button", 100, 100);
        button.With(new Listener("button", _lines));
        // A drag goes to the nearest draggable object around the press: with this listener the
        // button keeps it, without it the surrounding list takes over.
        if (buttonDrags)
            button.With(new DragListener("button", _lines));
        Scenes.Place(
            Ui.Canvas("Canvas", Ui.TouchArea("List", 400, 400, button).With(new DragListener("list", _lines))));
        return host;
    }

    /// <summary>
    /// The button reaches 50 pixels to each side of the press. At 30 the pointer is still over it,
    /// yet a drag taken by the list ends the press early with "up" and no click. A button that
    /// drags itself still gets its click at 40, but not at 90, which is outside it.
    /// </summary>
    [Theory]
    [InlineData(false, "", "button enter, button down, button up, button click")]
    [InlineData(false, "10", "button enter, button down, button up, button click")] // below the threshold
    [InlineData(false, "30", "button enter, button down, button up, list begin 30, list drag 30, list end")]
    [InlineData(true, "30 40",
        "button enter, button down, button begin 30, button drag 30, button drag 10, button up, button click, button end")]
    [InlineData(true, "90", // released outside the button
        "button enter, button down, button exit, button begin 90, button drag 90, button up, button end")]
    public void APressEndsWithUpThenClickThenTheEndOfItsDrag(bool buttonDrags, string moves, string expected)
    {
        using var host = Start(buttonDrags);
        host.PointerDown(360, 640);
        host.Step();
        float x = 360;
        foreach (string move in moves.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            // Moves are offsets from the press point, not from the previous move. Assigning x here
            // lets the release below happen where the last move ended.
            host.PointerMove(x = 360 + float.Parse(move), 640);
            host.Step();
        }
        host.PointerUp(x, 640);
        host.Step();
        Assert.Equal(expected, Take());
    }

    /// <summary>
    /// Two full taps arrive before a single step. Input must therefore be replayed in order;
    /// reading just the latest finger state would lose both presses.
    /// </summary>
    [Fact]
    public void ATapBetweenTwoFramesCounts()
    {
        using var host = Start();
        host.PointerDown(360, 640);
        host.PointerUp(360, 640);
        host.PointerDown(360, 640);
        host.PointerUp(360, 640);
        host.Step();
        Assert.Equal("button enter, button down, button up, button click, button down, button up, button click", Take());
    }

    [Fact]
    public void ACancelledPressEndsWithoutAClick()
    {
        using var host = Start();
        host.PointerDown(360, 640, finger: 1);
        // Cancelling a finger that did not press must leave the press of finger 1 alone.
        Input.PointerCancel(finger: 2);
        host.Step();
        Assert.Equal("button enter, button down", Take());

        Input.PointerCancel(finger: 1);
        host.Step();
        // A cancel still sends "up" and "exit", so a pressed or highlighted look can be reset, but
        // no click. The touch count must return to 0 as well.
        Assert.Equal(("button up, button exit", 0), (Take(), Input.TouchCount));
    }

    /// <summary>
    /// Finger 2 presses, moves and lifts over the same objects while finger 1 is down, and none of
    /// it may be reported or disturb the first press.
    /// </summary>
    [Fact]
    public void OnlyTheFirstFingerCounts()
    {
        using var host = Start();
        host.PointerDown(360, 640, finger: 1);
        host.PointerDown(340, 640, finger: 2);
        host.PointerMove(200, 640, finger: 2);
        host.PointerUp(200, 640, finger: 2);
        host.Step();
        Assert.Equal("button enter, button down", Take());
        host.PointerUp(360, 640, finger: 1);
        host.Step();
        Assert.Equal("button up, button click, button exit", Take()); // a lifted finger hovers over nothing
    }

    /// <summary>
    /// Each row changes one thing about two images that cover the same square, and names the one
    /// that should get the tap. The tap is 45 pixels right and up from their centre, inside the
    /// half size of 50. Turned by 45 degrees, the upper image has that point about 64 from its
    /// centre along one of its own axes, so it misses. The last row expects nothing: a
    /// non-interactable group still blocks what lies beneath.
    /// </summary>
    public static TheoryData<string, Action<Image, Image, CanvasGroup>, string> Covers => new()
    {
        { "unchanged", (_, _, _) => { }, "above" },
        { "hidden", (above, _, _) => above.Object.Active = false, "below" },
        { "disabled", (above, _, _) => above.Enabled = false, "below" },
        { "lets touches through", (above, _, _) => above.IsTouchable = false, "below" },
        { "earlier in the tree", (_, below, _) => below.Transform.SetParent(below.Transform.Parent, false), "below" },
        { "moved away", (above, _, _) => above.Transform.LocalPosition = new(200, 0, 0), "below" },
        { "rotated away from the pointer", (above, _, _) => above.Transform.LocalEuler = new(0, 0, 45), "below" },
        { "scaled to zero height", (above, _, _) => above.Transform.LocalScale = new(1, 0, 1), "below" },
        { "in a group that lets touches through", (_, _, group) => group.IsTouchable = false, "below" },
        { "in a non-interactable group", (_, _, group) => group.IsInteractable = false, "" },
    };

    [Theory]
    [MemberData(nameof(Covers))]
    public void TheTopmostGraphicReceivesTheTouch(string what, Action<Image, Image, CanvasGroup> change, string expected)
    {
        using var host = TestHost.Start();
        var below = Ui.Image("Below", "", 100, 100).Tap(() => _lines.Add("below"));
        var above = Ui.Image("Above", "", 100, 100).Tap(() => _lines.Add("above"));
        var group = Ui.Group("Group", above).With(new CanvasGroup());
        Scenes.Place(Ui.Canvas("Canvas", below, group));
        change(above, below, group);

        host.Tap(360 + 45, 640 + 45);
        Assert.True(expected == Take(), what);
    }

    /// <summary>
    /// The touch area reaches 44 pixels from the centre, though the image reaches 10. The tap at 40
    /// hits and the one at 48 misses, which leaves a single "hit".
    /// </summary>
    [Fact]
    public void ATouchSizeEnlargesASmallButton()
    {
        using var host = TestHost.Start();
        var button = Ui.Image("Small", "", 20, 20).Tap(() => _lines.Add("hit")).WithTouchSize(88, 88);
        Scenes.Place(Ui.Canvas("Canvas", button));

        host.Tap(360 + 40, 640 + 40);
        host.Tap(360 + 48, 640);

        Assert.Equal("hit", Take());
    }

    /// <summary>
    /// The second tap must add nothing: a disabled inner button swallows the touch instead of
    /// passing it to the outer one.
    /// </summary>
    [Fact]
    public void ADisabledButtonBlocksTouchesForItsParentButton()
    {
        using var host = TestHost.Start();
        var inner = Widgets.Button("Inner", "", () => _lines.Add("inner")).Sized(100, 100);
        Scenes.Place(Ui.Canvas("Canvas", Widgets.Button("Outer", "", () => _lines.Add("outer"), inner)));
        host.Tap(inner);
        inner.Enabled = false;
        host.Tap(inner);
        Assert.Equal("inner", Take());
    }

    [Fact]
    public void AButtonHiddenDuringAPressGetsNoMoreEvents()
    {
        using var host = Start();
        host.PointerDown(360, 640);
        host.Step();
        // Hidden between press and release, the button gets neither "up" nor "click" nor "exit",
        // so a listener can't rely on "up" following each "down".
        Scenes.Find("Button")!.Active = false;
        host.PointerUp(360, 640);
        host.Step();
        Assert.Equal("button enter, button down", Take());
    }

    [Theory]
    [InlineData(540, 960)]
    [InlineData(1080, 2340)]
    public void ACanvasFillsEveryScreen(int width, int height)
    {
        using var host = TestHost.Start(width, height);
        var corner = Ui.Image("Corner", "", 20, 20).Anchor(1, 1).At(-10, -10).Tap(() => _lines.Add("corner"));
        var canvas = Scenes.Place(Ui.Canvas("Canvas", corner));
        host.Tap(width - 1, height - 1);
        Assert.Equal("corner", Take());
        // By default the canvas is 720 units wide whatever the screen, and its height follows from
        // the aspect ratio.
        Assert.Equal(720, canvas.Transform.Rect!.Width, .01);

        // With Match at 1 the height is fixed at 1280 units instead, so one unit is height / 1280
        // pixels. The image's centre lies 10 units inside the corner: 7.5 pixels on a screen 960
        // high.
        canvas.Match = 1;
        host.Step();
        Assert.Equal(1280, canvas.Transform.Rect.Height, .01);
        Assert.Equal(new(width - 10f * height / 1280, height - 10f * height / 1280), host.PixelOf(corner));
    }

    [Fact]
    public void HitTestsTryTheOverlayThenTheCamerasFromFrontToBack()
    {
        using var host = TestHost.Start();
        var back = Scenes.Place(new SceneObject("Back")).With(new Camera { Depth = 1, FieldOfView = 40 });
        // This camera covers the lower half of the screen, so the centre of its canvas is at y =
        // 320 and not 640.
        var front = Scenes.Place(new SceneObject("Front"))
            .With(new Camera { Depth = 2, IsOrthographic = true, Viewport = new(0, 0, 1, .5f) });
        // A turned camera makes the hit test convert the pixel through the camera's full
        // transform; a canvas that ignored the rotation would be missed.
        back.Transform.Rotation = Quaternion.CreateFromYawPitchRoll(1, 2, .5f);
        (string, Camera?)[] canvases = [("overlay", null), ("front", front), ("back", back)];
        foreach (var (name, camera) in canvases)
        {
            var button = Widgets.Button(name, "", () => _lines.Add(name)).Sized(200, 200)
                .At(name == "overlay" ? 300 : 100, 0);
            Scenes.Place(Ui.Canvas(name, button)).Camera = camera;
        }
        host.Step();

        // Buttons are 200 wide. The overlay's spans x from 560 to 760 and takes the first tap; the
        // other two are centred at x = 460, at y = 320 for the front and 640 for the back camera.
        // The last point is over no button.
        foreach (var (x, y) in (ReadOnlySpan<(float, float)>)[(600, 640), (460, 320), (460, 640), (100, 640)])
        {
            host.Tap(x, y);
        }
        Assert.Equal("overlay, front, back", Take());
        // Canvas and button share the name, so the first search finds the canvas and the second
        // the button in it. Tapping the button's child must still reach the button.
        host.Tap(Scenes.Find("back")!.FindDescendant("back")!.Transform.Child(0).Object);
        Assert.Equal("back", Take());
    }
}
