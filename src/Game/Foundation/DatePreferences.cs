using System.Globalization;

namespace Climbrace.Game.Foundation;

/// <summary>Dates in the preferences, stored in a form that does not depend on the device's region.</summary>
public static class DatePreferences
{
    /// <summary>Null when the key is missing or its text is unreadable.</summary>
    public static DateTime? Get(string pKey) =>
        DateTime.TryParseExact(
            Preferences.GetText(pKey), "O", CultureInfo.InvariantCulture, DateTimeStyles.RoundtripKind, out var date)
            ? date
            : null;

    public static void Set(string pKey, DateTime pDate) => Preferences.SetText(pKey, pDate.ToString("O"));
}
