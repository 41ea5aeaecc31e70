/*
 * Fills a dropdown with every language's own name and, on a new choice, switches the shared
 * localizing table before rewriting the canvas's labels.
 */
namespace Climbrace.Game.Presentation;

/// <summary>Selects the language. All labels of its canvas follow immediately.</summary>
public sealed class LanguageDropdown : Component
{
    private const string cLanguageNameKey = "OptionPanel_LanguageName";

    public Dropdown vDropdown = null!;

    protected override void OnCreate()
    {
        this.CheckLinks([vDropdown]);
        // Row indexes are cast to and from the enum, so its values must run 0, 1, 2 without gaps.
        vDropdown.SetOptions(
            from language in Enum.GetValues<LocalizingLanguage>()
            select LocalizingTable.get.GetLocalizingText(cLanguageNameKey, language));
        vDropdown.Value = (int)LocalizingTable.get.aLanguage;
    }

    public void OnChoose(int pLanguage)
    {
        if (pLanguage == (int)LocalizingTable.get.aLanguage)
            return;
        LocalizingTable.get.SetLanguage((LocalizingLanguage)pLanguage);
        _RefreshTexts();
    }

    private void _RefreshTexts()
    {
        // Includes inactive labels, which would otherwise keep the old text; needs a canvas above.
        foreach (var label in Object.InParents<Canvas>()!.Object.AllInChildren<LocalizingText>(includeInactive: true))
            if (label.aOwnsText)
                label.UpdateText();
    }
}
