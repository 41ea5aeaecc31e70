/*
 * Remembers on which local day the player last did something on the social platform, so that a
 * reward or action can be offered once a day. A setter writes today's date under the action's key,
 * and the matching availability check compares the stored date with today. The first login
 * differs: it is available only until its key has been written once. The feed share also has a
 * counter, which the caller must advance, since marking the day leaves it unchanged.
 */
using System.Globalization;

namespace Climbrace.Game.Services;

/// <summary>The dates and counters of the player's actions on the social platform, kept in the preferences.</summary>
public sealed class PPFFaceBook
{
    private const string cFirstLogin = "FaceBookLogin";
    private const string cDailyInviteGame = "FaceBookInviteGame";
    private const string cDailyFeedShare = "FaceBookFeedShare";
    private const string cFeedShareCount = "FaceBookFeedShareCount";
    private const string cDailyRefreshToken = "FaceBookRefreshToken";
    /// <summary>
    /// Marks a key that was never written. It must not parse as a date, because the day reader
    /// relies on the failed parse to return the zero date, which differs from today and so leaves
    /// the action available.
    /// </summary>
    private const string cNone = "FaceBookNone";
    private const int cRewardFaceBookFirstLogin = 2000;

    public void SetFirstLogin() => _SetDay(cFirstLogin, PPFUtil.NowLocalDay);
    public bool GetAvailableFirstLogin() => Preferences.GetText(cFirstLogin, cNone) == cNone;
    public int GetFirstLoginReward() => cRewardFaceBookFirstLogin;

    public void SetDailyInviteGame() => _SetDay(cDailyInviteGame, PPFUtil.NowLocalDay);
    public bool GetAvailableDailyInviteGame() => _GetDay(cDailyInviteGame) != PPFUtil.NowLocalDay;

    public void SetDailyRefreshToken() => _SetDay(cDailyRefreshToken, PPFUtil.NowLocalDay);
    public bool GetAvailableDailyRefreshToken() => _GetDay(cDailyRefreshToken) != PPFUtil.NowLocalDay;

    public void SetDailyFeedShare() => SetDailyFeedShare(PPFUtil.NowLocalDay);
    /// <summary>
    /// Only the date part is kept and no time zone is converted, so a UTC time is stored as its UTC
    /// day.
    /// </summary>
    public void SetDailyFeedShare(DateTime pDateTime) => _SetDay(cDailyFeedShare, PPFUtil.ConvertDay(pDateTime));
    public bool GetAvailableDailyFeedShare() => GetFeedShareTimestamp() != PPFUtil.NowLocalDay;
    public DateTime GetFeedShareTimestamp() => _GetDay(cDailyFeedShare);

    public void SetFeedShareCount(int pCount) => Preferences.SetInt(cFeedShareCount, pCount);
    public int GetFeedShareCount() => Preferences.GetInt(cFeedShareCount);
    /// <summary>
    /// The reward falls with the shares counted so far: 2000 for the first, 1000 for the second,
    /// 500 from the third on. Read it before raising the count.
    /// </summary>
    public int GetFeedShareReward() => GetFeedShareCount() switch { 0 => 2000, 1 => 1000, _ => 500 };

    /// <summary>
    /// Writes and reads use the invariant culture, so a day survives a change of the device's
    /// language.
    /// </summary>
    private static void _SetDay(string pKey, DateTime pDay) =>
        Preferences.SetText(pKey, pDay.ToString(CultureInfo.InvariantCulture));

    /// <summary>The zero date if it was never written or cannot be read.</summary>
    private static DateTime _GetDay(string pKey) =>
        DateTime.TryParse(Preferences.GetText(pKey, cNone), CultureInfo.InvariantCulture, out var day) ? day : default;
}

/// <summary>
/// Cuts times down to midnight, so that two moments of the same day compare as equal: 08:15 and
/// 23:50 both become 00:00.
/// </summary>
public static class PPFUtil
{
    public static DateTime NowLocalDay => ConvertDay(HostTime.LocalNow);

    public static DateTime ConvertDay(DateTime pTime) => pTime.Date;
}
