/*
 * Plays the daily calendar, the returning player's reward and the popup chain around them, by
 * tapping a simulated client while the world's clock is moved. Faults are set on Client.Wire
 * before the tap that sends the request, so that the reply is delayed, lost, refused or replaced.
 * Most endings compare the client's balances with the server's or check that the lobby still
 * reacts. Tests of a claimable day begin with ArriveOnTheSecondDay.
 */
using Climbrace.Rules.Protocol;

namespace Climbrace.Online.Tests;

/// <summary>The attendance calendar and the returning player's reward.</summary>
public sealed class AttendanceTests : RewardTest
{
    private const string Calendar = "Popup_AttendanceExtend";
    private const string Request = "receiveDailyReward";

    [Theory]
    [InlineData(Calendar + "/Close")]
    [InlineData(null)]
    public void ClosingClaimsTheDayOnceAndContinuesTheChain(string? button)
    {
        ArriveOnTheSecondDay();
        int diamonds = User.aCash;
        // The delay keeps the claim pending while the back key is pressed, so a second close meets
        // an unanswered request and must not send another.
        Client.Wire.Next(Request, Fault.Delay(.5));

        TapOrPressBack(button);
        Driver.PressBack();
        Driver.WaitFor("Quest_Popup");

        Assert.Equal(1, Client.Wire.Count(Request));
        Assert.Equal(diamonds + 3, User.aCash);
        AssertBalancesMatchServer();
    }

    [Fact]
    public void TheBackKeyDuringTheStampLosesNothingAfterALostReply()
    {
        ArriveOnTheSecondDay();
        int diamonds = User.aCash;
        Client.Wire.Next(Request, Fault.LoseReply);

        Driver.DoubleTap(Calendar + "/Claim");
        Client.Settle();
        Client.DismissLobbyPopups();

        Assert.Equal(diamonds + 3, User.aCash);
        AssertBalancesMatchServer();
        AssertLobbyResponds();
    }

    [Fact]
    public void ARefusedClaimKeepsThePopupUnlessThePlayerWasClosingIt()
    {
        ArriveOnTheSecondDay();
        // Set for each call with this path, not just the next, so closing is refused too if it
        // claims again. The tap on Close also proves that the refused claim left the popup open.
        Client.Wire.Faults = call => call.Path == "/" + Request ? Fault.Refuse((int)ERRCODE.CANNOT_FIND_DAILY_RESET) : null;

        Driver.Tap(Calendar + "/Claim");
        Client.Settle();
        Driver.Tap(Calendar + "/Close");

        Driver.WaitFor("Quest_Popup");
        AssertBalancesMatchServer();
    }

    [Fact]
    public void TheNextDayCanBeClaimedFromMidnightAndAGoldDayPaysGold()
    {
        Client.EnterLobby();
        // Stops six minutes (.1 hours) before the day changes, where the calendar offers Ok and no
        // claim.
        World.Skip(TimeSpan.FromHours(14.9));
        Driver.Tap("LobbyButtons/Attendance");
        Driver.Tap(Calendar + "/Ok");

        World.Skip(TimeSpan.FromHours(.1));
        // The change touches the client's data for day 2, so the reply is written by hand to
        // match, and the end checks the gold shown instead of the server's balance.
        User.GetDailyRewardData(2)!.vRewardType = (int)GIFT_TYPE.GOLD;
        int gold = User.aGold + 500;
        // With three dollar signs only triple braces interpolate. The fourth brace after aCash
        // closes the user object.
        Client.Wire.Next(Request, Fault.Body($$$"""
            {"errcode":0,"user":{"gold":{{{gold}}},"diamond":{{{User.aCash}}}},
             "dailyReward":{"time_zone_offset":0,"day_count":2,"received":1,"recv_date":"2026-03-03T00:01:00Z"}}
            """));
        Driver.Tap("LobbyButtons/Attendance");
        Driver.Tap(Calendar + "/Claim");
        Driver.Tap(Calendar + "/Ok");

        Driver.WaitUntil(() => Driver.TextOf("GoldField/Amount") == $"{gold:N0}");
        AssertLobbyResponds();
    }

    [Theory]
    [InlineData(7, "3,000", "Popup_SleepUserBack/Ok")]
    [InlineData(14, "6,000", "Popup_SleepUserBack/Close")]
    [InlineData(30, "30", null)]
    public void AReturningPlayerIsWelcomedOnce(int days, string reward, string? button)
    {
        Client.EnterLobby();
        ComeBackAfter(TimeSpan.FromDays(days));
        Client.DismissLobbyPopups(until: "Popup_SleepUserBack");
        Driver.Wait(.5);
        Assert.Equal(reward, Driver.TextOf("Popup_SleepUserBack/Amount"));

        TapOrPressBack(button);
        Client.DismissLobbyPopups();
        AssertBalancesMatchServer();
        // Cleared so that Built lists just what the second popup flow creates.
        Client.Host.ClearRecords();
        Lobby.StartPopupFlow();
        Client.DismissLobbyPopups();

        Assert.DoesNotContain("Popup_SleepUserBack", Client.Host.Built);
        AssertLobbyResponds();
    }

    [Theory]
    [InlineData(Calendar)]
    [InlineData("Popup_SleepUserBack")]
    [InlineData("Quest_Popup")]
    public void LeavingTheLobbyUnderAPopupDoesNotLeaveTheBusPaused(string popup)
    {
        Client.EnterLobby();
        ComeBackAfter(TimeSpan.FromDays(7));
        Client.DismissLobbyPopups(until: popup);

        Client.Manager.QuitToLobby(pIsCompletedStage: true);
        // The old lobby must be gone first, or the next line would dismiss popups in the lobby
        // being left.
        Driver.WaitUntil(() => !Client.IsInLobby);
        Client.DismissLobbyPopups();

        AssertLobbyResponds();
    }

    /// <summary>
    /// Stops dismissing at the calendar, so the caller finds it open with the second day unclaimed.
    /// </summary>
    private void ArriveOnTheSecondDay()
    {
        Client.EnterLobby();
        ComeBackAfter(TimeSpan.FromDays(1));
        Client.DismissLobbyPopups(until: Calendar);
    }
}
