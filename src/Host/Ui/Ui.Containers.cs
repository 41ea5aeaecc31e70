namespace Climbrace.Host;

// Builders for containers that scroll or arrange their children.
public static partial class Ui
{
    /// <summary>
    /// A masked viewport that scrolls vertically. The content is anchored to its top and stretched to its width.
    /// </summary>
    public static ScrollView ScrollView(string name, float width, float height, INode content)
    {
        var rect = content.Object.Transform.Rect!;
        rect.SetAnchors(new(0, 1), Vector2.One);
        rect.Pivot = new(.5f, 1);
        rect.SetCorners(new(0, -rect.Height), Vector2.Zero);
        var view = TouchArea(name, width, height, content);
        view.With(new Mask());
        return view.With(new ScrollView { Content = rect });
    }

    /// <summary>A horizontal pager that shows one page at a time.</summary>
    public static PageScroller Pages(string name, float width, float height, params ReadOnlySpan<INode> pages)
    {
        var view = ScrollView(name, width, height, Group("Pages", pages));
        (view.IsHorizontal, view.IsVertical) = (true, false);
        return view.With(new PageScroller());
    }

    /// <summary>A vertical layout whose height fits its children.</summary>
    public static VerticalLayout Column(string name, float spacing, params ReadOnlySpan<INode> children) =>
        Box(name, default, children)
            .With(new VerticalLayout { Spacing = spacing, FitsChildren = true, Alignment = Alignment.UpperCenter });

    /// <summary>A horizontal layout whose width fits its children.</summary>
    public static HorizontalLayout Row(string name, float spacing, params ReadOnlySpan<INode> children) =>
        Box(name, default, children)
            .With(new HorizontalLayout { Spacing = spacing, FitsChildren = true, Alignment = Alignment.MiddleLeft });
}
