using System.Runtime.CompilerServices;
using SkiaSharp;

namespace Climbrace.Kit.Screens;

/// <summary>Operates a headless client with real pointer and key events, so it can only do what a player can.</summary>
/// <remarks>
/// <para>
/// A selector is a visible text, a localisation key, or a path of object names in which ancestors may be skipped:
/// "Popup_FriendList/Close". All durations are game time; the driver never sleeps.
/// </para>
/// <para>
/// A timeout, or an exception, an unexpected error or a missing resource in any client of the world, throws
/// <see cref="UiDriverException"/>. The message names a screenshot and a dump of the UI tree.
/// </para>
/// </remarks>
public sealed class UiDriver(TestClient client)
{
    private const int FramesPerSecond = 60;
    private const double DefaultTimeoutSeconds = 5;
    private const double SceneLoadSeconds = .1;
    private const int ActionsInFailureMessage = 8;

    // A press spans several frames, as a real one does, so the UI can change between press and release.
    private const double PressSeconds = .05;

    // The animations that move controls into place are shorter.
    private const double SettleSeconds = .5;

    private const float ScrollLinesPerFrame = .3f;

    private readonly List<string> _actions = [];
    private TestHost _checkedHost = client.Host;
    private int _checkedLogLines;

    /// <summary>Prefixes of the error log lines that the test expects. Any other error fails the test.</summary>
    public List<string> ExpectedErrors { get; } = [];

    /// <summary>What has been done so far, in order.</summary>
    internal IReadOnlyList<string> Actions => _actions;

    /// <summary>Called after each frame that any client's driver steps, with this client entered.</summary>
    internal Action? AfterFrame { get; set; }

    internal TestClient Client => client;

    private TestHost Host => client.Host;

    /// <summary>True if a matching element is visible on the topmost screen or popup.</summary>
    public bool IsVisible(string selector) => FindVisible(selector).Count > 0;

    /// <summary>The visible texts of the matching objects and their descendants, separated by spaces.</summary>
    public string TextOf(string selector) =>
        string.Join(' ', FindVisible(selector).Select(element => element.DisplayText).Where(text => text != ""));

    /// <summary>The screen position of the first visible match, once there is one. Use it for drags.</summary>
    public Vector2 PositionOf(string selector)
    {
        WaitFor(selector);
        return FindVisible(selector)[0].ClippedBounds.Center;
    }

    /// <summary>Where a tap reaches the selected control, or null if the player cannot use it in this frame.</summary>
    public Vector2? FindTapPosition(string selector)
    {
        using var scope = client.Enter();
        return LocateOrScroll(selector, out _);
    }

    public void LoadScene(string name)
    {
        using var scope = client.Enter();
        _actions.Add($"load {name}");
        Scenes.Load(name);
        Wait(SceneLoadSeconds);
    }

    /// <summary>
    /// Taps the first usable control that matches. Waits until it exists and has stopped moving, and scrolls to it if
    /// it is in a vertical list.
    /// </summary>
    public void Tap(string selector, double timeoutSeconds = DefaultTimeoutSeconds)
    {
        using var scope = client.Enter();
        _actions.Add($"tap {selector}");
        Vector2? position = null;
        string problem = "";
        WaitUntil(IsTargetSteady, () => $"\"{selector}\" {problem}", timeoutSeconds);
        PressAndRelease(position!.Value);

        bool IsTargetSteady()
        {
            var previous = position;
            position = LocateOrScroll(selector, out problem);
            return position is not null && previous is not null && Vector2.Distance(position.Value, previous.Value) < 1;
        }
    }

    /// <summary>Taps a screen position, in pixels from the bottom left, whatever is there.</summary>
    public void Tap(Vector2 position)
    {
        using var scope = client.Enter();
        _actions.Add($"tap {position} ({UiInspector.HitTest(position)?.Path})");
        PressAndRelease(position);
    }

    /// <summary>Taps a control twice at the same position, even if the first tap removes it.</summary>
    public void DoubleTap(string selector)
    {
        Wait(SettleSeconds);
        var position = PositionOf(selector);
        Tap(position);
        Tap(position);
    }

    public void TapRepeatedly(string selector, int times)
    {
        for (int i = 0; i < times; i++)
            Tap(selector);
    }

    /// <summary>Drags the pointer in a straight line between two screen positions.</summary>
    public void Drag(Vector2 from, Vector2 to, int frames = 12)
    {
        using var scope = client.Enter();
        _actions.Add($"drag {from} to {to}");
        Host.PointerDown(from.X, from.Y);
        for (int frame = 1; frame <= frames; frame++)
        {
            var position = Vector2.Lerp(from, to, (float)frame / frames);
            Host.PointerMove(position.X, position.Y);
            Step();
        }
        Host.PointerUp(to.X, to.Y);
        Step();
    }

    /// <summary>Replaces the content of an input field, and leaves it.</summary>
    public void Type(string selector, string text)
    {
        Tap(selector);
        Type(text);
    }

    /// <summary>Replaces the content of the input field that is being edited, and leaves it.</summary>
    public void Type(string text)
    {
        using var scope = client.Enter();
        _actions.Add($"type {text}");
        Host.KeyDown(Key.LeftControl);
        Press(Key.A);
        Host.KeyUp(Key.LeftControl);
        Host.Type(text);
        Press(Key.Tab);
        Step();
    }

    public void Press(Key key)
    {
        using var scope = client.Enter();
        Host.KeyDown(key);
        Host.KeyUp(key);
        Step();
    }

    /// <summary>Presses Escape, which is the game's back key.</summary>
    public void PressBack()
    {
        using var scope = client.Enter();
        _actions.Add("back");
        Press(Key.Escape);
        Step();
    }

    public void Wait(double seconds)
    {
        for (int frame = 0; frame < ToFrames(seconds); frame++)
            Step();
    }

    /// <summary>Steps frames until a matching element is visible.</summary>
    public void WaitFor(string selector, double timeoutSeconds = DefaultTimeoutSeconds) =>
        WaitUntil(() => IsVisible(selector), () => $"\"{selector}\" is not visible", timeoutSeconds);

    public void WaitUntilGone(string selector, double timeoutSeconds = DefaultTimeoutSeconds) =>
        WaitUntil(() => !IsVisible(selector), () => $"\"{selector}\" is still visible", timeoutSeconds);

    /// <summary>Steps frames until the condition holds. A timeout quotes the source text of the condition.</summary>
    public void WaitUntil(
        Func<bool> condition,
        double timeoutSeconds = DefaultTimeoutSeconds,
        [CallerArgumentExpression(nameof(condition))] string description = "") =>
        WaitUntil(condition, () => $"{description} is still false", timeoutSeconds);

    public void Screenshot(string file)
    {
        using var scope = client.Enter();
        Host.Screenshot(file);
    }

    /// <summary>Lets time pass and saves frames at half size side by side, to judge an animation.</summary>
    public void SaveFrameStrip(string file, int frameCount = 6, double intervalSeconds = .05)
    {
        using var scope = client.Enter();
        var size = new SKSizeI(Screen.Width / 2, Screen.Height / 2);
        using var strip = SKSurface.Create(new SKImageInfo(size.Width * frameCount, size.Height));
        for (int i = 0; i < frameCount; i++)
        {
            Screenshot(file);
            using var frame = SKImage.FromEncodedData(File.ReadAllBytes(file));
            var cell = SKRect.Create(i * size.Width, 0, size.Width, size.Height);
            strip.Canvas.DrawImage(frame, cell, new SKSamplingOptions(SKFilterMode.Linear));
            Wait(intervalSeconds);
        }
        using var image = strip.Snapshot();
        using var png = image.Encode();
        File.WriteAllBytes(file, png.ToArray());
    }

    /// <summary>Adds an event to the list of actions that a failure reports.</summary>
    internal void Record(string action) => _actions.Add(action);

    private List<UiElement> FindVisible(string selector)
    {
        using var scope = client.Enter();
        return [.. UiInspector.GetForegroundElements().Matching(selector).Where(element => element.IsVisible)];
    }

    private void WaitUntil(Func<bool> condition, Func<string> describeTimeout, double timeoutSeconds)
    {
        using var scope = client.Enter();
        for (int frame = 0; !condition(); frame++)
        {
            if (frame >= ToFrames(timeoutSeconds))
                throw CreateFailure($"{describeTimeout()} after {timeoutSeconds} s");
            Step();
        }
    }

    /// <summary>
    /// Returns the position at which to tap the selected control, or null if it is not usable in this frame.
    /// </summary>
    /// <param name="problem">What to report if the wait for this control times out now.</param>
    private Vector2? LocateOrScroll(string selector, out string problem)
    {
        var elements = UiInspector.GetElements();
        var handlers = elements.Matching(selector).Select(element => UiControl.FindHandler(element.Object)).ToHashSet();
        if (handlers.Count == 0)
        {
            problem = "was not found";
            return null;
        }
        var controls = UiControl.FindAll(elements).FindAll(control => handlers.Contains(control.Handler));
        if (controls.Count == 0)
        {
            problem = "is not a control";
            return null;
        }

        var foreground = UiInspector.SelectForeground(elements);
        if (controls.Find(control => control.GetUnusableReason(foreground) is null) is { } usable)
        {
            problem = "is still moving";
            return usable.FindTapPosition();
        }

        var topmost = controls[^1];
        problem = topmost.GetUnusableReason(foreground)!;
        if (topmost.IsEnabled)
            ScrollTowards(topmost);
        return null;
    }

    /// <summary>Uses the mouse wheel, not the scroll position, so that a list that ignores input fails.</summary>
    private void ScrollTowards(UiControl control)
    {
        for (var node = control.Object.Transform.Parent; node is not null; node = node.Parent)
        {
            if (node.Object.Get<ScrollView>() is not { IsVertical: true } list)
                continue;
            var center = Host.PixelOf(list);
            Host.PointerMove(center.X, center.Y);
            Host.Scroll(Math.Sign(control.Element.Bounds.Center.Y - center.Y) * ScrollLinesPerFrame);
            return;
        }
    }

    private void PressAndRelease(Vector2 position)
    {
        Host.PointerDown(position.X, position.Y);
        Wait(PressSeconds);
        Host.PointerUp(position.X, position.Y);
        Step();
    }

    private void Step()
    {
        try
        {
            client.World.Step();
        }
        catch (Exception ex)
        {
            throw CreateFailure($"The world threw {ex.GetType().Name}: {ex.Message}", ex);
        }

        foreach (var other in client.World.Clients)
        {
            using var scope = other.Enter();
            other.Driver.CheckLog();
            other.Driver.AfterFrame?.Invoke();
        }
    }

    private void CheckLog()
    {
        // A test may have cleared the records.
        _checkedLogLines = Math.Min(_checkedLogLines, Host.Lines.Count);
        if (_checkedHost != Host) // the client was restarted
            (_checkedHost, _checkedLogLines) = (Host, 0);
        while (_checkedLogLines < Host.Lines.Count)
        {
            var line = Host.Lines[_checkedLogLines++];
            bool isProblem = line.Level >= LogSeverity.Error || line.Text.StartsWith(Resources.MissingWarning);
            if (isProblem && !ExpectedErrors.Exists(line.Text.StartsWith))
                throw CreateFailure($"Client {client} logged {line}");
        }
    }

    /// <summary>Saves a screenshot and the UI tree, and returns an exception that points to them.</summary>
    internal UiDriverException CreateFailure(string reason, Exception? cause = null)
    {
        using var scope = client.Enter();
        var folder = Directory.CreateDirectory(Path.Combine(AppContext.BaseDirectory, "failures"));
        string file = Path.Combine(folder.FullName, Path.GetFileNameWithoutExtension(Path.GetRandomFileName()));
        Host.Screenshot($"{file}.png");
        File.WriteAllLines($"{file}.txt", [.. _actions, "", .. UiInspector.GetElements().Select(Describe)]);

        string lastActions = string.Join("; ", _actions.TakeLast(ActionsInFailureMessage));
        return new UiDriverException($"{reason}\nLast actions: {lastActions}\nSee {file}.png and .txt", cause);
    }

    private static string Describe(UiElement element)
    {
        string flags = (element.IsVisible ? "" : " invisible") + (element.Graphic.IsTouchable ? " touchable" : "");
        var bounds = element.Bounds;
        return $"{element.Object.Path} at {bounds.Center:0} size {bounds.Size:0}{flags} {element.DisplayText}";
    }

    private static int ToFrames(double seconds) => (int)Math.Round(seconds * FramesPerSecond);
}
