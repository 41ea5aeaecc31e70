namespace Climbrace.Kit.Screens;

/// <summary>The settings for one run of a <see cref="Tour"/>.</summary>
/// <param name="Language">The language that the client starts in.</param>
public sealed record TourOptions(LocalizingLanguage Language)
{
    public int Seed { get; init; } = 1;

    /// <summary>The system's language and region.</summary>
    public string Locale { get; init; } = "en-US";

    /// <summary>Whether each capture also checks its labels in the other languages.</summary>
    public bool ChecksAllLanguages { get; init; } = true;

    /// <summary>In pixels.</summary>
    public int ScreenHeight { get; init; } = TestClient.StandardHeight;

    /// <summary>Where each capture writes its screenshot. If null, nothing is rendered.</summary>
    public string? ScreenshotFolder { get; init; }
}
