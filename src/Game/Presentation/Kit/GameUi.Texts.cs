namespace Climbrace.Game.Presentation;

// Labels and text modifiers.
public static partial class GameUi
{
    extension(Ui)
    {
        /// <summary>A text of the sheets in the player's language. It shrinks to fit once it has a box.</summary>
        public static Text Label(string name, string key, float size = Theme.Body)
        {
            var text = Ui.Text(name, size: size).ShrinkToFit();
            text.With(new LocalizingText { vLocalizingKey = key });
            return text;
        }

        /// <summary>The title of a popup or a ribbon. Without a key, code writes it.</summary>
        public static Text Title(string key = "") =>
            key == "" ? Ui.Text("Title", size: Theme.Title).ShrinkToFit() : Ui.Label("Title", key, Theme.Title);

        /// <summary>One line that a player chose, such as a nickname. Colour tags in it are shown literally.</summary>
        public static Text PlayerName(string name, float size, float width, string value = "")
        {
            var text = Ui.Text(name, value, size).ShrinkToFit().SingleLine(width);
            text.IsPlain = true;
            return text;
        }
    }

    /// <summary>
    /// Shows the text of a key, formatted with the arguments, and keeps it in the player's language. Pass a
    /// <see cref="TextKey"/> for an argument that is itself a text of the sheets.
    /// </summary>
    public static Text Localize(this Text text, string key, params object[] arguments)
    {
        _LabelOf(text).Show(key, arguments.Length == 0 ? null : Format);
        return text;

        string Format() => LocalizingTable.get.FormatLocalizingText(key, arguments);
    }

    /// <summary>Shows a composed text, and composes it again when the language changes.</summary>
    public static Text Localize(this Text text, Func<string> compose)
    {
        _LabelOf(text).Show("", compose);
        return text;
    }

    /// <summary>Shows a remaining time as hh:mm:ss, never negative. It allocates nothing.</summary>
    public static void WriteTime(this Text text, TimeSpan remaining)
    {
        var time = remaining < TimeSpan.Zero ? TimeSpan.Zero : remaining;
        text.Write($"{(int)time.TotalHours:D2}:{time.Minutes:D2}:{time.Seconds:D2}");
    }

    /// <summary>Keeps the text on one line. What is still too wide after shrinking ends in an ellipsis.</summary>
    public static Text SingleLine(this Text text)
    {
        text.IsSingleLine = true;
        return text;
    }

    /// <summary>Gives the text a box of one line, like <see cref="SingleLine(Text)"/>.</summary>
    public static Text SingleLine(this Text text, float width) => text.SingleLine().Boxed(width);

    /// <summary>Gives the text a box that is high enough for this many lines in every language.</summary>
    public static Text Boxed(this Text text, float width, int lines = 1) =>
        text.Sized(width, lines * Theme.LineHeight(text.FontSize));

    /// <summary>Aligns the text left and positions it by its left edge. Without a width it keeps its box.</summary>
    public static Text LeftAligned(this Text text, float width = 0, int lines = 1) =>
        _Aligned(text, Alignment.MiddleLeft, width, lines).Pivot(0, .5f);

    /// <summary>Aligns the text right and positions it by its right edge. Without a width it keeps its box.</summary>
    public static Text RightAligned(this Text text, float width = 0, int lines = 1) =>
        _Aligned(text, Alignment.MiddleRight, width, lines).Pivot(1, .5f);

    /// <summary>Makes the text dark and plain for a light surface or, with false, white and outlined again.</summary>
    public static Text OnLightSurface(this Text text, bool isLight = true)
    {
        foreach (var effect in text.Object.AllInChildren<TextShadow>(includeInactive: true))
            effect.Enabled = !isLight;
        return text.Tinted(isLight ? Theme.Ink : Theme.White);
    }

    /// <summary>Colours the outlines and shadows of all texts in the node.</summary>
    public static void SetOutlineColor(this INode node, Color color)
    {
        foreach (var effect in node.Object.AllInChildren<TextShadow>(includeInactive: true))
            effect.Color = color;
    }

    private static Text _Aligned(Text pText, Alignment pAlignment, float pWidth, int pLines)
    {
        pText.Alignment = pAlignment;
        return pWidth > 0 ? pText.Boxed(pWidth, pLines) : pText;
    }

    private static LocalizingText _LabelOf(Text pText)
    {
        var label = pText.Object.Get<LocalizingText>() ?? pText.With(new LocalizingText());
        label.Enabled = true;
        return label;
    }
}
