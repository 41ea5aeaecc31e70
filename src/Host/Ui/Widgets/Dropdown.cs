namespace Climbrace.Host;

/// <summary>Shows one of several texts; a tap unfolds them all.</summary>
public sealed class Dropdown : Component, IClickable
{
    private readonly List<string> _options = [];
    private int _value;

    public Text Caption = null!;

    /// <summary>Unfolds below, or above where there is more room.</summary>
    public DropdownList List = null!;

    /// <summary>Hears every change, also one that code makes.</summary>
    public event Action<int>? Changed;

    /// <summary>That of all its texts, unless set. Where the screen has less room, the list scrolls.</summary>
    public float? ListHeight { get; set; }

    public int Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(value, 0, Math.Max(0, _options.Count - 1));
            if (value == _value)
                return;
            _value = value;
            Refresh();
            Changed?.Invoke(value);
        }
    }

    public IReadOnlyList<string> Options => _options;

    /// <summary>Replaces all. The value stays where it can and nobody is told.</summary>
    public void SetOptions(IEnumerable<string> options)
    {
        _options.Clear();
        _options.AddRange(options);
        _value = Math.Clamp(_value, 0, Math.Max(0, _options.Count - 1));
        Refresh();
    }

    /// <summary>Writes the chosen text again.</summary>
    public void Refresh() => Caption.Write(_value < _options.Count ? _options[_value] : "");

    protected override void OnCreate() => Refresh();
    protected override void OnDisable() => List.Fold();

    void IClickable.OnPointerClick(Pointer pointer)
    {
        if (_options.Count > 0)
            List.Unfold(this);
    }
}

/// <summary>The unfolded texts of a dropdown. They lie over the whole screen until one is chosen, or the player turns elsewhere.</summary>
public sealed class DropdownList : Component, IKeyboardFocus
{
    // To the edge of the screen.
    private const float Gap = 16;

    private Dropdown? _owner;
    private SceneObject _cover = null!;

    public ScrollView View = null!;
    public RowList<DropdownRow> Rows = null!;

    internal void Unfold(Dropdown owner)
    {
        _owner = owner;
        var canvas = owner.Object.InParents<Canvas>()!.Transform;
        _cover = Scenes.Place(Ui.TouchArea("Cover", 0, 0).Stretch(), canvas).Object;
        Transform.SetParent(canvas, keepWorld: false);
        Object.Active = true;

        Rows.Show([.. owner.Options.Index()], (row, option) => row.Show(option.Item, option.Index == owner.Value, () => Choose(option.Index)));
        Object.Layer = _cover.Layer = owner.Object.Layer; // whoever shows the dropdown shows these too
        Layout.ArrangeAll();
        float content = View.Content.Height, frame = Transform.Rect!.Height - View.Transform.Rect!.Height;
        Place(owner.Transform, canvas, (owner.ListHeight ?? content) + frame);
        View.VerticalPosition = 1 - owner.Value / Math.Max(1f, owner.Options.Count - 1);
        Input.Keyboard = this;
    }

    internal void Fold()
    {
        if (_owner is not { } owner)
            return;
        _owner = null;
        _cover.Active = false;
        Scenes.Destroy(_cover);
        Object.Active = false;
        Transform.SetParent(owner.Transform, keepWorld: false);
        if (Input.Keyboard == this)
            Input.Keyboard = null;
    }

    void IKeyboardFocus.OnKeyboardLost() => Fold();

    void IKeyboardFocus.OnKey(Key key)
    {
        if (key == Key.Escape)
            Fold();
    }

    private void Choose(int index)
    {
        var owner = _owner;
        Fold();
        owner?.Value = index;
    }

    /// <summary>Below the dropdown, or above it where the screen has more room.</summary>
    private void Place(Transform owner, Transform canvas, float height)
    {
        var (around, screen) = (owner.Rect!.Area, canvas.Rect!.Area);
        var lower = canvas.ToLocal(owner.ToWorld(new(around.Center.X, around.Bottom, 0)));
        var upper = canvas.ToLocal(owner.ToWorld(new(around.Center.X, around.Top, 0)));
        float below = lower.Y - screen.Bottom - Gap, above = screen.Top - Gap - upper.Y;
        bool isBelow = height <= below || below >= above;

        var rect = Transform.Rect!;
        rect.Pivot = new(.5f, isBelow ? 1 : 0);
        rect.Height = Math.Min(height, isBelow ? below : above);
        Transform.LocalPosition = isBelow ? lower : upper;
    }
}

/// <summary>One text of a dropdown's list.</summary>
public sealed class DropdownRow : Component
{
    public Button Button = null!;
    public Text Label = null!;

    /// <summary>Shown on the chosen one.</summary>
    public SceneObject? Mark;

    internal void Show(string text, bool isChosen, Action choose)
    {
        Label.Write(text);
        Mark?.Active = isChosen;
        Button.Clicked = choose;
    }
}
