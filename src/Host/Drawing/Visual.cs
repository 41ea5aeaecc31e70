namespace Climbrace.Host;

/// <summary>Anything that a camera or a canvas shows.</summary>
public abstract class Visual : Component
{
    public Color Color { get; set; } = Color.White;

    protected internal abstract void Draw(Painter painter);
}
