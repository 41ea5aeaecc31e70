using Climbrace.Game.Tutorial;

namespace Climbrace.Game.App;

/// <summary>The options that the client was started with.</summary>
public sealed record LaunchOptions
{
    private static readonly Global<LaunchOptions> sMain = new(() => new());

    public static LaunchOptions main { get => sMain.Value; set => sMain.Value = value; }

    /// <summary>Completes with the backend's address once it is ready. If null, the default address is used.</summary>
    public Task<Uri>? aServer { get; init; }

    /// <summary>The player's name in a race that skips the login; null uses the device id.</summary>
    public string? aAccount { get; init; }

    /// <summary>A stage room to join directly, without logging in.</summary>
    public string? aRoomId { get; init; }

    public int aMapNo { get; init; } = 1;

    /// <summary>Overrides the tutorial version that the account would get.</summary>
    public TutorialVersion? aTutorial { get; init; }

    /// <summary>The client skips the login and plays a race by itself.</summary>
    public bool aIsAutoplay { get; init; }
}
