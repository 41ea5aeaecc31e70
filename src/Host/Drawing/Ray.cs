namespace Climbrace.Host;

/// <summary>A line of sight, from a camera or straight through an overlay.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    /// <summary>Where it meets an object's plane, in the object's own coordinates. Seen from the edge, or at a scale of zero, an object has no plane.</summary>
    public bool TryIntersect(Transform plane, out Vector2 point)
    {
        point = default;
        if (!Matrix4x4.Invert(plane.World, out var inverse))
            return false;
        var origin = Vector3.Transform(Origin, inverse);
        var direction = Vector3.TransformNormal(Direction, inverse);
        if (direction.Z == 0)
            return false;
        var met = origin - direction * (origin.Z / direction.Z);
        point = new(met.X, met.Y);
        return true;
    }
}
