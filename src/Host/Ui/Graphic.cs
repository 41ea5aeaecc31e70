namespace Climbrace.Host;

/// <summary>A visual that is drawn in its object's rectangle.</summary>
public abstract class Graphic : Visual
{
    public UiRect Rect =>
        Transform.Rect ?? throw new InvalidOperationException($"{this} has no UiRect; create it with a Ui builder");

    public Vector2 Size { get => Rect.Size; set => Rect.Size = value; }
    public float Alpha { get => Color.A; set => Color = Color with { A = value }; }

    /// <summary>If false, touches pass through to what is behind.</summary>
    public bool IsTouchable { get; set; }

    /// <summary>Enlarges the area that receives touches, in local units, without changing what is drawn.</summary>
    public Vector2 MinTouchSize { get; set; }

    /// <summary>The area that receives touches, in local coordinates.</summary>
    public RectF TouchRect => RectF.Around(Rect.Area.Center, Vector2.Max(Size, MinTouchSize));
}

/// <summary>An invisible graphic that receives touches.</summary>
public sealed class TouchArea : Graphic
{
    public TouchArea() => IsTouchable = true;

    protected internal override void Draw(Painter painter) { }
}

/// <summary>Fills its rectangle with its colour.</summary>
public sealed class SolidGraphic : Graphic
{
    protected internal override void Draw(Painter painter) => painter.Fill(Transform.World, Rect.Area, Color);
}
