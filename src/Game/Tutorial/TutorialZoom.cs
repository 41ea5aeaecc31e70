namespace Climbrace.Game.Tutorial;

/// <summary>Zooms the scene's "TutorialRoot" and "Camera_Module" in on a phase's destination, and out again.</summary>
internal static class TutorialZoom
{
    private const float cSecondsEachWay = 1.5f;

    /// <summary>Takes its time even in a scene that lacks those objects, and restores them however it ends.</summary>
    public static IEnumerator Play(TutorialPhase pPhase)
    {
        var canvas = Scenes.Find("TutorialRoot")?.Transform;
        var camera = Scenes.Find("Camera_Module")?.Transform;
        var canvasHome = canvas?.LocalPosition ?? default;
        var cameraHome = camera?.Position ?? default;
        var cameraTarget = _PointBehind(pPhase.camDestination!, cameraHome) with { Z = cameraHome.Z + pPhase.camDepth };
        var centred = new Vector3(-pPhase.camDestination!.AnchoredPosition * pPhase.uiScale, 0);
        try
        {
            for (float time = 0; time < 2 * cSecondsEachWay; time += HostTime.Delta)
            {
                Apply(time < cSecondsEachWay ? Progress(time) : 1 - Progress(time - cSecondsEachWay));
                yield return null;
            }
        }
        finally
        {
            Apply(0);
        }

        float Progress(float seconds) => Math.Min(1, seconds * pPhase.playSpeed);

        void Apply(float zoom)
        {
            canvas?.LocalPosition = Vector3.Lerp(canvasHome, centred, zoom);
            canvas?.LocalScale = new(float.Lerp(1, pPhase.uiScale, zoom));
            camera?.Position = Vector3.Lerp(cameraHome, cameraTarget, zoom);
        }
    }

    /// <summary>The world point that "Camera" sees behind the destination, in the plane of the scene's sprites.</summary>
    private static Vector3 _PointBehind(UiRect pDestination, Vector3 pDefault)
    {
        if (Scenes.Find("Camera")?.Get<Camera>() is not { } view)
            return pDefault;
        var canvasSize = pDestination.Transform.Object.InParents<Canvas>()!.Transform.Rect!.Size;
        var position = new Vector2(.5f) + pDestination.AnchoredPosition / canvasSize;
        return view.ViewportToWorld(new(position, -view.Transform.Position.Z));
    }
}
