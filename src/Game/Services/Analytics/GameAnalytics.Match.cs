/*
 * Reports what happened in a match: the character used, heights reached, combos, skills and the
 * result. Callers pass in the measured numbers, while the league grade, map and equipped
 * accessories are looked up through aUser at the time of the call. LogCharacterUsage is the one
 * method here that changes state, by adding to the play count; LogHeightByPlayCount later sorts
 * heights by that count, so whether it is called before or after decides if the current match is
 * included.
 */
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Sim;
using static Climbrace.Game.Matching.MatchingMgr;

namespace Climbrace.Game.Services;

// Events of a match.
public sealed partial class GameAnalytics
{
    private const int cMaximumPlayCount = 500;
    private const int cPlayCountBucketSize = 50;

    /// <summary>
    /// Grade 0 also stands for a player without competition info.
    /// </summary>
    private int aLeagueGrade => aUser.aCompetitionInfo?.vCurrentGrade ?? 0;

    /// <summary>Call once per match: this is where plays are counted. Tutorial and friend matches do not count.</summary>
    public void LogCharacterUsage(VuzaCharacterSpec pCharacterSpec)
    {
        // Skips the count together with the event, so these matches do not move a player to the
        // next play bucket either.
        if (vManager.aFriendMatch || !aUser.IsClearTutorial())
            return;
        _LogEvent(vPvPInGame_Char_PlayCount, $"CharacterPlayCount:{pCharacterSpec.aSpecName}");
        _AddPlayCount();
    }

    public void LogCharacterHeight(string pCharName, int pHeight) =>
        _LogEvent(vPvPInGame_Char_BestHeight, $"Height_{pCharName}:", pHeight);

    public void LogCharacterStrengthHeight(string pCharName, int pFactor, int pHeight) =>
        _LogEvent(vPvPInGame_Char_Strength_BestHeight, $"StrengthHeight_{pCharName}_{pFactor}:", pHeight);

    /// <summary>
    /// Grades are joined as necklace, left ring, right ring. An empty slot is -1, which keeps it
    /// apart from a grade whose value is 0: grade 2, no left ring and grade 0 give "2_-1_0".
    /// </summary>
    public void LogCharacterAccEquipGradeHeight(string pCharName, VuzaCharacter pCharacter, int pHeight)
    {
        string grades = _DescribeSlots(pCharacter, acc => acc is null ? -1 : (int)acc.aSpec.aGrade);
        _LogEvent(vPvPInGame_Char_AccEquipGrade_BestHeight, $"AccEquip_Grade_Height{pCharName}_{grades}:", pHeight);
    }

    /// <summary>
    /// Same slot order as the grades, but here an empty slot is written as 0.
    /// </summary>
    public void LogCharacterAccEquipIDHeight(string pCharName, VuzaCharacter pCharacter, int pHeight)
    {
        string ids = _DescribeSlots(pCharacter, acc => acc?.aAccId ?? 0);
        _LogEvent(vPvPInGame_Char_AccEquipID_BestHeight, $"AccEquip_ID_Height{pCharName}_{ids}:", pHeight);
    }

    /// <summary>
    /// A bucket is named after the upper end of its range: 0 to 49 plays give 50, and 120 plays
    /// give (2 + 1) * 50 = 150. From 500 plays on, everything falls into bucket 500. The remainder
    /// changes only the range just below that, where 10 * 50 % 500 is 0.
    /// </summary>
    public void LogHeightByPlayCount(int pHeight)
    {
        // Existing reports file 450 to 499 plays under bucket 0.
        int bucket = aPlayCount >= cMaximumPlayCount
            ? cMaximumPlayCount
            : (aPlayCount / cPlayCountBucketSize + 1) * cPlayCountBucketSize % cMaximumPlayCount;
        _LogEvent(vPvPInGame_Char_Height_ByRangePlay, $"HeightByPlay_{bucket}", pHeight);
    }

    public void LogRankingGradeByPlayCount() => _LogEvent(vPvPInGame_Ranking_Grade_Play, $"GradeByPlay_{aLeagueGrade}");

    public void LogRankingGradeByHeight(int pHeight) =>
        _LogEvent(vPvPInGame_Ranking_Grade_Height, $"GradeByHeight_{aLeagueGrade}", pHeight);

    /// <summary>
    /// Picks a pair of categories, one for results per character and one for results per map. The
    /// last arm keeps the switch from throwing on any other result.
    /// </summary>
    public void LogResultUserWinLose(string pCharName, ResultType pResultType) =>
        _LogResult("User", pCharName, pResultType switch
        {
            ResultType.Win => (vPvPInGame_Char_UserVs_ResultWin, vPvPInGame_Char_Channel_UserVS_ResultWin),
            ResultType.Lose => (vPvPInGame_Char_UserVs_ResultLose, vPvPInGame_Char_Channel_UserVS_ResultLose),
            ResultType.Draw => (vPvPInGame_Char_UserVs_ResultDraw, vPvPInGame_Char_Channel_UserVS_ResultDraw),
            _ => ("", ""),
        });

    public void LogResultBotWinLose(string pCharName, ResultType pResultType) =>
        _LogResult("Bot", pCharName, pResultType switch
        {
            ResultType.Win => (vPvPInGame_Char_BotVs_ResultWin, vPvPInGame_Char_Channel_BotVs_ResultWin),
            ResultType.Lose => (vPvPInGame_Char_BotVs_ResultLose, vPvPInGame_Char_Channel_BotVs_ResultLose),
            ResultType.Draw => (vPvPInGame_Char_BotVs_ResultDraw, vPvPInGame_Char_Channel_BotVs_ResultDraw),
            _ => ("", ""),
        });

    public void LogBestComboCount(string pCharName, int pBestCnt) =>
        _LogEvent(vPvPInGame_Char_BestCombo, $"BestComboCount_{pCharName}:", pBestCnt);

    public void LogMissComboCount(string pCharName, int pMissCnt) =>
        _LogEvent(vPvPInGame_Char_MissComboCount, $"ComboMissCount_{pCharName}:", pMissCnt);

    /// <summary>
    /// Both events have the same action text, so only the category tells skill A from skill B.
    /// </summary>
    public void LogUseSkillCount(string pCharName, int pSkillCntA, int pSkillCntB)
    {
        _LogEvent(vPvPInGame_Char_UseASkillCount, $"UseSkillCount_{pCharName}:", pSkillCntA);
        _LogEvent(vPvPInGame_Char_UseBSkillCount, $"UseSkillCount_{pCharName}:", pSkillCntB);
    }

    public void LogGameOverState(VuzaPlayer.GameOverState pGameOverState) =>
        _LogEvent(vPvPInGame_GameoverType, $"GameOverState_{pGameOverState}");

    /// <summary>
    /// The count passed in starts at 0: a value of 0 is reported as WinCount:1.
    /// </summary>
    public void LogTutorialClear(int pTutorialWinCnt)
    {
        string variant = GameConfig.get.aUseBETutorialVersion2 != 0 ? "TypeB_" : "TypeA_";
        _LogEvent(vPvPTutorial_BaseClear_ID_Count, $"{variant}Tutorial_WinCount:{pTutorialWinCnt + 1}");
    }

    /// <summary>
    /// Sends each result twice, with and without the character. On map 3 a user match gives
    /// "UserMatchResult_Channel_3_" plus the character's name, and
    /// "UserMatchResult_OnlyChannel_3:". The map is the player's current one, so call this before
    /// it changes.
    /// </summary>
    private void _LogResult(string pOpponentKind, string pCharName, (string Character, string Channel) pCategories)
    {
        int map = aUser.aPlayerVuzaMapSpec.aSpecNo;
        _LogEvent(pCategories.Character, $"{pOpponentKind}MatchResult_Channel_{map}_{pCharName}:");
        _LogEvent(pCategories.Channel, $"{pOpponentKind}MatchResult_OnlyChannel_{map}:");
    }

    /// <summary>
    /// Looks up each slot's serial among the user's accessories. The lookup can yield null, so
    /// pDescribe has to supply a number for that case. The slot order is part of the reported text,
    /// and changing it would make new entries incomparable with earlier ones.
    /// </summary>
    private string _DescribeSlots(VuzaCharacter pCharacter, Func<GameUserData.GameUserAcc?, int> pDescribe)
    {
        int[] serials = [pCharacter.aAccNecklace, pCharacter.aAccLeftRing, pCharacter.aAccRightRing];
        return string.Join('_', serials.Select(serial => pDescribe(aUser.GetAcc(serial))));
    }
}
