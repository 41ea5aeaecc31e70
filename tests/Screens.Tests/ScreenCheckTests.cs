/*
 * Feeds small, deliberately broken screens to ScreenCheck and Tour and checks which issues come
 * back. The table of defects drives one theory, in which each entry must cause exactly one issue
 * of its kind. The other tests run whole tours, to cover the change of languages, the screenshots
 * and the problems of an empty screen.
 */
using static Climbrace.Kit.Screens.IssueKind;

namespace Climbrace.Screens.Tests;

public class ScreenCheckTests
{
    /// <summary>
    /// Each entry holds a function rather than finished nodes, so that they are built only once the
    /// test's world is running. An entry has to avoid side effects: a second issue of any kind
    /// fails its test.
    /// </summary>
    private static readonly Dictionary<string, (IssueKind Expected, Func<INode[]> Build)> Defects = new()
    {
        ["label in a small box"] = (TextOverflow, () => [Label().Sized(60, 30)]),
        ["label cut by an ellipsis"] = (TextOverflow, () => [Label().SingleLine(width: 50)]),
        ["number wider than its row"] = (TextOverflow, () => [NarrowRow(Ui.Text("Number", "1,000,000,000"))]),
        ["label at the screen edge"] = (TextClipped, () => [Label().At(350, 0)]),
        ["label in a small mask"] = (TextClipped, () => [Ui.Group("Mask", Label()).Sized(40, 40).With(new Mask())]),
        ["label in a scaled group"] = (TextTooSmall, () => [Ui.Group("Scaled", Label()).Scaled(.6f)]),
        ["number over a label"] = (TextOverlap, () => [Label(), Ui.Text("Number", "12").At(20, 5)]),
        ["icon over a label"] = (TextCovered, () => [Label(), Ui.Image("Icon", "Common/gold")]),
        ["key as text"] = (RawKey, () => [Ui.Text("Text", "Ui_Friends")]),
        ["unfilled placeholder"] = (RawKey, () => [Ui.Label("Label", "Connected_Friend_Alarm")]),
        ["hard-coded English"] = (Untranslated, () => [Ui.Text("Text", "Friends")]),
        ["private-use character"] = (MissingGlyph, () => [Ui.Text("Text", "\uE123")]),
        ["image without a sprite"] = (MissingSprite, () => [Ui.Image("Icon", "", width: 50, height: 50)]),
        ["blocked button"] = (ControlUnreachable, () => [Button(), Ui.TouchArea("Blocker", width: 200, height: 200)]),
        ["untouchable background"] = (ClickThrough, () => [Ui.Image("Sky", "Loading/background").Stretch()]),
        ["scaled-down button"] = (ControlTooSmall, () => [Button().Scaled(.4f)]),
    };

    public static TheoryData<string> DefectNames => [.. Defects.Keys];

    [Theory]
    [MemberData(nameof(DefectNames))]
    public void ReportsTheDefectAndNothingElse(string name)
    {
        var (expected, build) = Defects[name];
        // The locale must not be English, because the hard-coded word "Friends" counts as
        // untranslated only on a screen in another language.
        using var world = TestWorld.Start(setup: new() { Locale = "ru-RU" });
        // A sound button on a canvas behind the defect gives a tap something to reach through an
        // untouchable background. At 400 it stays clear of the 200-unit blocker in front.
        Scenes.Place(Ui.Canvas("Behind", Button().At(0, 400)));
        Scenes.Place(Ui.Canvas("Front", build()));
        world.Client.Driver.Wait(seconds: .1);

        var issues = ScreenCheck.Run();

        // Comparing with a list of one checks the number of issues as well as the kind.
        Assert.Equal([expected], issues.Select(issue => issue.Kind));
    }

    [Fact]
    public void TourChecksOtherLanguagesInPlaceAndRestoresItsOwn()
    {
        var issues = Tour.Run(Script, new TourOptions(LocalizingLanguage.English));

        // The box is just large enough for the English word, so the label fails in German but not
        // in English. The text written by code cannot be translated by the switch and must not be
        // reported for that.
        Assert.Contains(issues, issue => issue.StartsWith("Sample (German"));
        Assert.DoesNotContain(issues, issue => issue.Contains("English") || issue.Contains("Written by code"));

        static void Script(Tour tour)
        {
            var fitsEnglishOnly = Ui.Label("Label", "Ui_Friends", Theme.Small).Sized(76, 27);
            Scenes.Place(Ui.Canvas("Canvas", fitsEnglishOnly, Ui.Text("Text", "Written by code").At(0, 100)));
            tour.Capture("Sample");
            // Runs right after the capture, when the label must already be back in the tour's own
            // language.
            Assert.Equal("Friends", fitsEnglishOnly.Value.ToString());
        }
    }

    [Fact]
    public void TourWritesScreenshotsOnRequestAndFindsBackgroundGapsAndAbsentScreens()
    {
        var folder = Directory.CreateTempSubdirectory();
        var options = new TourOptions(LocalizingLanguage.English) { ScreenshotFolder = folder.FullName };

        // Nothing is placed in the scene, so the capture has neither an open screen nor a
        // background. It still has to write its picture.
        var issues = Tour.Run(tour => tour.Capture("Blank"), options);
        string[] files = [.. folder.GetFiles().Select(file => file.Name)];
        // Deleted before the assertions, so that a failing one does not leave the folder behind.
        folder.Delete(recursive: true);

        Assert.Equal(["Blank.png"], files);
        Assert.Collection(
            issues,
            issue => Assert.Contains("is not open", issue),
            issue => Assert.Contains(nameof(BackgroundGap), issue));
    }

    private static Text Label() => Ui.Label("Label", "Ui_Friends");

    private static Image NarrowRow(Text text) => Ui.ListRow("Row", width: 100, height: 80, text);

    private static Button Button() => Ui.RoundButton("Button", ButtonColor.Blue, "Common/icon-back", () => { });
}
