namespace Climbrace.Toolkit;

public sealed partial class QuaterViewCameraSet
{
    public enum FieldOfViewFit { Width, Height }

    public delegate void OnZoomChangedDelegate();

    /// <summary>The settings at both ends of the zoom range. The y of a view area is the world's z.</summary>
    public abstract class ZoomInfo(RectF pCloseViewArea, RectF pFarViewArea, float pZoomSpeed)
    {
        public float vNearClipPlane = 1;
        public float vFarClipPlane = 1000;
        public Vector3 vCloseViewOffset;
        public Vector3 vFarViewOffset;
        public RectF vCloseViewArea = pCloseViewArea;
        public RectF vFarViewArea = pFarViewArea;

        /// <summary>Percent per unit of zoom delta.</summary>
        public float vZoomSpeed = pZoomSpeed;
    }

    public sealed class OrthographicZoomInfo() : ZoomInfo(new(-10, -10, 20, 20), pFarViewArea: default, pZoomSpeed: 10)
    {
        public float vCameraDistance = 11;
        public float vViewSize = 8;
        public float vCloseViewSize = 2;
        public float vFarViewSize = 11;
    }

    public sealed class PerspectiveZoomInfo() : ZoomInfo(new(-50, 100, 50, 100), new(-50, 100, 50, 100), pZoomSpeed: -50)
    {
        public FieldOfViewFit vFieldOfViewFit = FieldOfViewFit.Height;
        public float vFieldOfView = 30;
        public float vCloseFieldOfView = 30;
        public float vFarFieldOfView = 30;
        public float vViewDistance = 100;
        public float vCloseViewDistance = 10;
        public float vFarViewDistance = 100;
        public float vCloseViewPitchOffset;
        public float vFarViewPitchOffset;
        public Vector3 vFarViewCneteringOffset = new(0, 0, -25);

        /// <summary>Where the slide to the far view's centre starts. A value above 100 turns it off.</summary>
        public float vFarViewSlideZoomOutPercent = 16150;
        public float vInstantZoomOutPercentOffset = -50;
    }

    public const float cMaxZoomOutPercent = 100;
    public const float cInstantZoomDelay = .1f;

    /// <summary>0 is the close setting, 100 the far one.</summary>
    public float vZoomOutPercent = cMaxZoomOutPercent;

    /// <summary>Derived from the zoom. Its x and z push the view centre in every frame.</summary>
    public Vector3 vViewOffset;
    public OrthographicZoomInfo vOrthographicZoomInfo = new();
    public PerspectiveZoomInfo vPerspectiveZoomInfo = new();
    public float vZoomInShadowDistance = 50;
    public float vZoomOutShadowDistance = 100;

    /// <summary>Zooms in for as long as a drag lasts. Perspective projection only.</summary>
    public bool vIsInstantZoom;

    /// <summary>Zooms about the view centre instead of about the pointer.</summary>
    public bool vIsCenteringZoom;
    public bool vIsFarViewCentering = true;

    /// <summary>Whether the last zoom operation left the rig closer than the far setting.</summary>
    public bool aIsZoomed { get; private set; }
    public OnZoomChangedDelegate? aOnZoomChangedDelegate { get; set; }

    private RectF mCurrentViewArea;
    private float mLastZoomOutPercent;
    private float mViewPitchOffset;
    private Plane mInstantZoomPlane;
    private Vector2 mInstantZoomPoint;
    private bool mRestoreInstantZoom;
    private Routine? mInstantZoom;

    public void Zoom(Plane pPlane, Vector2 pZoomCenter, float pZoomDelta)
    {
        float change = _ZoomInfoOf(vProjection).vZoomSpeed * pZoomDelta;
        bool isAtEnd = change < 0 ? vZoomOutPercent <= 0 : vZoomOutPercent >= cMaxZoomOutPercent;
        if (!isAtEnd)
            _SetZoom(vProjection, pPlane, pZoomCenter, vZoomOutPercent + change, pKeepsPoint: !vIsCenteringZoom);
    }

    public void SetOrthographicZoom(Plane pPlane, Vector2 pZoomCenter, float pPercent) =>
        _SetZoom(Projection.Orthographic, pPlane, pZoomCenter, pPercent, pKeepsPoint: true);

    public void SetPerspectiveZoom(Plane pPlane, Vector2 pZoomCenter, float pPercent) =>
        _SetZoom(Projection.Perspective, pPlane, pZoomCenter, pPercent, pKeepsPoint: true);

    public void DragStart(Plane pPlane, Vector2 pStartPoint)
    {
        _SetInstantZoomCenter(pPlane, pStartPoint);
        mRestoreInstantZoom = false;
        // A drag that starts while the last one is still ramping out continues that zoom, back to the same percentage.
        if (vIsInstantZoom && vProjection == Projection.Perspective && mInstantZoom is not { IsDone: false })
            mInstantZoom = Run(_InstantZoom());
    }

    public void DragEnd(Plane pPlane, Vector2 pEndPoint)
    {
        _SetInstantZoomCenter(pPlane, pEndPoint);
        mRestoreInstantZoom = true;
    }

    private ZoomInfo _ZoomInfoOf(Projection pProjection) =>
        pProjection == Projection.Orthographic ? vOrthographicZoomInfo : vPerspectiveZoomInfo;

    private void _SetInstantZoomCenter(Plane pPlane, Vector2 pPoint)
    {
        mInstantZoomPlane = pPlane;
        mInstantZoomPoint = pPoint;
    }

    /// <param name="pKeepsPoint">Whether to pan so that the same ground point stays under the zoom centre.</param>
    private void _SetZoom(Projection pProjection, Plane pPlane, Vector2 pZoomCenter, float pPercent, bool pKeepsPoint)
    {
        if (!GetTouchPosition(pPlane, pZoomCenter, out var before))
            return;
        vZoomOutPercent = pPercent;
        _UpdateZoomState();
        _TransformCameras(pProjection);
        aIsZoomed = vZoomOutPercent < cMaxZoomOutPercent;
        if (!pKeepsPoint || !GetTouchPosition(pPlane, pZoomCenter, out var after))
            return;

        vViewPlaneCenter -= (after - before) with { Y = 0 };
        // A pinch zooms twice per frame, and the second step would undo a correction that the cameras do not show yet.
        _TransformCameras(pProjection);
    }

    private void _UpdateZoomState()
    {
        vZoomOutPercent = Math.Clamp(vZoomOutPercent, 0, cMaxZoomOutPercent);
        float t = vZoomOutPercent / cMaxZoomOutPercent;
        var info = _ZoomInfoOf(vProjection);
        vViewOffset = Vector3.Lerp(info.vCloseViewOffset, info.vFarViewOffset, t);
        mCurrentViewArea = MathLib.Lerp(info.vCloseViewArea, info.vFarViewArea, t);
        if (info is PerspectiveZoomInfo perspective)
        {
            perspective.vViewDistance = float.Lerp(perspective.vCloseViewDistance, perspective.vFarViewDistance, t * t);
            perspective.vFieldOfView = float.Lerp(perspective.vCloseFieldOfView, perspective.vFarFieldOfView, t);
            mViewPitchOffset = float.Lerp(perspective.vCloseViewPitchOffset, perspective.vFarViewPitchOffset, t);
        }
        else if (info is OrthographicZoomInfo orthographic)
        {
            orthographic.vViewSize = float.Lerp(orthographic.vCloseViewSize, orthographic.vFarViewSize, t * t);
        }
        RenderSettings.ShadowDistance = float.Lerp(vZoomInShadowDistance, vZoomOutShadowDistance, t);

        if (vZoomOutPercent == mLastZoomOutPercent)
            return;
        mLastZoomOutPercent = vZoomOutPercent;
        aOnZoomChangedDelegate?.Invoke();
    }

    /// <summary>Ramps in, holds until the drag ends, and ramps out from wherever it got to.</summary>
    private IEnumerator _InstantZoom()
    {
        float start = vZoomOutPercent;
        float end = start + vPerspectiveZoomInfo.vInstantZoomOutPercentOffset;
        float timer = 0;
        do
        {
            float next = Math.Clamp(timer + (mRestoreInstantZoom ? -HostTime.Delta : HostTime.Delta), 0, cInstantZoomDelay);
            if (next != timer)
                SetPerspectiveZoom(mInstantZoomPlane, mInstantZoomPoint, float.Lerp(start, end, next / cInstantZoomDelay));
            timer = next;
            yield return null;
        }
        while (!mRestoreInstantZoom || timer > 0);
    }
}
