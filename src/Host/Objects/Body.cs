namespace Climbrace.Host;

/// <summary>
/// Simple physics without collisions: gravity, forces and spin, with a mass of 1. Distances are in the parent's space,
/// so motion on a canvas looks the same at every window size.
/// </summary>
public sealed class Body : Component
{
    // How long a force passed to AddForce acts.
    private const float ForceSeconds = .02f;
    // In radians per second. Without a limit, a constant torque would spin the body ever faster.
    private const float MaxSpin = 7;

    private sealed class State
    {
        public Vector3 Gravity = new(0, -9.81f, 0);
    }

    private static readonly Global<State> Current = new(() => new());

    private Vector3 _spin;

    /// <summary>The acceleration applied to every body that can move.</summary>
    public static Vector3 Gravity { get => Current.Value.Gravity; set => Current.Value.Gravity = value; }

    public Vector3 Velocity { get; set; }

    /// <summary>Angular acceleration, in radians per second squared.</summary>
    public Vector3 Torque { get; set; }

    /// <summary>Stops the body from moving; it still rotates.</summary>
    public bool IsPositionFrozen { get; set; }

    public void AddForce(Vector3 force) => Velocity += force * ForceSeconds;

    protected override void OnUpdate()
    {
        float seconds = HostTime.Delta;
        _spin += Torque * seconds;
        if (_spin.Length() is > MaxSpin and var speed)
            _spin *= MaxSpin / speed;
        if (_spin != default)
            Transform.LocalRotation = Quaternion.Normalize(
                Quaternion.CreateFromAxisAngle(Vector3.Normalize(_spin), _spin.Length() * seconds)
                * Transform.LocalRotation);

        if (IsPositionFrozen)
            Velocity = default;
        else
            Velocity += Gravity * seconds;
        if (Velocity != default)
            Transform.LocalPosition += Velocity * seconds;
    }
}
