namespace Climbrace.Kit.Screens;

/// <summary>
/// Shows the labels of the current frame in other languages without stepping a frame or restarting the client.
/// Disposing restores the original language.
/// </summary>
public sealed class LanguagePreview : IDisposable
{
    private readonly LocalizingLanguage _originalLanguage = LocalizingTable.get.aLanguage;
    private readonly Dictionary<Text, LocalizingText> _labels = [];

    public LanguagePreview()
    {
        foreach (var text in UiInspector.GetForegroundElements().Select(element => element.Graphic).OfType<Text>())
        {
            // A label that code has overwritten is left alone: its text could not be restored.
            if (text.Object.Get<LocalizingText>() is { aOwnsText: true } label)
                _labels.Add(text, label);
        }
    }

    public void SwitchTo(LocalizingLanguage language)
    {
        LocalizingTable.get.SetLanguage(language);
        foreach (var label in _labels.Values)
            label.UpdateText();
        Layout.ArrangeAll();
    }

    /// <summary>
    /// True for labels, player names and numbers. False for words that code wrote, which stay in the original language.
    /// </summary>
    public bool IsUpToDate(Text text) =>
        _labels.ContainsKey(text) || text.IsPlain || !text.Value.ToString().Any(char.IsLetter);

    public void Dispose() => SwitchTo(_originalLanguage);
}
