namespace Climbrace.Backend;

/// <summary>What the command line and the data folder tell the core.</summary>
public sealed record ServerSettings
{
    /// <summary>Whether loopback callers may use the routes under /test/.</summary>
    public bool AllowsTestRoutes { get; init; }

    /// <summary>Whether the stage accepts the combos of the test console.</summary>
    public bool AllowsCheats { get; init; }

    /// <summary>A fixed wait for a bot opponent, in place of the one that depends on who is online.</summary>
    public TimeSpan? BotWait { get; init; }

    /// <summary>The date, in UTC, at which the calendar starts; null for today's.</summary>
    public DateTime? Clock { get; init; }

    public IReadOnlyList<Coupon> Coupons { get; init; } = Coupon.Defaults;

    public Notices Notices { get; init; } = new();

    /// <summary>Files in this folder replace the built-in maintenance window and notice.</summary>
    public string? PatchFolder { get; init; }
}

/// <summary>The operator's announcements, by the language names that the client sends, such as "english".</summary>
public sealed record Notices
{
    private const string FallbackLanguage = "english";

    /// <summary>In the order of the client's language numbers.</summary>
    private static readonly string[] Languages =
    [
        "chinesesimplified", "chinesetraditional", "english", "french", "german", "hindi", "indonesian", "italian",
        "japanese", "korean", "portuguese", "russian", "spanish", "thai", "turkish", "vietnamese",
    ];

    /// <summary>Shown as a popup when the lobby first opens. The first line is the title.</summary>
    public Dictionary<string, string> Lobby { get; init; } = [];

    /// <summary>Shown as a scrolling banner.</summary>
    public Dictionary<string, string> Inline { get; init; } = [];

    /// <summary>Empty unless there is an English text, which clients fall back to.</summary>
    public Dictionary<int, string> InlineByLanguageNumber() => Inline
        .Where(text => Languages.Contains(text.Key) && Inline.ContainsKey(FallbackLanguage))
        .ToDictionary(text => Languages.IndexOf(text.Key), text => text.Value);

    /// <summary>Empty if there is no notice.</summary>
    public string LobbyNoticeIn(string language) =>
        Lobby.GetValueOrDefault(language) ?? Lobby.GetValueOrDefault(FallbackLanguage) ?? "";
}
