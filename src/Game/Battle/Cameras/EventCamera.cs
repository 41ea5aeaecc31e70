namespace Climbrace.Game.Battle;

/// <summary>
/// A rig that attaches to a cutscene's camera and renders in its place. This allows an offset and lets several cameras
/// share one projection.
/// </summary>
public sealed class EventCamera : Component
{
    /// <summary>The camera that the rig replaces; null before the first cutscene.</summary>
    public Camera? vRenderCamera;

    public Camera[] vComponentCameras = [];

    // Projection values are read from the replaced camera and written to the rig's cameras.
    public float fieldOfView
    {
        get => vRenderCamera!.FieldOfView;
        set => _SetAll(value, static (camera, one) => camera.FieldOfView = one);
    }

    public float orthographicSize
    {
        get => vRenderCamera!.OrthographicSize;
        set => _SetAll(value, static (camera, one) => camera.OrthographicSize = one);
    }

    public float nearClipPlane
    {
        get => vRenderCamera!.Near;
        set => _SetAll(value, static (camera, one) => camera.Near = one);
    }

    public float farClipPlane
    {
        get => vRenderCamera!.Far;
        set => _SetAll(value, static (camera, one) => camera.Far = one);
    }

    public bool orthographic
    {
        get => vRenderCamera!.IsOrthographic;
        set => _SetAll(value, static (camera, one) => camera.IsOrthographic = one);
    }

    public string tag
    {
        get => vRenderCamera!.Object.Tag;
        set => vRenderCamera!.Object.Tag = value;
    }

    private Transform? mDefaultRoot;

    /// <summary>
    /// Attaches the rig to a camera. With null, it returns to its original parent and is deactivated.
    /// </summary>
    public void LinkRenderCamera(DirectorCamera? pDirectorCamera)
    {
        mDefaultRoot ??= Transform.Parent;
        vRenderCamera = pDirectorCamera?.Camera;
        var offset = Transform.LocalPosition;
        Transform.SetParent(vRenderCamera?.Transform ?? mDefaultRoot, keepWorld: false);
        if (vRenderCamera is not null)
        {
            Transform.Place(offset, Quaternion.Identity, Transform.LocalScale);
            vRenderCamera.Enabled = false;
        }
        Object.Active = vRenderCamera is not null;
    }

    /// <summary>Copies the pose and projection of another camera.</summary>
    public void CopyFrom(Camera pCamera)
    {
        Transform.Position = pCamera.Transform.Position;
        Transform.Rotation = pCamera.Transform.Rotation;
        foreach (var camera in vComponentCameras)
            (camera.FieldOfView, camera.OrthographicSize) = (pCamera.FieldOfView, pCamera.OrthographicSize);
    }

    private void _SetAll<T>(T pValue, Action<Camera, T> pSet)
    {
        foreach (var camera in vComponentCameras)
            pSet(camera, pValue);
    }
}
