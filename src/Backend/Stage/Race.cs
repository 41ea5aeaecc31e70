using System.Text.Json;

namespace Climbrace.Backend.Stage;

/// <summary>One race to be run. The racers' order is that of their seats: the first starts on the left.</summary>
public sealed record Race(int Map, int Seed, IReadOnlyList<RacePlayer> Players);

/// <summary>Who takes part, with the character as it is for this race.</summary>
public sealed record RacePlayer(string Account)
{
    private const int MaxLevel = 2;

    public string Nickname { get; init; } = Account;
    public string Country { get; init; } = "AX";
    public string Platform { get; init; } = "guest";
    public string PlatformId { get; init; } = "";
    public string PortraitUrl { get; init; } = "";
    public int Character { get; init; } = 1001;

    /// <summary>Levels of jump, spring, both skills and delay.</summary>
    public IReadOnlyList<int> Factors { get; init; } = [0, 0, 0, 0, 0];

    /// <summary>Rows of the accessories' sheet for necklace, left and right ring; 0 for none.</summary>
    public IReadOnlyList<int> Accessories { get; init; } = [0, 0, 0];

    /// <summary>The times at which a bot jumps, each followed by a comma. People have none.</summary>
    public string? JumpRecord { get; init; }

    public bool IsBot => JumpRecord is not null;

    /// <summary>"ann", "ann:2001" or "ann:2001:2": an account, its character, and the level of all that can be trained.</summary>
    /// <exception cref="ArgumentException">It says something else.</exception>
    public static RacePlayer Parse(string text)
    {
        string[] parts = text.Split(':');
        var racer = new RacePlayer(parts[0]);
        int character = racer.Character, level = 0;
        return parts.Length <= 3
            && (parts.Length < 2 || int.TryParse(parts[1], out character))
            && (parts.Length < 3 || int.TryParse(parts[2], out level) && level is >= 0 and <= MaxLevel)
            ? racer with { Character = character, Factors = [level, level, level, level, level] }
            : throw new ArgumentException($"{text} is no ACCOUNT:CHARACTER:LEVEL");
    }

    /// <summary>The profile that every client of the race gets. All its values are texts.</summary>
    internal string ToProfile()
    {
        var profile = new Dictionary<string, string>
        {
            ["lumoid"] = Account,
            ["nickname"] = Nickname,
            ["char_selection"] = $"{Character}",
            ["country"] = Country,
            ["platform"] = Platform,
            ["platform_id"] = PlatformId,
            ["profile_image_url"] = PortraitUrl,
            ["jump_factor"] = $"{Factors[0]}",
            ["spring_factor"] = $"{Factors[1]}",
            ["skillA_factor"] = $"{Factors[2]}",
            ["skillB_factor"] = $"{Factors[3]}",
            ["delay_factor"] = $"{Factors[4]}",
            ["acc_necklace"] = $"{Accessories[0]}",
            ["acc_left_ring"] = $"{Accessories[1]}",
            ["acc_right_ring"] = $"{Accessories[2]}",
        };
        if (JumpRecord is not null)
            profile["jump_record"] = JumpRecord; // its presence alone makes a bot
        return JsonSerializer.Serialize(profile);
    }
}
