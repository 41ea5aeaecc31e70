using System.Globalization;
using System.Text;

namespace Climbrace.Backend.Accounts;

/// <summary>
/// What a player may be called. Blanks are reserved for bots, and "&lt;" would start markup in a label.
/// </summary>
public static class Nicknames
{
    // Two invisible characters that are allowed, because emoji are composed with them.
    private const char Joiner = '\u200D';
    private const char EmojiStyle = '\uFE0F';

    // Variation selectors for ideographs.
    private const int FirstSupplementarySelector = 0xE0100;
    private const int LastSupplementarySelector = 0xE01EF;

    public static bool IsValid(string name) => name.Length > 0 && CutToFit(name) == name;

    /// <summary>
    /// The first name of an account: the platform's as far as it fits, or one made from the member id.
    /// </summary>
    public static string FromPlatform(string name, Member member) =>
        CutToFit(name) is { Length: > 0 } fitted ? fitted : $"Player{member.Id % 10_000:D4}";

    private static string CutToFit(string name)
    {
        Rune[] runes = [.. name.EnumerateRunes()];
        var fitted = new StringBuilder();
        for (int i = 0; i < runes.Length; i++)
        {
            if (!IsAllowed(runes[i]) && !IsInEmoji(runes, i))
                continue;
            if (fitted.Length + runes[i].Utf16SequenceLength > RequestLimits.cMaxNicknameLength)
                break;
            fitted.Append(runes[i].ToString());
        }
        return fitted.ToString().TrimEnd(Joiner);
    }

    /// <summary>Format characters and variation selectors are invisible, and some reverse the text that follows.</summary>
    private static bool IsAllowed(Rune rune) =>
        !Rune.IsWhiteSpace(rune) && !Rune.IsControl(rune) && rune.Value != '<'
        && Rune.GetUnicodeCategory(rune) != UnicodeCategory.Format
        && rune.Value is not (>= FirstSupplementarySelector and <= LastSupplementarySelector)
        && !(rune.IsBmp && RequestLimits.cBlankCharacters.Contains((char)rune.Value));

    private static bool IsInEmoji(Rune[] name, int index) => name[index].Value switch
    {
        EmojiStyle => index > 0 && IsSymbol(name[index - 1]),
        Joiner => index > 0 && (IsSymbol(name[index - 1]) || name[index - 1].Value == EmojiStyle)
            && index < name.Length - 1 && IsSymbol(name[index + 1]),
        _ => false,
    };

    private static bool IsSymbol(Rune rune) =>
        IsAllowed(rune) && Rune.GetUnicodeCategory(rune) is UnicodeCategory.OtherSymbol or UnicodeCategory.ModifierSymbol;
}
