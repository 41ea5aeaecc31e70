/*
 * Checks how the lobby moves between its menus, what the back key does there and when the marks on
 * its buttons appear. Tests enter the lobby with a prepared account, or alter the user data or the
 * server's account afterwards, and then look at the visible objects. ActiveMenus tells which
 * panels are switched on, which is two during a slide and one after it. Changes made on the server
 * alone need a new loading of the lobby before the client can show them.
 */
using static Climbrace.Game.Lobby.PVPLobbyMgr;

namespace Climbrace.Journey.Tests.Lobby;

/// <summary>The five menus, the bottom bar and the marks on the lobby's buttons.</summary>
public sealed class MenuTests : LobbyTest
{
    private static IEnumerable<string> ActiveMenus =>
        Lobby.vContents.vMenuPanel.Where(panel => panel.Active)
            .Select(panel => $"{panel.Get<ILobbyMenuPanel>()!.GetMenuType()}");

    /// <summary>
    /// The tabs stand 128 pixels apart around the middle one at 360. The background moves 360 per
    /// tab, to the right for menus on the left: Shop is two tabs away and gives 720.
    /// </summary>
    [Theory]
    [InlineData("Shop", ELobbyMenuType.Shop, 104, 720)]
    [InlineData("Ranking", ELobbyMenuType.Ranking, 232, 360)]
    [InlineData("CharacterInfo", ELobbyMenuType.Character, 488, -360)]
    [InlineData("Accessory", ELobbyMenuType.Accessory, 616, -720)]
    public void ATabSlidesItsMenuInAndTheBackgroundHalfAsFar(
        string tab, ELobbyMenuType menu, float tabX, float backgroundX)
    {
        Client.EnterLobby();

        Driver.Tap($"BottomSection/{tab}");
        // Directly after the tap the old menu is still sliding out, so both panels are active.
        Assert.Equal(2, ActiveMenus.Count());
        Driver.Wait(1);

        Assert.Equal([$"{menu}"], ActiveMenus);
        Assert.Equal(0, Lobby.GetLobbyMenuPanel(menu)!.Transform.LocalPosition.X);
        Assert.Equal(backgroundX, Lobby.vBGPos.Transform.LocalPosition.X);
        Assert.Equal(tabX, Client.Host.PixelOf(Lobby.vContents.vUnderButtons[(int)menu].buttonSprite).X, tolerance: .5);
        Assert.False(Driver.IsVisible("LobbyButtons/Quest"));
    }

    [Fact]
    public void ACancelledTouchOnATabDoesNotOpenItsMenu()
    {
        Client.EnterLobby();

        Input.PointerDown(Driver.PositionOf("BottomSection/Shop"), finger: 1);
        // The touch ends by being cancelled, not released, so it must not count as a tap.
        Input.PointerCancel(finger: 1);
        Driver.Wait(1);

        Assert.Equal(["MainLobby"], ActiveMenus);
    }

    [Fact]
    public void TapsDuringASlideLeaveOnlyTheLastMenuAndEachEntersFromItsOwnSide()
    {
        Client.EnterLobby();
        Driver.Tap("BottomSection/Shop");
        Driver.Wait(1);

        Driver.Tap(Driver.PositionOf("BottomSection/Ranking"));
        // Ranking lies to the right of Shop and has to enter from there, even though it is on the
        // left of the match menu.
        Assert.True(Lobby.GetLobbyMenuPanel(ELobbyMenuType.Ranking)!.Transform.LocalPosition.X > 0);
        // These taps follow at once, while Ranking is still sliding in. Only the last may leave a
        // panel, and that panel must come to rest at 0 despite the interrupted slides.
        Driver.Tap(Driver.PositionOf("BottomSection/Accessory"));
        Driver.Tap(Driver.PositionOf("BottomSection/Matching"));
        Driver.Wait(1);

        Assert.Equal(["MainLobby"], ActiveMenus);
        Assert.Equal(0, Lobby.GetLobbyMenuPanel(ELobbyMenuType.MainLobby)!.Transform.LocalPosition.X);
    }

    [Fact]
    public void TheBackKeyReturnsToTheMatchMenuAndThenAsksToQuit()
    {
        Client.EnterLobby();
        Driver.Tap("BottomSection/Shop");

        Driver.PressBack();
        Driver.WaitFor("LobbyButtons/Quest");
        Driver.PressBack();
        Driver.Tap("Popup_Common/Cancel");
        Driver.Wait(1);
        // After a second nothing may have reached the host, so Cancel does not merely delay the
        // quit.
        Assert.Empty(Client.Host.ProcessCalls);

        Driver.PressBack();
        Driver.Tap("Popup_Common/Ok");
        Driver.WaitUntil(() => Client.Host.ProcessCalls.Contains("quit"));
    }

    [Fact]
    public void TheMailboxIsShownWithGiftsAndMarkedUntilTheyWereSeen()
    {
        Client.EnterLobby(account =>
        {
            account.Mailbox.Add("Team", "Hello", GIFT_TYPE.GOLD, boxId: 0, count: 100);
            account.Mailbox.Add("Team", "Hello", GIFT_TYPE.DIAMOND, boxId: 0, count: 5);
        });
        Driver.WaitFor("MailBox/New");
        Assert.Equal("2", Driver.TextOf("MailBox/Count"));

        // Records the present gifts as seen. This clears the mark for new ones, but the gifts are
        // still in the mailbox, so its button stays.
        User.SaveOldGiftGSN();

        Driver.WaitUntilGone("MailBox/New");
        Assert.True(Driver.IsVisible("LobbyButtons/MailBox"));
    }

    [Fact]
    public void TheTreasureBoxCountsDownAndThenShowsItsGift()
    {
        Client.EnterLobby(account => account.Boxes.Get(0).Start(World.Clock.UtcNow));
        var readyAt = User.GetNowActiveBox()!.vCooltime;

        // Time jumps to 2.5 seconds before the end, so the last part of the countdown runs
        // normally and can be seen before the gift replaces it.
        World.Skip(readyAt - World.Clock.UtcNow - TimeSpan.FromSeconds(2.5));
        Driver.WaitFor("00:00:01");
        Assert.False(Driver.IsVisible("TreasureBox/Gift"));

        Driver.WaitFor("TreasureBox/Gift");
        Assert.False(Driver.IsVisible("TreasureBox/CoolTime"));
    }

    /// <summary>
    /// An open prize wins over the free entry, and the remaining time shows when 25 minutes are
    /// left and the player has entered. Once the league has ended, not even a prize is marked.
    /// </summary>
    [Theory]
    [InlineData(300, false, false, "FreeEnter")]
    [InlineData(300, false, true, "Reward")]
    [InlineData(300, true, false, "")]
    [InlineData(25, true, false, "RemainTime")]
    [InlineData(-1, false, true, "")]
    public void TheLeagueTabShowsAtMostOneMark(int minutesLeft, bool hasEntered, bool hasPrize, string mark)
    {
        Client.EnterLobby();
        // The league's data is requested first, so that there are objects whose times and results
        // can then be set for the case.
        var (_, reply) = Client.Ask((network, callback) => network.Request_GetCompetition(callback));
        User.OnRecvCompetitionData(reply);
        User.aCompetitionTime!.vEnded = User.aServerZoneTime.AddMinutes(minutesLeft);
        var league = User.aCompetitionInfo!;
        // A last try yesterday means that the player has not entered today. With rank 3, a
        // received reward of 0 leaves the prize open, and 1 marks it as collected.
        league.SetTryTime(hasEntered ? World.Clock.UtcNow : World.Clock.UtcNow.AddDays(-1));
        (league.vLastRanking, league.vLastReceivedReward) = (3, hasPrize ? 0 : 1);

        Driver.Wait(1);

        string[] marks = ["FreeEnter", "Reward", "RemainTime"];
        // The names of the visible marks are joined, so two at once, such as FreeEnterReward, fail
        // as well as a wrong one.
        Assert.Equal(mark, string.Concat(marks.Where(name => Driver.IsVisible($"BottomSection/Ranking/{name}"))));
    }

    [Fact]
    public void StartPackagesAreOfferedUntilAllUnlockedOnesAreBought()
    {
        Client.EnterLobby();
        Assert.True(Driver.IsVisible("LobbyButtons/StartPackage"));

        var shop = Client.Manager.vGameShopData;
        // The four packages are counted as bought on the server only; the client learns of it
        // through the new loading below.
        Client.ChangeAccount(account =>
        {
            foreach (var package in Enumerable.Range(40_000, 4).Select(shop.GetSpecialOfferItem))
                account.Purchases.Count(package!.aVuzaShopItemSpec!);
        });
        Client.Manager.RestartLoading();
        // The old lobby is still there right after the restart. Without this wait, the following
        // steps could act on it and not on the new one.
        Driver.WaitUntil(() => !Client.IsInLobby);
        Client.DismissLobbyPopups();

        Assert.False(Driver.IsVisible("LobbyButtons/StartPackage"));
    }

    [Fact]
    public void AFriendRequestLightsTheFriendButton()
    {
        Client.EnterLobby();
        Assert.False(Driver.IsVisible("NewFriend"));

        // The message comes in over the lobby connection, so the button must light up without a
        // new loading.
        Client.Lobby.Inject("addfriend", """{"lumoid":"7"}""");

        Driver.WaitFor("NewFriend");
    }

    [Fact]
    public void TheFriendHintIsGoneForGoodOnceTheButtonWasUsed()
    {
        Client.EnterLobby();
        Assert.True(Driver.IsVisible("FriendHint"));

        Driver.Tap("TopSection/Friends");
        // Coming back builds the lobby anew, which shows that the use of the button was remembered
        // and the hint not just hidden.
        Client.Manager.QuitToLobby(pIsCompletedStage: true);
        Driver.WaitUntil(() => !Client.IsInLobby);
        Client.DismissLobbyPopups();

        Assert.False(Driver.IsVisible("FriendHint"));
    }
}
