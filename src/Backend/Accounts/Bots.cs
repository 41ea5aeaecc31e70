namespace Climbrace.Backend.Accounts;

/// <summary>The bot accounts, numbered from 1. Their names contain a blank, which no player's can.</summary>
public static class Bots
{
    public const int Count = 60;

    private const int PortraitCount = 5;

    private static readonly string[] Names =
        ["Pip", "Bolt", "Cog", "Dot", "Fizz", "Gizmo", "Hex", "Nib", "Rivet", "Sprig", "Widget", "Pebble"];

    /// <summary>The client's bot platform adds the portrait route in front and the extension behind.</summary>
    public static string PortraitUrl(long number) => $"portrait_bot_{(number - 1) % PortraitCount + 1}";

    /// <summary>
    /// Must run before the first player's account is created, which would otherwise take a bot's number.
    /// </summary>
    internal static void CreateMissing(Store store, DateTime now) => store.Transaction(() =>
    {
        var countries = CountrySpecTable.get.aSpecs.FindAll(country => country.aIngameCode > 0); // without "Unknown"
        for (int number = 1; number <= Count; number++)
        {
            store.Execute(
                "INSERT OR IGNORE INTO account (number, nickname) VALUES ($1, $2)",
                number, $"Bot {Names[(number - 1) % Names.Length]} {number}");
            store.Execute(
                "INSERT OR IGNORE INTO member (id, account, country, created) VALUES ($1, $1, $2, $3)",
                number, countries[number % countries.Count].aCountryCode, now);
        }
    });
}
