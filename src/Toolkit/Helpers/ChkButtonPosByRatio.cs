namespace Climbrace.Toolkit;

/// <summary>Moves its object at creation if the screen is at least one and a half times as high as it is wide.</summary>
public sealed class ChkButtonPosByRatio : Component
{
    private const float cTallRatio = 1.5f;
    private const int cMaxRatioHeight = 16;

    /// <summary>In world units.</summary>
    public Vector3 moveValue;

    protected override void OnCreate()
    {
        var ratio = GetAspectRatio(Screen.Width, Screen.Height);
        SetTransPos(ratio.X, ratio.Y);
    }

    /// <summary>Reduces a size to a ratio such as (9, 16). One with a height above 16 is about halved.</summary>
    public static Vector2 GetAspectRatio(int pWidth, int pHeight)
    {
        int height = 1;
        while (height < pHeight && MathF.Round(WidthAt(height), 2) != MathF.Round(WidthAt(height)))
            height++;

        var ratio = new Vector2(MathF.Round(WidthAt(height), 2), height);
        if (height <= cMaxRatioHeight)
            return ratio;
        Logger.Log("Floor");
        return (ratio - Vector2.UnitY) / 2;

        float WidthAt(int units) => (float)pWidth / pHeight * units;
    }

    public void SetTransPos(float pRatioX, float pRatioY)
    {
        if (Math.Abs(pRatioY / pRatioX) >= cTallRatio)
            MoveTrans();
    }

    public void MoveTrans() => Transform.Position += moveValue;
}
