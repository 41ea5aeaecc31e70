namespace Climbrace.Toolkit;

/// <summary>Moves its object at creation if the screen is at least one and a half times as high as it is wide.</summary>
public sealed class ChkButtonPosByRatio : Component
{
    private const float cTallRatio = 1.5f;

    /// <summary>The movement on a tall screen, in world units.</summary>
    public Vector3 moveValue;

    protected override void OnCreate()
    {
        var ratio = GetAspectRatio(Screen.Width, Screen.Height);
        SetTransPos(ratio.X, ratio.Y);
    }

    public static Vector2 GetAspectRatio(int pWidth, int pHeight) => SetCanvasMatchMod.GetAspectRatio(pWidth, pHeight);

    public void SetTransPos(float pRatioX, float pRatioY)
    {
        if (Math.Abs(pRatioY / pRatioX) >= cTallRatio)
            MoveTrans();
    }

    public void MoveTrans() => Transform.Position += moveValue;
}
