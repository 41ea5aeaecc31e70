using System.Text.Json;
using Climbrace.Rules.Sim;

namespace Climbrace.Backend.Stage;

/// <summary>The set-up of a race. Players are in seat order; the first starts on the left.</summary>
public sealed record Race(int Map, int Seed, IReadOnlyList<RacePlayer> Players);

/// <summary>A participant, with the character's upgrades and accessories at the time of the race.</summary>
public sealed record RacePlayer(string Account)
{
    public string Nickname { get; init; } = Account;
    public string Country { get; init; } = "AX";
    public string Platform { get; init; } = "guest";
    public string PlatformId { get; init; } = "";
    public string PortraitUrl { get; init; } = "";
    public int Character { get; init; } = 1001;

    /// <summary>Levels of jump, spring, both skills and delay.</summary>
    public IReadOnlyList<int> Factors { get; init; } = [0, 0, 0, 0, 0];

    /// <summary>Spec ids of the necklace, left ring and right ring; 0 for an empty slot.</summary>
    public IReadOnlyList<int> Accessories { get; init; } = [0, 0, 0];

    /// <summary>A bot's jump times in ms, each followed by a comma; null for a human player.</summary>
    public string? JumpRecord { get; init; }

    public bool IsBot => JumpRecord is not null;

    /// <summary>Parses "ann", "ann:2001" or "ann:2001:2": account, character and the level of all upgrades.</summary>
    /// <exception cref="ArgumentException">The text has another format.</exception>
    public static RacePlayer Parse(string text)
    {
        string[] parts = text.Split(':');
        var player = new RacePlayer(parts[0]);
        int character = player.Character;
        int level = 0;
        return parts.Length <= 3
            && (parts.Length < 2 || int.TryParse(parts[1], out character))
            && (parts.Length < 3
                || int.TryParse(parts[2], out level) && level is >= 0 and <= VuzaCharacter.cMaxFactorLevel)
            ? player with { Character = character, Factors = [level, level, level, level, level] }
            : throw new ArgumentException($"{text} is not ACCOUNT:CHARACTER:LEVEL");
    }

    /// <summary>The profile JSON that the stage sends to the clients. All its values are strings.</summary>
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
            profile["jump_record"] = JumpRecord; // clients recognise a bot by this key
        return JsonSerializer.Serialize(profile);
    }
}
