using System.Globalization;
using Climbrace.Game.App;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Services;

/// <summary>Where reports on what players do go to.</summary>
public interface IAnalyticsSink
{
    void Event(string category, string action, string label, long value);
}

/// <summary>Reports what the player does.</summary>
public sealed class GameAnalytics : Component
{
    private const string cPlayCountPrefKey = "PvPPlayCount", cTodayPlayCountPrefKey = "PvPTodayPlayCount", cSessionTodayPlayPrefKey = "PvPTodayPlaySession";

    public IAnalyticsSink? vSink;

    /// <summary>Once for each match; this is where matches are counted. Training does not count.</summary>
    public void LogCharacterUsage(VuzaCharacterSpec pCharacterSpec)
    {
        if (!GameManager.main.vUserData.IsClearTutorial())
            return;
        _LogEvent("CharPlayCount", $"CharacterPlayCount:{pCharacterSpec.aSpecName}", 1);
        _AddPlayCount();
    }

    public void LogUseSkillCount(string pCharName, int pSkillCntA, int pSkillCntB)
    {
        _LogEvent("CharUseSkillA", $"UseSkillCount_{pCharName}:", pSkillCntA);
        _LogEvent("CharUseSkillB", $"UseSkillCount_{pCharName}:", pSkillCntB);
    }

    public void LogMissComboCount(string pCharName, int pMissCnt) => _LogEvent("CharMissCombo", $"ComboMissCount_{pCharName}:", pMissCnt);

    public void LogBestComboCount(string pCharName, int pBestCnt) => _LogEvent("CharMaxCombo", $"BestComboCount_{pCharName}:", pBestCnt);

    public void LogGameOverState(VuzaPlayer.GameOverState pGameOverState) => _LogEvent("GameOverState", $"GameOverState_{pGameOverState}", 1);

    public void LogRankingGradeByPlayCount() => _LogEvent("Ranking_Grade_PlayCount", $"GradeByPlay_{_GetGrade()}", 1);

    public void LogRankingGradeByHeight(int pHeight) =>
        _LogEvent("Ranking_Grade_Height", $"GradeByHeight_{_GetGrade()}", pHeight);

    public void LogEvalPopupClick() => _LogEvent("RatePopup", "RatePopupClick:", 1);

    private static int _GetGrade() => GameManager.main.vUserData.aCompetitionInfo?.vCurrentGrade ?? 0;

    private static void _AddPlayCount()
    {
        Preferences.SetInt(cPlayCountPrefKey, Preferences.GetInt(cPlayCountPrefKey) + 1);

        var now = HostTime.LocalNow;
        bool isSameDay = !DateTime.TryParse(Preferences.GetText(cSessionTodayPlayPrefKey), CultureInfo.InvariantCulture, out var last) || last.Day == now.Day;
        Preferences.SetText(cSessionTodayPlayPrefKey, now.ToString(CultureInfo.InvariantCulture));
        Preferences.SetInt(cTodayPlayCountPrefKey, isSameDay ? Preferences.GetInt(cTodayPlayCountPrefKey) + 1 : 1);
    }

    private void _LogEvent(string pEventCategory, string pEventName, long pValue)
    {
        string variant = GameConfig.get.aBalanceVariationSeed >= 1 ? $"_Balance{GameManager.main.aBalanceNo}" : "";
        vSink?.Event(pEventCategory, pEventName + variant, pEventName, pValue);
    }
}
