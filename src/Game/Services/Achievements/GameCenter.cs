using Climbrace.Game.App;

namespace Climbrace.Game.Services;

/// <summary>
/// Awards the win-count achievements. They are stored on the device first, so earning one does not require a sign-in.
/// </summary>
public sealed class GameCenter : Component
{
    public enum Achievement
    {
        Win_1, Win_40, Win_90, Win_150, Win_300, Win_600, Win_1000, Win_1500, Win_2000, Win_3000, Win_4000,
    }

    public enum Leaderboard { BestHeight }

    public delegate void OnAuthenticateDelegate(bool pIsSuccess);
    public delegate void OnReportProgressDelegate(bool pIsSuccess);
    public delegate void OnReportScoreDelegate(bool pIsSuccess);

    /// <summary>The wins that earn each <see cref="Achievement"/>, indexed by its value.</summary>
    public static readonly int[] cWinCounts = [1, 40, 90, 150, 300, 600, 1000, 1500, 2000, 3000, 4000];

    private const string cUpdatedKey = "IsAchievementUpdated";
    private const string cAuthenticatedKey = "GameCenterAuthenticated";

    public GameManager vManager = null!;
    public GoogleLeaderboard vGoogleLeaderboard = null!;

    public IGameCenter aInterface => vGoogleLeaderboard;

    /// <summary>The wins that earn each achievement, in ascending order.</summary>
    public OrderedDictionary<Achievement, int> aAchievementDict { get; } =
        new(Enum.GetValues<Achievement>().Zip(cWinCounts, KeyValuePair.Create));

    /// <summary>The lowest win count that can earn something new; <see cref="int.MaxValue"/> if nothing is left.</summary>
    public int aNextAchievementWinCount { get; private set; } = int.MaxValue;

    /// <summary>Whether an achievement was earned since the service's screen was last opened.</summary>
    public bool aIsAchievementUpdated
    {
        get => Preferences.GetInt(cUpdatedKey) == 1;
        private set => Preferences.SetInt(cUpdatedKey, value ? 1 : 0);
    }

    /// <summary>Whether a sign-in was ever answered on this device, successfully or not.</summary>
    public bool aIsAuthenticated => Preferences.GetInt(cAuthenticatedKey) > 0;

    /// <summary>Receives the result of a sign-in. The listener clears it.</summary>
    public Action<bool>? aOnAuthenticateAction { get; set; }

    protected override void OnCreate()
    {
        this.CheckLinks([vManager, vGoogleLeaderboard]);
        aInterface.aOnAuthenticateDelegate = OnAuthenticate;
        aInterface.aOnReportProgressDelegate = OnReportProgress;
        aInterface.aOnReportScoreDelegate = OnReportScore;

        foreach (var (_, winCount) in aAchievementDict.Reverse().TakeWhile(entry => !_IsEarned(entry.Key)))
        {
            aNextAchievementWinCount = winCount;
            Logger.Log($"GameCenter - awake - next win count - {winCount}");
        }
    }

    /// <summary>Earns and reports every achievement that this total of wins reaches.</summary>
    public void UpdateAchievementWinCount(int pWinCount)
    {
        if (pWinCount < aNextAchievementWinCount)
            return;

        foreach (var (achievement, winCount) in aAchievementDict)
        {
            if (winCount > pWinCount)
            {
                aNextAchievementWinCount = winCount;
                Logger.Log($"UpdateAchievementWinCount - return - aNextAchievementWinCount={winCount}");
                return;
            }
            if (!_IsEarned(achievement))
                _Earn(achievement);
        }

        aNextAchievementWinCount = int.MaxValue;
        Logger.Log($"aNextAchievementPlayCount={aNextAchievementWinCount}");
    }

    /// <summary>Reports all earned achievements again, including those earned while signed out.</summary>
    public void RefreshAllAchievements()
    {
        foreach (var achievement in aAchievementDict.Keys.Where(_IsEarned))
        {
            Logger.Log($"RefreshAllAchievement - key - {_KeyOf(achievement)}");
            aInterface.ReportAchievement(achievement);
        }
    }

    public void ResetAchievementUpdate() => aIsAchievementUpdated = false;

    public void OnAuthenticate(bool pIsSuccess)
    {
        Logger.Log($"_OnAuthenticate() pIsSuccess={pIsSuccess}");
        Preferences.SetInt(cAuthenticatedKey, 1);
        if (pIsSuccess)
            aInterface.LoadAchievement(RefreshAllAchievements);
        aOnAuthenticateAction?.Invoke(pIsSuccess);
    }

    public void OnReportProgress(bool pIsSuccess) => Logger.Log($"_OnReportProgress() pIsSuccess={pIsSuccess}");

    public void OnReportScore(bool pIsSuccess) => Logger.Log($"_OnReportScore() pIsSuccess={pIsSuccess}");

    private void _Earn(Achievement pAchievement)
    {
        string key = _KeyOf(pAchievement);
        Logger.Log($"UpdateAchievementWinCount - key - {key}");
        Preferences.SetText(key, key);
        aInterface.ReportAchievement(pAchievement);
        aIsAchievementUpdated = true;
    }

    private static bool _IsEarned(Achievement pAchievement) => Preferences.Has(_KeyOf(pAchievement));

    private static string _KeyOf(Achievement pAchievement) => $"Achievement.WinCount_{pAchievement}";
}
