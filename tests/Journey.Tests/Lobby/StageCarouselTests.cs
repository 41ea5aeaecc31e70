/*
 * Covers the lobby's stage selector: moving between stages, entering them, and collecting quest
 * and opening rewards. Each test first shapes the account, with unlocked stages, gold or wins, and
 * then compares the selected map with what is on screen or stored on the server. Maps start at 2
 * and a map's number is one above its channel, so channel 2 is map 3.
 */
namespace Climbrace.Journey.Tests.Lobby;

public sealed class StageCarouselTests : LobbyTest
{
    private int SelectedMap => User.aPlayerVuzaMapSpec.aSpecNo;

    [Fact]
    public void ArrowsDragsTheWheelAndTheDotsAllChooseTheStage()
    {
        Client.EnterLobby(account => account.WithStagesUpTo(4));
        Assert.False(Driver.IsVisible("SelectStage/Previous"));

        Driver.Tap("SelectStage/Next");
        Driver.Wait(1);
        AssertSelected(3);

        // Dragging left over many frames moves one stage forward without a fling. A wheel step up,
        // below, goes one back.
        Driver.Drag(new(560, 840), new(240, 840), frames: 60);
        Driver.Wait(1);
        AssertSelected(4);

        using (Client.Enter())
            Client.Host.Scroll(1);
        Driver.Wait(1);
        AssertSelected(3);

        var dots = Driver.PositionOf("PageDots");
        // Dragging along the dots runs to the last map, 8. It is still locked, so it can be
        // selected but shows its condition in place of the enter button.
        Driver.Drag(dots, dots + new Vector2(340, 0), frames: 60);
        Driver.Wait(1);
        Assert.Equal(8, SelectedMap);
        Assert.False(Driver.IsVisible("SelectStage/Next"));
        Assert.False(Driver.IsVisible("SelectStage/Enter"));
        Assert.Equal(
            "Win 50 more at Sky Garden",
            $"{Driver.TextOf("Condition/Wins")} {Driver.TextOf("Condition/Name")}");

        // Also requires the stage's ribbon to rest within a pixel of x = 360, which fails if the
        // carousel stops between two stages.
        void AssertSelected(int map)
        {
            Assert.Equal((map, map - 1), (SelectedMap, User.aPVPChannel));
            Assert.True(Driver.IsVisible($"Map_Name_{map}"));
            Assert.Equal(360, Driver.PositionOf("Open/Ribbon").X, tolerance: 1);
        }
    }

    [Fact]
    public void TheArrowsWorkAfterTheMenuWasLeftDuringAFling()
    {
        Client.EnterLobby(account => account.WithStagesUpTo(8));
        // Covering 400 pixels in 4 frames makes this a fling, and the menu is left before it can
        // settle.
        Driver.Drag(new(640, 840), new(240, 840), frames: 4);
        Driver.Tap(Driver.PositionOf("BottomSection/Shop"));
        Driver.Wait(1);
        Driver.Tap("BottomSection/Matching");
        Driver.Wait(1);
        // Read only after the carousel has come to rest, so that the single step of the arrow can
        // be measured.
        int before = SelectedMap;

        Driver.Tap("SelectStage/Next");

        Assert.Equal(before + 1, SelectedMap);
    }

    [Fact]
    public void TheArrowsWorkAfterTheWheelHasStoppedAFling()
    {
        Client.EnterLobby(account => account.WithStagesUpTo(8));
        Driver.Drag(new(640, 840), new(240, 840), frames: 4);
        // The wheel turns right after the release, while the fling is still moving.
        using (Client.Enter())
            Client.Host.Scroll(-1);
        Driver.Wait(1);
        int before = SelectedMap;

        Driver.Tap("SelectStage/Next");

        Assert.Equal(before + 1, SelectedMap);
    }

    /// <summary>
    /// Map 4 was selected last and needs 600 gold. With 599 the lobby falls back to map 3, and with
    /// 0 to map 2, the first.
    /// </summary>
    [Theory]
    [InlineData(600, 4)]
    [InlineData(599, 3)]
    [InlineData(0, 2)]
    public void TheLobbyOpensOnTheLastStageOrTheHighestAffordableOne(int gold, int expectedMap)
    {
        Client.EnterLobby(account => account.WithStagesUpTo(4));
        Client.SelectStage(4);
        Client.Quit();

        Client.EnterLobby(account => account.WithGold(gold));

        Assert.Equal(expectedMap, SelectedMap);
        Driver.WaitFor($"Map_Name_{expectedMap}");
    }

    [Theory]
    [InlineData(600, true)]
    [InlineData(599, false)]
    public void AStageNeedsItsMinimumGold(int gold, bool canEnter)
    {
        Client.EnterLobby(account => account.WithStagesUpTo(4).WithGold(gold));
        Client.SelectStage(4);

        Assert.Equal(!canEnter, Driver.IsVisible("Lobby_Enter_Stage_Limit"));
        // Tapped by position in both cases, as a player short of gold may tap there too and must
        // not reach the character selection.
        Driver.Tap(Driver.PositionOf("SelectStage/Enter"));
        Driver.Wait(.5);

        Assert.Equal(canEnter, Driver.IsVisible("SelectCharacter/NameTag"));
    }

    [Fact]
    public void AStageQuestPaysOnceAndCanBeClaimedAgainAfterARefusal()
    {
        // The daily quests have to be done, because stage quests stay hidden while one is open.
        Client.EnterLobby(account => account.WithGold(1000).WithDailyQuestsDone().WithStageQuestWins(2, 5));
        World.Wire.Next("getquestreward", Fault.Refuse(9999));
        Driver.Tap("Quest/Progress");
        Client.Settle();
        Assert.Equal(1000, User.aGold);

        // The refused claim and this double tap must make two requests in all. A third could pay
        // the 50 gold twice and end at 1,100.
        Driver.DoubleTap("Quest/Progress");
        Driver.WaitUntil(() => Driver.TextOf("GoldField") == "1,050");

        Assert.Equal(2, World.Wire.Count("getquestreward"));
        Assert.Equal(1050, Client.ReadAccount(account => account.Wallet.Gold));
        Assert.False(Driver.IsVisible("Quest/Claim"));
        Assert.False(Driver.IsVisible("Quest/Won"));
    }

    [Fact]
    public void StageQuestsStayHiddenWhileADailyQuestIsOpen()
    {
        Client.EnterLobby(account => account.WithStageQuestWins(2, 5));

        Assert.False(Driver.IsVisible("Quest/Progress"));
    }

    [Theory]
    [InlineData("Popup_StageOpen/Claim")]
    [InlineData(null)]
    public void ANewStagePaysItsRewardOnceAndIsSelected(string? button)
    {
        int gold = OpenSecondStage();

        TapOrPressBack(button);
        // A second closing input straight after the first must not claim the reward again.
        Driver.PressBack();
        Driver.WaitUntilGone("Popup_StageOpen");
        Client.DismissLobbyPopups();

        Assert.Equal(1, World.Wire.Count("getChannelOpenReward"));
        Assert.Equal((gold + 1000, gold + 1000), (User.aGold, Client.ReadAccount(account => account.Wallet.Gold)));
        Assert.Equal(3, SelectedMap);
        Driver.WaitFor("Map_Name_3");
        AssertLobbyResponds();

        Client.SelectStage(2);
        ReturnToLobby();
        Assert.Equal(2, SelectedMap); // the new stage is selected only once
    }

    [Fact]
    public void ARefusedOpeningRewardIsKeptForLater()
    {
        int gold = OpenSecondStage();
        World.Wire.Next("getChannelOpenReward", Fault.Refuse(9999));

        Driver.Tap("Popup_StageOpen/Claim");
        Driver.WaitUntilGone("Popup_StageOpen");
        Client.DismissLobbyPopups();

        Assert.Equal(gold, User.aGold);
        // Channel 2 must still be listed as unpaid, so that the reward can be claimed later.
        Assert.Equal(2, User.GetCanRecvRewardChannel()?.vChannel);
        AssertLobbyResponds();
    }

    /// <summary>Returns the player's gold while the popup is shown.</summary>
    private int OpenSecondStage()
    {
        // Five wins on channel 1 open channel 2, which is map 3. The dismissal stops at the
        // opening popup and leaves it for the test to answer.
        Client.StartInLobby(account => account.Channels.Wins[1] = 5);
        Client.DismissLobbyPopups(until: "Popup_StageOpen");
        return User.aGold;
    }
}
