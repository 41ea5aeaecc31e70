namespace Climbrace.Game.Services;

/// <summary>The platform's achievements service. Its callbacks run on the main thread, in a later frame.</summary>
public interface ISocialPlatform
{
    void Authenticate(Action<bool> pCallback);
    void SignOut();
    void LoadAchievements(Action<PlatformAchievement[]> pCallback);
    void ReportProgress(string pAchievementId, double pPercent, Action<bool> pCallback);
    void ReportScore(string pLeaderboardId, long pScore, Action<bool> pCallback);
    void ShowAchievements();
    void ShowLeaderboard();
}

/// <summary>The state of an achievement when it was loaded from the service.</summary>
public sealed record PlatformAchievement(string aId, bool aIsCompleted)
{
    public double aPercentCompleted { get; set; }
}
