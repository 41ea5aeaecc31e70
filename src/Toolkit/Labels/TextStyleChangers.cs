namespace Climbrace.Toolkit;

/// <summary>Gives the shadows of all texts under its object one colour whenever it is enabled.</summary>
public class TextShadowChanger : Component
{
    public Color shadowColor = Color.Parse("#261c15");

    protected List<Text> texts { get; private set; } = [];

    protected override void OnEnable()
    {
        texts = Object.AllInChildren<Text>();
        Apply();
    }

    public virtual void SetShadow()
    {
        foreach (var text in texts)
            text.Object.Get<TextShadow>()?.Color = shadowColor;
    }

    protected virtual void Apply() => SetShadow();
}

/// <summary>
/// Restyles the outlines of all texts under its object whenever it is enabled, and their shadows on request.
/// </summary>
public sealed class TextColorChanger : TextShadowChanger
{
    private const string cTitleName = "TitleTex";

    public Color outlineColor = Color.Parse("#261c15");
    public Color titleoutlineColor = Color.Parse("#523427");
    public Vector2 outLineDist = new(2, -2);
    public Vector2 shadowDist = new(2, -4);

    public void SetColor()
    {
        foreach (var text in texts)
        {
            if (text.Object.Get<TextOutline>() is not { } outline)
                continue;
            outline.Color = text.Object.Name == cTitleName ? titleoutlineColor : outlineColor;
            outline.Distance = outLineDist;
        }
    }

    public override void SetShadow()
    {
        base.SetShadow();
        foreach (var text in texts)
            text.Object.Get<TextShadow>()?.Distance = shadowDist;
    }

    protected override void Apply() => SetColor();
}
