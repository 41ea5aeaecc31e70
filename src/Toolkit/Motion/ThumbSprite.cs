/*
 * Sets the graphic's opacity each frame from whether the pointer is down, and moves the object to
 * the pointer's place on the canvas above it.
 */
namespace Climbrace.Toolkit;

/// <summary>A thumb that follows the mouse, to imitate a touch screen. It is hidden on phones.</summary>
public sealed class ThumbSprite : Component
{
    public Vector2 vPivotOffset;
    public float vHoverAlpha = .35f;
    public float vTouchAlpha = 1;

    private Graphic mTexture = null!;
    private Canvas mUIRoot = null!;

    protected override void OnStart()
    {
        mTexture = Object.Get<Graphic>()!;
        mUIRoot = Object.InParents<Canvas>()!;
        if (OperatingSystem.IsAndroid() || OperatingSystem.IsIOS())
            Object.Active = false;
    }

    protected override void OnUpdate()
    {
        mTexture.Alpha = Input.Pointer.IsDown ? vTouchAlpha : vHoverAlpha;
        if (!mTexture.Enabled)
            return;
        // Only the offset is divided by the scale: an offset of (10, 20) at a scale of 2 shifts
        // the point by (-5, 10).
        var pixel = Input.Pointer.Position + new Vector2(-vPivotOffset.X, vPivotOffset.Y) / mUIRoot.Scale;
        Transform.LocalPosition = new(LegacyWidgetUtil.ScreenToUIPoint(mUIRoot, pixel), Transform.LocalPosition.Z);
    }
}
