namespace Climbrace.Screens.Tests;

/// <summary>Runs the gallery. Environment variables control it:</summary>
/// <remarks>
/// <list type="bullet">
/// <item><c>SCREENSHOTS=FOLDER</c> writes FOLDER/NAME.png for each design.</item>
/// <item><c>SCREENSHOT_LANGUAGE=Thai</c> starts the client in that language instead of English.</item>
/// <item><c>GALLERY_TOUR=Lobby</c> runs only the tours whose names contain that word.</item>
/// </list>
/// </remarks>
public class GalleryTests
{
    public static TheoryData<string> TourNames =>
        [.. Gallery.TourNames.Where(name => name.Contains(GetVariable("GALLERY_TOUR") ?? ""))];

    private static LocalizingLanguage Language =>
        Enum.Parse<LocalizingLanguage>(GetVariable("SCREENSHOT_LANGUAGE") ?? "English", ignoreCase: true);

    // The test runner changes the current directory, so a relative path is resolved against the shell's.
    private static string? ScreenshotFolder => GetVariable("SCREENSHOTS") is { } folder
        ? Path.GetFullPath(folder, GetVariable("PWD") ?? Environment.CurrentDirectory)
        : null;

    [Theory]
    [MemberData(nameof(TourNames))]
    public void ScreensHaveNoIssues(string tourName) =>
        Check(tourName, new(Language) { ScreenshotFolder = ScreenshotFolder });

    /// <summary>
    /// Covers what a capture cannot switch in place: texts that code writes, and layouts that are chosen at creation.
    /// </summary>
    [Theory]
    [MemberData(nameof(TourNames))]
    public void TallRussianScreensHaveNoIssues(string tourName) =>
        Check(tourName, new(LocalizingLanguage.Russian)
        {
            ScreenHeight = TestClient.TallHeight,
            ScreenshotFolder = ScreenshotFolder is { } folder ? Path.Combine(folder, "tall-russian") : null,
        });

    private static void Check(string tourName, TourOptions options)
    {
        var issues = Gallery.Check(tourName, options);

        Assert.True(issues.Count == 0, string.Join('\n', issues));
    }

    private static string? GetVariable(string name) =>
        Environment.GetEnvironmentVariable(name) is { Length: > 0 } value ? value : null;
}
