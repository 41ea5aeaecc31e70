/*
 * Drives one client through searching, racing bots and going back to the lobby, with the lobby
 * connection held, cut or altered on the way. xUnit creates the class anew for each test, so the
 * constructor gives every test a fresh lobby with StartGold. The stake is 100 gold, and most
 * endings are therefore judged by the balance: 900 after a loss, 1,000 when the stake came back.
 * Faults are set up before the step they should hit, and the tests wait for a matching state
 * before they act on it.
 */
using Climbrace.Game.LobbyNet;
using static Climbrace.Game.Matching.MatchingMgr;

namespace Climbrace.Online.Tests;

/// <summary>One player, who searches and races bots.</summary>
public sealed class SearchTests : LobbyTest
{
    private const int StartGold = 1000;

    public SearchTests() => Client.EnterLobby(account => account.WithGold(StartGold));

    /// <summary>
    /// A win nets 90 gold and a loss costs the full stake of 100: 1000 + 90 = 1090, 1000 - 100 =
    /// 900. The amount is checked on screen and in the server's wallet, since either could be wrong
    /// alone.
    /// </summary>
    [Theory]
    [InlineData(true, 1090)]
    [InlineData(false, 900)]
    public void AMatchAgainstABotPaysOrCosts(bool wins, int gold)
    {
        Client.PlayBotMatch(wins);

        Assert.Equal($"{gold:N0}", Driver.TextOf("GoldField/Amount"));
        Assert.Equal(gold, Client.ReadAccount(account => account.Wallet.Gold));
    }

    [Fact]
    public void ABotDeclinesARematchLocallyAndTheSearchGoesOn()
    {
        Client.StartSearch();
        Client.GiveUp();
        Client.WaitForRematchOffer();

        Driver.Tap("Buttons/Rematch");
        Driver.WaitFor("Matching_Opponent_Msg_3");
        Client.WaitFor(MatchingState.Matched);

        // No matchtarget call means that the bot's refusal never went through the server. The two
        // match calls are the first search and the one that followed it.
        Assert.Equal((0, 2), (Client.Lobby.Count("matchtarget"), Client.Lobby.Count("match")));
    }

    [Fact]
    public void AcceptingTheOfferAfterALossOpensTheCharacterMenu()
    {
        Client.StartSearch();
        Client.GiveUp();
        Client.WaitFor(MatchingState.Rematch);

        Driver.Tap("Offer_Character_Upgrade_Button_OK");
        Client.WaitForLobby();

        Driver.WaitFor("CharacterMenu");
    }

    [Fact]
    public void TheBackKeyLeavesASearchButNotAFoundMatch()
    {
        Client.StartSearch();
        Driver.PressBack();
        Client.WaitForLobby();
        // The search was left before a match call went out. Once the state is Matched, the back
        // key has no such effect and the race still comes.
        Assert.Equal(0, Client.Lobby.Count("match"));

        Client.StartSearch();
        Client.WaitFor(MatchingState.Matched);
        Driver.PressBack();
        Client.WaitForRace();
    }

    [Fact]
    public void ACancellationThatCrossesABotsMatchReturnsTheStake()
    {
        Client.StartSearch();
        // Holding the lobby traffic creates the crossing: the server has already taken the stake,
        // as the wallet shows, while the client knows of no match and can still press Leave.
        Client.Lobby.IsHeld = true;
        Driver.WaitUntil(() => Client.ReadAccount(account => account.Wallet.Gold) < StartGold);

        Driver.Tap("Buttons/Leave");
        // Release only after the tap; otherwise the match would reach the client first and nothing
        // would cross.
        Client.Lobby.IsHeld = false;
        Client.WaitForLobby();

        Assert.Equal("1,000", Driver.TextOf("GoldField/Amount"));
    }

    [Fact]
    public void ASearchWaitsForTheConnectionAndEndsWithIt()
    {
        Client.Lobby.Cut(seconds: 8);
        Client.StartSearch();
        // The timeout of 12 seconds outlasts the cut of 8, so the search clock can appear only
        // after the connection is back.
        Driver.WaitFor("FindTime", timeoutSeconds: 12);
        Assert.Matches(@"^0\d:\d\d$", Driver.TextOf("FindTime"));

        Client.Lobby.Cut();
        Client.WaitForLobby();

        // A search ended by a lost connection must not block the next one.
        Client.StartSearch();
        Client.WaitFor(MatchingState.Matched);
    }

    [Fact]
    public void TheRetryBoxCanBeAnsweredWhenTheServerIsLostBeforeTheRace()
    {
        Client.StartSearch();
        Client.WaitFor(MatchingState.Matched);
        // The restart loses the server after the match is found, and the dropped userinfo call
        // makes the client's next attempt fail too, which brings up the retry box.
        Client.World.RestartServers();
        Client.Wire.Next("userinfo", Fault.Drop);

        Driver.Tap("Popup_Common/Ok", timeoutSeconds: 40);
        Client.WaitForLobby();

        Assert.Equal("1,000", Driver.TextOf("GoldField/Amount"));
    }

    [Fact]
    public void MinimisingTheWindowEndsTheSearch()
    {
        Client.StartSearch();
        Driver.WaitFor("FindTime");

        // The search has to end because of the pause, so time passes while the device is still
        // paused.
        Device.Pause(true);
        Driver.Wait(3);
        Device.Pause(false);
        Client.WaitForLobby();

        Assert.Equal("1,000", Driver.TextOf("GoldField/Amount"));
    }

    [Fact]
    public void ARaceThatCannotBeReachedIsRefundedAndItsAddressIsLogged()
    {
        const string error = "the race cannot start: the server does not answer at 127.0.0.1:38401";
        // Announced before the search, because the error is part of the expected outcome here. The
        // same text is compared with the log, which must hold it exactly once.
        Driver.ExpectedErrors.Add(error);
        Client.Stage.Conditions = new(MinDelay: 100, MaxDelay: 100); // like a firewall that drops the packets

        Client.StartSearch();
        Client.WaitFor(MatchingState.StartEvent);
        Client.WaitForLobby();

        Assert.Equal("1,000", Driver.TextOf("GoldField/Amount"));
        Assert.Single(Client.Host.Lines, new LogLine(LogSeverity.Error, error));
    }

    /// <summary>
    /// The first row alters a value, so the play is rejected with a message; the second renames a
    /// field, so the result cannot be read and the lobby appears. The original text must occur in
    /// the frame exactly as written, because Replace leaves the frame unchanged when it finds
    /// nothing.
    /// </summary>
    [Theory]
    [InlineData("\"lose_state\":0", "\"lose_state\":\"5\"", "INVALID_PLAY_RESULT")]
    [InlineData("\"stats\"", "\"unknown\"", "GoldField")]
    public void ARejectedPlayIsExplainedAndAMalformedResultLeadsToTheLobby(
        string original, string replacement, string shown)
    {
        Driver.ExpectedErrors.Add("the result cannot be read");
        string? result = null;
        // The assignment inside the condition keeps a copy of the result frame and is never null,
        // so a frame is dropped exactly when it contains resultinfo.
        Client.Lobby.Drops = frame => frame.Contains("resultinfo") && (result = frame) is not null;
        Client.StartSearch();
        Client.GiveUp();
        Driver.WaitUntil(() => result is not null);

        Client.Lobby.InjectFrame(result!.Replace(original, replacement));

        Driver.WaitFor(shown, timeoutSeconds: 10);
        // The loss stands at 1000 - 100 = 900 even though the client never got a proper result.
        Assert.Equal(900, Client.User.aGold);
    }

    [Fact]
    public void AHundredSearchesLeaveNothingBehind()
    {
        // The first 5 rounds let caches and lazily created objects settle, so the next 95 are
        // compared with a warm state. Counts must be equal; memory may grow by 5 percent.
        var (counts, memory) = MeasureAfter(rounds: 5);

        var (laterCounts, laterMemory) = MeasureAfter(rounds: 95);

        Assert.Equal(counts, laterCounts);
        Assert.InRange(laterMemory, 0, memory * 1.05);
    }

    private (int[] Counts, long Memory) MeasureAfter(int rounds)
    {
        for (int i = 0; i < rounds; i++)
        {
            Client.StartSearch();
            Driver.WaitFor("FindTime");
            Driver.PressBack();
            Client.WaitForLobby();
            // The test's own records grow with each round and would look like a leak, so they are
            // emptied inside the loop.
            Client.Host.ClearRecords();
            Client.Wire.ClearCalls();
            Client.Lobby.ClearRecords();
        }
        Driver.Wait(2);

        var socket = GameSocketNetwork.main!;
        Delegate?[] hooks =
        [
            socket.aOnWaitMatchDelegate, socket.aOnCancelMatchDelegate, socket.aOnMatchInfoDelegate,
            socket.aOnRecvAddFriendDelegate, socket.aOnRecvAcceptFriendDelegate, socket.aOnMatchSessionDelegate,
            PopUpManager.main!.aOnQuitDelegate,
        ];
        // Three object counts are followed by the number of handlers on each hook, with 0 for a
        // null delegate. A handler that is added per search but not removed would raise its entry
        // from round to round.
        int[] counts =
        [
            Client.Host.ObjectCount,
            PopUpManager.main.aStackCount,
            Client.Manager.vGameAlarm.aExecutorCount,
            .. hooks.Select(hook => hook?.GetInvocationList().Length ?? 0),
        ];
        return (counts, GC.GetTotalMemory(forceFullCollection: true));
    }
}
