/*
 * Shows the stage and character menus for accounts at different points of progress. Each tour sets
 * up gold, stages, characters and items as the client enters, then pages through the carousels
 * with a fixed number of taps. Those counts depend on the account, so changing what is granted can
 * move a capture to another page. Veteran is the shared account of CharacterSelection and
 * CharacterProfiles, while Upgrades starts from a weaker character.
 */
using Climbrace.Backend.Accounts;
using static Climbrace.Rules.Data.VuzaAccSpec;

namespace Climbrace.Kit.Screens;

/// <summary>Tours of the match menu and the character menu.</summary>
internal static class MenuTours
{
    [Tour]
    public static void StageCarousel(Tour tour)
    {
        var driver = tour.Driver;
        tour.Client.EnterLobby(account => account.WithGold(450).WithStagesUpTo(4)
            .WithDailyQuestsDone().WithStageQuestWins(2, 3).WithStageQuestWins(4, 5));
        driver.Wait(4); // the welcome notice leaves
        driver.Tap("Quest/Progress");
        tour.Capture("BattleLobby-main-hint");
        // The hint opened by the tap above has to go before the plain menu can be captured.
        driver.WaitUntilGone("Quest/Hint");
        tour.Capture("BattleLobby-main");
        driver.TapRepeatedly("SelectStage/Next", times: 2);
        tour.Capture("BattleLobby-main-claim");
        driver.Tap("SelectStage/Next");
        tour.Capture("BattleLobby-main-locked");
    }

    [Tour]
    public static void StageOpening(Tour tour)
    {
        tour.Client.StartInLobby(account => account.Channels.Wins[1] = 5);
        // The wins set above make the stage popup one of those shown on arrival; the popups ahead
        // of it are dismissed and this one is left open.
        tour.Client.DismissLobbyPopups(until: "Popup_StageOpen");
        tour.Capture("Popup_StageOpen");
    }

    [Tour]
    public static void CharacterSelection(Tour tour)
    {
        var driver = tour.Driver;
        tour.Client.EnterLobby(account => Veteran(account).WithStagesUpTo(8)
            .WithGold(99_999_999).WithMoreDiamonds(99_999_000));
        driver.TapRepeatedly("SelectStage/Next", times: 2);
        driver.Tap("SelectStage/Enter");
        tour.Capture("BattleLobby-choose-max");
        driver.Tap("SelectCharacter/Slots/Ring");
        tour.Capture("BattleLobby-choose-tooltip");
        // The second tap on the ring closes its tooltip, so that it does not stay over the next
        // characters.
        driver.Tap("SelectCharacter/Slots/Ring");
        driver.TapRepeatedly("SelectCharacter/Next", times: 2);
        tour.Capture("BattleLobby-choose");

        driver.PressBack();
        // Moves four stages on from the one entered above, to a stage where the character reached
        // by the same two taps is shown as locked.
        driver.TapRepeatedly("SelectStage/Next", times: 4);
        driver.Tap("SelectStage/Enter");
        driver.TapRepeatedly("SelectCharacter/Next", times: 2);
        tour.Capture("BattleLobby-choose-locked");
    }

    [Tour]
    public static void CharacterProfiles(Tour tour)
    {
        var driver = tour.Driver;
        tour.Client.EnterLobby(account => Veteran(account));
        driver.Tap("BottomSection/CharacterInfo");
        driver.Tap("InfoTab/SkillA");
        tour.Capture("BattleLobby-character-max");
        driver.Tap("InfoTab/Upgrade");
        tour.Capture("BattleLobby-upgrade-max");
        driver.PressBack();
        driver.Tap("InfoTab/Next");
        tour.Capture("BattleLobby-character");
        // With the tap above this makes five, which leads past the four characters that Veteran
        // grants.
        driver.TapRepeatedly("InfoTab/Next", times: 4);
        tour.Capture("BattleLobby-character-locked");
    }

    [Tour]
    public static void Upgrades(Tour tour)
    {
        var driver = tour.Driver;
        tour.Client.EnterLobby(account => account.WithCharacter(1001, 1, 0, 1, 2, 1).WithGold(450).WithMoreDiamonds(320));
        driver.Tap("BottomSection/CharacterInfo");
        driver.Tap("InfoTab/Upgrade");
        tour.Capture("BattleLobby-upgrade");

        tour.Client.Grant(gold: 100_000); // the next reply tells the client
        tour.Client.Upgrade("Diamond");
        driver.Wait(1.2);
        tour.Capture("upgradeSuccess");

        // Repeats the upgrade until one fails, so the number of tries is not fixed and steps added
        // later can't count on a certain level.
        tour.Client.UpgradeUntilItFails();
        driver.Wait(1.2);
        tour.Capture("upgradeFail");
    }

    /// <summary>
    /// Grants four characters with falling progress: 1001 with the top values here and two items,
    /// 2001 mixed, 3001 with two values and 4001 with none. Callers add their own changes to the
    /// account it returns.
    /// </summary>
    private static Account Veteran(Account account) => account
        .WithCharacter(1001, 2, 2, 2, 2, 2).Wearing(1001, Parts.Necklace, grade: 4).Wearing(1001, Parts.Ring, grade: 2)
        .WithCharacter(2001, 2, 1, 1, 2, 1).WithCharacter(3001, 1, 1).WithCharacter(4001).WithGold(12_450);
}
