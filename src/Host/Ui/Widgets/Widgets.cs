using static Climbrace.Host.Ui;

namespace Climbrace.Host;

/// <summary>Unstyled builders for interactive controls. Screens use the styled builders that the game adds to <see cref="Ui"/>.</summary>
public static class Widgets
{
    /// <summary>A picture that can be tapped. It shows the variants "-hover", "-pressed" and "-disabled" of its picture.</summary>
    public static Button Button(string name, string sprite, Action click, params ReadOnlySpan<INode> children) =>
        Image(name, sprite, children).Touchable().With(new Button(click));

    /// <summary>On or off by a tap on its picture. The mark covers the picture while it is on; one that can be stretched always fits.</summary>
    public static Toggle Toggle(string name, string sprite, string markSprite, Action<bool>? changed = null, params ReadOnlySpan<INode> children)
    {
        var mark = Image("Mark", markSprite);
        if (mark.Sprite is { Slices: not null })
            mark.Stretch();
        var toggle = Image(name, sprite, [mark, .. children]).Touchable().With(new Toggle { Mark = mark.Object });
        toggle.Changed += changed;
        return toggle;
    }

    /// <summary>A bar from 0 to 1 that the player drags. Without a thumb it only shows.</summary>
    public static Slider Slider(string name, string track, string fill, string? thumb, float width, float margin = 0, Action<float>? changed = null)
    {
        var bar = Image("Fill", fill);
        var end = thumb is null ? null : Image("Thumb", thumb);
        var picture = end is null ? Image(name, track, bar) : Image(name, track, bar, end).Touchable();
        picture.Rect.Width = width;
        var slider = picture.With(new Slider { Fill = bar, Thumb = end?.Object, Margin = margin });
        slider.Changed += changed;
        return slider;
    }

    /// <summary>Stands beside a scroll view and shows where it is.</summary>
    public static ScrollBar ScrollBar(string name, string track, string thumb, float height, ScrollView view)
    {
        var end = Image("Thumb", thumb);
        var picture = Image(name, track, end).Touchable();
        picture.Rect.Height = height;
        return picture.With(new ScrollBar { View = view, Thumb = end.Rect });
    }

    /// <summary>One of several texts. The right end of its picture belongs to the arrow.</summary>
    /// <param name="row">The template of a text in the list.</param>
    public static Dropdown Dropdown(
        string name, string sprite, float width, float height, string listSprite, Func<DropdownRow> row, Action<int>? changed = null)
    {
        const float edge = 8, arrow = 76, side = 24;
        var rows = Column("Rows", 0).With(new RowList<DropdownRow> { Template = Templates.Of(row) });
        var view = ScrollView("View", 0, 0, rows).Stretch(edge, edge, edge, edge);
        var list = Image("List", listSprite, width, 0, view).With(new DropdownList { View = view, Rows = rows }).Inactive();
        var caption = Text("Caption").Stretch(side, height / 4, arrow, height / 4).ShrinkToFit(); // one line
        var dropdown = Image(name, sprite, width, height, caption, list).Touchable().With(new Dropdown { Caption = caption, List = list });
        dropdown.Changed += changed;
        return dropdown;
    }

    /// <summary>A line to type in. Its picture has a variant "-focus".</summary>
    public static InputField InputField(string name, string sprite, float width, float height, float size = 34, Action<string>? ended = null)
    {
        const float side = 16;
        var field = new InputField { Label = Text("Text", size: size, align: Alignment.MiddleLeft).Anchor(0, .5f) };
        field.Label.IsPlain = true;
        var view = Group("View", Marks(areBehind: true), field.Label, Marks(areBehind: false)).Stretch(side, 0, side, 0);
        view.With(new Mask());
        field.Ended += ended;
        return Image(name, sprite, width, height, view).Touchable().With(field);

        InputMarks Marks(bool areBehind) => Group("Marks").With(new InputMarks(field, areBehind));
    }
}
