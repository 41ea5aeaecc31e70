using System.Text;

namespace Climbrace.Backend.Accounts;

/// <summary>
/// What a player may be called. Blanks are reserved for bots, and "&lt;" would start markup in a label.
/// </summary>
public static class Nicknames
{
    public static bool IsValid(string name) => name.Length > 0 && CutToFit(name) == name;

    /// <summary>
    /// The first name of an account: the platform's as far as it fits, or one made from the member id.
    /// </summary>
    public static string FromPlatform(string name, Member member) =>
        CutToFit(name) is { Length: > 0 } fitted ? fitted : $"Player{member.Id % 10_000:D4}";

    private static string CutToFit(string name)
    {
        var fitted = new StringBuilder();
        foreach (var rune in name.EnumerateRunes().Where(IsAllowed))
        {
            if (fitted.Length + rune.Utf16SequenceLength > RequestLimits.cMaxNicknameLength)
                break;
            fitted.Append(rune.ToString());
        }
        return fitted.ToString();
    }

    private static bool IsAllowed(Rune rune) => !Rune.IsWhiteSpace(rune) && !Rune.IsControl(rune) && rune.Value != '<';
}
