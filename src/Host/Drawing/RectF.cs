namespace Climbrace.Host;

/// <summary>A rectangle; y grows upwards, as everywhere in the host.</summary>
public readonly record struct RectF(float X, float Y, float Width, float Height)
{
    public Vector2 Min => new(X, Y);
    public Vector2 Max => new(X + Width, Y + Height);
    public Vector2 Size => new(Width, Height);
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public static RectF Between(Vector2 min, Vector2 max) => new(min.X, min.Y, max.X - min.X, max.Y - min.Y);

    /// <summary>The point at these parts of width and height: (0, 0) is the lower left corner, (1, 1) the upper right one.</summary>
    public Vector2 PointAt(Vector2 parts) => new(X + Width * parts.X, Y + Height * parts.Y);

    public bool Contains(Vector2 point) => point.X >= X && point.Y >= Y && point.X <= X + Width && point.Y <= Y + Height;
}
