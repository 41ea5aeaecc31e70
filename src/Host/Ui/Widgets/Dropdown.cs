namespace Climbrace.Host;

/// <summary>Shows the selected option; a tap opens the list of all options.</summary>
public sealed class Dropdown : Component, IClickable
{
    private readonly List<string> _options = [];
    private int _value;

    public Text Caption = null!;

    /// <summary>Opens below the dropdown, or above it if there is more space there.</summary>
    public DropdownList List = null!;

    /// <summary>Raised whenever <see cref="Value"/> changes, by the player or by code.</summary>
    public event Action<int>? Changed;

    /// <summary>Defaults to the height of all options. The list scrolls if the screen has less space.</summary>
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

    /// <summary>Replaces the options and clamps <see cref="Value"/>, without raising <see cref="Changed"/>.</summary>
    public void SetOptions(IEnumerable<string> options)
    {
        _options.Clear();
        _options.AddRange(options);
        _value = Math.Clamp(_value, 0, Math.Max(0, _options.Count - 1));
        Refresh();
    }

    /// <summary>Rewrites the caption from the selected option.</summary>
    public void Refresh() => Caption.Write(_value < _options.Count ? _options[_value] : "");

    protected override void OnCreate() => Refresh();
    protected override void OnDisable() => List.Close();

    void IClickable.OnPointerClick(Pointer pointer)
    {
        if (_options.Count > 0)
            List.Open(this);
    }
}

/// <summary>The open list of a dropdown. It is drawn above the whole canvas until it loses the focus.</summary>
public sealed class DropdownList : Component, IKeyboardFocus
{
    private const float ScreenMargin = 16;

    private Dropdown? _owner;
    private SceneObject _blocker = null!;

    public ScrollView View = null!;
    public RowList<DropdownRow> Rows = null!;

    internal void Open(Dropdown owner)
    {
        _owner = owner;
        var canvas = owner.Object.InParents<Canvas>()!.Transform;
        _blocker = Scenes.Place(Ui.TouchArea("Cover", 0, 0).Stretch(), canvas).Object;
        Transform.SetParent(canvas, keepWorld: false);
        Object.Active = true;

        Rows.Show([.. owner.Options.Index()],
            (row, option) => row.Show(option.Item, option.Index == owner.Value, () => Select(option.Index)));
        Object.Layer = _blocker.Layer = owner.Object.Layer; // the dropdown's camera must draw these too
        Layout.ArrangeAll();
        float content = View.Content.Height;
        float frame = Transform.Rect!.Height - View.Transform.Rect!.Height;
        Place(owner.Transform, canvas, (owner.ListHeight ?? content) + frame);
        View.VerticalPosition = 1 - owner.Value / Math.Max(1f, owner.Options.Count - 1);
        Input.Keyboard = this;
    }

    internal void Close()
    {
        if (_owner is not { } owner)
            return;
        _owner = null;
        _blocker.Active = false;
        Scenes.Destroy(_blocker);
        Object.Active = false;
        Transform.SetParent(owner.Transform, keepWorld: false);
        if (Input.Keyboard == this)
            Input.Keyboard = null;
    }

    void IKeyboardFocus.OnKeyboardLost() => Close();

    void IKeyboardFocus.OnKey(Key key)
    {
        if (key == Key.Escape)
            Close();
    }

    private void Select(int index)
    {
        var owner = _owner;
        Close();
        owner?.Value = index;
    }

    /// <summary>Positions the list below the dropdown, or above it if there is more space there.</summary>
    private void Place(Transform owner, Transform canvas, float height)
    {
        var (ownerArea, screen) = (owner.Rect!.Area, canvas.Rect!.Area);
        var lower = canvas.ToLocal(owner.ToWorld(new(ownerArea.Center.X, ownerArea.Bottom, 0)));
        var upper = canvas.ToLocal(owner.ToWorld(new(ownerArea.Center.X, ownerArea.Top, 0)));
        float below = lower.Y - screen.Bottom - ScreenMargin;
        float above = screen.Top - ScreenMargin - upper.Y;
        bool isBelow = height <= below || below >= above;

        var rect = Transform.Rect!;
        rect.Pivot = new(.5f, isBelow ? 1 : 0);
        rect.Height = Math.Min(height, isBelow ? below : above);
        Transform.LocalPosition = isBelow ? lower : upper;
    }
}

/// <summary>One option in a dropdown's list.</summary>
public sealed class DropdownRow : Component
{
    public Button Button = null!;
    public Text Label = null!;

    /// <summary>Active on the selected option.</summary>
    public SceneObject? Mark;

    internal void Show(string text, bool isSelected, Action select)
    {
        Label.Write(text);
        Mark?.Active = isSelected;
        Button.Clicked = select;
    }
}
