namespace Climbrace.Common;

/// <summary>
/// Angles in degrees beside the language's quaternions. The world has x to the right, y up and z away from the viewer;
/// Euler angles turn about z, then x, then y.
/// </summary>
public static class Rotations
{
    private const float Radians = MathF.PI / 180;

    extension(Quaternion rotation)
    {
        public static Quaternion FromEuler(Vector3 degrees) =>
            Quaternion.CreateFromYawPitchRoll(degrees.Y * Radians, degrees.X * Radians, degrees.Z * Radians);

        /// <summary>Turns +z into this direction and keeps the top as near to up as it can.</summary>
        public static Quaternion LookRotation(Vector3 forward, Vector3? up = null)
        {
            if (forward.LengthSquared() < 1e-12f)
                return Quaternion.Identity;
            var z = Vector3.Normalize(forward);
            var x = Vector3.Cross(up ?? Vector3.UnitY, z);
            x = x.LengthSquared() < 1e-12f ? Vector3.UnitX : Vector3.Normalize(x);
            var y = Vector3.Cross(z, x);
            return Quaternion.CreateFromRotationMatrix(new(x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1));
        }

        /// <summary>Degrees from 0 up to, but without, 360.</summary>
        public Vector3 ToEuler()
        {
            var x = Vector3.Transform(Vector3.UnitX, rotation);
            var z = Vector3.Transform(Vector3.UnitZ, rotation);
            float pitch = MathF.Asin(Math.Clamp(-z.Y, -1, 1));
            // Looking straight up or down, yaw and roll turn about the same axis: all of it counts as yaw.
            if (MathF.Abs(z.Y) > .99999f)
                return new(Wrap(pitch), Wrap(MathF.Atan2(-x.Z, x.X)), 0);
            return new(Wrap(pitch), Wrap(MathF.Atan2(z.X, z.Z)), Wrap(MathF.Atan2(x.Y, Vector3.Transform(Vector3.UnitY, rotation).Y)));
        }
    }

    /// <summary>Degrees between two directions, 0 to 180.</summary>
    public static float Angle(Vector3 from, Vector3 to) => MathF.Atan2(Vector3.Cross(from, to).Length(), Vector3.Dot(from, to)) / Radians;

    private static float Wrap(float radians)
    {
        float degrees = radians / Radians;
        // What only rounding keeps from zero would otherwise read as nearly a whole turn.
        return MathF.Abs(degrees) < 1e-4f ? 0 : degrees < 0 ? degrees + 360 : degrees;
    }
}
