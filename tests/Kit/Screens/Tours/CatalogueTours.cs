namespace Climbrace.Kit.Screens;

/// <summary>Tours of the shared widgets.</summary>
internal static class CatalogueTours
{
    [Tour]
    public static void Widgets(Tour tour)
    {
        var driver = tour.Driver;
        driver.LoadScene("Catalogue");
        tour.Capture("Catalogue");

        foreach (string button in (string[])["Items", "Players", "Ask", "Buy", "Guide"])
        {
            driver.Tap(button);
            tour.Capture($"Catalogue-{button.ToLowerInvariant()}");
            driver.PressBack();
        }

        // The docked box has no shade, so it is drawn over the catalogue's own texts and controls.
        driver.Tap("Race");
        tour.Capture("Catalogue-docked", IssueKind.TextOverlap, IssueKind.TextCovered, IssueKind.ControlUnreachable);
    }
}
