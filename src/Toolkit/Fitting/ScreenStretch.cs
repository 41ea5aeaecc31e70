namespace Climbrace.Toolkit;

/// <summary>Scales its object by how far the screen's aspect ratio is from a standard one.</summary>
public sealed class ScreenStretch : Component
{
    public enum Side { None, Horizontal, Vertical }

    public Vector3 vStandardScale = Vector3.One;

    /// <summary>The standard ratio of width to height.</summary>
    public Vector2 vStandardScreenRatio = new(10, 16);

    /// <summary>Horizontal grows on wider screens, Vertical on taller ones.</summary>
    public Side vSide;

    protected override void OnStart() => UpdateScale();

    public void UpdateScale()
    {
        float widening = Screen.Size.X / Screen.Size.Y / (vStandardScreenRatio.X / vStandardScreenRatio.Y);
        float factor = vSide switch
        {
            Side.Horizontal => widening,
            Side.Vertical => 1 / widening,
            _ => 1,
        };
        Transform.LocalScale = vStandardScale * new Vector3(factor, factor, 1);
    }
}
