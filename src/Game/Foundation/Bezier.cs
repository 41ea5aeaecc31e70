namespace Climbrace.Game.Foundation;

/// <summary>
/// A curve from <see cref="p0"/> to <see cref="p3"/>. <see cref="p1"/> and <see cref="p2"/> are its handles, each seen from its end.
/// The points may move at any time.
/// </summary>
public sealed class Bezier(Vector3 pStart, Vector3 pStartHandle, Vector3 pEndHandle, Vector3 pEnd)
{
    public Vector3 p0 = pStart, p1 = pStartHandle, p2 = pEndHandle, p3 = pEnd;

    /// <summary>From 0 at the start to 1 at the end, and beyond them.</summary>
    public Vector3 GetPointAtTime(float pTime)
    {
        var linear = 3 * (p0 + p1 - p0);
        var square = 3 * (p3 + p2 - (p0 + p1)) - linear;
        var cubic = p3 - p0 - linear - square;

        float time2 = pTime * pTime, time3 = time2 * pTime;
        return p0 + (cubic * time3 + square * time2 + linear * pTime);
    }
}
