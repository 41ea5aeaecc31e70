/*
 * Parents the sub cameras to the main camera and copies its projection to them. Once attached they
 * move with their parent, but a later projection change needs another sync. MultiCamera shares the
 * two static helpers.
 */
namespace Climbrace.Toolkit;

/// <summary>Aligns several cameras with a main camera, on request.</summary>
public sealed class CameraGroup : Component
{
    public Camera mainCamera = null!;
    public Camera?[] subCameras = [];

    public void SyncSubCameraTransforms() => Attach(subCameras, mainCamera.Transform);
    public void SyncSubCameraProjections() => CopyProjection(subCameras, mainCamera);

    internal static void Attach(Camera?[] pCameras, Transform pParent)
    {
        foreach (var camera in pCameras)
        {
            // The parent's own camera may be in the list, and a transform cannot be its own
            // parent.
            if (camera is null || camera.Transform == pParent)
                continue;
            camera.Transform.SetParent(pParent, keepWorld: false);
            camera.Transform.Place(default, Quaternion.Identity, pParent.LocalScale);
        }
    }

    internal static void CopyProjection(Camera?[] pCameras, Camera pSource)
    {
        foreach (var camera in pCameras)
        {
            camera?.IsOrthographic = pSource.IsOrthographic;
            // Copies only the value that the source's projection uses; the other keeps its old
            // setting.
            if (pSource.IsOrthographic)
                camera?.OrthographicSize = pSource.OrthographicSize;
            else
                camera?.FieldOfView = pSource.FieldOfView;
        }
    }
}
