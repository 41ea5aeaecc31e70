namespace Climbrace.Kit.Screens;

/// <summary>
/// One run of the client that passes through several screen states. A script drives the client and captures each
/// state under the name of its design. A capture runs the screen check, then repeats it with the labels switched to
/// each of the other languages. Issues are collected and do not end the tour.
/// </summary>
public sealed class Tour
{
    // Long enough for popups to open and menus to slide in.
    private const double SettleSeconds = 1;

    // While things move, they may be small, off screen or on top of each other, and input may be blocked.
    private static readonly IssueKind[] AllowedInMotion =
    [
        IssueKind.TextClipped,
        IssueKind.TextTooSmall,
        IssueKind.TextOverlap,
        IssueKind.TextCovered,
        IssueKind.ControlUnreachable,
        IssueKind.ControlTooSmall,
    ];

    /// <summary>
    /// By design, the object that must be open. All other designs begin with the name of their scene or object.
    /// </summary>
    private static readonly Dictionary<string, string> ObjectNames = new()
    {
        ["Achievements"] = "AchievementShelf",
        ["Achievements-sign-in"] = "AchievementSignIn",
        ["Banner-race"] = "SimulatedBanner",
        ["Banner-result"] = "SimulatedBanner",
        ["CommonPopup-no-video"] = "Popup_Common",
        ["OfferWall"] = "SimulatedOfferWall",
        ["RewardedVideo"] = "SimulatedVideo",
        ["ShopItem"] = "ShopMenu",
        ["SocialLogin"] = "SimulatedLogin",
        ["StartPackagePopup"] = "Popup_StartPackage",
    };

    private readonly TourOptions _options;
    private readonly HashSet<ScreenIssue> _reportedIssues = [];
    private readonly List<string> _report = [];

    private Tour(TestWorld world, TourOptions options)
    {
        World = world;
        _options = options;
    }

    public TestWorld World { get; }

    /// <summary>The client whose screens are captured. It has no scene at first.</summary>
    public TestClient Client => World.Client;

    public UiDriver Driver => Client.Driver;

    /// <summary>Runs the script in a new world and returns one line for each distinct issue.</summary>
    public static List<string> Run(Action<Tour> script, TourOptions options)
    {
        using var world = TestWorld.Start(options.Seed, new() { Height = options.ScreenHeight, Locale = options.Locale });
        LocalizingTable.get.SetLanguage(options.Language);
        var tour = new Tour(world, options);
        script(tour);
        return tour._report;
    }

    /// <summary>Waits one second for transitions to end, then checks the screen.</summary>
    /// <param name="allowed">What the design intends, such as controls that an open tooltip covers.</param>
    public void Capture(string design, params IssueKind[] allowed)
    {
        Driver.Wait(SettleSeconds);
        CaptureFrame(design, allowed);
    }

    /// <summary>
    /// Checks the current frame of a race or an animation without advancing time. Wait for the right moment with
    /// <c>Driver.WaitUntil</c> first. Skips the checks that only make sense on a screen at rest.
    /// </summary>
    public void CaptureInMotion(string design) => CaptureFrame(design, AllowedInMotion);

    private void CaptureFrame(string design, IssueKind[] allowed)
    {
        using var scope = Client.Enter();
        if (!IsOpen(design))
            _report.Add($"{design}: the screen is not open");
        Report(design, ScreenCheck.Run(), allowed);
        if (_options.ScreenshotFolder is { } folder)
        {
            string file = Path.Combine(folder, $"{design}.png");
            Driver.Screenshot(file);
            Report(design, ScreenCheck.RunOnScreenshot(file), allowed);
        }
        if (_options.ChecksAllLanguages)
            CheckOtherLanguages(design, allowed);
    }

    private static bool IsOpen(string design)
    {
        if (design.StartsWith("Tutorial_"))
            return true; // the tours wait for each step of a tutorial
        string screen = ObjectNames.GetValueOrDefault(design) ?? design.Split('-')[0];
        return Scenes.ActiveName == screen || Scenes.Find(screen) is not null;
    }

    private void CheckOtherLanguages(string design, IssueKind[] allowed)
    {
        using var preview = new LanguagePreview();
        foreach (var language in Enum.GetValues<LocalizingLanguage>().Except([_options.Language]))
        {
            preview.SwitchTo(language);
            Report(design, ScreenCheck.RunOnTexts(preview.IsUpToDate), allowed);
        }
    }

    private void Report(string design, List<ScreenIssue> issues, IssueKind[] allowed)
    {
        foreach (var issue in issues)
        {
            if (!allowed.Contains(issue.Kind) && _reportedIssues.Add(issue))
                _report.Add($"{design} ({LocalizingTable.get.aLanguage}, height {_options.ScreenHeight}): {issue}");
        }
    }
}
