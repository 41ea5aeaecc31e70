using Climbrace.Game.Tutorial;

namespace Climbrace.Game.App;

/// <summary>What the client was started with.</summary>
public sealed record LaunchOptions
{
    private static readonly Global<LaunchOptions> sMain = new(() => new());

    public static LaunchOptions main { get => sMain.Value; set => sMain.Value = value; }

    /// <summary>Where the servers take requests, as soon as they run; none when there is nobody to play with.</summary>
    public Task<Uri>? aServer { get; init; }

    /// <summary>Who plays; none for whoever played last on this device.</summary>
    public string? aAccount { get; init; }

    /// <summary>A match that waits for this player. Without one he asks for an opponent.</summary>
    public string? aRoomId { get; init; }

    public int aMapNo { get; init; } = 1;

    /// <summary>The player begins with the training, and is taught so. Without it he has done all that.</summary>
    public TutorialVersion? aTraining { get; init; }

    /// <summary>The client plays its race by itself.</summary>
    public bool aIsAutoplay { get; init; }

    /// <summary>It ends after that, as nobody is there to play another.</summary>
    public bool aIsOneRace { get; init; }
}
