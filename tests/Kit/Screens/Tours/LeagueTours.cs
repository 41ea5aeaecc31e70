/*
 * Takes the league menu through its states by changing the account or the world's clock and then
 * opening the league again. LeagueBoard goes from the first visit to the time after the league has
 * closed, LeagueResults looks at a finished league with a high and a low height, and LeagueRace
 * plays one. LeagueRewardRow builds its panel by hand instead of reaching it through the menu.
 */
using Climbrace.Game.Social;
using static Climbrace.Rules.Data.VuzaAccSpec;

namespace Climbrace.Kit.Screens;

/// <summary>Tours of the league menu and the league race.</summary>
internal static class LeagueTours
{
    [Tour]
    public static void LeagueBoard(Tour tour)
    {
        var (client, driver) = (tour.Client, tour.Driver);
        client.EnterLobby(account => account.InLeague(3).WithMoreDiamonds(300).WithCharacter(1001, 2, 2, 2, 2, 2)
            .Wearing(1001, Parts.Necklace, grade: 1).Wearing(1001, Parts.Ring, grade: 2));
        // Without the stored key the league opens with its counsel popup, as on a first visit.
        Preferences.Delete(RankingCounsel.cRanking_Counsel);
        client.OpenLeague();
        driver.Wait(2);
        tour.Capture("RankingCounsel");
        driver.Tap("RankingCounsel/Close");

        // The account changes behind the open menu, so the league has to be reopened before the
        // new height can show.
        client.ChangeAccount(account => account.InLeague(3, height: 300));
        client.ReopenLeague();
        driver.Wait(.55);
        tour.CaptureInMotion("BattleLobby-ranking-moving");
        driver.Wait(1);
        tour.Capture("BattleLobby-ranking");
        driver.Tap("Header/Info");
        tour.Capture("Popup_RankingLeagueInfo");
        driver.PressBack();

        driver.Tap("Reminder/Toggle");
        driver.Tap("TempPanel_Ok");
        // Setting the last entry to the present moment starts the cooldown without playing a race.
        client.ChangeAccount(account => account.League.LastEntry = account.Time.Now);
        client.ReopenLeague();
        tour.Capture("BattleLobby-ranking-cooling");
        driver.Tap("Entry/Cooldown");
        tour.Capture("BattleLobby-choose-league");
        driver.PressBack();

        // Skips just the time left: with an end at 23:00 and a server time of 21:30, it moves on
        // 90 minutes, into the calculating state.
        tour.World.Skip(client.User.aCompetitionTime!.vEnded - client.User.aServerZoneTime);
        tour.Capture("BattleLobby-ranking-calculating");
    }

    [Tour]
    public static void LeagueResults(Tour tour)
    {
        var (client, driver) = (tour.Client, tour.Driver);
        client.EnterLobby(account => account.InLeague(3, height: 355));
        // The height has to be on the account before the day passes, because the result shown
        // afterwards is that of the league which ended meanwhile.
        tour.World.Skip(TimeSpan.FromDays(1));
        client.OpenLeague();
        tour.Capture("Popup_RankingResult");
        driver.Tap("Popup_RankingResult/Ok");
        driver.WaitFor("Popup_RankingTodaysRank/Ok");
        tour.Capture("Popup_RankingTodaysRank");
        driver.Tap("Popup_RankingTodaysRank/Ok");

        client.ChangeAccount(account => account.InLeague(3, height: 165));
        tour.World.Skip(TimeSpan.FromDays(1));
        client.ReopenLeague();
        tour.Capture("Popup_RankingResult-low");
    }

    [Tour]
    public static void LeagueRace(Tour tour)
    {
        var (client, driver) = (tour.Client, tour.Driver);
        client.RaceStyle = RaceStyle.Skilled;
        client.EnterLobby();
        client.OpenLeague();
        client.StartLeagueRace();
        driver.Wait(3);
        tour.CaptureInMotion("BattleStage-league");
        driver.WaitFor("FirstPlace/Crown", timeoutSeconds: 60);
        driver.Wait(.6);
        tour.CaptureInMotion("BattleStage-league-first");
    }

    [Tour]
    public static void LeagueRewardRow(Tour tour)
    {
        tour.Client.EnterLobby();
        tour.Driver.WaitFor("SystemNotice/Notice");
        // Waiting for the notice to appear and then to go keeps it off the capture; checking only
        // that it is gone could succeed before it had come.
        tour.Driver.WaitUntilGone("SystemNotice/Notice");
        var row = Scenes.Instantiate(
            Resources.Load<LobbyRankRewardPanel>(LobbyRankRewardPanel.cPath)!, Scenes.Find(Theme.PopupLayer)!.Transform);
        row.UpdateHeightText(300);
        row.goldText.Write("1,500");
        tour.Capture("LobbyRankRewardPanel");
    }
}
