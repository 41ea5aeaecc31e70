namespace Climbrace.Host;

/// <summary>A picking ray, from a camera or perpendicular to an overlay canvas.</summary>
public readonly record struct Ray(Vector3 Origin, Vector3 Direction)
{
    /// <summary>
    /// Intersects the ray with an object's plane and returns the point in local space. Fails if the plane is edge-on or
    /// has zero scale.
    /// </summary>
    public bool TryIntersect(Transform plane, out Vector2 point)
    {
        point = default;
        if (!Matrix4x4.Invert(plane.World, out var inverse))
            return false;
        var origin = Vector3.Transform(Origin, inverse);
        var direction = Vector3.TransformNormal(Direction, inverse);
        if (direction.Z == 0)
            return false;
        var hit = origin - direction * (origin.Z / direction.Z);
        point = new(hit.X, hit.Y);
        return true;
    }
}
