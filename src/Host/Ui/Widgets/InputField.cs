using System.Globalization;

namespace Climbrace.Host;

/// <summary>One line that the player types. A tap begins it; return, escape or a tap elsewhere ends it.</summary>
public sealed class InputField : Component, IPressable, IDraggable, IKeyboardFocus
{
    private const double BlinkSeconds = .5;
    private const float CaretWidth = 4;
    // Room for the outline of the first and the last letter.
    private const float Inset = 5;

    private string _value = "", _composition = "", _before = "";
    private int _caret, _anchor; // the selection lies between them
    private int _compositionCaret;
    private double _shownSince;

    public Text Label = null!;

    /// <summary>In characters; none when 0.</summary>
    public int MaxLength { get; set; }

    /// <summary>The player is done, with this text.</summary>
    public event Action<string>? Ended;

    /// <summary>Code may replace it at any time, also while the player types: the caret stays where it is.</summary>
    public string Value
    {
        get => _value;
        set
        {
            if (value == _value)
                return;
            _value = value;
            (_caret, _anchor) = (Math.Min(_caret, value.Length), Math.Min(_anchor, value.Length));
            Show();
        }
    }

    public bool IsEditing => Input.Keyboard == this;

    private (int Start, int End) Selection => (Math.Min(_caret, _anchor), Math.Max(_caret, _anchor));

    RectF? IKeyboardFocus.TextArea => RectF.Around(Canvas.PixelOf(Transform), Transform.Rect!.Size * Transform.Object.InParents<Canvas>()!.Scale);

    public void Edit()
    {
        if (IsEditing)
            return;
        Input.Keyboard = this;
        _before = _value;
        Select(_value.Length, _value.Length);
    }

    public void EndEdit()
    {
        if (IsEditing)
            Input.Keyboard = null;
    }

    protected override void OnCreate() => Show();
    protected override void OnDisable() => EndEdit();

    void IKeyboardFocus.OnKeyboardLost()
    {
        (_composition, _compositionCaret) = ("", 0);
        _anchor = _caret;
        Show();
        Ended?.Invoke(_value);
    }

    void IPressable.OnPointerDown(Pointer pointer)
    {
        Edit();
        int at = IndexAt(pointer);
        switch (pointer.Clicks)
        {
            case 1: Select(at, Input.IsHeld(Key.LeftShift) ? _anchor : at); break;
            case 2: Select(WordEnd(at), WordStart(at)); break;
            default: Select(_value.Length, 0); break;
        }
    }

    void IDraggable.OnDragPossible(Pointer pointer) => pointer.DragsAtOnce = true;
    void IDraggable.OnDrag(Pointer pointer) => Select(IndexAt(pointer), _anchor);

    void IKeyboardFocus.OnText(string text)
    {
        (_composition, _compositionCaret) = ("", 0);
        Insert(text);
    }

    void IKeyboardFocus.OnComposition(string text, int caret)
    {
        if (text.Length > 0)
            Insert(""); // what was selected makes room
        (_composition, _compositionCaret) = (text, Math.Clamp(caret, 0, text.Length));
        Show();
    }

    void IKeyboardFocus.OnKey(Key key)
    {
        if (_composition.Length > 0)
            return; // its keys are for the composition
        bool isWord = Input.IsHeld(Key.LeftControl) || Input.IsHeld(Key.RightControl);
        var (start, end) = Selection;
        switch (key)
        {
            case Key.Left: Move(isWord ? WordStart(_caret) : Before(_caret), start); break;
            case Key.Right: Move(isWord ? WordEnd(_caret) : After(_caret), end); break;
            case Key.Home: Move(0, 0); break;
            case Key.End: Move(_value.Length, _value.Length); break;
            case Key.Backspace: Erase(isWord ? WordStart(_caret) : Before(_caret)); break;
            case Key.Delete: Erase(isWord ? WordEnd(_caret) : After(_caret)); break;
            case Key.A when isWord: Select(_value.Length, 0); break;
            case Key.C when isWord: Copy(); break;
            case Key.X when isWord: Copy(); Insert(""); break;
            case Key.V when isWord: Insert(Device.Process.Clipboard); break;
            case Key.Escape: Value = _before; EndEdit(); break;
            case Key.Return or Key.Tab: EndEdit(); break;
        }
    }

    /// <param name="to">Where the key leads.</param>
    /// <param name="edge">Where it leads out of a selection.</param>
    private void Move(int to, int edge)
    {
        if (Input.IsHeld(Key.LeftShift) || Input.IsHeld(Key.RightShift))
            Select(to, _anchor);
        else if (_caret != _anchor)
            Select(edge, edge);
        else
            Select(to, to);
    }

    private void Erase(int to)
    {
        if (_caret == _anchor)
            _anchor = to;
        Insert("");
    }

    private void Copy()
    {
        var (start, end) = Selection;
        if (end > start)
            Device.Process.Clipboard = _value[start..end];
    }

    /// <summary>Puts the text in the place of what is selected, as far as there is room.</summary>
    private void Insert(string text)
    {
        var (start, end) = Selection;
        text = string.Concat(text.Where(static c => !char.IsControl(c)));
        int room = MaxLength > 0 ? Math.Max(0, MaxLength - (_value.Length - (end - start))) : text.Length;
        int used = 0;
        while (used < text.Length && used + StringInfo.GetNextTextElementLength(text, used) <= room)
            used += StringInfo.GetNextTextElementLength(text, used);
        _value = _value[..start] + text[..used] + _value[end..];
        Select(start + used, start + used);
    }

    private void Select(int caret, int anchor)
    {
        (_caret, _anchor, _shownSince) = (caret, anchor, HostTime.RealSinceStart);
        Show();
    }

    // A letter may be several characters: accents, emoji.
    private int After(int at) => at < _value.Length ? at + StringInfo.GetNextTextElementLength(_value, at) : at;

    private int Before(int at)
    {
        int before = 0;
        for (int i = 0; i < at; i = After(i))
            before = i;
        return before;
    }

    private int WordStart(int at)
    {
        while (at > 0 && char.IsWhiteSpace(_value[at - 1]))
            at--;
        while (at > 0 && !char.IsWhiteSpace(_value[at - 1]))
            at--;
        return at;
    }

    private int WordEnd(int at)
    {
        while (at < _value.Length && char.IsWhiteSpace(_value[at]))
            at++;
        while (at < _value.Length && !char.IsWhiteSpace(_value[at]))
            at++;
        return at;
    }

    private int IndexAt(Pointer pointer)
    {
        var layout = Label.Set(out var corner);
        return pointer.TryIntersect(Label.Transform, out var at) ? layout.IndexAt(new(at.X - corner.X, corner.Y - at.Y)) : _caret;
    }

    private void Show()
    {
        Label.Write($"{_value.AsSpan(0, _caret)}{_composition}{_value.AsSpan(_caret)}");
        Object.Get<Image>()?.Variant = IsEditing ? "-focus" : "";

        // A text longer than its view slides with the caret, and back to its beginning in the end.
        var label = Label.Rect;
        float caret = IsEditing ? PlaceOf(_caret + _compositionCaret) : 0, room = label.Transform.Parent!.Rect!.Width - 2 * Inset;
        float start = Math.Clamp(label.AnchoredPosition.X - Inset, -caret, Math.Max(0, room) - caret);
        label.AnchoredPosition = label.AnchoredPosition with { X = Math.Min(0, start) + Inset };
    }

    private float PlaceOf(int index) => Label.Set(out _).CaretAt(index).X;

    /// <summary>The selection lies behind the letters; caret and composition lie before them.</summary>
    internal void DrawMarks(Painter painter, bool areBehind)
    {
        if (!IsEditing)
            return;
        ref readonly var world = ref Label.Transform.World;
        float height = Label.FontSize * 1.2f;
        var (start, end) = Selection;
        if (areBehind)
        {
            if (end > start)
                painter.Fill(world, RectF.Between(PlaceOf(start), -height / 2, PlaceOf(end), height / 2), UiColors.Default.Selection);
            return;
        }
        if (_composition.Length > 0)
            painter.Fill(world, RectF.Between(PlaceOf(_caret), -height / 2, PlaceOf(_caret + _composition.Length), CaretWidth - height / 2), UiColors.Default.Caret);
        if ((int)((HostTime.RealSinceStart - _shownSince) / BlinkSeconds) % 2 == 0)
            painter.Fill(world, new(PlaceOf(_caret + _compositionCaret) - CaretWidth / 2, -height / 2, CaretWidth, height), UiColors.Default.Caret);
    }
}

internal sealed class InputMarks(InputField field, bool areBehind) : Graphic
{
    protected internal override void Draw(Painter painter) => field.DrawMarks(painter, areBehind);
}
