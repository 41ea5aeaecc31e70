namespace Climbrace.Game.Presentation;

/// <summary>Shows the text of a key in the player's language. Who writes the text itself switches this off, or it would write over it.</summary>
public sealed class LocalizingText : Component
{
    public Text? vText;
    public string vLocalizingKey = "";

    /// <summary>Lines that begin at the left do so at the right in languages that are read that way.</summary>
    public bool vIsLanguageAlignment;

    public bool vIsUpdateOnEnable;

    /// <summary>Another one is shown at once.</summary>
    public string aKey
    {
        get => vLocalizingKey;
        set
        {
            if (value == vLocalizingKey)
                return;
            vLocalizingKey = value;
            UpdateText();
        }
    }

    protected override void OnCreate()
    {
        vText ??= Object.Get<Text>();
        if (vText is null)
            Logger.LogError($"there is no text for the key {vLocalizingKey} - {ObjectUtil.GetObjectPathName(Transform)}");
        else if (vText.Object != Object)
            Logger.LogError($"the text lies on another object - {ObjectUtil.GetObjectPathName(Transform)}");
    }

    protected override void OnEnable()
    {
        if (vIsUpdateOnEnable)
            UpdateText();
    }

    protected override void OnStart() => UpdateText();

    /// <summary>After a change of the language, and of the key.</summary>
    public void UpdateText()
    {
        if ((vText ?? Object.Get<Text>()) is not { } text)
            return;
        var table = LocalizingTable.get;
        text.Write(table.GetLocalizingText(vLocalizingKey));
        if (table.aIsRightAlignment && vIsLanguageAlignment)
            text.Alignment = text.Alignment switch
            {
                Alignment.UpperLeft => Alignment.UpperRight,
                Alignment.MiddleLeft => Alignment.MiddleRight,
                Alignment.LowerLeft => Alignment.LowerRight,
                var other => other,
            };
    }
}
