namespace Climbrace.Host;

/// <summary>What a track moves. All but <see cref="Value"/> are relative to the part's look in its template.</summary>
public enum Channel { Rotate, RotateX, RotateY, MoveX, MoveY, MoveZ, Width, Height, Alpha, Red, Green, Blue, Value }

public enum Ease { Smooth, Linear, In, Out, Hold }

/// <summary>One property of one part; the part "" is the animator's own object.</summary>
/// <param name="Stride">The part ends in L, and its R twin does the same half a cycle later.</param>
/// <param name="Bind">For <see cref="Channel.Value"/>: finds the property on a part.</param>
public sealed record Track(string Part, Channel Channel, Ease Ease, bool Stride = false, Func<SceneObject, Binding?>? Bind = null)
{
    /// <summary>The value that leaves the part as its template made it.</summary>
    internal float Neutral => Channel >= Channel.Width ? 1 : 0;

    /// <summary>Pictures and switches have nothing between two values.</summary>
    internal bool IsDiscrete => (Channel, Ease) == (Channel.Value, Ease.Hold);

    internal bool IsSame(Track other) => (Part, Channel, Bind) == (other.Part, other.Channel, other.Bind);
}

/// <summary>A property of a living component.</summary>
/// <param name="Get">Asked for the resting value, whenever the animator is switched on.</param>
public sealed record Binding(Func<float> Get, Action<float> Set);
