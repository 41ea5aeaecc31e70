namespace Climbrace.Game.Services;

/// <summary>An achievements and leaderboards backend. Every operation but the login needs a signed-in player.</summary>
public interface IGameCenter
{
    bool aIsLogined { get; }
    GameCenter.OnAuthenticateDelegate? aOnAuthenticateDelegate { get; set; }
    GameCenter.OnReportProgressDelegate? aOnReportProgressDelegate { get; set; }
    GameCenter.OnReportScoreDelegate? aOnReportScoreDelegate { get; set; }

    void Login();
    void Logout();
    void ReportAchievement(GameCenter.Achievement pAchievement);
    void ReportScore(GameCenter.Leaderboard pLeaderboard, int pScore);
    void LoadAchievement(Action? pAfterAction);
    void ShowAchievementsUi();
    void ShowLeaderboardUi();
}
