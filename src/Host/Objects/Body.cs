namespace Climbrace.Host;

/// <summary>
/// Lets its object be thrown, fall and tumble. It weighs 1 and touches nothing. All lengths are those of the parent, so a
/// throw on a canvas looks the same in every window.
/// </summary>
public sealed class Body : Component
{
    // A force given once acts for this long.
    private const float ForceSeconds = .02f;
    // Radians a second: under a constant torque it would turn ever faster.
    private const float MaxSpin = 7;

    private sealed class State
    {
        public Vector3 Gravity = new(0, -9.81f, 0);
    }

    private static readonly Global<State> Current = new(() => new());

    private Vector3 _spin;

    /// <summary>Pulls at every body.</summary>
    public static Vector3 Gravity { get => Current.Value.Gravity; set => Current.Value.Gravity = value; }

    public Vector3 Velocity { get; set; }

    /// <summary>Turns it faster and faster, in radians.</summary>
    public Vector3 Torque { get; set; }

    public bool HasGravity { get; set; } = true;

    /// <summary>It stays where it is, but still turns.</summary>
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
                Quaternion.CreateFromAxisAngle(Vector3.Normalize(_spin), _spin.Length() * seconds) * Transform.LocalRotation);

        if (IsPositionFrozen)
            Velocity = default;
        else if (HasGravity)
            Velocity += Gravity * seconds;
        if (Velocity != default)
            Transform.LocalPosition += Velocity * seconds;
    }
}
