namespace Climbrace.Host;

// Builders for containers that scroll or arrange their children.
public static partial class Ui
{
    /// <summary>A view of this size on something larger: its content lies at the top, as wide as the view, and scrolls up and down.</summary>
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

    /// <summary>Pages side by side, of which one is in view.</summary>
    public static PageScroller Pages(string name, float width, float height, params ReadOnlySpan<INode> pages)
    {
        var view = ScrollView(name, width, height, Group("Pages", pages));
        (view.IsHorizontal, view.IsVertical) = (true, false);
        return view.With(new PageScroller());
    }

    /// <summary>Parts below each other. It is as high as they need.</summary>
    public static VerticalLayout Column(string name, float spacing, params ReadOnlySpan<INode> children) =>
        Box(name, default, children).With(new VerticalLayout { Spacing = spacing, FitsChildren = true, Alignment = Alignment.UpperCenter });

    /// <summary>Parts side by side. It is as wide as they need.</summary>
    public static HorizontalLayout Row(string name, float spacing, params ReadOnlySpan<INode> children) =>
        Box(name, default, children).With(new HorizontalLayout { Spacing = spacing, FitsChildren = true, Alignment = Alignment.MiddleLeft });
}
