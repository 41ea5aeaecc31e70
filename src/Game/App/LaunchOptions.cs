namespace Climbrace.Game.App;

/// <summary>The options that the client was started with.</summary>
public sealed record LaunchOptions
{
    private static readonly Global<LaunchOptions> sMain = new(() => new());

    public static LaunchOptions main { get => sMain.Value; set => sMain.Value = value; }

    /// <summary>Completes with the backend's address once it is ready. If null, the default address is used.</summary>
    public Task<Uri>? aServer { get; init; }

    /// <summary>The client taps through the screens and plays the races by itself.</summary>
    public bool aIsAutoplay { get; init; }
}
