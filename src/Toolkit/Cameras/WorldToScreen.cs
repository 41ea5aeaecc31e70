namespace Climbrace.Toolkit;

public enum AnchorSide { BottomLeft, Left, TopLeft, Top, TopRight, Right, BottomRight, Bottom, Center }

/// <summary>Converts world positions to units of the canvas above it, measured from one of nine screen anchors.</summary>
public sealed class WorldToScreen : Component
{
    // Fractions of the screen size, indexed by AnchorSide.
    private static readonly Vector2[] cAnchors =
        [new(0, 0), new(0, .5f), new(0, 1), new(.5f, 1), new(1, 1), new(1, .5f), new(1, 0), new(.5f, 0), new(.5f, .5f)];

    /// <summary>Defaults to the main camera.</summary>
    public Camera? vWorldCamera;
    public AnchorSide vAnchorSide = AnchorSide.Center;

    private Canvas? mUIRoot;

    protected override void OnStart()
    {
        vWorldCamera ??= Camera.Main;
        mUIRoot = Object.InParents<Canvas>();
        if (mUIRoot is null)
            Log.Error($"can't find a canvas - {this}");
    }

    /// <summary>Available from the first frame on. The result keeps the world position's z.</summary>
    public Vector3 GetUIPosition(Vector3 pWorldPosition)
    {
        var pixel = vWorldCamera!.WorldToScreen(pWorldPosition).AsVector2();
        return new((pixel - cAnchors[(int)vAnchorSide] * Screen.Size) / (mUIRoot?.Scale ?? 1), pWorldPosition.Z);
    }
}
