namespace Climbrace.Game.Presentation;

/// <summary>Fits a canvas to the shape of the screen: short ones keep the whole height, the others the whole width.</summary>
public sealed class SetCanvasMatchMod : Component
{
    /// <summary>Height to width: up to the first a screen is short like a tablet's, from the second on very long.</summary>
    public const float cShortRatio = 1.7f, cLongRatio = 2;

    private const int cMostSteps = 16;

    /// <summary>Where popups lie. Very long screens have round corners and a camera at its ends.</summary>
    public UiRect? canvasTransRoot;

    /// <summary>Kept free there on very long screens, at the lower end and at the upper one. Less than nothing goes beyond it.</summary>
    public Vector2 offsetTopBottom = new(30, -30);

    /// <summary>They get the size that the canvas is made for.</summary>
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

    /// <summary>The screen's height in parts of its width.</summary>
    public float GetRatio() => Math.Abs(ratio.Y / ratio.X);

    public Vector2 GetAspectRatio(float pWidth, float pHeight)
    {
        int height = 1;
        float width = pWidth / pHeight;
        while (MathF.Round(width, 2) != MathF.Round(width))
            width = pWidth / pHeight * ++height;
        width = MathF.Round(width, 2);
        if (height <= cMostSteps)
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
            case >= cLongRatio: canvasTransRoot?.SetCorners(new(0, offsetTopBottom.X), new(0, -offsetTopBottom.Y)); break;
            default: mScaler.Match = 0; break;
        }
    }
}
