namespace Climbrace.Toolkit;

/// <summary>
/// An on-screen joystick, whose origin must be the screen centre. It reads no input itself: its owner passes it
/// touches, in screen pixels, and asks it to check the arrow keys.
/// </summary>
public sealed class VirtualStick : Component
{
    public enum ScaleFit { ShortSide, LongSide }

    public delegate void OnPressButtonDelegate(VirtualStickButton pButton);

    public ScaleFit vScaleFit = ScaleFit.ShortSide;

    /// <summary>The pad's height as a fraction of the chosen screen side.</summary>
    public float vScaleRatio = .2f;
    public bool vIsHideOnIdle;

    /// <summary>If false, the touch pulls the pad along.</summary>
    public bool vIsStaticPosition = true;
    public Transform vPadAnchor = null!;
    public Transform vPadRoot = null!;
    public Graphic vPadWidget = null!;
    public Transform vLeverRoot = null!;
    public Graphic vLeverWidget = null!;

    /// <summary>The lever's travel before scaling.</summary>
    public float vLeverTiltRadius = 42;

    /// <summary>How near a static pad a touch must begin, in canvas units.</summary>
    public float vPadTouchRadius = 100;
    public float vHideDelay = .2f;
    public VirtualStickButton?[] vButtons = [];

    public OnPressButtonDelegate? aOnPressButtonDelegate { get; set; }
    public bool aIsHoldLever { get; private set; }

    /// <summary>A unit vector, or zero.</summary>
    public Vector2 aLeverVector { get; private set; }

    /// <summary>1 at the end of the lever's travel, and more beyond it.</summary>
    public float aLeverTilt { get; private set; }

    private Canvas mUIRoot = null!;
    private float mLayoutSize;
    private float mPadRadius;
    private bool mIsLockLever;
    private Vector2? mLastTouchPoint;

    private Vector2 aPadPosition => vPadRoot.LocalPosition.AsVector2();

    protected override void OnCreate()
    {
        this.CheckLinks([vPadAnchor, vPadRoot, vPadWidget, vLeverRoot, vLeverWidget]);
        foreach (var button in vButtons)
            button?.vVirtualStick = this;
        if (vPadAnchor is null || vPadRoot is null || vPadWidget is null || vLeverRoot is null || vLeverWidget is null)
            return;

        mUIRoot = Object.InParents<Canvas>()!;
        vPadRoot.SetParent(Transform, keepWorld: false);
        vLeverRoot.SetParent(Transform, keepWorld: false);
        mLayoutSize = vPadWidget.Size.Y;
        UpdateLayout();
        if (vIsHideOnIdle)
            _SetOpacity(0);
    }

    protected override void OnEnable() => _SetButtonsActive(true);
    protected override void OnDisable() => _SetButtonsActive(false);

    /// <summary>Scales the pad, lever and buttons for the current screen, and returns the pad to its anchor.</summary>
    public void UpdateLayout()
    {
        int height = (int)MathF.Round(Screen.Height / mUIRoot.Scale);
        int width = height * Screen.Width / Screen.Height;
        int side = vScaleFit == ScaleFit.ShortSide ? Math.Min(width, height) : Math.Max(width, height);
        float factor = side * vScaleRatio / mLayoutSize;
        var scale = new Vector3(factor, factor, 1);

        mPadRadius = factor * vLeverTiltRadius;
        vPadRoot.Place(vPadAnchor.LocalPosition, vPadRoot.LocalRotation, scale);
        vLeverRoot.Place(vPadAnchor.LocalPosition, vLeverRoot.LocalRotation, scale);
        foreach (var button in vButtons)
            button?.Transform.LocalScale = scale;
    }

    /// <summary>Returns false if the touch is too far from a static pad.</summary>
    public bool HoldLever(Vector2 pPoint)
    {
        var point = _ToCanvas(pPoint);
        var offset = vIsStaticPosition ? point - aPadPosition : default;
        if (offset.Length() > vPadTouchRadius)
            return false;

        if (vIsHideOnIdle)
        {
            Stop(_Hide);
            _SetOpacity(1);
        }
        _PlaceLever(offset, point);
        aIsHoldLever = true;
        return true;
    }

    public void UpdateTouchPoint(Vector2 pPoint)
    {
        if (!aIsHoldLever)
            return;
        var point = _ToCanvas(pPoint);
        _PlaceLever(point - aPadPosition, point);
        mLastTouchPoint = pPoint;
    }

    public void ReleaseLever()
    {
        if (!aIsHoldLever)
            return;
        aIsHoldLever = false;
        _Report(default, 0);
        if (vIsHideOnIdle)
            Run(_Hide);
        else
            vLeverRoot.LocalPosition = vPadRoot.LocalPosition;
    }

    /// <summary>A locked lever still moves, but reports zero.</summary>
    public void LockLever(bool pIsLock)
    {
        mIsLockLever = pIsLock;
        if (pIsLock)
            _Report(default, 0);
        else if (mLastTouchPoint is { } point)
            UpdateTouchPoint(point);
    }

    /// <summary>Steers by the arrow keys. Without one, it centres even a held lever and returns false.</summary>
    public bool CheckKeyLever()
    {
        var keys = new Vector2(Axis(Key.Left, Key.Right), Axis(Key.Down, Key.Up));
        bool isSteering = keys != default;
        var direction = isSteering ? Vector2.Normalize(keys) : default;
        _Report(direction, isSteering ? 1 : 0);
        vLeverRoot.LocalPosition = new(aPadPosition + direction * mPadRadius, 0);
        if (isSteering)
            mLastTouchPoint = null;
        return isSteering;

        static int Axis(Key negative, Key positive) =>
            (Input.IsHeld(positive) ? 1 : 0) - (Input.IsHeld(negative) ? 1 : 0);
    }

    private Vector2 _ToCanvas(Vector2 pPoint) => LegacyWidgetUtil.ScreenToUIPoint(mUIRoot, pPoint);

    private void _PlaceLever(Vector2 pOffset, Vector2 pPoint)
    {
        float distance = pOffset.Length();
        var direction = distance > 0 ? pOffset / distance : default;
        if (!vIsStaticPosition && distance > mPadRadius)
            vPadRoot.LocalPosition = new(pPoint - direction * mPadRadius, 0);
        vLeverRoot.LocalPosition = new(vIsStaticPosition ? aPadPosition + direction * mPadRadius : pPoint, 0);
        _Report(direction, distance / mPadRadius);
    }

    private void _Report(Vector2 pDirection, float pTilt)
    {
        aLeverVector = mIsLockLever ? default : pDirection;
        aLeverTilt = mIsLockLever ? 0 : pTilt;
    }

    private IEnumerator _Hide()
    {
        for (float timer = HostTime.Delta; timer < vHideDelay; timer += HostTime.Delta)
        {
            _SetOpacity(1 - timer / vHideDelay);
            yield return null;
        }
        _SetOpacity(0);
    }

    // The pad and the lever are not children of the anchor, so deactivating it alone would not hide them.
    private void _SetOpacity(float pAlpha)
    {
        vPadWidget.Alpha = pAlpha;
        vLeverWidget.Alpha = pAlpha;
        vPadAnchor.Object.Active = pAlpha > 0;
    }

    private void _SetButtonsActive(bool pIsActive)
    {
        foreach (var button in vButtons)
            button.Alive()?.Object.Active = pIsActive;
    }
}
