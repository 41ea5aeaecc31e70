namespace Climbrace.Host;

/// <summary>The property that a track animates. All but <see cref="Value"/> are relative to the rest pose.</summary>
public enum Channel { Rotate, RotateY, MoveX, MoveY, MoveZ, Width, Height, Alpha, Value }

public enum Ease { Smooth, Linear, In, Out, Hold }

/// <summary>One property of one part; the part "" is the animator's own object.</summary>
/// <param name="Stride">The part's name ends in L, and its R counterpart follows half a cycle later.</param>
/// <param name="Bind">For <see cref="Channel.Value"/>: finds the property on a part.</param>
public sealed record Track(
    string Part, Channel Channel, Ease Ease, bool Stride = false, Func<SceneObject, Binding?>? Bind = null)
{
    /// <summary>The value that leaves the rest pose unchanged.</summary>
    internal float Neutral => Channel >= Channel.Width ? 1 : 0;

    /// <summary>Sprite indices and active flags cannot be interpolated.</summary>
    internal bool IsDiscrete => (Channel, Ease) == (Channel.Value, Ease.Hold);

    internal bool IsSame(Track other) => (Part, Channel, Bind) == (other.Part, other.Channel, other.Bind);
}

/// <summary>Accessors for an animated property of a component.</summary>
/// <param name="Get">Reads the rest value each time the animator is enabled.</param>
public sealed record Binding(Func<float> Get, Action<float> Set);
