namespace Climbrace.Toolkit;

/// <summary>
/// A camera rig that looks down on the ground at an angle. It places all its cameras from a point on the ground, the
/// view angles and a zoom percentage, and can follow an object, pan, zoom and shake.
/// </summary>
public sealed partial class QuaterViewCameraSet : Component
{
    public enum Projection { Orthographic, Perspective }

    private static readonly Global<QuaterViewCameraSet?> sMain = new();

    /// <summary>Cameras outside the rig's own tree that move with it.</summary>
    public Camera?[] vSharingCameras = [];
    public RectF vRect = RectF.Unit;
    public bool vIsFixedAspectRatio;
    public Vector2 vFixedAspectRatio = new(16, 9);
    public Vector3 vViewPlaneCenter;
    public bool vIsLinkTransformXZ = true;
    public bool vIsLinkTransformY;

    /// <summary>The fraction of the distance to the linked object that is covered per second.</summary>
    public float vLinkApproachFactor = .5f;
    public Transform? vLinkTransform;

    /// <summary>Pitch, yaw and roll in degrees.</summary>
    public Vector3 vViewAngles = new(45, 0, 0);
    public Projection vProjection = Projection.Perspective;
    public float vDragMoveScale = 1;
    public float vShakeMaxSize = .5f;

    /// <summary>The duration of a shake at scale 1, in seconds.</summary>
    public float vShakeDelay = 1;

    /// <summary>The first rig that was created and is still alive.</summary>
    public static QuaterViewCameraSet? main => sMain.Value;

    public Transform aTransform => Transform;

    /// <summary>Available from the first frame on.</summary>
    public Camera aMainCamera => mCameras[0];
    public RectF aRect { get => vRect; set => vRect = value; }
    public Vector3 aViewCenter { get => vViewPlaneCenter; set => vViewPlaneCenter = value; }
    public float aViewDirection { get => vViewAngles.Y; set => vViewAngles.Y = value; }
    public Transform? aLinkTransform { get => vLinkTransform; set => vLinkTransform = value; }

    /// <summary>The point that the cameras look at in this frame.</summary>
    public Vector3 aCameraCenter { get; private set; }

    public Projection aProjection
    {
        get => vProjection;
        set
        {
            vProjection = value;
            _ApplyProjection();
        }
    }

    private Camera[] mCameras = [];
    private RectF mLastUpdateViewport;
    private Projection mLastUpdateProjection;
    private float mShakeTimer;
    private bool mIsCapturing;

    private Transform? aLiveLink => vLinkTransform is { Object.IsDestroyed: false } ? vLinkTransform : null;
    private float aLinkFactor => Math.Clamp(vLinkApproachFactor * HostTime.Delta, 0, 1);

    protected override void OnCreate() => sMain.Value ??= this;

    protected override void OnStart()
    {
        mCameras = [.. Object.AllInChildren<Camera>(), .. vSharingCameras.OfType<Camera>()];
        _ApplyViewport();
        _ApplyProjection();
        if (mCameras.Length == 0)
            Enabled = false;
        mLastZoomOutPercent = vZoomOutPercent;
        _UpdateZoomState();
        mVisibleObjectUpdatePosition = Transform.Position;
    }

    protected override void OnLateUpdate()
    {
        if (vIsFixedAspectRatio)
            vRect = CameraUtil.GetFixedAspectRatioViewport(vFixedAspectRatio.X, vFixedAspectRatio.Y);
        if (vRect != mLastUpdateViewport)
            _ApplyViewport();
        if (vProjection != mLastUpdateProjection)
            _ApplyProjection();
        _UpdateZoomState();

        if (vIsLinkTransformXZ && aLiveLink is { } link)
            vViewPlaneCenter = Vector3.Lerp(vViewPlaneCenter, link.Position with { Y = vViewPlaneCenter.Y }, aLinkFactor);
        vViewPlaneCenter = _GetClippedViewPlanePosition(mCurrentViewArea, vViewPlaneCenter) + vViewOffset with { Y = 0 };
        mShakeTimer = Math.Max(0, mShakeTimer - HostTime.Delta);

        _TransformCameras(vProjection);
        if (vIsUpdateVisibleObjects)
            _UpdateVisibleObjectVisibility();
    }

    public Ray ScreenPointToRay(Vector3 pScreenPoint) => aMainCamera.ScreenRay(pScreenPoint.AsVector2());

    public bool GetTouchPosition(Plane pPlane, Vector2 pPoint, out Vector3 oPosition)
    {
        oPosition = default;
        return mCameras.Length > 0 && CameraUtil.GetTouchPosition(aMainCamera, pPlane, pPoint, out oPosition);
    }

    /// <summary>Pans by the distance on the ground from the first screen point to the second.</summary>
    public void DragMove(Plane pPlane, Vector2 pLastPoint, Vector2 pMovePoint, float pDragDelay, int pTouchCount)
    {
        if (!GetTouchPosition(pPlane, pLastPoint, out var from) || !GetTouchPosition(pPlane, pMovePoint, out var to))
            return;
        vViewPlaneCenter += (to - from) with { Y = 0 } * vDragMoveScale;
        _SetInstantZoomCenter(pPlane, (pLastPoint + pMovePoint) / 2);
    }

    /// <summary>Shakes for <see cref="vShakeDelay"/> times the scale, fading out over the last of it.</summary>
    public void Shake(float pScale) => mShakeTimer = vShakeDelay * pScale;

    /// <summary>A routine that renders one frame of all cameras into the texture instead of the window.</summary>
    public IEnumerator Capture(Texture pTexture)
    {
        // An overlapping capture would save the other one's texture and restore it for good.
        while (mIsCapturing)
            yield return null;

        mIsCapturing = true;
        var savedTargets = Array.ConvertAll(mCameras, camera => camera.Target);
        foreach (var camera in mCameras)
            camera.Target = pTexture;
        try
        {
            yield return null;
        }
        finally
        {
            for (int i = 0; i < savedTargets.Length; i++)
                mCameras[i].Target = savedTargets[i];
            mIsCapturing = false;
        }
    }

    private void _ApplyViewport()
    {
        mLastUpdateViewport = vRect;
        foreach (var camera in mCameras)
            camera.Viewport = vRect;
    }

    private void _ApplyProjection()
    {
        mLastUpdateProjection = vProjection;
        foreach (var camera in mCameras)
            camera.IsOrthographic = vProjection == Projection.Orthographic;
    }

    private static Vector3 _GetClippedViewPlanePosition(RectF pArea, Vector3 pPosition) => new(
        pArea.Width > 0 ? Math.Clamp(pPosition.X, pArea.Left, pArea.Right) : pArea.Center.X,
        pPosition.Y,
        pArea.Height > 0 ? Math.Clamp(pPosition.Z, pArea.Bottom, pArea.Top) : pArea.Center.Y);

    private void _TransformCameras(Projection pProjection)
    {
        if (pProjection == Projection.Orthographic)
            _TransformOrthograpicCameras();
        else
            _TransformPerspectiveCameras();
        Transform.Position += _GetShakeVector();

        var info = _ZoomInfoOf(pProjection);
        foreach (var camera in mCameras)
        {
            camera.Near = info.vNearClipPlane;
            camera.Far = info.vFarClipPlane;
        }
        foreach (var camera in vSharingCameras)
        {
            camera?.Transform.Position = Transform.Position;
            camera?.Transform.Rotation = Transform.Rotation;
        }
    }

    private void _TransformOrthograpicCameras()
    {
        aCameraCenter = vViewPlaneCenter;
        CameraUtil.Orbit(Transform, aCameraCenter, vViewAngles, vOrthographicZoomInfo.vCameraDistance);
        foreach (var camera in mCameras)
            camera.OrthographicSize = vOrthographicZoomInfo.vViewSize;
    }

    private void _TransformPerspectiveCameras()
    {
        var info = vPerspectiveZoomInfo;
        var center = _GetFarViewSlidePosition();
        if (vIsLinkTransformY && aLiveLink is { } link)
            center.Y = float.Lerp(center.Y, link.Position.Y, aLinkFactor);
        center.Y += vViewOffset.Y;
        aCameraCenter = center;
        CameraUtil.Orbit(Transform, center, vViewAngles + Vector3.UnitX * mViewPitchOffset, info.vViewDistance);

        var viewport = mLastUpdateViewport.Size * Screen.Size;
        float fit = info.vFieldOfViewFit == FieldOfViewFit.Width ? viewport.Y / viewport.X : 1;
        foreach (var camera in mCameras)
            camera.FieldOfView = info.vFieldOfView * fit;
    }

    /// <summary>Over the last part of zooming out, the view slides to the centre of the far view area.</summary>
    private Vector3 _GetFarViewSlidePosition()
    {
        var info = vPerspectiveZoomInfo;
        float start = info.vFarViewSlideZoomOutPercent;
        if (!vIsFarViewCentering || vZoomOutPercent <= start)
            return vViewPlaneCenter;
        var areaCenter = info.vFarViewArea.Center;
        var target = new Vector3(areaCenter.X, vViewPlaneCenter.Y, areaCenter.Y) + info.vFarViewCneteringOffset;
        return Vector3.Lerp(vViewPlaneCenter, target, (vZoomOutPercent - start) / (cMaxZoomOutPercent - start));
    }

    /// <summary>A random point on a circle across the view direction.</summary>
    private Vector3 _GetShakeVector()
    {
        if (mShakeTimer <= 0 || TimeUtil.get.aIsTimePaused)
            return default;
        float amplitude = vShakeMaxSize * Math.Min(mShakeTimer, vShakeDelay) / vShakeDelay;
        var (sin, cos) = MathF.SinCos(HostRandom.Source.NextSingle() * MathF.Tau);
        return Vector3.Transform(new Vector3(sin, cos, 0) * amplitude, Transform.Rotation);
    }
}
