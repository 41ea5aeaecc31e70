namespace Climbrace.Common;

/// <summary>
/// Converts between quaternions and angles in degrees. In world space x points right, y up and z away from the viewer.
/// Euler angles rotate about z, then x, then y.
/// </summary>
public static class Rotations
{
    private const float Radians = MathF.PI / 180;

    extension(Quaternion rotation)
    {
        public static Quaternion FromEuler(Vector3 degrees) =>
            Quaternion.CreateFromYawPitchRoll(degrees.Y * Radians, degrees.X * Radians, degrees.Z * Radians);

        /// <summary>
        /// The rotation that points +z along <paramref name="forward"/>, with +y as close to up as possible.
        /// </summary>
        public static Quaternion LookRotation(Vector3 forward)
        {
            if (forward.LengthSquared() < 1e-12f)
                return Quaternion.Identity;
            var z = Vector3.Normalize(forward);
            var x = Vector3.Cross(Vector3.UnitY, z);
            x = x.LengthSquared() < 1e-12f ? Vector3.UnitX : Vector3.Normalize(x);
            var y = Vector3.Cross(z, x);
            return Quaternion.CreateFromRotationMatrix(new(
                x.X, x.Y, x.Z, 0,
                y.X, y.Y, y.Z, 0,
                z.X, z.Y, z.Z, 0,
                0, 0, 0, 1));
        }

        /// <summary>Euler angles in degrees, each in [0, 360).</summary>
        public Vector3 ToEuler()
        {
            var x = Vector3.Transform(Vector3.UnitX, rotation);
            var z = Vector3.Transform(Vector3.UnitZ, rotation);
            float pitch = MathF.Asin(Math.Clamp(-z.Y, -1, 1));
            // Gimbal lock: yaw and roll share an axis, so the whole rotation is reported as yaw.
            if (MathF.Abs(z.Y) > .99999f)
                return new(Wrap(pitch), Wrap(MathF.Atan2(-x.Z, x.X)), 0);
            float roll = MathF.Atan2(x.Y, Vector3.Transform(Vector3.UnitY, rotation).Y);
            return new(Wrap(pitch), Wrap(MathF.Atan2(z.X, z.Z)), Wrap(roll));
        }
    }

    /// <summary>Degrees between two directions, 0 to 180.</summary>
    public static float Angle(Vector3 from, Vector3 to) =>
        MathF.Atan2(Vector3.Cross(from, to).Length(), Vector3.Dot(from, to)) / Radians;

    private static float Wrap(float radians)
    {
        float degrees = radians / Radians;
        // Snap rounding errors to zero: a tiny negative angle would otherwise wrap to almost 360.
        return MathF.Abs(degrees) < 1e-4f ? 0 : degrees < 0 ? degrees + 360 : degrees;
    }
}
