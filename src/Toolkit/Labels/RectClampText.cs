using System.Globalization;

namespace Climbrace.Toolkit;

/// <summary>Truncates a text that is too wide, such as a long name, and appends a suffix.</summary>
public sealed class RectClampText : Component
{
    public UiRect vRectTransform = null!;
    public Text vText = null!;
    public string vClampEnding = "...";

    /// <summary>The width reserved for the suffix.</summary>
    public float vClampEndingWidth = 25;

    public string text { get => $"{vText.Value}"; set => _UpdateText(value); }

    protected override void OnCreate() => this.CheckLinks([vText, vRectTransform]);

    protected override void OnEnable() => _UpdateText(text);

    private void _UpdateText(string pText)
    {
        vText.Write(pText);
        float width = vRectTransform.Width;
        float needed = vText.PreferredWidth;
        if (width >= needed)
            return;

        // Cut between text elements, so that no emoji or accented letter is split.
        int maxLength = (int)((width - vClampEndingWidth) * pText.Length / needed);
        int end = 0;
        while (end < pText.Length && end + StringInfo.GetNextTextElementLength(pText, end) <= maxLength)
            end += StringInfo.GetNextTextElementLength(pText, end);
        vText.Write(pText[..end] + vClampEnding);
    }
}
