/*
 * Covers the popup that advertises other games: its downloaded list, its panels, its image cache
 * and its movies. The constructor opens the options, and Open brings up the popup from there, so a
 * test may close and open it repeatedly. World.Wire disturbs or counts the promotion requests,
 * while the client host's recorded process calls and log lines show which pages were opened and
 * which events were tracked.
 */
using Climbrace.Game.Services;
using static Climbrace.Game.Services.DodoRuvaMgr;

namespace Climbrace.Journey.Tests.Services;

public sealed class MoreGamesTests : LobbyTest
{
    private const string Address = "http://127.0.0.1:38400/";

    public MoreGamesTests()
    {
        Client.EnterLobby();
        Driver.Tap("TopSection/Options");
    }

    private static List<DodoRuvaItem> Panels => Scenes.FindOfType<DodoRuvaMgr>()!.Object.AllInChildren<DodoRuvaItem>();

    private IEnumerable<string> TrackingEvents => Client.Host.Lines
        .Where(line => line.Text.Contains("SDK simulator: logTrackingEvent")).Select(line => line.Text.Split(' ')[^1]);

    [Fact]
    public void TheListIsDownloadedOnceAndItsPanelsOpenTheirPages()
    {
        Open();
        Driver.PressBack();
        Open();
        // Three panels come from the list; the last one has id 0 and belongs to no listed game.
        Assert.Equal([101, 102, 103, 0], Panels.Select(panel => panel.appId));
        Assert.All(Panels, panel => Assert.NotNull(panel.gameImage.Sprite));
        Assert.Equal(1, World.Wire.Count("promo/list"));

        Driver.Tap("DodoRuvaPanel_Download");
        Driver.Tap("DodoRuvaPanel_DodoRuvas");
        Driver.Tap("Popup_Common/Ok");

        Assert.Equal([$"open {Address}pages/games", $"open {Address}pages/games"], Client.Host.ProcessCalls);
        // Both taps open the same page, but only the panel of a listed game is tracked.
        Assert.Equal(["DODORUVA_C_101_1"], TrackingEvents);
    }

    [Theory]
    [InlineData("promo/register", false, 2)]
    [InlineData("promo/list", false, 1)]
    [InlineData("promo/list", true, 1)]
    public void AFailedDownloadShowsTheBuiltInPanelsAndResumesLater(string request, bool isSilent, int registrations)
    {
        Driver.ExpectedErrors.Add("promotion request failed");
        World.Wire.Next(request, isSilent ? Fault.Silence : Fault.Status(500));
        Open();
        Assert.Equal([0, 0, 0, 0], Panels.Select(panel => panel.appId));

        Driver.PressBack();
        Driver.Wait(6);
        Open();

        Assert.Equal([101, 102, 103, 0], Panels.Select(panel => panel.appId));
        // A failed registration is sent again, giving 2, whereas a failed list leaves the earlier
        // registration in force, giving 1.
        Assert.Equal(registrations, World.Wire.Count("promo/register"));
    }

    [Fact]
    public void ALateListBuildsNoSecondSetOfPanelsAndIsNotRequestedTwice()
    {
        World.Wire.Next("promo/list", Fault.Delay(8));
        Driver.Tap("MoreGames");
        Driver.Wait(.5);
        Driver.PressBack();
        Open();
        // With the half second and the opening, this passes the list's 8 s delay: the list is then
        // valid, but the built-in panels already on show stay.
        Driver.Wait(4);

        Assert.True(Client.Manager.vDodoRuva.aIsValid);
        Assert.Equal([0, 0, 0, 0], Panels.Select(panel => panel.appId));
        Assert.Equal(1, World.Wire.Count("promo/list"));
    }

    [Fact]
    public void AMalformedListKeepsItsGoodEntriesAndCannotOpenAFile()
    {
        Driver.ExpectedErrors.AddRange(["_DownloadDodoRuvaInfo() error:", "promotion request failed", "not a web address"]);
        World.Wire.Next("promo/list", Fault.Body($$"""
            {"content_list":[{{Entry("DOWNLOAD soon", "you")}},{{Entry("Soon!", "mov")}},{{Entry("Play", "gif")}},
                {"app_id":4},{{Entry("Play", "gif")}}]}
            """));
        Open();

        // "DOWNLOAD soon" counts as Download and "Soon!" as CommingSoon; a text with neither word
        // makes a Link. "you" and "mov" get a movie button, "gif" does not, and the entry with
        // only an app_id gets no panel.
        Assert.Equal(
            [(PanelType.Download, true), (PanelType.CommingSoon, true), (PanelType.Link, false), (PanelType.DodoRuvas, false)],
            Panels.Select(panel => (panel.panelType, panel.moviePlayBtn.Object.Active)));
        Driver.Tap("DodoRuvaPanel_Download");
        // The link is a file address, so the tap must start no process.
        Assert.Empty(Client.Host.ProcessCalls);

        static string Entry(string linkText, string type) => $$"""
            {"app_id":7.0,"material_id":1,"material_type":"{{type}}","material_link":"x","link_text":"{{linkText}}",
                "thumbnail_url":"{{Address}}promo/missing.png","icon_url":"","link_url_aos":"file:///bin/sh","link_url_ios":""}
            """;
    }

    [Fact]
    public void CachedImagesAreReusedAndCorruptOnesReplaced()
    {
        var cache = Directory.CreateTempSubdirectory();
        try
        {
            byte[] icon = World.Handle(new("GET", "/promo/icon_1.png")).Body;
            File.WriteAllBytes(Path.Combine(cache.FullName, "icon_1.png"), icon);
            File.WriteAllText(Path.Combine(cache.FullName, "game_1.png"), "not an image");
            Client.Manager.vDodoRuva.vCacheFolder = cache.FullName;

            Open();

            // The valid icon needs no request; the unreadable game image needs one, and only its
            // replacement brings the decodable files to 6.
            Assert.Equal((0, 1), (World.Wire.Count("promo/icon_1.png"), World.Wire.Count("promo/game_1.png")));
            Assert.Equal(6, cache.GetFiles().Count(file => Texture.Decode(File.ReadAllBytes(file.FullName)) is not null));
        }
        finally
        {
            cache.Delete(recursive: true);
        }
    }

    [Fact]
    public void ACacheNameCannotLeaveItsFolder()
    {
        string[] urls = ["http://a/b/c.png?x=/y#z", @"http://a/..\..\c:d", "http://a/..", "http://a/b/"];

        // Query and fragment are cut off, and backslashes and colons become underscores. A last
        // segment of ".." or nothing gives null.
        Assert.Equal(["c.png", ".._.._c_d", null, null], urls.Select(GameDodoRuva.GetCacheName));
    }

    [Theory]
    [InlineData("close")]
    [InlineData("escape")]
    [InlineData("backspace")]
    public void AMovieEndsEarlyOrAfterSevenSecondsAndRestoresTheScreen(string ending)
    {
        Open();
        Driver.Tap("Game/Movie");
        Driver.WaitFor("Movie/Still");
        if (ending == "close")
            Driver.Tap("Movie/Close");
        else
            Client.Host.Press(ending == "escape" ? Key.Escape : Key.Backspace);
        Driver.WaitUntilGone("Movie/Still", timeoutSeconds: .5);

        // The first movie's timer must not end the second.
        Driver.Wait(2);
        Driver.Tap("Game/Movie");
        // The first movie's seven seconds would run out about 5 s into this one. It must therefore
        // still play at 6.5 s and be gone at 7.5 s.
        Driver.Wait(6.5);
        Assert.True(Driver.IsVisible("Movie/Still"));
        Driver.Wait(1);

        Assert.Null(Scenes.FindOfType<SimulatedPanel>());
        Assert.False(Panels[0].Object.InParents<Canvas>()!.IsInPixels);
        Assert.Equal(DeviceOrientation.Portrait, DeviceSimulator.get.aOrientation);
        string[] events = ["DODORUVA_C_101_1_G_START", "DODORUVA_C_101_1_G_END"];
        // Each movie logs one start and one end, whether it was closed or ran out.
        Assert.Equal([.. events, .. events], TrackingEvents);
    }

    [Fact]
    public void ARestartDuringAMovieRemovesThePlayer()
    {
        Open();
        Driver.Tap("Game/Movie");
        Driver.WaitFor("Movie/Still");

        Client.Manager.RestartLoading();
        Driver.Wait(1);

        Assert.Null(Scenes.FindOfType<SimulatedPanel>());
    }

    private void Open()
    {
        Driver.Tap("MoreGames");
        // The limit also covers a list that never answers, when the built-in panels appear
        // instead.
        Driver.WaitFor("Popup_DodoRuva_New/Game", timeoutSeconds: 5.5);
    }
}
