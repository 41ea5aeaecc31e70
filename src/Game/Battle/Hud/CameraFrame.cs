namespace Climbrace.Game.Battle;

/// <summary>Lets a camera fill the picture frame on its object, also while that grows or moves.</summary>
public sealed class CameraFrame(Camera pCamera, Camera pUiCamera) : Component
{
    // The frame's line is so wide; it hides the corners of the picture.
    private const float cEdge = 12;

    protected override void OnLateUpdate()
    {
        var area = Transform.Rect!.Area;
        var (low, high) = (_OnScreen(area.Left + cEdge, area.Bottom + cEdge), _OnScreen(area.Right - cEdge, area.Top - cEdge));
        pCamera.Enabled = high.X > low.X && high.Y > low.Y;
        pCamera.Viewport = RectF.Between(low.X, low.Y, high.X, high.Y);
    }

    private Vector3 _OnScreen(float pX, float pY) => pUiCamera.WorldToViewport(Transform.ToWorld(new(pX, pY, 0)));
}
