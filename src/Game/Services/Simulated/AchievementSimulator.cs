namespace Climbrace.Game.Services;

/// <summary>An achievements service that keeps its trophies and the best score in the preferences.</summary>
public sealed class AchievementSimulator : Component, ISocialPlatform
{
    public enum Fault { None, Refuse, Silence }

    private enum Consent { NotAsked, Given, Declined }

    public const string cLeaderboardId = "best_height";

    private const string cPreferencePrefix = "AchievementSimulator.";
    private const double cAnswerDelay = .15;

    /// <summary>Lets tests make every request fail or go unanswered.</summary>
    public Fault aFault { get; set; }

    private static IEnumerable<string> aAchievementIds => GameCenter.cWinCounts.Select(GoogleLeaderboard.GetAchievementId);

    private static Consent aConsent
    {
        get => (Consent)Preferences.GetInt(cPreferencePrefix + nameof(Consent));
        set => Preferences.SetInt(cPreferencePrefix + nameof(Consent), (int)value);
    }

    private bool aAcceptsRequests => aConsent == Consent.Given && aFault == Fault.None;

    private SimulatedPanel? mPanel;

    /// <summary>
    /// The lobby retries a failed sign-in on every arrival, so a player who declined is asked again only after a click.
    /// </summary>
    public void Authenticate(Action<bool> pCallback) => Run(_Authenticate(pCallback,
        pAsks: aConsent == Consent.NotAsked || aConsent == Consent.Declined && Input.Pointer.IsReleased));

    public void SignOut() => aConsent = Consent.NotAsked;

    public void LoadAchievements(Action<PlatformAchievement[]> pCallback)
    {
        PlatformAchievement[] achievements = aAcceptsRequests ? [.. aAchievementIds.Select(_Load)] : [];
        _Answer(pCallback, achievements);
    }

    public void ReportProgress(string pAchievementId, double pPercent, Action<bool> pCallback) =>
        _Answer(pCallback, aAchievementIds.Contains(pAchievementId) && _TryRaise(pAchievementId, pPercent));

    public void ReportScore(string pLeaderboardId, long pScore, Action<bool> pCallback) =>
        _Answer(pCallback, pLeaderboardId == cLeaderboardId && _TryRaise(pLeaderboardId, pScore));

    public void ShowAchievements() =>
        _Open(AchievementSimulatorTemplates.Shelf(wins => _Load(GoogleLeaderboard.GetAchievementId(wins)).aIsCompleted));

    public void ShowLeaderboard() => _Open(AchievementSimulatorTemplates.Leaderboard(_GetValue(cLeaderboardId)));

    private IEnumerator _Authenticate(Action<bool> pCallback, bool pAsks)
    {
        if (pAsks && aFault == Fault.None)
        {
            aConsent = Consent.Declined;
            _Open(AchievementSimulatorTemplates.SignIn(onAccept: () => aConsent = Consent.Given));
            yield return mPanel!.UntilClosed();
        }
        _Answer(pCallback, aAcceptsRequests);
    }

    private void _Open(SimulatedPanel pPanel)
    {
        mPanel.Alive()?.OnClickDestroy();
        mPanel = SimulatedPanel.Open(pPanel);
    }

    private void _Answer<T>(Action<T> pCallback, T pResult)
    {
        if (aFault != Fault.Silence)
            RunLater(() => pCallback(pResult), cAnswerDelay);
    }

    /// <summary>Progress and scores never decrease.</summary>
    private bool _TryRaise(string pId, double pValue)
    {
        if (aAcceptsRequests)
            Preferences.SetInt(cPreferencePrefix + pId, Math.Max(_GetValue(pId), (int)pValue));
        return aAcceptsRequests;
    }

    private static PlatformAchievement _Load(string pId) =>
        new(pId, aIsCompleted: _GetValue(pId) >= 100) { aPercentCompleted = _GetValue(pId) };

    private static int _GetValue(string pId) => Preferences.GetInt(cPreferencePrefix + pId);
}
