using System.Runtime.CompilerServices;

namespace Climbrace.Host;

/// <summary>A component that reports the size its content needs.</summary>
public interface IPreferredSize
{
    Vector2 PreferredSize { get; }
}

/// <summary>
/// Positions the active children of its object. It rearranges them before a frame is drawn if they or its settings have
/// changed. While disabled, it leaves them alone.
/// </summary>
public abstract class Layout : Component, IPreferredSize
{
    private static readonly Global<List<Layout>> Active = new(() => []);

    private readonly List<UiRect> _children = [];
    private int _arrangedHash;

    public Edges Padding { get; set; }

    /// <summary>Where the children are placed if there is space left over.</summary>
    public Alignment Alignment { get; set; } = Alignment.UpperLeft;

    /// <summary>Resizes the object to its children, as the content of a scroll view needs.</summary>
    public bool FitsChildren { get; set; }

    public Vector2 PreferredSize
    {
        get
        {
            Collect();
            return Measure(_children) + PaddingSize;
        }
    }

    private Vector2 PaddingSize => new(Padding.Left + Padding.Right, Padding.Top + Padding.Bottom);

    protected override void OnEnable()
    {
        Active.Value.Add(this);
        Arrange();
    }

    protected override void OnDisable() => Active.Value.Remove(this);

    /// <summary>Updates every layout now instead of at the end of the frame.</summary>
    public static void ArrangeAll()
    {
        var active = Active.Value;
        // Inner layouts first: they were enabled later, and outer ones need their sizes.
        for (int i = active.Count - 1; i >= 0; i--)
            active[i].Refresh();
    }

    /// <summary>Repositions the children even if nothing has changed, which undoes manual moves.</summary>
    public void Arrange()
    {
        Collect();
        _arrangedHash = 0;
        Refresh();
    }

    private void Refresh()
    {
        Collect();
        int hash = ComputeHash();
        if (hash == _arrangedHash)
            return;

        var rect = Transform.Rect!;
        var needed = Measure(_children);
        if (FitsChildren)
            rect.Size = Vector2.Lerp(rect.Size, needed + PaddingSize, Axis);
        var area = rect.Area;
        var free = (area.Size - PaddingSize - needed) * Alignment.Fraction;
        var topLeft = new Vector2(area.Left + Padding.Left, area.Bottom + Padding.Bottom + needed.Y) + free;
        Place(_children, needed, topLeft);
        _arrangedHash = hash;
    }

    private void Collect()
    {
        _children.Clear();
        foreach (var child in Transform.Children)
            if (child is { Rect: { } rect, Object: { Active: true, IsPendingDestroy: false } })
                _children.Add(rect);
    }

    private int ComputeHash()
    {
        var hash = new HashCode();
        hash.Add(Transform.Rect!.Size);
        hash.Add(Padding);
        hash.Add(Alignment);
        AddSettings(ref hash);
        foreach (var item in _children)
        {
            hash.Add(RuntimeHelpers.GetHashCode(item));
            hash.Add(SizeOf(item));
        }
        return hash.ToHashCode();
    }

    protected abstract void AddSettings(ref HashCode hash);

    /// <summary>The unit vector of the axis along which the layout grows.</summary>
    protected abstract Vector2 Axis { get; }

    /// <summary>The total size of the children, without padding.</summary>
    protected abstract Vector2 Measure(List<UiRect> children);

    /// <summary>Positions the children in a block of the measured size with the given top left corner.</summary>
    protected abstract void Place(List<UiRect> children, Vector2 size, Vector2 corner);

    protected virtual Vector2 SizeOf(UiRect item) => item.Size;

    protected static void SetRect(UiRect item, Vector2 corner, Vector2 size)
    {
        if (size != item.Size)
            item.Size = size;
        var position = corner + size * (item.Pivot - Vector2.UnitY);
        item.Transform.LocalPosition = new(position, item.Transform.LocalPosition.Z);
    }
}

/// <summary>Arranges children in one row or one column.</summary>
public abstract class LineLayout : Layout
{
    public float Spacing { get; set; }

    /// <summary>Gives children their preferred width, such as that of their text.</summary>
    public bool ControlsWidth { get; set; }

    public bool ControlsHeight { get; set; }

    protected sealed override void AddSettings(ref HashCode hash) => hash.Add(Spacing);

    protected sealed override Vector2 SizeOf(UiRect item)
    {
        if (!ControlsWidth && !ControlsHeight || item.Transform.Object.Get<IPreferredSize>() is not { } source)
            return item.Size;
        var preferred = source.PreferredSize;
        return new(ControlsWidth ? preferred.X : item.Width, ControlsHeight ? preferred.Y : item.Height);
    }

    protected sealed override Vector2 Measure(List<UiRect> children)
    {
        float along = Spacing * Math.Max(0, children.Count - 1), across = 0;
        foreach (var item in children)
        {
            var size = SizeOf(item);
            along += Vector2.Dot(size, Axis);
            across = Math.Max(across, Vector2.Dot(size, Across));
        }
        return along * Axis + across * Across;
    }

    protected sealed override void Place(List<UiRect> children, Vector2 size, Vector2 corner)
    {
        // Layout proceeds downwards, which is negative y.
        var down = new Vector2(1, -1);
        var aligned = Alignment.Fraction;
        aligned.Y = 1 - aligned.Y;
        foreach (var item in children)
        {
            var own = SizeOf(item);
            SetRect(item, corner + (size - own) * Across * aligned * down, own);
            corner += (own + new Vector2(Spacing)) * Axis * down;
        }
    }

    private Vector2 Across => Vector2.One - Axis;
}

public sealed class HorizontalLayout : LineLayout
{
    protected override Vector2 Axis => Vector2.UnitX;
}

public sealed class VerticalLayout : LineLayout
{
    protected override Vector2 Axis => Vector2.UnitY;
}

/// <summary>Arranges children in rows of equal cells.</summary>
public sealed class GridLayout : Layout
{
    public Vector2 CellSize { get; set; } = new(100);
    public Vector2 Spacing { get; set; }

    /// <summary>Cells per row; 0 uses as many as fit.</summary>
    public int Columns { get; set; }

    protected override Vector2 Axis => Vector2.UnitY;

    protected override void AddSettings(ref HashCode hash)
    {
        hash.Add(CellSize);
        hash.Add(Spacing);
        hash.Add(Columns);
    }

    protected override Vector2 Measure(List<UiRect> children)
    {
        int columns = Math.Min(ColumnCount, children.Count);
        int rows = (children.Count + ColumnCount - 1) / ColumnCount;
        return children.Count == 0 ? default : new Vector2(columns, rows) * (CellSize + Spacing) - Spacing;
    }

    protected override void Place(List<UiRect> children, Vector2 size, Vector2 corner)
    {
        for (int i = 0; i < children.Count; i++)
        {
            var cell = new Vector2(i % ColumnCount, -(i / ColumnCount));
            SetRect(children[i], corner + cell * (CellSize + Spacing), CellSize);
        }
    }

    private float InnerWidth => Transform.Rect!.Width - Padding.Left - Padding.Right;

    private int ColumnCount =>
        Columns > 0 ? Columns : Math.Max(1, (int)((InnerWidth + Spacing.X) / (CellSize.X + Spacing.X)));
}
