/*
 * Stores just the lower left corner and the size, and computes the other edges and the centre from
 * them on each access.
 */
namespace Climbrace.Host;

/// <summary>A rectangle with y up: <paramref name="X"/> and <paramref name="Y"/> are its lower left corner.</summary>
public readonly record struct RectF(float X, float Y, float Width, float Height)
{
    public static readonly RectF Unit = new(0, 0, 1, 1);

    public float Left => X;
    public float Bottom => Y;
    public float Right => X + Width;
    public float Top => Y + Height;
    public Vector2 Size => new(Width, Height);
    public Vector2 Center => new(X + Width / 2, Y + Height / 2);

    public static RectF Around(Vector2 center, Vector2 size) =>
        new(center.X - size.X / 2, center.Y - size.Y / 2, size.X, size.Y);
    /// <summary>
    /// Edges are not reordered: left 4 and right 1 give a width of -3, which Contains never
    /// matches.
    /// </summary>
    public static RectF Between(float left, float bottom, float right, float top) =>
        new(left, bottom, right - left, top - bottom);

    /// <summary>
    /// Borders count as inside, so adjoining rectangles both contain a point on their shared edge.
    /// </summary>
    public bool Contains(Vector2 point) => point.X >= X && point.Y >= Y && point.X <= Right && point.Y <= Top;
}
