namespace Climbrace.Game.Foundation;

/// <summary>
/// A cubic Bezier curve from <see cref="p0"/> to <see cref="p3"/>. The handle <see cref="p1"/> is relative to the start
/// and <see cref="p2"/> to the end. The points may be changed at any time.
/// </summary>
public sealed class Bezier(Vector3 pStart, Vector3 pStartHandle, Vector3 pEndHandle, Vector3 pEnd)
{
    public Vector3 p0 = pStart;
    public Vector3 p1 = pStartHandle;
    public Vector3 p2 = pEndHandle;
    public Vector3 p3 = pEnd;

    /// <summary>The time runs from 0 at the start to 1 at the end and is not clamped.</summary>
    public Vector3 GetPointAtTime(float pTime)
    {
        var linear = 3 * (p0 + p1 - p0);
        var square = 3 * (p3 + p2 - (p0 + p1)) - linear;
        var cubic = p3 - p0 - linear - square;

        float time2 = pTime * pTime;
        float time3 = time2 * pTime;
        return p0 + (cubic * time3 + square * time2 + linear * pTime);
    }
}
