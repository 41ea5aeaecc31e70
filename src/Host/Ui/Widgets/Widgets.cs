using static Climbrace.Host.Ui;

namespace Climbrace.Host;

/// <summary>
/// Unstyled builders for interactive controls. Screens use the styled ones that the game adds to <see cref="Ui"/>.
/// </summary>
public static class Widgets
{
    /// <summary>A button that shows the "-hover", "-pressed" and "-disabled" variants of its sprite.</summary>
    public static Button Button(string name, string sprite, Action click, params ReadOnlySpan<INode> children) =>
        Image(name, sprite, children).Touchable().With(new Button(click));

    /// <summary>
    /// A toggle whose mark is drawn over its sprite while it is checked. A nine-sliced mark is stretched.
    /// </summary>
    public static Toggle Toggle(
        string name, string sprite, string markSprite, Action<bool>? changed = null, params ReadOnlySpan<INode> children)
    {
        var mark = Image("Mark", markSprite);
        if (mark.Sprite is { Slices: not null })
            mark.Stretch();
        var toggle = Image(name, sprite, [mark, .. children]).Touchable().With(new Toggle { Mark = mark.Object });
        toggle.Changed += changed;
        return toggle;
    }

    /// <summary>A horizontal slider. Without a thumb it is a progress bar.</summary>
    public static Slider Slider(
        string name, string track, string fill, string? thumb, float width, float margin = 0,
        Action<float>? changed = null)
    {
        var bar = Image("Fill", fill);
        var handle = thumb is null ? null : Image("Thumb", thumb);
        var background = handle is null ? Image(name, track, bar) : Image(name, track, bar, handle).Touchable();
        background.Rect.Width = width;
        var slider = background.With(new Slider { Fill = bar, Thumb = handle?.Object, Margin = margin });
        slider.Changed += changed;
        return slider;
    }

    /// <summary>A vertical scroll bar for a scroll view.</summary>
    public static ScrollBar ScrollBar(string name, string track, string thumb, float height, ScrollView view)
    {
        var handle = Image("Thumb", thumb);
        var background = Image(name, track, handle).Touchable();
        background.Rect.Height = height;
        return background.With(new ScrollBar { View = view, Thumb = handle.Rect });
    }

    /// <summary>
    /// A dropdown whose sprite has the arrow at its right end. <paramref name="row"/> builds one option.
    /// </summary>
    public static Dropdown Dropdown(
        string name, string sprite, float width, float height, string listSprite, Func<DropdownRow> row,
        Action<int>? changed = null)
    {
        const float edge = 8;
        const float arrow = 76;
        const float side = 24;
        var rows = Column("Rows", 0).With(new RowList<DropdownRow> { Template = Templates.Of(row) });
        var view = ScrollView("View", 0, 0, rows).Stretch(edge, edge, edge, edge);
        var list = Image("List", listSprite, width, 0, view)
            .With(new DropdownList { View = view, Rows = rows }).Inactive();
        var caption = Text("Caption").Stretch(side, height / 4, arrow, height / 4).ShrinkToFit(); // one line
        var dropdown = Image(name, sprite, width, height, caption, list).Touchable()
            .With(new Dropdown { Caption = caption, List = list });
        dropdown.Changed += changed;
        return dropdown;
    }

    /// <summary>A single-line text field. Its sprite needs a "-focus" variant.</summary>
    public static InputField InputField(
        string name, string sprite, float width, float height, float size = 34, Action<string>? ended = null)
    {
        const float side = 16;
        var field = new InputField { Label = Text("Text", size: size, align: Alignment.MiddleLeft).Anchor(0, .5f) };
        field.Label.IsPlain = true;
        var view = Group("View", Marks(areBehind: true), field.Label, Marks(areBehind: false))
            .Stretch(side, 0, side, 0);
        view.With(new Mask());
        field.Ended += ended;
        return Image(name, sprite, width, height, view).Touchable().With(field);

        InputMarks Marks(bool areBehind) => Group("Marks").With(new InputMarks(field, areBehind));
    }
}
