using System.Globalization;

namespace Climbrace.Host;

/// <summary>
/// A single-line text field. A tap starts editing; Return, Tab or a tap elsewhere ends it. Escape undoes the changes; if
/// there are none, the key is left to the game, so that it closes a popup that opened with the focus on its field.
/// </summary>
public sealed class InputField : Component, IPressable, IDraggable, IKeyboardFocus
{
    private const double BlinkSeconds = .5;
    private const float CaretWidth = 4;
    // Leaves space for the outline of the first and the last glyph.
    private const float Inset = 5;

    private string _value = "";
    private string _composition = "";
    private string _valueBeforeEdit = "";
    private int _caret;
    private int _anchor; // the other end of the selection
    private int _compositionCaret;
    private double _blinkStart;

    public Text Label = null!;

    /// <summary>The maximum length in UTF-16 code units; 0 means unlimited.</summary>
    public int MaxLength { get; set; }

    /// <summary>Raised with the final text when editing ends.</summary>
    public event Action<string>? Ended;

    /// <summary>Raised when Return has ended the editing.</summary>
    public event Action? Submitted;

    /// <summary>May be set during editing; the caret keeps its position.</summary>
    public string Value
    {
        get => _value;
        set
        {
            if (value == _value)
                return;
            _value = value;
            _caret = Math.Min(_caret, value.Length);
            _anchor = Math.Min(_anchor, value.Length);
            Refresh();
        }
    }

    public bool IsEditing => Input.Keyboard == this;

    private (int Start, int End) Selection => (Math.Min(_caret, _anchor), Math.Max(_caret, _anchor));

    RectF? IKeyboardFocus.TextArea =>
        RectF.Around(Canvas.PixelOf(Transform), Transform.Rect!.Size * Transform.Object.InParents<Canvas>()!.Scale);

    public void Edit()
    {
        if (IsEditing)
            return;
        Input.Keyboard = this;
        _valueBeforeEdit = _value;
        Select(_value.Length, _value.Length);
    }

    public void SelectAll() => Select(_value.Length, 0);

    public void EndEdit()
    {
        if (IsEditing)
            Input.Keyboard = null;
    }

    protected override void OnCreate() => Refresh();
    protected override void OnDisable() => EndEdit();

    void IKeyboardFocus.OnKeyboardLost()
    {
        _composition = "";
        _compositionCaret = 0;
        _anchor = _caret;
        Refresh();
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
            default: SelectAll(); break;
        }
    }

    void IDraggable.OnDragPossible(Pointer pointer) => pointer.DragsAtOnce = true;
    void IDraggable.OnDrag(Pointer pointer) => Select(IndexAt(pointer), _anchor);

    void IKeyboardFocus.OnText(string text)
    {
        _composition = "";
        _compositionCaret = 0;
        Insert(text);
    }

    void IKeyboardFocus.OnComposition(string text, int caret)
    {
        if (text.Length > 0)
            Insert(""); // deletes the selection
        _composition = text;
        _compositionCaret = Math.Clamp(caret, 0, text.Length);
        Refresh();
    }

    bool IKeyboardFocus.Handles(Key key) =>
        key != Key.Escape || _composition.Length > 0 || _value != _valueBeforeEdit;

    void IKeyboardFocus.OnKey(Key key)
    {
        if (_composition.Length > 0)
            return; // the input method handles the keys
        bool isWord = Input.IsHeld(Key.LeftControl) || Input.IsHeld(Key.RightControl);
        var (start, end) = Selection;
        switch (key)
        {
            case Key.Left: Move(isWord ? WordStart(_caret) : PreviousIndex(_caret), start); break;
            case Key.Right: Move(isWord ? WordEnd(_caret) : NextIndex(_caret), end); break;
            case Key.Home: Move(0, 0); break;
            case Key.End: Move(_value.Length, _value.Length); break;
            case Key.Backspace: Erase(isWord ? WordStart(_caret) : PreviousIndex(_caret)); break;
            case Key.Delete: Erase(isWord ? WordEnd(_caret) : NextIndex(_caret)); break;
            case Key.A when isWord: SelectAll(); break;
            case Key.C when isWord: Copy(); break;
            case Key.X when isWord: Copy(); Insert(""); break;
            case Key.V when isWord: Insert(Device.Process.Clipboard); break;
            case Key.Escape: Value = _valueBeforeEdit; EndEdit(); break;
            case Key.Tab: EndEdit(); break;
            case Key.Return: EndEdit(); Submitted?.Invoke(); break;
        }
    }

    /// <summary>Moves the caret to an index or, if that ends a selection, to the given edge of the selection.</summary>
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

    /// <summary>Replaces the selection with as much of the text as the length limit allows.</summary>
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
        _caret = caret;
        _anchor = anchor;
        _blinkStart = HostTime.RealSinceStart;
        Refresh();
    }

    // Steps by text element, since an accented letter or an emoji may be several chars.
    private int NextIndex(int at) => at < _value.Length ? at + StringInfo.GetNextTextElementLength(_value, at) : at;

    private int PreviousIndex(int at)
    {
        int before = 0;
        for (int i = 0; i < at; i = NextIndex(i))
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
        var layout = Label.GetLayout(out var corner);
        return pointer.TryIntersect(Label.Transform, out var at)
            ? layout.IndexAt(new(at.X - corner.X, corner.Y - at.Y))
            : _caret;
    }

    private void Refresh()
    {
        Label.Write($"{_value.AsSpan(0, _caret)}{_composition}{_value.AsSpan(_caret)}");
        Object.Get<Image>()?.Variant = IsEditing ? "-focus" : "";

        // A text wider than the field scrolls with the caret, and back to its start when editing ends.
        var label = Label.Rect;
        float caret = IsEditing ? CaretX(_caret + _compositionCaret) : 0;
        float room = label.Transform.Parent!.Rect!.Width - 2 * Inset;
        float start = Math.Clamp(label.AnchoredPosition.X - Inset, -caret, Math.Max(0, room) - caret);
        label.AnchoredPosition = label.AnchoredPosition with { X = Math.Min(0, start) + Inset };
    }

    private float CaretX(int index) => Label.GetLayout(out _).CaretAt(index).X;

    /// <summary>Draws either the selection (behind the text) or the caret and the composition underline.</summary>
    internal void DrawMarks(Painter painter, bool areBehind)
    {
        if (!IsEditing)
            return;
        float height = Label.FontSize * 1.2f;
        var (start, end) = Selection;
        if (areBehind)
        {
            if (end > start)
                Fill(CaretX(start), CaretX(end), height, UiColors.Default.Selection);
            return;
        }
        if (_composition.Length > 0)
            Fill(CaretX(_caret), CaretX(_caret + _composition.Length), CaretWidth, UiColors.Default.Caret);
        float caret = CaretX(_caret + _compositionCaret);
        if ((int)((HostTime.RealSinceStart - _blinkStart) / BlinkSeconds) % 2 == 0)
            Fill(caret - CaretWidth / 2, caret + CaretWidth / 2, height, UiColors.Default.Caret);

        void Fill(float left, float right, float barHeight, Color color) =>
            painter.Fill(Label.Transform.World, RectF.Between(left, -height / 2, right, barHeight - height / 2), color);
    }
}

internal sealed class InputMarks(InputField field, bool areBehind) : Graphic
{
    protected internal override void Draw(Painter painter) => field.DrawMarks(painter, areBehind);
}
