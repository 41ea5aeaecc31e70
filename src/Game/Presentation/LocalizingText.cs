namespace Climbrace.Game.Presentation;

/// <summary>A format argument that is itself a text of the sheets, and so follows the language.</summary>
public readonly record struct TextKey(string aKey)
{
    public override string ToString() => LocalizingTable.get.GetLocalizingText(aKey);
}

/// <summary>
/// Shows the text of a key in the player's language, from its creation on. A text that code writes instead is kept
/// until the key is changed or <see cref="UpdateText"/> is called.
/// </summary>
public sealed class LocalizingText : Component
{
    public Text? vText;
    public string vLocalizingKey = "";

    /// <summary>Turns left alignment into right alignment in right-to-left languages.</summary>
    public bool vIsLanguageAlignment;

    public bool vIsUpdateOnEnable;

    /// <summary>Setting a different key shows its text immediately, without format arguments.</summary>
    public string aKey
    {
        get => vLocalizingKey;
        set
        {
            if (value != vLocalizingKey)
                Show(value);
        }
    }

    /// <summary>False once other code has overwritten the text.</summary>
    public bool aOwnsText => Enabled && _Text()?.Value.SequenceEqual(mShownText) == true;

    private Func<string>? mCompose;
    private string mShownText = "";

    protected override void OnCreate()
    {
        vText ??= Object.Get<Text>();
        if (vText is null)
            Logger.LogError($"there is no text for the key {vLocalizingKey} - {ObjectUtil.GetObjectPathName(Transform)}");
        else if (vText.Object != Object)
            Logger.LogError($"the text is on another object - {ObjectUtil.GetObjectPathName(Transform)}");
        else if (aOwnsText && LocalizingTable.get.HasText(vLocalizingKey))
            UpdateText();
    }

    protected override void OnEnable()
    {
        if (vIsUpdateOnEnable)
            UpdateText();
    }

    // Since creation, the key may have been assigned or its sheet loaded.
    protected override void OnStart()
    {
        if (aOwnsText)
            UpdateText();
    }

    /// <param name="pCompose">Produces the text in the current language, instead of a plain look-up of the key.</param>
    public void Show(string pKey, Func<string>? pCompose = null)
    {
        vLocalizingKey = pKey;
        mCompose = pCompose;
        UpdateText();
    }

    /// <summary>Rewrites the text in the current language.</summary>
    public void UpdateText()
    {
        if (_Text() is not { } text)
            return;
        var table = LocalizingTable.get;
        mShownText = mCompose?.Invoke() ?? table.GetLocalizingText(vLocalizingKey);
        text.Write(mShownText);
        if (table.aIsRightAlignment && vIsLanguageAlignment)
            text.Alignment = MirrorLeft(text.Alignment);
    }

    /// <summary>The alignment for a right-to-left language: left becomes right, and the others stay.</summary>
    public static Alignment MirrorLeft(Alignment pAlignment) => pAlignment switch
    {
        Alignment.UpperLeft => Alignment.UpperRight,
        Alignment.MiddleLeft => Alignment.MiddleRight,
        Alignment.LowerLeft => Alignment.LowerRight,
        _ => pAlignment,
    };

    private Text? _Text() => vText ?? Object.Get<Text>();
}
