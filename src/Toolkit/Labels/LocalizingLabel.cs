namespace Climbrace.Toolkit;

/// <summary>
/// Shows the text of a key from its first frame on. An empty key is an error and leaves the text as it is.
/// </summary>
public sealed class LocalizingLabel : Component
{
    /// <summary>Defaults to the text on the same object.</summary>
    public Text? vLabel;

    public string vLocalizingKey = "";

    /// <summary>Turns left alignment into right alignment in right-to-left languages.</summary>
    public bool vIsLanguageAlignment;

    protected override void OnCreate()
    {
        vLabel ??= Object.Get<Text>();
        if (vLabel is null)
            _LogError($"there is no text for the key {vLocalizingKey}");
        else if (vLabel.Object != Object)
            _LogError("the text is on another object");
    }

    protected override void OnStart() => UpdateLabel();

    public void UpdateLabel()
    {
        var table = LocalizingTable.get;
        if (vLocalizingKey == "")
            _LogError("vLocalizingKey is empty");
        else
            vLabel?.Write(table.GetLocalizingText(vLocalizingKey));
        if (table.aIsRightAlignment && vIsLanguageAlignment)
            vLabel?.Alignment = LocalizingText.MirrorLeft(vLabel.Alignment);
    }

    private void _LogError(string pMessage) => Logger.LogError($"{pMessage} - {ObjectUtil.GetObjectPathName(Transform)}");
}
