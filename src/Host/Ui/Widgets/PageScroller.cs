namespace Climbrace.Host;

/// <summary>Makes the scroll view on its object stop at pages of equal width: the children of its content, from left to right.</summary>
public sealed class PageScroller : Component, IDraggable
{
    // Nearer than this a page counts as reached.
    private const float Reach = 5;
    // The last movement of a finger that threw the pages.
    private const float Throw = 5;
    // How much faster a page comes into place while the pages still coast.
    private const float BackSpeed = 4;

    private enum Phase { Resting, Dragged, Coasting, Moving }

    private readonly List<SceneObject> _pages = [];
    private ScrollView _view = null!;
    private Phase _phase;
    private float _origin, _progress;
    private int _page;

    /// <summary>Shown by <see cref="UpdateLayout"/>.</summary>
    public int StartingPage { get; set; }

    /// <summary>From page to page; the view's width unless set.</summary>
    public float PageWidth { get; set; }

    public float TransitionSpeed { get; set; } = 7.5f;

    /// <summary>Multiplies the transition's speed until its end.</summary>
    public float TransBackSpeed { get; set; } = 1;

    /// <summary>Moves evenly from page to page, in place of slowing down.</summary>
    public bool IsStageSlider { get; set; }

    /// <summary>Thrown pages coast until they are slower than this, in units a second, and then come into place.</summary>
    public float SwipeVelocityThreshold { get; set; } = 300;

    /// <summary>Set when a finger threw the pages, until a page comes into place or the owner clears it.</summary>
    public bool IsInputDrag { get; set; }

    /// <summary>A drag or a call began to move the pages.</summary>
    public event Action? ChangeStarted;

    /// <summary>Another page is the nearest now.</summary>
    public event Action<int>? PageChanged;

    /// <summary>The page stands in its place.</summary>
    public event Action<int>? ChangeEnded;

    public int CurrentPage => _page;
    public SceneObject? CurrentPageObject => _page < _pages.Count ? _pages[_page] : null;
    public IReadOnlyList<SceneObject> Pages => _pages;

    private UiRect Content => _view.Content;
    private float Step => PageWidth > 0 ? PageWidth : Transform.Rect!.Width;
    private int Nearest => Math.Clamp((int)MathF.Round(-Content.AnchoredPosition.X / Step), 0, Math.Max(0, _pages.Count - 1));

    protected override void OnCreate()
    {
        _view = Object.Get<ScrollView>() ?? throw new InvalidOperationException($"{this} needs a scroll view beside it");
        _page = StartingPage;
    }

    /// <summary>Takes up the pages that are there now and shows the one that it showed before.</summary>
    protected override void OnEnable() => LineUp(_page);

    /// <summary>Lines the pages up and shows the starting page at once.</summary>
    public void UpdateLayout() => LineUp(StartingPage);

    /// <summary>Moves to a page; one that does not exist is ignored.</summary>
    public void GoTo(int page)
    {
        if (page < 0 || page >= _pages.Count)
            return;
        if (_phase == Phase.Resting)
            ChangeStarted?.Invoke();
        (_phase, _origin, _progress) = (Phase.Moving, Content.AnchoredPosition.X, 0);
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
        IsInputDrag = Math.Abs(pointer.Delta.X) > Throw;
    }

    protected override void OnLateUpdate()
    {
        if (_phase is Phase.Dragged or Phase.Coasting)
            SetPage(Nearest);
        if (_phase == Phase.Coasting && Math.Abs(_view.Velocity.X) < SwipeVelocityThreshold)
            Settle();
        if (_phase == Phase.Moving)
            Move(HostTime.UnscaledDelta);
    }

    private void Settle()
    {
        if (_view.Velocity.X != 0)
            TransBackSpeed = BackSpeed;
        IsInputDrag = false;
        GoTo(Nearest);
    }

    private void Move(float seconds)
    {
        float target = -_page * Step, at = Content.AnchoredPosition.X;
        _progress += seconds * TransitionSpeed * TransBackSpeed;
        at = IsStageSlider
            ? float.Lerp(_origin, target, Math.Min(1, _progress))
            : float.Lerp(at, target, Math.Min(1, seconds * TransitionSpeed));
        Place(at);
        if (Math.Abs(at - target) > Reach)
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

    private void LineUp(int shown)
    {
        _pages.Clear();
        var content = Content.Transform;
        for (int i = 0; i < content.ChildCount; i++)
            if (content.Child(i).Object is { IsPendingDestroy: false, Active: true } page)
                _pages.Add(page);

        var view = Transform.Rect!;
        Content.SetAnchors(new(0, .5f), new(0, .5f));
        Content.Pivot = new(0, .5f);
        Content.Width = view.Width + Math.Max(0, _pages.Count - 1) * Step;
        for (int i = 0; i < _pages.Count; i++)
        {
            var page = _pages[i].Transform.Rect!;
            page.SetAnchors(new(0, .5f), new(0, .5f));
            page.AnchoredPosition = new(view.Width / 2 + i * Step, page.AnchoredPosition.Y);
        }

        _phase = Phase.Resting;
        SetPage(Math.Clamp(shown, 0, Math.Max(0, _pages.Count - 1)));
        Place(-_page * Step);
    }

    private void Place(float x)
    {
        _view.Velocity = default; // the pages no longer coast
        Content.AnchoredPosition = Content.AnchoredPosition with { X = x };
    }
}
