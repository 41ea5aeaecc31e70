/*
 * Fills one row from a language number and reports that number through a delegate when the row is
 * tapped. The row changes no setting itself.
 */
namespace Climbrace.Game.Lobby;

/// <summary>A row of the language list. It shows the language's name in that language.</summary>
public sealed class OptionLanguageItem : Component
{
    public delegate void OnChangeLanguageDelegate(int pLanguageNo);

    public const string cLanguageNameKey = "OptionPanel_LanguageName";

    public Text vLabel = null!;
    public Image vHighlight = null!;

    /// <summary>
    /// Stays -1 until Initialize has run.
    /// </summary>
    public int aLaungageNo { get; private set; } = -1;

    private OnChangeLanguageDelegate? mOnLanguageChange;

    protected override void OnCreate() => this.CheckLinks([vLabel, vHighlight]);

    public void Initialize(OnChangeLanguageDelegate pOnChange, int pLanguageNo)
    {
        mOnLanguageChange = pOnChange;
        aLaungageNo = pLanguageNo;
        var language = (LocalizingLanguage)pLanguageNo;
        Object.Name = $"{language}";
        // The lookup names the row's language explicitly, since the current language would give
        // the same name in all rows.
        vLabel.Write(LocalizingTable.get.GetLocalizingText(cLanguageNameKey, language));
        vHighlight.Object.Active = language == LocalizingTable.get.aLanguage;
    }

    public void OnClick() => mOnLanguageChange?.Invoke(aLaungageNo);
}
