namespace Climbrace.Game.Battle;

/// <summary>Fits a camera's viewport into the UI frame on this object, also while the frame is animated.</summary>
public sealed class CameraFrame(Camera pCamera, Camera pUiCamera) : Component
{
    // Width of the frame's border, which hides the viewport's square corners.
    private const float cEdge = 10;

    protected override void OnLateUpdate()
    {
        var area = Transform.Rect!.Area;
        var low = _ToViewport(area.Left + cEdge, area.Bottom + cEdge);
        var high = _ToViewport(area.Right - cEdge, area.Top - cEdge);
        pCamera.Enabled = high.X > low.X && high.Y > low.Y;
        pCamera.Viewport = RectF.Between(low.X, low.Y, high.X, high.Y);
    }

    private Vector3 _ToViewport(float pX, float pY) => pUiCamera.WorldToViewport(Transform.ToWorld(new(pX, pY, 0)));
}
