namespace Climbrace.Toolkit;

/// <summary>Spins its object around its local axes.</summary>
public sealed class RotationObject : Component
{
    /// <summary>The speed of the rotation around each axis, in degrees per second.</summary>
    public Vector3 vRotationSpeed = new(0, 15, 0);

    /// <summary>Starts each spinning axis at a random angle.</summary>
    public bool vIsRandomAngleStart;

    private Vector3 mStartAngles;
    private Vector3 mAngles;

    protected override void OnStart()
    {
        mAngles = mStartAngles = Transform.LocalEuler;
        for (int axis = 0; axis < 3; axis++)
            if (vIsRandomAngleStart && vRotationSpeed[axis] != 0)
                mAngles[axis] = HostRandom.Range(0f, 360f);
    }

    protected override void OnUpdate()
    {
        Transform.LocalEuler = mAngles;
        mAngles += vRotationSpeed * HostTime.Delta;
    }

    public void Reset() => mAngles = mStartAngles;
}

/// <summary>Spins its object around the world's vertical axis.</summary>
public sealed class Rotate : Component
{
    private const float cDegreesPerSecond = 100;

    public Vector3 angle;

    protected override void OnStart() => angle = Transform.Euler;

    protected override void OnUpdate()
    {
        angle.Y += cDegreesPerSecond * HostTime.Delta;
        Transform.Euler = angle;
    }
}
