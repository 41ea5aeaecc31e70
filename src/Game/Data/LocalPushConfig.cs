/*
 * Copies the push settings out of one config sheet into get-only properties, so the sheet is read
 * while the object is built and not on later access. The shared instance comes from _Load, either
 * through the factory given to sInstance or through CreateSingleton, and callers reach it through
 * get. Outside play mode there is no instance, only null.
 */
namespace Climbrace.Game.Data;

/// <summary>The schedule and appearance of local push notifications.</summary>
public sealed class LocalPushConfig(ConfigSheet pSheet)
{
    public const string cCSVTablePath = "LocalPushConfigTableCSV";

    private static readonly Global<LocalPushConfig?> sInstance = new(_Load);

    /// <summary>
    /// The ! only quiets the null check: outside play mode the stored value is null, so callers
    /// must be in play mode before they use the result.
    /// </summary>
    public static LocalPushConfig get => sInstance.Value!;

    /// <summary>
    /// The string is the sheet's key and need not match the property, as here, where the key lacks
    /// "List". The same list object is returned on each access, so a change made by one caller is
    /// seen by the others.
    /// </summary>
    public List<int> aDailyQuestListTargetDays { get; } = pSheet.GetSplitList("DailyQuestTargetDays");
    public int aDailyQuestMidDayHour { get; } = pSheet.GetIntValue("DailyQuestMidDayHour");
    public int aDailyQuestMidDayMin { get; } = pSheet.GetIntValue("DailyQuestMidDayMin");
    public int aDailyQuestTwilightHour { get; } = pSheet.GetIntValue("DailyQuestTwilightHour");
    public int aDailyQuestTwilightMin { get; } = pSheet.GetIntValue("DailyQuestTwilightMin");
    public string aDailyQuestTitleFontColor { get; } = pSheet.GetStringValue("DailyQuestTitleFontColor");
    public string aDailyQuestContentFontColor { get; } = pSheet.GetStringValue("DailyQuestContentFontColor");
    public string aDailyQuestContentBGColor { get; } = pSheet.GetStringValue("DailyQuestContentBGColor");
    public string aDailyQuestContentExpandImgURL { get; } = pSheet.GetStringValue("DailyQuestContentExpandImgURL");

    /// <summary>
    /// These two Min values have no Hour partner, unlike the others, which are the minute half of a
    /// pair.
    /// </summary>
    public int aBoxGetRewardMissMin { get; } = pSheet.GetIntValue("BoxGetRewardMissMin");
    public int aBoxOpenMissMin { get; } = pSheet.GetIntValue("BoxOpenMissMin");
    public string aBoxTitleFontColor { get; } = pSheet.GetStringValue("BoxTitleFontColor");
    public string aBoxContentFontColor { get; } = pSheet.GetStringValue("BoxContentFontColor");
    public string aBoxContentBGColor { get; } = pSheet.GetStringValue("BoxContentBGColor");

    public int aMorningAlarmHour { get; } = pSheet.GetIntValue("MorningAlarmHour");
    public int aMorningAlarmMin { get; } = pSheet.GetIntValue("MorningAlarmMin");
    public int aNightPushStartHour { get; } = pSheet.GetIntValue("NightPushStartHour");
    public int aNightPushStartMin { get; } = pSheet.GetIntValue("NightPushStartMin");
    public int aKoreaNightPushStartHour { get; } = pSheet.GetIntValue("KoreaNightPushStartHour");
    public int aKoreaNightPushStartMin { get; } = pSheet.GetIntValue("KoreaNightPushStartMin");

    public int aRankingPrevEndHour { get; } = pSheet.GetIntValue("RankingPrevEndHour");
    public int aRankingPrevEndMin { get; } = pSheet.GetIntValue("RankingPrevEndMin");
    public List<int> aRankingPrevEndDays { get; } = pSheet.GetSplitList("RankingPrevEndDays");
    public int aRankingPrevEndPushTargetRank { get; } = pSheet.GetIntValue("RankingPrevEndPushTargetRank");
    public int aRankingEndHour { get; } = pSheet.GetIntValue("RankingEndHour");
    public int aRankingEndMin { get; } = pSheet.GetIntValue("RankingEndMin");
    public List<int> aRankingEndDays { get; } = pSheet.GetSplitList("RankingEndDays");
    public int aRankingEndPushTargetRank { get; } = pSheet.GetIntValue("RankingEndPushTargetRank");

    /// <summary>
    /// Replaces the shared instance with a fresh read. A reference taken from get earlier keeps its
    /// old values.
    /// </summary>
    public static void CreateSingleton() => sInstance.Value = _Load();

    /// <summary>
    /// Checks play mode first, so that no sheet is constructed outside it.
    /// </summary>
    private static LocalPushConfig? _Load() =>
        PlayMode.IsPlaying ? new(new(cCSVTablePath, nameof(LocalPushConfig))) : null;
}
