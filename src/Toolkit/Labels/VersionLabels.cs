namespace Climbrace.Toolkit;

/// <summary>Shows the version text in <see cref="vLabel"/>, which defaults to the text on the same object.</summary>
public sealed class VersionLabel : Component
{
    public Text? vLabel;
    public string vVersionTextAsset = null!;

    protected override void OnCreate()
    {
        this.CheckLinks([vVersionTextAsset]);
        (vLabel ??= this.FindOwnText())?.Write(vVersionTextAsset);
    }
}

/// <summary>Shows the version text in <see cref="vText"/>, which defaults to the text on the same object.</summary>
public sealed class VersionText : Component
{
    public Text? vText;
    public string vVersionTextAsset = null!;

    protected override void OnCreate()
    {
        this.CheckLinks([vVersionTextAsset]);
        (vText ??= this.FindOwnText(nameof(vText)))?.Write(vVersionTextAsset);
    }
}
