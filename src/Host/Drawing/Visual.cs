namespace Climbrace.Host;

/// <summary>A component that a camera or canvas draws.</summary>
public abstract class Visual : Component
{
    public Color Color { get; set; } = Color.White;

    protected internal abstract void Draw(Painter painter);
}
