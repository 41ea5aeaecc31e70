namespace Climbrace.Toolkit;

/// <summary>Keeps its object at a distance from a target, looking at it.</summary>
public abstract class OrbitCamera(Vector3 pViewAngles, float pViewDistance) : Component
{
    /// <summary>Defaults to the object's own camera. If it is orthographic, its size follows the distance.</summary>
    public Camera? vCamera;
    public Vector3 vViewOffset;

    /// <summary>Pitch, yaw and roll in degrees.</summary>
    public Vector3 vViewAngles = pViewAngles;
    public float vViewDistance = pViewDistance;

    protected abstract SceneObject? aTarget { get; }

    protected override void OnCreate() => vCamera ??= Object.Get<Camera>();

    protected override void OnLateUpdate()
    {
        var center = vViewOffset + (aTarget.Alive()?.Transform.Position ?? default);
        CameraUtil.Orbit(Transform, center, vViewAngles, vViewDistance);
        if (vCamera is { IsOrthographic: true })
            vCamera.OrthographicSize = vViewDistance;
    }
}

/// <summary>An orbit camera that drags rotate.</summary>
public sealed class TargetingCamera() : OrbitCamera(new(60, 0, 0), pViewDistance: 10)
{
    public SceneObject? vViewObject;

    /// <summary>Degrees of pitch (x) and yaw (y) for a drag across the whole screen.</summary>
    public Vector2 vDragRotationSpeed = new(-300, 300);

    protected override SceneObject? aTarget => vViewObject;

    public void DragRotate(Vector2 pNormalizedDelta) =>
        vViewAngles += new Vector3(pNormalizedDelta * vDragRotationSpeed, 0);
}

/// <summary>An orbit camera with fixed angles.</summary>
public sealed class CameraTargeting() : OrbitCamera(new(45, 45, 0), pViewDistance: 50)
{
    public Transform? vViewTarget;

    protected override SceneObject? aTarget => vViewTarget?.Object;

    protected override void OnStart() => this.CheckLinks([vCamera]);
}
