using System.Runtime.CompilerServices;

namespace Climbrace.Host;

/// <summary>Something that knows how large it would like to be.</summary>
public interface IPreferSize
{
    Vector2 PreferredSize { get; }
}

/// <summary>
/// Keeps the active children of its object in order. It sets them anew when something about them or itself has changed, before
/// the frame is drawn; switched off, it leaves them to whoever moves them.
/// </summary>
public abstract class Layout : Component, IPreferSize
{
    private static readonly Global<List<Layout>> Active = new(() => []);

    private readonly List<UiRect> _parts = [];
    private int _arranged;

    public Edges Padding { get; set; }

    /// <summary>Where the children lie when there is room left.</summary>
    public Alignment Alignment { get; set; } = Alignment.UpperLeft;

    /// <summary>The object takes the size that its children need, as the content of a scroll view does.</summary>
    public bool FitsChildren { get; set; }

    public Vector2 PreferredSize
    {
        get
        {
            Collect();
            return Measure(_parts) + Around;
        }
    }

    private Vector2 Around => new(Padding.Left + Padding.Right, Padding.Top + Padding.Bottom);

    protected override void OnEnable()
    {
        Active.Value.Add(this);
        Arrange();
    }

    protected override void OnDisable() => Active.Value.Remove(this);

    /// <summary>Brings every layout up to date now, in place of the end of the frame.</summary>
    public static void ArrangeAll()
    {
        var active = Active.Value;
        for (int i = active.Count - 1; i >= 0; i--) // an outer one was enabled before those in it, and needs their sizes
            active[i].Refresh();
    }

    /// <summary>Sets the children where they belong, also those that somebody moved.</summary>
    public void Arrange()
    {
        Collect();
        _arranged = 0;
        Refresh();
    }

    private void Refresh()
    {
        Collect();
        int state = State();
        if (state == _arranged)
            return;

        var rect = Transform.Rect!;
        var needed = Measure(_parts);
        if (FitsChildren)
            rect.Size = Vector2.Lerp(rect.Size, needed + Around, FitWay);
        var area = rect.Area;
        var free = (area.Size - Around - needed) * Alignment.Parts;
        Place(_parts, needed, new(area.Left + Padding.Left + free.X, area.Bottom + Padding.Bottom + free.Y + needed.Y));
        _arranged = state;
    }

    private void Collect()
    {
        _parts.Clear();
        foreach (var child in Transform.Children)
            if (child is { Rect: { } rect, Object: { Active: true, IsPendingDestroy: false } })
                _parts.Add(rect);
    }

    private int State()
    {
        var state = new HashCode();
        state.Add(Transform.Rect!.Size);
        state.Add(Padding);
        state.Add(Alignment);
        AddSettings(ref state);
        foreach (var part in _parts)
        {
            state.Add(RuntimeHelpers.GetHashCode(part));
            state.Add(SizeOf(part));
        }
        return state.ToHashCode();
    }

    protected abstract void AddSettings(ref HashCode state);

    /// <summary>1 where the object fits its children, 0 where it keeps its own size.</summary>
    protected abstract Vector2 FitWay { get; }

    /// <summary>The size that all take together.</summary>
    protected abstract Vector2 Measure(List<UiRect> parts);

    /// <param name="parts">In their order.</param>
    /// <param name="size">What they take together.</param>
    /// <param name="corner">The upper left one of that.</param>
    protected abstract void Place(List<UiRect> parts, Vector2 size, Vector2 corner);

    protected virtual Vector2 SizeOf(UiRect part) => part.Size;

    protected static void Put(UiRect part, Vector2 corner, Vector2 size)
    {
        if (size != part.Size)
            part.Size = size;
        var place = corner + size * (part.Pivot - Vector2.UnitY);
        part.Transform.LocalPosition = new(place, part.Transform.LocalPosition.Z);
    }
}

/// <summary>Children side by side or below each other.</summary>
public abstract class LineLayout : Layout
{
    public float Spacing { get; set; }

    /// <summary>Children get the width that they prefer, such as that of their text.</summary>
    public bool ControlsWidth { get; set; }

    public bool ControlsHeight { get; set; }

    protected sealed override void AddSettings(ref HashCode state) => state.Add(Spacing);

    protected sealed override Vector2 SizeOf(UiRect part)
    {
        if (!ControlsWidth && !ControlsHeight || part.Transform.Object.Get<IPreferSize>() is not { } one)
            return part.Size;
        var preferred = one.PreferredSize;
        return new(ControlsWidth ? preferred.X : part.Width, ControlsHeight ? preferred.Y : part.Height);
    }

    protected sealed override Vector2 Measure(List<UiRect> parts)
    {
        float along = Spacing * Math.Max(0, parts.Count - 1), across = 0;
        foreach (var part in parts)
        {
            var size = SizeOf(part);
            along += Vector2.Dot(size, FitWay);
            across = Math.Max(across, Vector2.Dot(size, Across));
        }
        return along * FitWay + across * Across;
    }

    protected sealed override void Place(List<UiRect> parts, Vector2 size, Vector2 corner)
    {
        // Downwards is negative, and so is what is aligned towards the bottom.
        var down = new Vector2(1, -1);
        var aligned = Alignment.Parts;
        aligned.Y = 1 - aligned.Y;
        foreach (var part in parts)
        {
            var own = SizeOf(part);
            Put(part, corner + (size - own) * Across * aligned * down, own);
            corner += (own + new Vector2(Spacing)) * FitWay * down;
        }
    }

    private Vector2 Across => Vector2.One - FitWay;
}

public sealed class HorizontalLayout : LineLayout
{
    protected override Vector2 FitWay => Vector2.UnitX;
}

public sealed class VerticalLayout : LineLayout
{
    protected override Vector2 FitWay => Vector2.UnitY;
}

/// <summary>Children in rows of equal cells.</summary>
public sealed class GridLayout : Layout
{
    public Vector2 CellSize { get; set; } = new(100);
    public Vector2 Spacing { get; set; }

    /// <summary>Cells in a row; as many as find room unless set.</summary>
    public int Columns { get; set; }

    protected override Vector2 FitWay => Vector2.UnitY;

    protected override void AddSettings(ref HashCode state)
    {
        state.Add(CellSize);
        state.Add(Spacing);
        state.Add(Columns);
    }

    protected override Vector2 Measure(List<UiRect> parts)
    {
        int columns = Math.Min(ColumnCount, parts.Count), rows = (parts.Count + ColumnCount - 1) / ColumnCount;
        return parts.Count == 0 ? default : new Vector2(columns, rows) * (CellSize + Spacing) - Spacing;
    }

    protected override void Place(List<UiRect> parts, Vector2 size, Vector2 corner)
    {
        for (int i = 0; i < parts.Count; i++)
            Put(parts[i], corner + new Vector2(i % ColumnCount, -(i / ColumnCount)) * (CellSize + Spacing), CellSize);
    }

    private int ColumnCount => Columns > 0 ? Columns
        : Math.Max(1, (int)((Transform.Rect!.Width - Padding.Left - Padding.Right + Spacing.X) / (CellSize.X + Spacing.X)));
}
