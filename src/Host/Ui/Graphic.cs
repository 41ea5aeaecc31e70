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
}

/// <summary>An invisible graphic that receives touches.</summary>
public sealed class TouchArea : Graphic
{
    public TouchArea() => IsTouchable = true;

    protected internal override void Draw(Painter painter) { }
}
