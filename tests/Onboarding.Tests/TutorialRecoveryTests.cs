/*
 * Puts an account at the start of one tutorial section, disturbs it with a crash or a failed
 * request, and checks that the section can still be finished. Start sets the progress that makes
 * the lobby open the section; AssertFinishes plays the rest, compares client and server, and
 * starts a match search. The first match and the postponed accessory tutorial have tests of their
 * own. Faults are set before the requests they should hit.
 */
using Climbrace.Backend.Accounts;
using Climbrace.Game.Tutorial;
using static Climbrace.Backend.Accounts.TutorialStep;
using static Climbrace.Kit.AccessoryActions;

namespace Climbrace.Onboarding.Tests;

/// <summary>The tutorials continue after a crash or a failed request, and each reward is paid once.</summary>
public sealed class TutorialRecoveryTests : LobbyTest
{
    public enum Section { Gold, Box, Characters, Accessories }

    /// <summary>
    /// ReplyLost differs from the others in what the server has done: the step is already recorded
    /// and paid when the client sees a failure, so the repeated request must not pay again.
    /// </summary>
    public enum Failure { Refused, Dropped, ReplyLost }

    private const int ServerError = 100001;

    [Theory]
    [InlineData(Section.Box, "Tuto_40_2"), InlineData(Section.Box, "Tuto_50_0")]
    [InlineData(Section.Characters, "Tuto_3_0")]
    [InlineData(Section.Accessories, "Tuto_10000_3"), InlineData(Section.Accessories, "Tuto_10001_2")]
    [InlineData(Section.Accessories, "Tuto_20000_3"), InlineData(Section.Accessories, "Tuto_20001_0")]
    public void ATutorialContinuesAfterACrash(Section section, string step)
    {
        Start(section);
        // Stops with this step on screen and not yet tapped, so the crash hits a step that the
        // player has seen but not answered.
        Client.FollowLobbyTutorial(until: step);
        Assert.Equal(step, Client.TutorialStepName);

        Client.Kill();
        Client.StartLoading();

        AssertFinishes(section);
    }

    // The failure hits every second request of this name, so each step fails once.
    [Theory]
    [InlineData(Section.Gold, "tutorialrefillgold", Failure.Refused)]
    [InlineData(Section.Gold, "tutorialrefillgold", Failure.ReplyLost)]
    [InlineData(Section.Box, "tutorialclear", Failure.Refused)]
    [InlineData(Section.Box, "tutorialclear", Failure.ReplyLost)]
    [InlineData(Section.Characters, "tutorialclear", Failure.Refused)]
    [InlineData(Section.Characters, "tutorialclear", Failure.ReplyLost)]
    [InlineData(Section.Accessories, "tutorialclear", Failure.Refused)]
    [InlineData(Section.Accessories, "tutorialclear", Failure.ReplyLost)]
    [InlineData(Section.Accessories, "charAcc", Failure.Refused)]
    [InlineData(Section.Accessories, "charAcc", Failure.Dropped)]
    public void ATutorialContinuesAfterAFailedRequest(Section section, string request, Failure failure)
    {
        var fault = failure switch
        {
            Failure.Refused => Fault.Refuse(ServerError),
            Failure.Dropped => Fault.Drop,
            _ => Fault.LoseReply,
        };
        int count = 0;
        // The path is tested first, so count rises only for the named request: numbers 0, 2 and 4
        // fail, 1 and 3 pass.
        Client.Wire.Faults = call => call.Path == $"/{request}" && count++ % 2 == 0 ? fault : null;

        Start(section);

        AssertFinishes(section);
        Assert.True(count > 1, "the request was not sent again");
    }

    [Fact]
    public void TheFirstMatchRestartsAfterACrashAndPaysOnceIfItsReplyIsLost()
    {
        Sheets.ForceTutorial(TutorialVersion.Guided);
        int gold = Client.ReadAccount(account => account.Wallet.Gold);
        Client.StartLoading();
        Client.TapTutorialStep();
        Client.Kill();

        Client.Wire.Next("tutorialmatchresult", Fault.LoseReply);
        Client.RaceStyle = RaceStyle.Skilled;
        Client.StartLoading();
        Client.PlayTutorialMatch();
        Client.FollowLobbyTutorial(until: "Tuto_40_0");

        // One is the request whose reply was lost, the other its repeat; the match cut off by the
        // crash sent none.
        Assert.Equal(2, Client.Wire.Count("tutorialmatchresult"));
        Assert.Equal((gold + 100, gold + 100), (User.aGold, Client.ReadAccount(account => account.Wallet.Gold)));
    }

    [Fact]
    public void ARefusedAccessoryTutorialCanBePostponed()
    {
        PostponeAccessoryTutorial();

        Driver.Tap("BottomSection/Matching");
        Client.StartSearch();
    }

    [Fact]
    public void AfterItWasPostponedDismantlingWorksAndCraftingStartsTheTutorialAgain()
    {
        Client.ChangeAccount(account => account.Own(Ring(0)));
        PostponeAccessoryTutorial();

        Driver.Tap("BottomSection/Accessory");
        Client.TapAccessory(Ring(0));
        Driver.Tap("AccItemSelect/Craft");
        Driver.Tap("Popup_AccCraft/Dismantle");
        Driver.Tap("Popup_Pay/Action");
        Driver.WaitUntilGone("Popup_AccCraft");
        Assert.Empty(Client.ReadAccount(account => account.Accessories.Owned));

        // The ring was just dismantled, so this picks an item that is no longer owned, and
        // crafting it brings the tutorial back at its first step.
        Client.TapAccessory(Ring(0));
        Driver.Tap("AccItemSelect/Craft");
        Driver.Tap("Popup_AccCraft/Craft");

        Driver.WaitUntil(() => Client.TutorialStepName == "Tuto_10000_0");
        AssertFinishes(Section.Accessories);
    }

    /// <summary>
    /// The account's state selects the section: one win and nothing cleared for the box, two wins
    /// and an empty wallet for the gold refill, three wins for the free character, and a character
    /// with all five upgrades at 2 for the accessories. Steps of earlier sections are marked as
    /// cleared so that they do not open first.
    /// </summary>
    private void Start(Section section)
    {
        TutorialStep[] box = [StartBox, OpenBox];
        switch (section)
        {
            case Section.Gold: Client.StartInTutorial(wins: 2, box, account => account.WithGold(0)); break;
            case Section.Box: Client.StartInTutorial(wins: 1, cleared: []); break;
            case Section.Characters: Client.StartInTutorial(wins: 3, box); break;
            default:
                Client.StartInTutorial(wins: 3, [.. box, FreeCharacters],
                    account => account.WithCharacter(1001, 2, 2, 2, 2, 2));
                break;
        }
    }

    /// <summary>The server refuses to record a step, and the player cancels.</summary>
    private void PostponeAccessoryTutorial()
    {
        Start(Section.Accessories);
        // Queued before the walk, so the steps up to Tuto_10000_3 must not send a tutorialclear of
        // their own; otherwise the refusal would be spent before the tap that should meet it.
        Client.Wire.Next("tutorialclear", Fault.Refuse(ServerError));
        Client.FollowLobbyTutorial(until: "Tuto_10000_3");
        Client.TapTutorialStep();
        Driver.Tap("Popup_Common/Cancel");
        Client.DismissLobbyPopups();
    }

    private void AssertFinishes(Section section)
    {
        Client.FollowLobbyTutorial();

        // A reward that only the client or only the server has counted shows up here as a
        // difference.
        Assert.Equal(Client.ReadAccount(account => account.Wallet.Gold), User.aGold);
        switch (section)
        {
            case Section.Gold:
                // The account started with 0, so one refill gives 200; a second payment would make
                // it 400.
                Assert.Equal(200, User.aGold);
                break;
            case Section.Box:
                Assert.True(Client.Manager.vTutorialMgr.aIsClearTreasureBoxRecvReward);
                Driver.Tap("Popup_BoxReward/Close");
                break;
            case Section.Characters:
                Assert.Equal([1001, 2001], User.aPlayerCharacterDict.Keys.Order());
                Client.DismissLobbyPopups();
                break;
            default:
                Assert.Equal(11, User.aAccDic.Count);
                Client.DismissLobbyPopups();
                Driver.Tap("BottomSection/Matching");
                break;
        }
        Client.StartSearch();
    }
}
