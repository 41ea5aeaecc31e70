namespace Climbrace.Toolkit;

/// <summary>Renders one frame of some cameras into a texture, then swaps objects: a live view for a still one.</summary>
public sealed class CameraCapture : Component
{
    public Camera[] targetCameras = [];
    public Texture? captureImage;
    public SceneObject[] inactivatingObjects = [];
    public SceneObject[] activatingObjects = [];

    public IEnumerator Capture()
    {
        if (targetCameras.Length == 0)
            Logger.LogError($"targetCameras is empty. - {Object}");
        if (captureImage is null)
            Logger.LogError($"captureImage is empty. - {Object}");

        foreach (var camera in targetCameras)
            camera.Target = captureImage;
        try
        {
            yield return null;
        }
        finally
        {
            foreach (var camera in targetCameras)
                camera.Target = null;
        }

        foreach (var item in inactivatingObjects)
            item.Active = false;
        foreach (var item in activatingObjects)
            item.Active = true;
    }
}

/// <summary>Saves numbered screenshots.</summary>
public sealed class Capture : Component
{
    public void CaptureImmage(int pId) => Screen.SaveScreenshot($"Capture{pId}.png");
}

/// <summary>Toggles between the UI and a frame for screenshots.</summary>
public sealed class ChangeRenderCaptureMod : Component
{
    public SceneObject shadeFrame = null!;
    public SceneObject uiCam = null!;
    public bool isActiveRend;

    public void SetMod()
    {
        isActiveRend = !isActiveRend;
        shadeFrame.Active = isActiveRend;
        uiCam.Active = !isActiveRend;
    }
}
