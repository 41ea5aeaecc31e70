namespace Climbrace.Game.ServerClient;

public sealed partial class GameUserData
{
    /// <summary>
    /// Limits how often the offer wall proposes the Facebook login and share. The counters are device-wide.
    /// </summary>
    public sealed class GameUserFB
    {
        private const string cLoginViewCount = "LoginViewCount";
        private const string cLoginViewDate = "LoginViewDate";
        private const string cShareViewCount = "ShareViewCount";
        private const string cShareViewDate = "ShareViewDate";
        private const int cMaxLoginViewCount = 3;
        private const int cMaxShareViewCount = 3;

        public ViewCounter aLogin { get; } = new(cLoginViewCount, cLoginViewDate, cMaxLoginViewCount);
        public ViewCounter aShare { get; } = new(cShareViewCount, cShareViewDate, cMaxShareViewCount);

        public void Reset()
        {
            aLogin.Reset();
            aShare.Reset();
        }
    }

    /// <summary>Counts the showings of one offer per day, directly in the preferences.</summary>
    public sealed class ViewCounter(string pCountKey, string pDateKey, int pMaxPerDay)
    {
        private static readonly TimeSpan cMinInterval = TimeSpan.FromHours(2);

        private int aCount => Preferences.GetInt(pCountKey);

        // The last showing, or the start of the day being counted.
        private DateTime aDate => DatePreferences.Get(pDateKey) ?? aMain.aServerZoneTime.Date;

        public bool CanShow()
        {
            if (aDate.Date == aMain.aServerZoneTime.Date)
                return aMain.aServerZoneTime - aDate >= cMinInterval && aCount < pMaxPerDay;
            Reset();
            return true;
        }

        public void Increment() => _Store(aCount + 1, aMain.aServerZoneTime);

        public void Reset() => _Store(0, aMain.aServerZoneTime.Date);

        private void _Store(int pCount, DateTime pDate)
        {
            Preferences.SetInt(pCountKey, pCount);
            DatePreferences.Set(pDateKey, pDate);
        }
    }

    // The account that owns the counters.
    private const string cMemberId = "UserFBDataMemberId";

    private readonly GameUserFB mGameUserFB = new();

    /// <summary>Hands the counters to the account that has just logged in, resetting those of another.</summary>
    public void LoadUserFBData()
    {
        string owner = Preferences.GetText(cMemberId);
        if (owner != "" && owner != vManager.aAccountGuid)
            mGameUserFB.Reset();
        Preferences.SetText(cMemberId, vManager.aAccountGuid);
    }

    public bool IsShowLoginView() => mGameUserFB.aLogin.CanShow();

    public bool IsShowShareView() => mGameUserFB.aShare.CanShow();

    public void IncrementLoginViewCount() => mGameUserFB.aLogin.Increment();

    public void IncrementShareViewCount() => mGameUserFB.aShare.Increment();
}
