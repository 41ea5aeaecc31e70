namespace Climbrace.Toolkit;

/// <summary>Several cameras that act as one: getters read the main camera, and setters write to all of them.</summary>
public sealed class MultiCamera : Component
{
    /// <summary>Replaced at creation by the last component camera, if there is one.</summary>
    public Camera vMainCamera = null!;
    public Camera?[] vComponentCameras = [];

    /// <summary>The parent of the component cameras; the object's own transform by default.</summary>
    public Transform aTransform { get => field ?? Transform; set; }

    public float nearClipPlane { get => vMainCamera.Near; set => _SetAll(value, static (camera, x) => camera.Near = x); }
    public float farClipPlane { get => vMainCamera.Far; set => _SetAll(value, static (camera, x) => camera.Far = x); }
    public string tag { get => vMainCamera.Object.Tag; set => vMainCamera.Object.Tag = value; }

    public bool orthographic
    {
        get => vMainCamera.IsOrthographic;
        set => _SetAll(value, static (camera, x) => camera.IsOrthographic = x);
    }

    public float orthographicSize
    {
        get => vMainCamera.OrthographicSize;
        set => _SetAll(value, static (camera, x) => camera.OrthographicSize = x);
    }

    public float fieldOfView
    {
        get => vMainCamera.FieldOfView;
        set => _SetAll(value, static (camera, x) => camera.FieldOfView = x);
    }

    protected override void OnCreate()
    {
        this.CheckLinks([vMainCamera]);
        vMainCamera = vComponentCameras.OfType<Camera>().LastOrDefault() ?? vMainCamera;
        SyncSubCameraTransforms();
    }

    public void SyncSubCameraTransforms() => CameraGroup.Attach(vComponentCameras, aTransform);
    public void SyncSubCameraProjections() => CameraGroup.CopyProjection(vComponentCameras, vMainCamera);
    public DepthOfField? GetDepthOfFieldComponent() => vMainCamera.Object.Get<DepthOfField>();

    private void _SetAll<T>(T pValue, Action<Camera, T> pSet)
    {
        foreach (var camera in vComponentCameras)
            if (camera is not null)
                pSet(camera, pValue);
    }
}

/// <summary>A camera's focus setting. It is stored only: the renderer does not blur.</summary>
public sealed class DepthOfField : Component
{
    public float vFocalDistance = 10;
}
