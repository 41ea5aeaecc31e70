using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Climbrace.Backend.Accounts;

/// <summary>
/// All that belongs to one account alone, stored as one JSON document. Every settable property in it is stored under
/// its name, so a new one needs a default and a renamed one needs a migration.
/// </summary>
public sealed class Progress
{
    private static readonly JsonSerializerOptions Options = new()
    {
        TypeInfoResolver = new DefaultJsonTypeInfoResolver().WithAddedModifier(SkipComputedProperties),
    };

    /// <summary>The player's offset from UTC at the last login, in minutes.</summary>
    public int ZoneOffset { get; set; }

    /// <summary>The latest day that a login has started.</summary>
    public DateOnly LoginDay { get; set; }

    public int Wins { get; set; }
    public int Losses { get; set; }
    public int Draws { get; set; }
    public DateTime? LastInsurance { get; set; }

    public Accessories Accessories { get; init; } = new();
    public Attendance Attendance { get; init; } = new();
    public Boxes Boxes { get; init; } = new();
    public Channels Channels { get; init; } = new();
    public Characters Characters { get; init; } = new();
    public FreeRewards FreeRewards { get; init; } = new();
    public League League { get; init; } = new();
    public Mailbox Mailbox { get; init; } = new();
    public Purchases Purchases { get; init; } = new();
    public Quests Quests { get; init; } = new();
    public Tutorial Tutorial { get; init; } = new();

    internal static Progress Parse(byte[] json) => JsonSerializer.Deserialize<Progress>(json, Options)!;

    internal byte[] ToJson() => JsonSerializer.SerializeToUtf8Bytes(this, Options);

    private static void SkipComputedProperties(JsonTypeInfo type)
    {
        foreach (var property in type.Properties.Where(property => property.Set is null).ToArray())
            type.Properties.Remove(property);
    }
}
