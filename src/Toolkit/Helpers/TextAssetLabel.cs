namespace Climbrace.Toolkit;

/// <summary>Shows the whole of a text resource.</summary>
public sealed class TextAssetLabel : Component
{
    /// <summary>Defaults to the object's own text.</summary>
    public Text? vLabel;

    /// <summary>The loaded resource: <c>Resources.Load&lt;string&gt;(path)</c>.</summary>
    public string? vTextAsset;

    protected override void OnCreate()
    {
        vLabel ??= Object.Get<Text>();
        this.CheckLinks([vLabel, vTextAsset]);
        if (vTextAsset is not null)
            vLabel?.Write(vTextAsset);
    }
}
