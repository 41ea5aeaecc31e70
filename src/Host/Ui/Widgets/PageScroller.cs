namespace Climbrace.Host;

/// <summary>Snaps the scroll view on its object to pages of equal width: the children of its content.</summary>
public sealed class PageScroller : Component, IDraggable, IScrollable
{
    // A page has arrived when it is within this distance, in canvas units.
    private const float SnapDistance = 5;
    // A drag whose last movement is longer than this is a fling.
    private const float FlingPixels = 5;
    // The speed multiplier for a transition that starts while the pages are still coasting.
    private const float BackSpeed = 4;
    // A touchpad sends many wheel events for one gesture.
    private const double WheelPauseSeconds = .25;

    private enum Phase { Resting, Dragged, Coasting, Moving }

    private readonly List<SceneObject> _pages = [];
    private Phase _phase;
    private float _origin;
    private float _progress;
    private int _page;
    private int? _pageOnEnable;
    private double _nextWheelTime;

    /// <summary>The index of the page that <see cref="UpdateLayout"/> shows.</summary>
    public int StartingPage { get; set; }

    /// <summary>The distance between pages; 0 uses the viewport's width.</summary>
    public float PageWidth { get; set; }

    public float TransitionSpeed { get; set; } = 7.5f;

    /// <summary>Multiplies the speed of the current transition, then resets to 1.</summary>
    public float TransBackSpeed { get; set; } = 1;

    /// <summary>Moves at a constant speed instead of easing out.</summary>
    public bool IsStageSlider { get; set; }

    /// <summary>After a fling, the pages snap once they are slower than this, in canvas units per second.</summary>
    public float SwipeVelocityThreshold { get; set; } = 300;

    /// <summary>True from a fling until the pages begin to snap.</summary>
    public bool IsInputDrag { get; set; }

    /// <summary>Raised when a drag or a call starts to move the pages.</summary>
    public event Action? ChangeStarted;

    /// <summary>Raised when the current page changes.</summary>
    public event Action<int>? PageChanged;

    /// <summary>Raised when the pages have come to rest.</summary>
    public event Action<int>? ChangeEnded;

    public int CurrentPage => _pageOnEnable ?? _page;
    public SceneObject? CurrentPageObject => CurrentPage < _pages.Count ? _pages[CurrentPage] : null;
    public IReadOnlyList<SceneObject> Pages => _pages;

    private ScrollView View =>
        field ??= Object.Get<ScrollView>() ?? throw new InvalidOperationException($"{this} needs a ScrollView");

    private UiRect Content => View.Content;
    private float PageStep => PageWidth > 0 ? PageWidth : Transform.Rect!.Width;
    private int Nearest =>
        Math.Clamp((int)MathF.Round(-Content.AnchoredPosition.X / PageStep), 0, Math.Max(0, _pages.Count - 1));

    protected override void OnCreate()
    {
        _page = StartingPage;
        View.IgnoresWheel = true;
    }

    /// <summary>Picks up added and removed pages, and keeps the current page.</summary>
    protected override void OnEnable() => ArrangePages(CurrentPage);

    /// <summary>Arranges the pages and jumps to the starting page.</summary>
    public void UpdateLayout() => ArrangePages(StartingPage);

    /// <summary>Moves to a page, if it exists. An inactive scroller shows that page when it is activated.</summary>
    public void GoTo(int page)
    {
        if (!IsActiveAndEnabled)
        {
            if (page >= 0 && page < Content.Transform.ChildCount)
                _pageOnEnable = page;
            return;
        }
        if (page < 0 || page >= _pages.Count)
            return;
        if (_phase == Phase.Resting)
            ChangeStarted?.Invoke();
        _phase = Phase.Moving;
        IsInputDrag = false;
        _origin = Content.AnchoredPosition.X;
        _progress = 0;
        SetPage(page);
    }

    /// <summary>Destroys all pages.</summary>
    public void RemoveAll()
    {
        foreach (var page in _pages)
            Scenes.Destroy(page);
        _pages.Clear();
    }

    void IDraggable.OnBeginDrag(Pointer pointer)
    {
        TransBackSpeed = 1;
        _phase = Phase.Dragged;
        ChangeStarted?.Invoke();
    }

    void IDraggable.OnEndDrag(Pointer pointer)
    {
        _phase = Phase.Coasting;
        IsInputDrag = Math.Abs(pointer.Delta.X) > FlingPixels;
    }

    bool IScrollable.OnScroll(Pointer pointer, Vector2 lines)
    {
        // Inside a list, the vertical wheel belongs to the list.
        if (lines.X == 0 && Transform.Parent?.Object.InParents<ScrollView>() is { IsVertical: true })
            return false;
        if (_phase != Phase.Dragged && View.Enabled && HostTime.RealSinceStart >= _nextWheelTime)
        {
            _nextWheelTime = HostTime.RealSinceStart + WheelPauseSeconds;
            GoTo(_page + Math.Sign(lines.X != 0 ? lines.X : -lines.Y));
        }
        return true;
    }

    protected override void OnLateUpdate()
    {
        if (_phase is Phase.Dragged or Phase.Coasting)
            SetPage(Nearest);
        if (_phase == Phase.Coasting && Math.Abs(View.Velocity.X) < SwipeVelocityThreshold)
            Settle();
        if (_phase == Phase.Moving)
            Move(HostTime.UnscaledDelta);
    }

    private void Settle()
    {
        if (View.Velocity.X != 0)
            TransBackSpeed = BackSpeed;
        GoTo(Nearest);
    }

    private void Move(float seconds)
    {
        float target = -_page * PageStep;
        float at = Content.AnchoredPosition.X;
        _progress += seconds * TransitionSpeed * TransBackSpeed;
        at = IsStageSlider
            ? float.Lerp(_origin, target, Math.Min(1, _progress))
            : float.Lerp(at, target, Math.Min(1, seconds * TransitionSpeed));
        Place(at);
        if (Math.Abs(at - target) > SnapDistance)
            return;

        Place(target);
        _phase = Phase.Resting;
        TransBackSpeed = 1;
        ChangeEnded?.Invoke(_page);
    }

    private void SetPage(int page)
    {
        if (page == _page)
            return;
        _page = page;
        PageChanged?.Invoke(page);
    }

    private void ArrangePages(int shown)
    {
        _pageOnEnable = IsActiveAndEnabled ? null : shown;
        _pages.Clear();
        var content = Content.Transform;
        for (int i = 0; i < content.ChildCount; i++)
            if (content.Child(i).Object is { IsPendingDestroy: false, Active: true } page)
                _pages.Add(page);

        var view = Transform.Rect!;
        Content.SetAnchors(new(0, .5f), new(0, .5f));
        Content.Pivot = new(0, .5f);
        Content.Width = view.Width + Math.Max(0, _pages.Count - 1) * PageStep;
        for (int i = 0; i < _pages.Count; i++)
        {
            var page = _pages[i].Transform.Rect!;
            page.SetAnchors(new(0, .5f), new(0, .5f));
            page.AnchoredPosition = new(view.Width / 2 + i * PageStep, page.AnchoredPosition.Y);
        }

        _phase = Phase.Resting;
        IsInputDrag = false;
        SetPage(Math.Clamp(shown, 0, Math.Max(0, _pages.Count - 1)));
        Place(-_page * PageStep);
    }

    private void Place(float x)
    {
        View.Velocity = default; // stops coasting
        Content.AnchoredPosition = Content.AnchoredPosition with { X = x };
    }
}
