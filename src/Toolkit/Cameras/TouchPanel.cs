/*
 * Tracks up to two fingers and switches between no gesture, a one-finger drag or hold, and a
 * two-finger pinch. The touch callbacks arrive first and keep the finger count and the state;
 * moves then go to _Drag or _Pinch, and pinches and the wheel meet in _Zoom. A second finger ends
 * the drag before the pinch starts, and lifting one finger of a pinch starts a new one-finger
 * gesture with the other. Clicks arrive separately and are checked against the count and the
 * distance travelled. OnStart must have run first, since it builds the plane that is passed to the
 * handlers.
 */
namespace Climbrace.Toolkit;

/// <summary>
/// Turns touches on its <see cref="TouchArea"/> into gestures on a ground plane. A gesture without a handler drives the
/// linked rig, or else the linked orbit camera. All points are in screen pixels.
/// </summary>
public sealed class TouchPanel : Component, IMultiTouchable, IClickable, IScrollable
{
    public enum TouchAction { None, OneTouch, TwoTouch }

    /// <summary>
    /// Called for every finger, also one that joins no gesture, and before the panel updates its
    /// own state.
    /// </summary>
    public delegate void OnPressDelegate(Plane pPressPlane, Vector2 pPressPoint, bool pIsDown);
    public delegate void OnDragStartDelegate(Plane pDragPlane, Vector2 pDragStartPoint);

    /// <param name="pDragLastPoint">The newest position of the touch.</param>
    /// <param name="pDragMovePoint">Its position at the previous drag step.</param>
    /// <param name="pDragDelay">Seconds since the touch last moved.</param>
    public delegate void OnDragMoveDelegate(
        Plane pDragPlane, Vector2 pDragLastPoint, Vector2 pDragMovePoint, float pDragDelay, int pTouchCount);
    public delegate void OnDragEndDelegate(Plane pDragPlane, Vector2 pDragEndPoint);
    public delegate void OnClickDelegate(Plane pClickPlane, Vector2 pClickPoint, bool pIsHolded);
    public delegate void OnDoubleClickDelegate(Plane pClickPlane, Vector2 pClickPoint);
    /// <summary>
    /// The delta is negative when the fingers move apart.
    /// </summary>
    public delegate void OnZoomDelegate(Plane pZoomPlane, Vector2 pZoomCenterPoint, float pZoomDelta);
    public delegate void OnHoldDelegate(Plane pHoldPlane, Vector2 pHoldPoint, bool pIsHolding);

    public const float cTouchZoomSpeedScale = -.005f;
    private const float cWheelZoomSpeedScale = .5f;
    private const int cMouse = 0;

    /// <summary>Defaults to the main camera.</summary>
    public Camera? vTouchCamera;
    public Vector3 vTouchPlaneNormal = Vector3.UnitY;
    public Vector3 vTouchPlanePoint;
    public float vWheelZoomSpeed = -4;
    public float vTouchZoomSpeed = 2;

    /// <summary>The pixels that a touch must move for each drag step.</summary>
    public float vPlayDragThreshold = 2;
    public float vHoldDelay = .3f;

    /// <summary>Applies only to drags without a handler.</summary>
    public bool vIsEnableDrag = true;
    /// <summary>
    /// Unlike vIsEnableDrag, this also silences the zoom handler.
    /// </summary>
    public bool vIsEnableZoom = true;
    public QuaterViewCameraSet? vQuaterViewCameraSet;
    public TargetingCamera? vTargetingCamera;

    public OnPressDelegate? aOnPressDelegate { get; set; }
    /// <summary>
    /// Each drag step looks for its own handler. With only a move handler set, the start and the
    /// end of the drag still go to the rig.
    /// </summary>
    public OnDragStartDelegate? aOnDragStartDelegate { get; set; }
    public OnDragMoveDelegate? aOnDragMoveDelegate { get; set; }
    public OnDragEndDelegate? aOnDragEndDelegate { get; set; }
    public OnClickDelegate? aOnClickDelegate { get; set; }
    public OnDoubleClickDelegate? aOnDoubleClickDelegate { get; set; }
    public OnZoomDelegate? aOnZoomDelegate { get; set; }
    public OnHoldDelegate? aOnHoldDelegate { get; set; }

    private Plane mTouchPlane;
    private TouchAction mTouchAction;
    /// <summary>
    /// Counts all fingers that are down, including a third one that no gesture tracks.
    /// </summary>
    private int mTouchCount;
    private int mFirstTouchID;
    private Vector2 mFirstTouchPoint;
    private int mSecondTouchID;
    private Vector2 mSecondTouchPoint;
    private float mZoomTouchDistance;
    /// <summary>
    /// The position at the last drag step, not at the last move; the drag threshold is measured
    /// from here.
    /// </summary>
    private Vector2 mDragTouchPoint;
    private bool mIsDragged;
    private float mDragTimer;
    /// <summary>
    /// The path length of all fingers since the first one went down. Moving 6 pixels out and 6 back
    /// counts as 12, so returning to the start does not make a drag a click.
    /// </summary>
    private float mTravelPixels;
    private Routine? mHoldWait;
    private bool mIsHolding; // stays set after the release, for the click that follows it

    /// <summary>
    /// Evaluated at each use, so a rig that is linked or removed in the middle of a gesture takes
    /// effect at the next step.
    /// </summary>
    private QuaterViewCameraSet? aRig => vQuaterViewCameraSet.Alive();

    protected override void OnStart()
    {
        vTouchCamera ??= Camera.Main;
        if (Object.Get<TouchArea>() is null)
            Log.Error($"can't find BoxCollider - {Object}");
        var normal = Vector3.Normalize(vTouchPlaneNormal);
        // The offset makes dot(normal, point) + D zero on the plane: an upward normal through
        // (0,3,0) gives D = -3. The normal must not be zero, and changes to the two fields after
        // this have no effect.
        mTouchPlane = new(normal, -Vector3.Dot(normal, vTouchPlanePoint));
        UpdateCollider();
    }

    protected override void OnUpdate()
    {
        if (mTouchAction == TouchAction.OneTouch)
            mDragTimer += HostTime.Delta;
    }

    // A disabled panel misses the releases, so it ends its gesture now.
    protected override void OnDisable()
    {
        if (mTouchAction == TouchAction.OneTouch)
            _ResetOneTouch(mDragTouchPoint);
        // A pinch needs no closing call, as its drag was already ended when the second finger came
        // down.
        mTouchAction = TouchAction.None;
        // A count left above zero would make the next touch look like a second finger, and no
        // gesture would begin.
        mTouchCount = 0;
    }

    /// <summary>Stretches the touch area over its parent, which is the whole screen for a child of a canvas.</summary>
    public void UpdateCollider() => Object.Get<TouchArea>()?.Stretch();

    /// <summary>The point of the touch plane under a screen point; zero if there is none.</summary>
    public Vector3 GetTouchPosition(Vector2 pUIPoint) => _TryProject(pUIPoint, out var position) ? position : default;

    void IMultiTouchable.OnTouchDown(int finger, Vector2 position)
    {
        aOnPressDelegate?.Invoke(mTouchPlane, position, pIsDown: true);
        mTouchCount++;
        if (mTouchCount == 1)
        {
            // Reset only for the first finger, so the travel of a pinch still blocks a click when
            // the last finger is lifted.
            mTravelPixels = 0;
            _BeginOneTouch(finger, position);
        }
        else if (mTouchAction == TouchAction.OneTouch)
        {
            _BeginTwoTouch(finger, position);
        }
    }

    void IMultiTouchable.OnTouchUp(int finger, Vector2 position)
    {
        aOnPressDelegate?.Invoke(mTouchPlane, position, pIsDown: false);
        // A release can arrive after OnDisable has cleared the count. Going to -1 would keep the
        // next touch from counting as the first.
        mTouchCount = Math.Max(0, mTouchCount - 1);
        if (mTouchAction == TouchAction.OneTouch && finger == mFirstTouchID)
            _ResetOneTouch(position);
        else if (mTouchAction == TouchAction.TwoTouch && finger == mFirstTouchID)
            _BeginOneTouch(mSecondTouchID, mSecondTouchPoint);
        else if (mTouchAction == TouchAction.TwoTouch && finger == mSecondTouchID)
            _BeginOneTouch(mFirstTouchID, mFirstTouchPoint);
    }

    void IMultiTouchable.OnTouchMove(int finger, Vector2 position, Vector2 delta)
    {
        mTravelPixels += delta.Length();
        if (mTouchAction == TouchAction.OneTouch && finger == mFirstTouchID)
            _Drag(position, delta);
        else if (mTouchAction == TouchAction.TwoTouch)
            _Pinch(finger, position);
    }

    void IClickable.OnPointerClick(Pointer pointer)
    {
        // A drag also ends over the panel on which it began, but it is not a click.
        if (mTouchCount > 0 || mTravelPixels >= Input.DragThreshold)
            return;
        if (aOnClickDelegate is not null)
            aOnClickDelegate(mTouchPlane, pointer.Position, mIsHolding);
        else if (aRig is not null && _TryProject(pointer.Position, out var position))
            Logger.Log($"lClickPosition={position}");
        // The second click has already been reported as a normal click above. A third one does not
        // repeat the double click.
        if (pointer.Clicks == 2)
            aOnDoubleClickDelegate?.Invoke(mTouchPlane, pointer.Position);
    }

    bool IScrollable.OnScroll(Pointer pointer, Vector2 lines)
    {
        // With the default speed, lines.Y = 1 gives -4 * 1 * .5 = -2.
        _Zoom(pointer.Position, vWheelZoomSpeed * lines.Y * cWheelZoomSpeedScale);
        return vIsEnableZoom;
    }

    private bool _TryProject(Vector2 pPoint, out Vector3 oPosition)
    {
        oPosition = default;
        return vTouchCamera.Alive() is { } camera
            && CameraUtil.GetTouchPosition(camera, mTouchPlane, pPoint, out oPosition);
    }

    private void _BeginOneTouch(int pFinger, Vector2 pPoint)
    {
        mTouchAction = TouchAction.OneTouch;
        mFirstTouchID = pFinger;
        mFirstTouchPoint = pPoint;
        mDragTouchPoint = pPoint;
        mDragTimer = 0;
        mIsHolding = false;
        // The handler must be set when the touch begins; one that is set later gets no hold for
        // this touch.
        if (aOnHoldDelegate is not null && IsActiveAndEnabled)
            mHoldWait = RunLater(_BeginHold, vHoldDelay);
    }

    private void _BeginHold()
    {
        // A drag that starts during the delay cancels the hold. The handler is checked again
        // because it can be removed while the timer runs.
        if (mIsDragged || aOnHoldDelegate is null)
            return;
        mIsHolding = true;
        aOnHoldDelegate(mTouchPlane, mFirstTouchPoint, pIsHolding: true);
    }

    private void _ResetOneTouch(Vector2 pPoint)
    {
        bool wasDragged = mIsDragged;
        // Cleared before the handlers run, so that they see the gesture as finished and the next
        // touch starts without a drag.
        mIsDragged = false;
        mTouchAction = TouchAction.None;
        mHoldWait?.Stop();
        if (wasDragged && aOnDragEndDelegate is not null)
            aOnDragEndDelegate(mTouchPlane, pPoint);
        else if (wasDragged && vIsEnableDrag)
            aRig?.DragEnd(mTouchPlane, pPoint);
        // Reports the point where the touch began, the same as at the start of the hold, even if
        // the finger has moved since.
        if (mIsHolding)
            aOnHoldDelegate?.Invoke(mTouchPlane, mFirstTouchPoint, pIsHolding: false);
    }

    private void _BeginTwoTouch(int pFinger, Vector2 pPoint)
    {
        // Must come before the state is set to TwoTouch, because it sets the state to None. It
        // also stops the hold timer, which would otherwise fire during the pinch.
        _ResetOneTouch(pPoint);
        // The pinch starts from where a dragged finger is now. The mouse pinches against the screen centre.
        mFirstTouchPoint = pFinger == cMouse ? Screen.Size / 2 : mDragTouchPoint;
        mSecondTouchID = pFinger;
        mSecondTouchPoint = pPoint;
        mTouchAction = TouchAction.TwoTouch;
        mZoomTouchDistance = Vector2.Distance(mFirstTouchPoint, mSecondTouchPoint);
    }

    private void _Drag(Vector2 pPoint, Vector2 pDelta)
    {
        // Small moves add up, since the reference point stays until a step is made: at a threshold
        // of 2, two moves of 1 pixel the same way give one step.
        if (Vector2.Distance(pPoint, mDragTouchPoint) >= vPlayDragThreshold)
        {
            if (!mIsDragged)
                _DragStart(pPoint);
            _DragMove(pPoint, pDelta);
            // Set after _DragMove, which still reads the old value as the previous point.
            mDragTouchPoint = pPoint;
        }
        // Restarts on every move, even one below the threshold, so the delay shows how long the
        // finger lay still.
        mDragTimer = 0;
    }

    private void _DragStart(Vector2 pPoint)
    {
        mIsDragged = true;
        if (aOnDragStartDelegate is not null)
            aOnDragStartDelegate(mTouchPlane, pPoint);
        else if (vIsEnableDrag)
            aRig?.DragStart(mTouchPlane, pPoint);
    }

    private void _DragMove(Vector2 pPoint, Vector2 pDelta)
    {
        if (aOnDragMoveDelegate is not null)
            aOnDragMoveDelegate(mTouchPlane, pPoint, mDragTouchPoint, mDragTimer, Input.TouchCount);
        else if (vIsEnableDrag && aRig is { } rig)
            rig.DragMove(mTouchPlane, pPoint, mDragTouchPoint, mDragTimer, Input.TouchCount);
        else if (vIsEnableDrag)
            vTargetingCamera.Alive()?.DragRotate(new(pDelta.Y / Screen.Height, pDelta.X / Screen.Width));
    }

    private void _Pinch(int pFinger, Vector2 pPoint)
    {
        if (pFinger == mFirstTouchID)
            mFirstTouchPoint = pPoint;
        else if (pFinger == mSecondTouchID)
            mSecondTouchPoint = pPoint;
        else
            return;

        float distance = Vector2.Distance(mFirstTouchPoint, mSecondTouchPoint);
        // From 200 to 300 pixels apart at the default speed gives 100 * 2 * -.005 = -1.
        float delta = (distance - mZoomTouchDistance) * vTouchZoomSpeed * cTouchZoomSpeedScale;
        // Stored even at zoom speed 0, so that raising the speed during a pinch causes no jump.
        mZoomTouchDistance = distance;
        if (vTouchZoomSpeed != 0)
            _Zoom(pPoint, delta);
    }

    private void _Zoom(Vector2 pCenter, float pDelta)
    {
        if (!vIsEnableZoom)
            return;
        if (aOnZoomDelegate is not null)
            aOnZoomDelegate(mTouchPlane, pCenter, pDelta);
        else
            aRig?.Zoom(mTouchPlane, pCenter, pDelta);
    }
}
