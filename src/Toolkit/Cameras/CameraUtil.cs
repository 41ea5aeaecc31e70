namespace Climbrace.Toolkit;

public static class CameraUtil
{
    /// <summary>The largest centred viewport with this aspect ratio, as fractions of the screen.</summary>
    public static RectF GetFixedAspectRatioViewport(float pAspectWidth, float pAspectHeight)
    {
        float target = pAspectHeight / pAspectWidth;
        float screen = (float)Screen.Height / Screen.Width;
        return RectF.Around(new(.5f), target < screen ? new(1, target / screen) : new(screen / target, 1));
    }

    /// <summary>Projects a screen point onto a plane. Fails if the plane is edge-on or behind the camera.</summary>
    public static bool GetTouchPosition(
        Camera pCamera, Plane pTouchPlane, Vector2 pTouchPoint, out Vector3 oTouchPosition)
    {
        var ray = pCamera.ScreenRay(pTouchPoint);
        float distance = -Plane.DotCoordinate(pTouchPlane, ray.Origin) / Plane.DotNormal(pTouchPlane, ray.Direction);
        bool isHit = float.IsFinite(distance) && distance > 0;
        oTouchPosition = isHit ? ray.Origin + ray.Direction * distance : default;
        return isHit;
    }

    /// <summary>Rotates the transform and moves it back from the centre, so that it looks at the centre.</summary>
    public static void Orbit(Transform pTransform, Vector3 pCenter, Vector3 pAngles, float pDistance)
    {
        var rotation = Quaternion.FromEuler(pAngles);
        pTransform.Rotation = rotation;
        pTransform.Position = pCenter + Vector3.Transform(new(0, 0, -pDistance), rotation);
    }
}
