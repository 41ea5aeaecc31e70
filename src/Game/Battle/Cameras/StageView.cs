namespace Climbrace.Game.Battle;

/// <summary>Moves the camera after the climber that is followed, and shows the course around its height.</summary>
public sealed class StageView : Component
{
    public enum ScrollDirection { Up, Down }

    // How far above the camera a climber may get in a big fall before it jumps up to him.
    private const float cMaxLeadInFall = 1;

    public Stage vStage = null!;

    /// <summary>What the follow step moves. This view hangs below it, so that a narrow screen can have an offset of its own.</summary>
    public StageScrollCamera vScrollCamera = null!;

    /// <summary>From the height of the followed climber to that of the camera.</summary>
    public float vControlViewHeightOffset;

    /// <summary>From the camera's height to the edges of the picture.</summary>
    public float vViewAreaTopOffset = 1, vViewAreaBottomOffset = -1;

    /// <summary>So far above and below its height the course has platforms on the screen, and each layer of scenery its blocks.</summary>
    public float vPlatformScrollViewOffset = 1.6f;
    public float[] vLayerScrollViewOffsets = [1.6f, 0, 3];

    /// <summary>They stay at the height at which the course is shown.</summary>
    public Transform[] vScrollObjects = [];

    public StageFading vPlayerSkillFading = null!, vOpponentSkillFading = null!;

    /// <summary>Off while the rival's skill is shown.</summary>
    public StageFading vTopLight = null!;

    /// <summary>Width to height of the screens that need no offset, and of those that need all of it.</summary>
    public float vBaseAspectRatio = .5625f, vScaleAspectRatio = .5f;
    public Vector3 vScalePositionOffset = new(0, .14f, -.35f);

    /// <summary>They keep their depth when a narrow screen moves the view.</summary>
    public Transform[] vStaticDepthObjects = [];

    public DirectorCameraManager vDirectorCameraManager = null!;
    public ShakeObject vGameCameraShakeObject = null!, vDirectorCameraShakeObject = null!;
    public SceneObject vCameraModule = null!;

    public Camera aMainCamera => vScrollCamera.vMainCamera;

    /// <summary>The one through which the climbers are seen now: a cutscene has its own.</summary>
    public Camera aActiveCamera => aMainCamera.Enabled ? aMainCamera : vDirectorCameraManager.vEventCamera.vComponentCameras[0];

    public Camera aBackgroundCamera => vScrollCamera.vBackgroundCamera;
    public Transform aCameraTransform => vScrollCamera.Transform;

    /// <summary>The height at which the scene placed the camera: it never follows lower.</summary>
    public float aScrollHeight { get; private set; }

    public float aViewAreaTop { get; private set; }
    public float aViewAreaBottom { get; private set; }

    // Where the camera is without an event, and how far the event has taken it away from there.
    private Vector3 mActiveCameraPosition;
    private Quaternion mActiveCameraRotation;
    private float mEventCameraFactor;
    private Transform mEventCameraParent = null!, mEventCameraPositionRoot = null!, mEventCameraDirectionRoot = null!;
    private Routine? mBlendRoutine;

    // The size of the screen that the view was made for, and how far it has stepped back for that.
    private Vector2 mScaledSize;
    private Vector3 mScaleOffset;

    // The height at which the course is shown.
    private float mLastUpdateViewY;

    protected override void OnCreate()
    {
        this.CheckLinks([vStage, vScrollCamera]);
        if (vLayerScrollViewOffsets.Length != GameConfig.get.aBlockLayerCount)
            Logger.LogError($"vLayerScrollViewOffsets.Length mismatch - {Object.Name}");
        this.CheckLinks([
            vPlayerSkillFading, vOpponentSkillFading, vDirectorCameraManager, vGameCameraShakeObject, vDirectorCameraShakeObject, vCameraModule, vTopLight]);

        vPlayerSkillFading.Object.Active = false;
        vOpponentSkillFading.Object.Active = false;
        (mActiveCameraPosition, mActiveCameraRotation) = (aCameraTransform.Position, aCameraTransform.Rotation);
        aScrollHeight = mLastUpdateViewY = mActiveCameraPosition.Y;
        _UpdateViewArea();
    }

    protected override void OnStart() => ScaleView();

    /// <summary>A window can change its shape while the race goes on.</summary>
    protected override void OnUpdate()
    {
        if (Screen.Size != mScaledSize)
            ScaleView();
    }

    /// <summary>Steps back on narrow screens, so that the course keeps its whole width.</summary>
    public void ScaleView()
    {
        mScaledSize = Screen.Size;
        float factor = (vBaseAspectRatio - mScaledSize.X / mScaledSize.Y) / (vBaseAspectRatio - vScaleAspectRatio);
        var offset = vScalePositionOffset * Math.Clamp(factor, 0, 1);
        if (offset == mScaleOffset)
            return;

        Logger.Log($"lLerpFactor={factor}");
        float[] depths = Array.ConvertAll(vStaticDepthObjects, item => item.Position.Z);
        Transform.LocalPosition += offset - mScaleOffset;
        for (int i = 0; i < depths.Length; i++)
            vStaticDepthObjects[i].Position = vStaticDepthObjects[i].Position with { Z = depths[i] };
        vDirectorCameraManager.aEventCameraOffset = mScaleOffset = offset;
    }

    /// <summary>Called after every frame with the height of the followed view. A reset jumps there, also downwards.</summary>
    public void UpdateScrollView(float pUpdateViewY, ScrollDirection pScrollDirection, bool pIsReset)
    {
        float target = Math.Max(vControlViewHeightOffset + pUpdateViewY, aScrollHeight);
        if (mEventCameraFactor != 0)
        {
            if (pIsReset || target > mActiveCameraPosition.Y)
                mActiveCameraPosition.Y = target;
        }
        else
        {
            float y = aCameraTransform.Position.Y;
            bool isMoving = pIsReset || (pScrollDirection == ScrollDirection.Up ? y < target : target - y > cMaxLeadInFall || y > target);
            if (isMoving)
                aCameraTransform.Position = aCameraTransform.Position with { Y = target };
            mActiveCameraPosition = aCameraTransform.Position;
        }
        _UpdateViewArea();
        _ScrollMap();
    }

    private void _UpdateViewArea()
    {
        float y = aCameraTransform.Position.Y;
        (aViewAreaTop, aViewAreaBottom) = (y + vViewAreaTopOffset, y + vViewAreaBottomOffset);
    }

    /// <summary>In slow motion the course lags a little behind the camera.</summary>
    private void _ScrollMap()
    {
        float y = mActiveCameraPosition.Y;
        bool isUnchanged = y == mLastUpdateViewY && vStage.vMap.aIsScrolled && vStage.aVuzaRoom is not { aMap.aIsConstructed: true };
        if (isUnchanged)
            return;

        mLastUpdateViewY = float.Lerp(mLastUpdateViewY, y, Math.Clamp(HostTime.Scale, 0, 1));
        vStage.vMap.UpdateScroll(mLastUpdateViewY, vPlatformScrollViewOffset, vLayerScrollViewOffsets);
        foreach (var item in vScrollObjects)
            item.Position = item.Position with { Y = mLastUpdateViewY };
    }

    /// <summary>Leads the camera to a place of the player's template within some seconds. It stays there until the reset.</summary>
    public void SetEventCamera(Transform pEventCameraParent, Transform pPositionRoot, Transform pDirectionRoot, float pSetTime)
    {
        (mEventCameraParent, mEventCameraPositionRoot, mEventCameraDirectionRoot) = (pEventCameraParent, pPositionRoot, pDirectionRoot);
        _Blend(pIsToEvent: true, pSetTime);
    }

    /// <summary>Leads it back to the followed climber.</summary>
    public void ResetEventCamera(float pResetTime) => _Blend(pIsToEvent: false, pResetTime);

    private void _Blend(bool pIsToEvent, float pSeconds)
    {
        mBlendRoutine?.Stop();
        mBlendRoutine = Run(Steps());

        IEnumerator Steps()
        {
            for (float elapsed = HostTime.Delta; elapsed < pSeconds; elapsed += HostTime.Delta)
            {
                mEventCameraFactor = pIsToEvent ? elapsed / pSeconds : 1 - elapsed / pSeconds;
                yield return null;
            }
            mEventCameraFactor = pIsToEvent ? 1 : 0;
            if (!pIsToEvent)
                (aCameraTransform.Position, aCameraTransform.Rotation) = (mActiveCameraPosition, mActiveCameraRotation);
        }
    }

    protected override void OnLateUpdate()
    {
        if (mEventCameraFactor == 0)
            return;

        // Seen as if the anchors' parent were not turned: the character turns, the view of it does not.
        var unturned = Quaternion.Inverse(mEventCameraParent.Rotation);
        var parent = mEventCameraParent.Position;
        var position = parent + Vector3.Transform(mEventCameraPositionRoot.Position - parent, unturned);
        var rotation = unturned * Quaternion.LookRotation(mEventCameraDirectionRoot.Position - mEventCameraPositionRoot.Position);
        aCameraTransform.Position = Vector3.Lerp(mActiveCameraPosition, position, mEventCameraFactor);
        aCameraTransform.Rotation = Quaternion.Slerp(mActiveCameraRotation, rotation, mEventCameraFactor);
    }

    /// <summary>Shakes the camera that shows the race now.</summary>
    public void Shake()
    {
        if (vGameCameraShakeObject.Object.ActiveInHierarchy)
            vGameCameraShakeObject.Shake();
        else if (vDirectorCameraShakeObject.Object.ActiveInHierarchy)
            vDirectorCameraShakeObject.Shake();
    }
}
