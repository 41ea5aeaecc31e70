namespace Climbrace.Host;

/// <summary>Something drawn in its object's rectangle.</summary>
public abstract class Graphic : Visual
{
    public UiRect Rect => Transform.Rect ?? throw new InvalidOperationException($"{this} has no rectangle: the builders of Ui give one");
    public Vector2 Size { get => Rect.Size; set => Rect.Size = value; }
    public float Alpha { get => Color.A; set => Color = Color with { A = value }; }

    /// <summary>Whether it catches touches, or lets them through to what lies below.</summary>
    public bool IsTouchable { get; set; }
}

/// <summary>Catches touches and shows nothing.</summary>
public sealed class TouchArea : Graphic
{
    public TouchArea() => IsTouchable = true;

    protected internal override void Draw(Painter painter) { }
}
