namespace Climbrace.Game.Presentation;

/// <summary>Lets the player choose his language. All texts of the screen follow at once.</summary>
public sealed class LanguageDropdown : Component
{
    private const string cLanguageNameKey = "OptionPanel_LanguageName";

    public Dropdown vDropdown = null!;

    /// <summary>For texts that the screen writes itself.</summary>
    public Action? aOnChangeDelegate { get; set; }

    protected override void OnCreate()
    {
        this.CheckLinks([vDropdown]);
        vDropdown.SetOptions(
            from language in Enum.GetValues<LocalizingLanguage>() select LocalizingTable.get.GetLocalizingText(cLanguageNameKey, language));
        vDropdown.Value = (int)LocalizingTable.get.aLanguage;
        _RefreshTexts(); // so that the first picture has them
    }

    public void OnChoose(int pLanguage)
    {
        if (pLanguage == (int)LocalizingTable.get.aLanguage)
            return;
        LocalizingTable.get.SetLanguage((LocalizingLanguage)pLanguage);
        _RefreshTexts();
        aOnChangeDelegate?.Invoke();
    }

    private void _RefreshTexts()
    {
        foreach (var text in Object.InParents<Canvas>()!.Object.AllInChildren<LocalizingText>(includeInactive: true))
            text.UpdateText();
    }
}
