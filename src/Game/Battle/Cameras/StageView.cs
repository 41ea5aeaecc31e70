namespace Climbrace.Game.Battle;

/// <summary>Moves the camera with the followed player and shows the course around its height.</summary>
public sealed class StageView : Component
{
    public enum ScrollDirection { Up, Down }

    // How far above the camera a player may get during a long fall before the camera snaps up.
    private const float cMaxLeadInFall = 1;

    public Stage vStage = null!;

    /// <summary>The object that scrolls. This view is its child, so that narrow screens can add an offset.</summary>
    public StageScrollCamera vScrollCamera = null!;

    /// <summary>Camera height relative to the followed player.</summary>
    public float vControlViewHeightOffset;

    // Edges of the viewport, relative to the camera's height.
    public float vViewAreaTopOffset = 1;
    public float vViewAreaBottomOffset = -1;

    /// <summary>
    /// Distance above and below the camera within which platforms, and each scenery layer's blocks, have views.
    /// </summary>
    public float vPlatformScrollViewOffset = 1.6f;
    public float[] vLayerScrollViewOffsets = [1.6f, 0, 3];

    /// <summary>Objects that follow the scroll height.</summary>
    public Transform[] vScrollObjects = [];

    public StageFading vPlayerSkillFading = null!;
    public StageFading vOpponentSkillFading = null!;

    /// <summary>Inactive during the opponent's cut-in.</summary>
    public StageFading vTopLight = null!;

    // Aspect ratios (width / height) at which none and all of the narrow-screen offset applies.
    public float vBaseAspectRatio = .5625f;
    public float vScaleAspectRatio = .5f;
    public Vector3 vScalePositionOffset = new(0, .14f, -.35f);

    /// <summary>Objects that keep their depth when the narrow-screen offset moves the view.</summary>
    public Transform[] vStaticDepthObjects = [];

    public DirectorCameraManager vDirectorCameraManager = null!;
    public ShakeObject vGameCameraShakeObject = null!;
    public ShakeObject vDirectorCameraShakeObject = null!;
    public SceneObject vCameraModule = null!;

    public Camera aMainCamera => vScrollCamera.vMainCamera;

    /// <summary>The camera that currently renders the players: the main one or a cutscene's.</summary>
    public Camera aActiveCamera =>
        aMainCamera.Enabled ? aMainCamera : vDirectorCameraManager.vEventCamera.vComponentCameras[0];

    public Camera aBackgroundCamera => vScrollCamera.vBackgroundCamera;
    public Transform aCameraTransform => vScrollCamera.Transform;

    /// <summary>The camera's initial height, which is also its minimum.</summary>
    public float aScrollHeight { get; private set; }

    public float aViewAreaTop { get; private set; }
    public float aViewAreaBottom { get; private set; }

    // The camera's pose without an event, and the blend factor towards the event pose.
    private Vector3 mActiveCameraPosition;
    private Quaternion mActiveCameraRotation;
    private float mEventCameraFactor;
    private Transform mEventCameraParent = null!;
    private Transform mEventCameraPositionRoot = null!;
    private Transform mEventCameraDirectionRoot = null!;
    private Routine? mBlendRoutine;

    // The screen size that the current offset was computed for.
    private Vector2 mScaledSize;
    private Vector3 mScaleOffset;

    // The height that the course was last scrolled to.
    private float mLastUpdateViewY;

    protected override void OnCreate()
    {
        this.CheckLinks([vStage, vScrollCamera]);
        this.CheckCount(vLayerScrollViewOffsets, GameConfig.get.aBlockLayerCount);
        this.CheckLinks([
            vPlayerSkillFading, vOpponentSkillFading, vDirectorCameraManager, vGameCameraShakeObject,
            vDirectorCameraShakeObject, vCameraModule, vTopLight]);

        vPlayerSkillFading.Object.Active = false;
        vOpponentSkillFading.Object.Active = false;
        mActiveCameraPosition = aCameraTransform.Position;
        mActiveCameraRotation = aCameraTransform.Rotation;
        aScrollHeight = mLastUpdateViewY = mActiveCameraPosition.Y;
        _UpdateViewArea();
    }

    protected override void OnStart() => ScaleView();

    /// <summary>The window can be resized during a race.</summary>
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

    /// <summary>Called every frame with the followed player's height. A reset snaps to it, even downwards.</summary>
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
            bool isMoving = pIsReset
                || (pScrollDirection == ScrollDirection.Up ? y < target : target - y > cMaxLeadInFall || y > target);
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
        aViewAreaTop = y + vViewAreaTopOffset;
        aViewAreaBottom = y + vViewAreaBottomOffset;
    }

    /// <summary>In slow motion the course lags a little behind the camera.</summary>
    private void _ScrollMap()
    {
        float y = mActiveCameraPosition.Y;
        bool isUnchanged = y == mLastUpdateViewY && vStage.vMap.aIsScrolled
            && vStage.aVuzaRoom is not { aMap.aIsConstructed: true };
        if (isUnchanged)
            return;

        float factor = HostTime.ScaleLerpFactor(Math.Clamp(HostTime.Scale, 0, 1));
        mLastUpdateViewY = float.Lerp(mLastUpdateViewY, y, factor);
        vStage.vMap.UpdateScroll(mLastUpdateViewY, vPlatformScrollViewOffset, vLayerScrollViewOffsets);
        foreach (var item in vScrollObjects)
            item.Position = item.Position with { Y = mLastUpdateViewY };
    }

    /// <summary>Blends the camera to anchors in the player's template, where it stays until the reset.</summary>
    public void SetEventCamera(
        Transform pEventCameraParent, Transform pPositionRoot, Transform pDirectionRoot, float pSetTime)
    {
        mEventCameraParent = pEventCameraParent;
        mEventCameraPositionRoot = pPositionRoot;
        mEventCameraDirectionRoot = pDirectionRoot;
        _Blend(1, pSetTime);
    }

    /// <summary>Blends the camera back to normal scrolling.</summary>
    public void ResetEventCamera(float pResetTime) => _Blend(0, pResetTime);

    /// <summary>Eases from the current factor, so that an interrupted blend does not jump.</summary>
    private void _Blend(float pTarget, float pSeconds)
    {
        mBlendRoutine?.Stop();
        if (pTarget != mEventCameraFactor)
            mBlendRoutine = Run(Steps(mEventCameraFactor));

        IEnumerator Steps(float start)
        {
            for (float elapsed = HostTime.Delta; elapsed < pSeconds; elapsed += HostTime.Delta)
            {
                float progress = elapsed / pSeconds;
                mEventCameraFactor = float.Lerp(start, pTarget, progress * progress * (3 - 2 * progress));
                yield return null;
            }
            mEventCameraFactor = pTarget;
            if (pTarget == 0)
                _PlaceCamera(mActiveCameraPosition, mActiveCameraRotation);
        }
    }

    /// <summary>The background camera keeps the follow position: zoomed or panned, the scenery would end.</summary>
    private void _PlaceCamera(Vector3 pPosition, Quaternion pRotation)
    {
        aCameraTransform.Position = pPosition;
        aCameraTransform.Rotation = pRotation;
        aBackgroundCamera.Transform.LocalPosition = mActiveCameraPosition - pPosition;
    }

    protected override void OnLateUpdate()
    {
        if (mEventCameraFactor == 0)
            return;

        // Cancel the parent's rotation, so that the camera does not orbit when the character turns.
        var inverseRotation = Quaternion.Inverse(mEventCameraParent.Rotation);
        var parent = mEventCameraParent.Position;
        var position = parent + Vector3.Transform(mEventCameraPositionRoot.Position - parent, inverseRotation);
        var rotation = inverseRotation * Quaternion.LookRotation(
            mEventCameraDirectionRoot.Position - mEventCameraPositionRoot.Position);
        _PlaceCamera(
            Vector3.Lerp(mActiveCameraPosition, position, mEventCameraFactor),
            Quaternion.Slerp(mActiveCameraRotation, rotation, mEventCameraFactor));
    }

    /// <summary>Shakes whichever camera is active.</summary>
    public void Shake()
    {
        if (vGameCameraShakeObject.Object.ActiveInHierarchy)
            vGameCameraShakeObject.Shake();
        else if (vDirectorCameraShakeObject.Object.ActiveInHierarchy)
            vDirectorCameraShakeObject.Shake();
    }
}
