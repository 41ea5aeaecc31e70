/*
 * Connects the win achievements to the platform's service and passes its answers back through
 * delegates that GameCenter sets. A login must succeed before reports, scores or the service's
 * screens do anything. The achievements must then be loaded, because a report is sent only for one
 * that the loaded list shows as open. GameCenter keeps that order: a successful login starts the
 * load, and the end of the load reports all earned achievements again.
 */
namespace Climbrace.Game.Services;

/// <summary>Maps the game's achievements and leaderboards to the ids of the platform's service.</summary>
public sealed class GoogleLeaderboard : Component, IGameCenter
{
    private const double cCompletePercent = 100;

    public GameCenter vGameCenter = null!;
    public ISocialPlatform vPlatform = null!;

    /// <summary>The ids of the achievements, indexed by <see cref="GameCenter.Achievement"/>.</summary>
    public string[] vAchievementIds = [.. GameCenter.cWinCounts.Select(GetAchievementId)];

    /// <summary>The ids of the leaderboards, indexed by <see cref="GameCenter.Leaderboard"/>.</summary>
    public string[] vLeaderboardIds = [];

    /// <summary>Empty until the first load.</summary>
    public PlatformAchievement[] vAchievements = [];

    public bool aIsLogined => mIsLogined;
    public GameCenter.OnAuthenticateDelegate? aOnAuthenticateDelegate { get; set; }
    public GameCenter.OnReportProgressDelegate? aOnReportProgressDelegate { get; set; }
    public GameCenter.OnReportScoreDelegate? aOnReportScoreDelegate { get; set; }

    /// <summary>
    /// Holds the service's last answer to a login, and is false until the first answer arrives.
    /// </summary>
    private bool mIsLogined;

    protected override void OnCreate() => this.CheckLinks([vGameCenter, vPlatform]);

    /// <summary>The id under which the service knows the achievement for this many wins.</summary>
    public static string GetAchievementId(int pWinCount) => $"wins_{pWinCount}";

    public void Login() => vPlatform.Authenticate(isSuccess =>
    {
        // Must be set before the delegate runs, because the listener goes on to work that depends
        // on a signed-in player.
        mIsLogined = isSuccess;
        aOnAuthenticateDelegate?.Invoke(isSuccess);
    });

    public void Logout() => vPlatform.SignOut();

    public void LoadAchievement(Action? pAfterAction) => vPlatform.LoadAchievements(achievements =>
    {
        // Must be stored before the follow-up action, which reports achievements and looks them up
        // in this list.
        vAchievements = achievements;
        foreach (var achievement in achievements)
            Logger.Log($"load achievement - {achievement.aId} - {achievement.aIsCompleted}");
        pAfterAction?.Invoke();
    });

    public void ReportAchievement(GameCenter.Achievement pAchievement)
    {
        Logger.Log($"GoogleLeaderboard.ReportAchievement() pAchievement={pAchievement} - mIsLogined={mIsLogined}");
        // The enum value is the index, so the ids must keep the order of the enum. Win_40 has
        // value 1 and gives "wins_40".
        string id = vAchievementIds[(int)pAchievement];
        // Does nothing while signed out, before the first load, for an id that the service did not
        // return, or for an achievement already completed when loaded. Nothing is queued here; the
        // caller has to report again after a load.
        if (!mIsLogined || Array.Find(vAchievements, loaded => loaded.aId == id && !loaded.aIsCompleted) is not { } open)
            return;

        Logger.Log("GoogleLeaderboard.ReportAchievement() pAchievement= Report - ");
        // Only the percentage changes. The completed flag keeps its loaded value, so calling again
        // before the next load sends the report again.
        open.aPercentCompleted = cCompletePercent;
        vPlatform.ReportProgress(id, open.aPercentCompleted, isSuccess => aOnReportProgressDelegate?.Invoke(isSuccess));
    }

    public void ReportScore(GameCenter.Leaderboard pLeaderboard, int pScore)
    {
        if (mIsLogined)
            vPlatform.ReportScore(
                vLeaderboardIds[(int)pLeaderboard], pScore, isSuccess => aOnReportScoreDelegate?.Invoke(isSuccess));
    }

    public void ShowAchievementsUi()
    {
        if (mIsLogined)
            vPlatform.ShowAchievements();
    }

    public void ShowLeaderboardUi()
    {
        if (mIsLogined)
            vPlatform.ShowLeaderboard();
    }
}
