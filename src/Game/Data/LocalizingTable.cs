namespace Climbrace.Game.Data;

/// <summary>All player-facing text, looked up by key in the selected language.</summary>
public sealed class LocalizingTable
{
    public const string cCSVTablePath = "LocalizingTableCSV";
    public const string cCSVQuestTablePath = "LocalizingQuestCSV";
    public const string cCSVAccessoryTablePath = "LocalizingAccessoryCSV";
    public const string cCSVShopTablePath = "LocalizingShopCSV";

    private const string cLocalizingLanguagePrefKey = "LocalizingLanguage";
    private const string cKeyColName = "Key";

    // Sheet columns, indexed by LocalizingLanguage.
    private static readonly string[] cLanguageColNames =
    [
        "중국어간체", "중국어번체", "ENG", "FR", "DE (German)", "HINDI", "IND", "IT", "JP", "KOR",
        "PT (BR)", "RU", "ES (Latin America)", "THAI", "TURKEY", "VIETNAM",
    ];

    // Language tags for font selection: Japanese and Chinese draw the same character with different glyphs.
    private static readonly string[] cFontLanguages =
        ["zh-Hans", "zh-Hant", "en", "fr", "de", "hi", "id", "it", "ja", "ko", "pt", "ru", "es", "th", "tr", "vi"];

    private static readonly Global<LocalizingTable> sInstance = new(() => new());

    public static LocalizingTable get => sInstance.Value;

    public static int cLocalizingLanguageCount => cLanguageColNames.Length;

    public LocalizingLanguage aLanguage { get; set; }
    public LanguageAlignment aLanguageAlignment { get; set; }
    public bool aIsRightAlignment { get; set; }

    private readonly Dictionary<string, string[]> mLocalizingDictionary = [];

    private LocalizingTable()
    {
        LoadTable(cCSVTablePath);
        SetLanguage(ParseLocalizingLanguage(GetLocalizingLanguage()));
    }

    public static void CreateSingleton() => sInstance.Value = new();

    /// <summary>Adds the texts of another sheet. For a duplicate key, the first text wins.</summary>
    public void LoadTable(string pCSVTablePath)
    {
        foreach (var row in CSVObject.LoadSheet(pCSVTablePath))
        {
            string key = row.GetStringValue(cKeyColName);
            if (mLocalizingDictionary.ContainsKey(key))
                Logger.LogError($"duplicate localizing text key:{key}");
            else
                mLocalizingDictionary.Add(key,
                    Array.ConvertAll(cLanguageColNames, column => row.GetStringValue(column).Replace(@"\n", "\n")));
        }
    }

    public bool HasText(string pKey) => mLocalizingDictionary.ContainsKey(pKey);

    public string GetLocalizingText(string? pKey) => GetLocalizingText(pKey, aLanguage);

    /// <summary>Returns the key itself if it has no text, so that the screen shows what is missing.</summary>
    public string GetLocalizingText(string? pKey, LocalizingLanguage pLocalizingLanguage)
    {
        if (string.IsNullOrEmpty(pKey))
            return "";
        if (mLocalizingDictionary.TryGetValue(pKey, out string[]? texts))
            return texts[(int)pLocalizingLanguage];
        Logger.LogError($"can't find localizing text key:{pKey}");
        return pKey;
    }

    /// <summary>Fills in the placeholders of a key's text. A text with a malformed one is returned unformatted.</summary>
    public string FormatLocalizingText(string pKey, params ReadOnlySpan<object?> pArguments)
    {
        string text = GetLocalizingText(pKey);
        try
        {
            return string.Format(text, pArguments);
        }
        catch (FormatException)
        {
            Logger.LogError($"malformed placeholder in localizing text key:{pKey}");
            return text;
        }
    }

    /// <summary>Selects the language and saves it for the next start.</summary>
    public void SetLanguage(LocalizingLanguage pLanguage)
    {
        aLanguage = pLanguage;
        aLanguageAlignment = LanguageAlignment.Left;
        aIsRightAlignment = false;
        Fonts.Language = cFontLanguages[(int)pLanguage];
        SetLocalizingLanguage(pLanguage);
    }

    public LocalizingLanguage ParseLocalizingLanguage(string pToken) =>
        SpecValues.ParseName(pToken, "Type", GetDefaultLanguage());

    /// <summary>Converts the colour markers of a right-to-left text into rich-text tags.</summary>
    public static string _GetRightAlignedText(string pLeftAlignedText) => pLeftAlignedText
        .Replace("YELLOWLABELON", "[FFC000FF]").Replace("YELLOWLABELOFF", "[-]")
        .Replace("YELLOWTEXTON", "<color=#FFC000FF>").Replace("YELLOWTEXTOFF", "</color>");

    /// <summary>The name of the saved language, or of the device's language if none is saved.</summary>
    public static string GetLocalizingLanguage() =>
        Preferences.GetText(cLocalizingLanguagePrefKey, $"{GetDefaultLanguage()}");

    public static void SetLocalizingLanguage(LocalizingLanguage pLocalizingLanguage) =>
        Preferences.SetText(cLocalizingLanguagePrefKey, $"{pLocalizingLanguage}");

    /// <summary>The device's language if supported, otherwise English. Hindi is never selected automatically.</summary>
    public static LocalizingLanguage GetDefaultLanguage() => FindLanguage(Device.Language) ?? LocalizingLanguage.English;

    /// <summary>The language of a locale such as "pt-BR", or null if the game does not have it.</summary>
    public static LocalizingLanguage? FindLanguage(string pLocale) => pLocale.Split('-') switch
    {
        ["zh", "TW" or "HK" or "MO" or "Hant", ..] => LocalizingLanguage.ChineseTraditional,
        ["zh", ..] => LocalizingLanguage.ChineseSimplified,
        ["en", ..] => LocalizingLanguage.English,
        ["fr", ..] => LocalizingLanguage.French,
        ["de", ..] => LocalizingLanguage.German,
        ["id", ..] => LocalizingLanguage.Indonesian,
        ["it", ..] => LocalizingLanguage.Italian,
        ["ja", ..] => LocalizingLanguage.Japanese,
        ["ko", ..] => LocalizingLanguage.Korean,
        ["pt", ..] => LocalizingLanguage.Portuguese,
        ["ru", ..] => LocalizingLanguage.Russian,
        ["es", ..] => LocalizingLanguage.Spanish,
        ["th", ..] => LocalizingLanguage.Thai,
        ["tr", ..] => LocalizingLanguage.Turkish,
        ["vi", ..] => LocalizingLanguage.Vietnamese,
        _ => null,
    };
}
