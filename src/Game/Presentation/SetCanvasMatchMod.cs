namespace Climbrace.Game.Presentation;

/// <summary>Adapts a canvas to the aspect ratio: short screens keep the full height, others the full width.</summary>
public sealed class SetCanvasMatchMod : Component
{
    /// <summary>Screens up to this ratio of height to width count as short, like a tablet's.</summary>
    public const float cShortRatio = 1.7f;

    /// <summary>Screens from this ratio of height to width count as very tall.</summary>
    public const float cLongRatio = 2;

    private const int cMaxRatioHeight = 16;

    /// <summary>The popup layer, which is inset on very tall screens to avoid rounded corners and notches.</summary>
    public UiRect? canvasTransRoot;

    /// <summary>
    /// The bottom (X) and top (Y) inset on very tall screens. A negative value extends past the edge.
    /// </summary>
    public Vector2 offsetTopBottom = new(30, -30);

    /// <summary>Rectangles that are resized to the canvas's reference size.</summary>
    public UiRect[] fitTargets = [];

    /// <summary>Width and height in small whole numbers, such as 9 and 16.</summary>
    public Vector2 ratio { get; private set; }

    private Canvas mScaler = null!;

    protected override void OnCreate()
    {
        mScaler = Object.Get<Canvas>()!;
        ratio = GetAspectRatio(Screen.Width, Screen.Height);
    }

    protected override void OnStart()
    {
        FitCanvaseScale();
        SetTransPos(ratio);
    }

    /// <summary>The screen's height divided by its width.</summary>
    public float GetRatio() => Math.Abs(ratio.Y / ratio.X);

    /// <summary>Reduces a size to a ratio such as (9, 16). One with a height above 16 is about halved.</summary>
    public static Vector2 GetAspectRatio(float pWidth, float pHeight)
    {
        int height = 1;
        float width = pWidth / pHeight;
        while (MathF.Round(width, 2) != MathF.Round(width))
            width = pWidth / pHeight * ++height;
        width = MathF.Round(width, 2);
        if (height <= cMaxRatioHeight)
            return new(width, height);
        Logger.Log("Floor");
        return new(width * .5f, height * .5f - .5f);
    }

    public void FitCanvaseScale()
    {
        foreach (var target in fitTargets)
            target.Size = mScaler.ReferenceSize;
    }

    public void SetTransPos(Vector2 pRatio)
    {
        switch (Math.Abs(pRatio.Y / pRatio.X))
        {
            case <= cShortRatio: mScaler.Match = 1; break;
            case >= cLongRatio:
                canvasTransRoot?.SetCorners(new(0, offsetTopBottom.X), new(0, -offsetTopBottom.Y));
                break;
            default: mScaler.Match = 0; break;
        }
    }
}
