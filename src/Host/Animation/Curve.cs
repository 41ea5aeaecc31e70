namespace Climbrace.Host;

/// <summary>A keyframe with its incoming and outgoing tangents.</summary>
public readonly record struct CurveKey(float Time, float Value, float In = 0, float Out = 0);

/// <summary>
/// A cubic Hermite curve through keys sorted by time. It is constant before the first key and after the last.
/// </summary>
public sealed class Curve(params CurveKey[] keys)
{
    /// <summary>Rises from 0 to 1 with flat tangents at both ends.</summary>
    public static readonly Curve EaseInOut = new(new(0, 0), new(1, 1));

    public float Evaluate(float time)
    {
        int next = 0;
        while (next < keys.Length && keys[next].Time <= time)
            next++;
        if (next == 0 || next == keys.Length)
            return keys.Length == 0 ? 0 : keys[Math.Max(0, next - 1)].Value;

        var from = keys[next - 1];
        var to = keys[next];
        float span = to.Time - from.Time;
        float t = (time - from.Time) / span;
        float rest = 1 - t;
        return rest * rest * ((1 + 2 * t) * from.Value + t * span * from.Out)
            + t * t * ((1 + 2 * rest) * to.Value - rest * span * to.In);
    }
}
