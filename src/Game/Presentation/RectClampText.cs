using System.Globalization;

namespace Climbrace.Game.Presentation;

/// <summary>Cuts a text that is too wide, such as a long name, and ends it with dots.</summary>
public sealed class RectClampText : Component
{
    public UiRect vRectTransform = null!;
    public Text vText = null!;
    public string vClampEnding = "...";

    /// <summary>The width kept free for the ending.</summary>
    public float vClampEndingWidth = 25;

    public string text { get => $"{vText.Value}"; set => _UpdateText(value); }

    protected override void OnCreate() => this.CheckLinks([vText, vRectTransform]);

    protected override void OnEnable() => _UpdateText(text);

    private void _UpdateText(string pText)
    {
        vText.Write(pText);
        float width = vRectTransform.Width, needed = vText.PreferredWidth;
        if (width >= needed)
            return;

        // Whole characters as a reader sees them: half a smiley or a letter without its accent is none.
        int room = (int)((width - vClampEndingWidth) * pText.Length / needed), end = 0;
        while (end < pText.Length && end + StringInfo.GetNextTextElementLength(pText, end) is var next && next <= room)
            end = next;
        vText.Write(pText[..end] + vClampEnding);
    }
}
