/*
 * Copies the game's configuration sheet into typed properties during construction, then offers
 * conversions and lookups built on them. The shared instance comes from _Load, either through the
 * Global or through CreateSingleton. Conversions between metres and course coordinates rest on
 * aJumpHeightScale, sprite methods add a postfix to the icon sets read from the sheet, and the
 * ranking and reward methods are plain arithmetic. Properties are filled by initializers, which
 * can use the sheet parameter and static helpers but not other instance properties, so some rows
 * are read more than once.
 */
namespace Climbrace.Rules.Data;

/// <summary>
/// The tuning values. Unless stated otherwise, times are in ms, lengths in thousandths of a world unit and scales in
/// thousandths. Every row is required, even an unused one: a sheet without it belongs to another version.
/// </summary>
public sealed class GameConfig(GameConfigSheet pSheet)
{
    public const string cCSVTablePath = "GameConfigTableCSV";

    /// <summary>
    /// The step in ms that aUpdateRate falls back to when the sheet gives 0 or less.
    /// </summary>
    private const int cUpdateRate = 3;
    /// <summary>
    /// The number of item templates to read. The bundle and the path of a template share an index,
    /// so both sheet rows need this many values.
    /// </summary>
    private const int cItemTypeCount = 6;

    /// <summary>
    /// Indexed by ranking minus one. The length must equal GameRankingDataCount in the sheet, which
    /// _Load checks, so change both together.
    /// </summary>
    private static readonly string[] cRankingTexts =
        ["1st", "2nd", "3rd", "4th", "5th", "6th", "7th", "8th", "9th", "10th"];

    private static readonly Global<GameConfig?> sInstance = new(_Load);

    /// <summary>
    /// Null if the instance was created outside play mode, because _Load then returns null. The !
    /// only quiets the compiler, so callers must run during play.
    /// </summary>
    public static GameConfig get => sInstance.Value!;

    /// <summary>Metres per world unit, in thousandths. Sheets and the UI give heights in metres.</summary>
    public int aJumpHeightScale { get; } = pSheet.aJumpHeightScale;

    public string aBalanceVersion { get; } = pSheet.GetStringValue("BalanceVersion");
    public int aDefaultBalanceNo { get; } = pSheet.GetIntValue("DefaultBalanceNo");
    public int aBalanceCount { get; } = pSheet.aBalanceCount;

    /// <summary>If 1 or more, analytics events include the balance number.</summary>
    public int aBalanceVariationSeed { get; } = pSheet.GetIntValue("BalanceVariationSeed");

    public GameInputType aGameInputType { get; } = _ParseInputType(pSheet.GetStringValue("GameInputType"));
    /// <summary>
    /// The number of places in one grade. GetTotalRanking multiplies by it, and it should match the
    /// length of cRankingTexts.
    /// </summary>
    public int aGameRankingDataCount { get; } = pSheet.GetIntValue("GameRankingDataCount");
    public int aGameRankingGradeCount { get; } = pSheet.GetIntValue("GameRankingGradeCount");
    public int aTimeAttackModeTimeLimit { get; } = pSheet.GetMilliIntValue("TimeAttackModeTimeLimit");
    public int aTimeAttackModeWarningTime { get; } = pSheet.GetMilliIntValue("TimeAttackModeWarningTime");
    public int aSyncFps { get; } = pSheet.GetIntValue("SyncFps");

    // The course
    public int aSideWallMinX { get; } = pSheet.GetMilliIntValue("LeftWallX");
    public int aSideWallMaxX { get; } = pSheet.GetMilliIntValue("RightWallX");
    /// <summary>
    /// The midpoint by integer division: walls at -2500 and 3500 give 500.
    /// </summary>
    public int aCenterX => (aSideWallMinX + aSideWallMaxX) / 2;
    public Vector3 aPlatformScaleCorrection { get; } = _GetScaleCorrection(pSheet);
    /// <summary>
    /// Reads the correction from the sheet again because an initializer cannot refer to
    /// aPlatformScaleCorrection. The cast drops the fraction: a tile width of 500 with an X
    /// correction of 1.5 gives 750.
    /// </summary>
    public int aPlatformTileWidth { get; } =
        (int)(_GetScaleCorrection(pSheet).X * pSheet.GetMilliIntValue("PlatformTileWidth"));
    public int aPlatformTileHalfWidth => aPlatformTileWidth / 2;
    /// <summary>
    /// The generation range ends one full tile width inside each wall: walls at -3000 and 3000 with
    /// a tile width of 600 leave -2400 to 2400.
    /// </summary>
    public int aPlatformGenerationMinX => aSideWallMinX + aPlatformTileWidth;
    public int aPlatformGenerationMaxX => aSideWallMaxX - aPlatformTileWidth;
    public int aPlatformTileCountMin { get; } = pSheet.GetIntValue("PlatformTileCountMin");
    public int aPlatformTileCountMax { get; } = pSheet.GetIntValue("PlatformTileCountMax");
    public int aPlatformSearchIntervalHeight { get; } = pSheet.GetMilliIntValue("PlatformSearchIntervalHeight");
    public int aTrapBlockWidth { get; } = pSheet.GetMilliIntValue("TrapBlockWidth");
    /// <summary>
    /// Integer division drops an odd thousandth, so a width of 501 gives 250. The other half widths
    /// round the same way.
    /// </summary>
    public int aTrapBlockHalfWidth => aTrapBlockWidth / 2;
    public int aTrapBlockTopHeightOffset { get; } = pSheet.GetMilliIntValue("TrapBlockTopHeightOffset");
    public int aTrapBlockBottomHeightOffset { get; } = pSheet.GetMilliIntValue("TrapBlockBottomHeightOffset");
    public int aTrapHoleWidth { get; } = pSheet.GetMilliIntValue("TrapHoleWidth");
    public int aTrapHoleHalfWidth => aTrapHoleWidth / 2;
    public int aTrapSpringWidth { get; } = pSheet.GetMilliIntValue("TrapSpringWidth");
    public int aTrapSpringHalfWidth => aTrapSpringWidth / 2;

    // The rising flame: one value for each balance number
    public int[] aBottomFlameStartHeights { get; } = pSheet.GetBalanceHeights("BottomFlameStartHeights");
    /// <summary>
    /// The sheet rows of this offset and the next are named without "Offset", so searching the
    /// sheet for the property name does not find them.
    /// </summary>
    public int[] aBottomFlameShowStartHeightOffsets { get; } = pSheet.GetBalanceHeights("BottomFlameShowStartHeights");
    public int[] aBottomFlameShowEndHeightOffsets { get; } = pSheet.GetBalanceHeights("BottomFlameShowEndHeights");
    public int[] aBottomFlameHideTimes { get; } = pSheet.GetBalanceTimes("BottomFlameHideTimes");
    public int[] aBottomFlameShowTimes { get; } = pSheet.GetBalanceTimes("BottomFlameShowTimes");
    public int[] aBottomFlameSlowScrollTimes { get; } = pSheet.GetBalanceTimes("BottomFlameSlowScrollTimes");
    public int[] aBottomFlameSlowScrollDistances { get; } = pSheet.GetBalanceHeights("BottomFlameSlowScrollDistances");
    public int[] aBottomFlameFastScrollStartDelays { get; } = pSheet.GetBalanceTimes("BottomFlameFastScrollStartDelays");
    public int[] aBottomFlameFastScrollTimes { get; } = pSheet.GetBalanceTimes("BottomFlameFastScrollTimes");
    public int[] aBottomFlameFastScrollDistances { get; } = pSheet.GetBalanceHeights("BottomFlameFastScrollDistances");

    // Background layers
    public int aBlockLayerCount { get; } = pSheet.GetIntValue("BlockLayerCount");

    /// <summary>How fast each layer scrolls relative to the course, in hundredths of a percent.</summary>
    public int[] aBlockLayerScrollPercentInts { get; } = _GetLayerScrollPercents(pSheet);

    /// <summary>
    /// The same percentages as fractions: 50% is held as 5000 and becomes 0.5. The sheet is read
    /// again because an initializer cannot use aBlockLayerScrollPercentInts.
    /// </summary>
    public float[] aBlockLayerScrollRatios { get; } =
        Array.ConvertAll(_GetLayerScrollPercents(pSheet), percent => percent * .0001f);

    // Items and physics
    public int aSafeLandingMarginX { get; } = pSheet.GetMilliIntValue("SafeLandingMarginX");
    /// <summary>
    /// The width is converted to thousandths before it is halved, so fractions of a unit survive:
    /// 0.5 becomes 500 and then 250.
    /// </summary>
    public int aItemHalfWidth { get; } = pSheet.GetMilliIntValue("ItemColliderWidth") / 2;
    public int aItemHeight { get; } = pSheet.GetMilliIntValue("ItemColliderHeight");
    public int aComboUpCountChangeDelay { get; } = pSheet.GetMilliIntValue("ComboUpCountChangeDelay");
    public int aMaxBarrierCount { get; } = pSheet.GetIntValue("MaxBarrierCount");
    /// <summary>
    /// Comes from the row BarrierItemBuffAlarmTime, whose name differs from the property's.
    /// </summary>
    public int aBuffEndAlarmTime { get; } = pSheet.GetMilliIntValue("BarrierItemBuffAlarmTime");
    public int aStartSpeedScale { get; } = pSheet.GetMilliIntValue("StartSpeedScale");
    public int aGravityAccel { get; } = pSheet.GetMilliIntValue("Gravity");
    /// <summary>
    /// Held as a percentage, so a scale of 1.5 in the sheet becomes 150.
    /// </summary>
    public int aJumpGaugePercent { get; } = pSheet.GetCentiIntValue("JumpGaugeScale");

    /// <summary>The fall distance that ends a run. Positive here, negative in the sheet.</summary>
    public int aGameOverHeightOffset { get; } =
        pSheet.GetMilliIntValue("GameOverHeightOffset") * -1000 / pSheet.aJumpHeightScale;

    /// <summary>
    /// Converts metres in the sheet to course coordinates. With a scale of 500, which is half a
    /// metre per world unit, 3 m becomes 3000 * 1000 / 500 = 6000, or 6 units. The product is an
    /// int, so the sheet value has to stay below about 2,147 m.
    /// </summary>
    public int aBigJumpHeightOffset { get; } =
        pSheet.GetMilliIntValue("BigJumpHeightOffset") * 1000 / pSheet.aJumpHeightScale;
    public int aPreLandingJumpDelay { get; } = pSheet.GetMilliIntValue("PreLandingJumpDelay");
    public int aMaxPlayerCount { get; } = pSheet.GetIntValue("MaxPlayerCount");

    /// <summary>The duration of one simulation step, in ms.</summary>
    public int aUpdateRate { get; } = pSheet.GetIntValue("UpdateRate") is > 0 and var rate ? rate : cUpdateRate;

    public int aSlowMin { get; } = pSheet.GetMilliIntValue("SlowMin");
    public int aSlowMax { get; } = pSheet.GetMilliIntValue("SlowMax");
    public int aSlowSnap { get; } = pSheet.GetMilliIntValue("SlowSnap");
    /// <summary>
    /// Read as a plain integer, unlike the slow values around it, so it is not in thousandths.
    /// </summary>
    public int aSlowSnapRange { get; } = pSheet.GetIntValue("SlowSnapRange");

    /// <summary>The duration of the slow-motion snap, in seconds.</summary>
    public float aSlowSnapDuration { get; } = pSheet.GetMilliIntValue("SlowSnapDuration") / 1000f;

    // Templates and sounds of the race
    public AssetKey?[] aItemPrefabAssetKeys { get; } = pSheet.GetValues(cItemTypeCount, "ItemPrefabPaths",
        (row, i) => AssetBundleTable.CreateAssetKey(
            pSheet.GetStringValue("ItemPrefabBundles", i), pSheet.GetStringValue(row, i)));

    public AssetKey? aDefaultBgmAssetKey { get; } = pSheet.GetAssetKeyValue("DefaultBgm");
    public AssetKey? aItemGetSoundAssetKey { get; } = pSheet.GetAssetKeyValue("ItemGetSound");
    public AssetKey? aTouchSoundAssetKey { get; } = pSheet.GetAssetKeyValue("TouchSound");
    public AssetKey? aRankingStageBGMAssetKey { get; } = pSheet.GetAssetKeyValue("Ranking_Stage_BGM");

    // Prices and rewards

    /// <summary>Despite its name, the minutes of waiting that one diamond skips.</summary>
    public int aTreasureBoxSkipCostPerMin { get; } = pSheet.GetIntValue("TreasureBoxSkipCostPerMin");

    public int aTreasureBoxOneMoreCost { get; } = pSheet.GetIntValue("TreasureBoxOneMoreCost");
    public string aUserDisplayNameDefaultKey { get; } = pSheet.GetStringValue("UserDisplayNameDefaultKey");
    public string[] aGivenCharacterSpecNames { get; } = [pSheet.GetStringValue("GivenCharacter")];
    public int aEvaluationRewardHeight { get; } = pSheet.GetIntValue("EvaluationRewardHeight");
    public int aEvaluationRewardGold { get; } = pSheet.GetIntValue("EvaluationRewardGold");
    public int aEvaluationStarCount { get; } = pSheet.GetIntValue("EvaluationStarCount");
    public int aStartGold { get; } = pSheet.GetIntValue("StartGold");
    public int aStartDiamond { get; } = pSheet.GetIntValue("StartDiamond");
    public int aStartCraftPoint { get; } = pSheet.GetIntValue("StartCraftPoint");

    /// <summary>The interval between insurance payouts, in hours.</summary>
    public int aInsuranceInterval { get; } = pSheet.GetIntValue("InsuranceInterval");

    public int aRankingEntranceCoolTimeHour { get; } = pSheet.GetIntValue("RankingEntranceCoolTimeHour");

    /// <summary>Diamonds for each day of the attendance calendar.</summary>
    public List<int> aAttendanceRewards { get; } = pSheet.GetSplitList("AttendanceRewards");

    /// <summary>In metres. The server picks one each day as the goal of the daily climbing quest.</summary>
    public List<int> aDailyHeightGoals { get; } = pSheet.GetSplitList("DailyHeightGoals");

    // Rewards for returning players: parallel lists of days absent, reward type and amount
    public List<int> aSleepUserTargetDays { get; } = pSheet.GetSplitList("SleepUserTargetDays");
    /// <summary>
    /// Entries match those of the other two lists by index. ConfigSheet.GetSplitList skips empty
    /// pieces, so "1||3" gives two entries and shifts the later ones; keep the three rows equally
    /// long and without gaps.
    /// </summary>
    public List<int> aSleepUserRewardType { get; } = pSheet.GetSplitList("SleepUserRewardType");
    public List<int> aSleepUserRewardValue { get; } = pSheet.GetSplitList("SleepUserRewardValue");

    // Friends and tutorial
    public int aFriendMatchVuzaMapSepcNo { get; } = pSheet.GetIntValue("FriendMatchMapSpecNo");
    public int aConfigTutorialWinCount { get; } = pSheet.GetIntValue("TutorialWinCount");
    /// <summary>
    /// Starts with the sheet's value, and is the one property here with a setter, which
    /// SetTutorialABTest uses.
    /// </summary>
    public int aUseBETutorialVersion2 { get; private set; } = pSheet.GetIntValue("UseBETutorialVersion2");

    /// <summary>Forces a tutorial variant. With 0 the variant depends on the account.</summary>
    public int aForceSelectTutorialType { get; } = pSheet.GetIntValue("ForceSelectTutorialType");

    public int aTutorialLimitTime { get; } = pSheet.GetMilliIntValue("TutorialLimitTime");

    // Test switches
    public bool aIsTestBalanceButton { get; } = pSheet.GetBoolValue("TestBalanceButton");
    public bool aIsTestOptionButton { get; } = pSheet.GetBoolValue("TestOptionButton");
    public bool aIsTestCheatMenu { get; } = pSheet.GetBoolValue("TestCheatMenu");
    public bool aIsTestFreePlay { get; } = pSheet.GetBoolValue("TestFreePlay");

    // Advertising networks
    public string aFyberAppIdAndroid { get; } = pSheet.GetStringValue("FyberAppIdAndroid");
    /// <summary>
    /// The values for both platforms are loaded whichever one is running. Nothing in this class
    /// chooses between them, so each user of these properties must pick the right one.
    /// </summary>
    public string aFyberAppIdApple { get; } = pSheet.GetStringValue("FyberAppIdApple");
    public string aFyberSecurityTokenAndroid { get; } = pSheet.GetStringValue("FyberSecurityTokenAndroid");
    public string aFyberSecurityTokenApple { get; } = pSheet.GetStringValue("FyberSecurityTokenApple");
    public string aAdColonyAppIdAndroid { get; } = pSheet.GetStringValue("AdColonyAppIdAndroid");
    public string aAdColonyAppIdApple { get; } = pSheet.GetStringValue("AdColonyAppIdApple");
    public string aAdColonyZoneIdAndroid { get; } = pSheet.GetStringValue("AdColonyZoneIdAndroid");
    public string aAdColonyZoneIdApple { get; } = pSheet.GetStringValue("AdColonyZoneIdApple");
    public string aAdColonySecretKeyAndroid { get; } = pSheet.GetStringValue("AdColonySecretKeyAndroid");
    public string aAdColonySecretKeyApple { get; } = pSheet.GetStringValue("AdColonySecretKeyApple");
    public string aVungleAppIdAndroid { get; } = pSheet.GetStringValue("VungleAppIdAndroid");
    public string aVungleAppIdApple { get; } = pSheet.GetStringValue("VungleAppIdApple");
    public string aEngineAdsGameIdAndroid { get; } = pSheet.GetStringValue("EngineAdsGameIdAndroid");
    public string aEngineAdsGameIdApple { get; } = pSheet.GetStringValue("EngineAdsGameIdApple");
    public string aEngineAdsPlacementIdAndroid { get; } = pSheet.GetStringValue("EngineAdsPlacementIdAndroid");
    public string aEngineAdsPlacementIdApple { get; } = pSheet.GetStringValue("EngineAdsPlacementIdApple");
    /// <summary>
    /// The Fan values have no separate Android and Apple rows, unlike the networks above.
    /// </summary>
    public string aFanAppId { get; } = pSheet.GetStringValue("FanAppId");
    public string aFanSecretCode { get; } = pSheet.GetStringValue("FanSecretCode");
    public string aFanPlacementIdInterstitial { get; } = pSheet.GetStringValue("FanPlacementIdInterstitial");
    public int aOfferWallShowLimit { get; } = pSheet.GetIntValue("OfferWallShowLimit");
    public int aRewardedVideoRequestDelayMinutes { get; } = pSheet.GetIntValue("RewardedVideoRequestDelayMinutes");
    public int aStageRewardedVideoRewardGold { get; } = pSheet.GetIntValue("StageRewardedVideoRewardGold");
    public int aShopRewardedVideoRewardGold { get; } = pSheet.GetIntValue("ShopRewardedVideoRewardGold");
    public int aInterstitialPlayCount { get; } = pSheet.GetIntValue("InterstitialPlayCount");
    public int aInterstitialShowLimit { get; } = pSheet.GetIntValue("InterstitialShowLimit");

    // Servers and pages
    public string aDevelopServerUrl { get; } = pSheet.GetStringValue("DevelopServerUrl");
    /// <summary>
    /// Development and live addresses are loaded side by side, and the choice between them is left
    /// to the caller.
    /// </summary>
    public string aLiveServerUrl { get; } = pSheet.GetStringValue("LiveServerUrl");
    public string aPVPDevelopServerUrl { get; } = pSheet.GetStringValue("PVPDevelopServerUrl");
    public string aPVPLiveServerUrl { get; } = pSheet.GetStringValue("PVPLiveServerUrl");
    public string aDodoRuvaUrlAndroid { get; } = pSheet.GetStringValue("DodoRuvaUrlAndroid");
    public string aDodoRuvaUrlApple { get; } = pSheet.GetStringValue("DodoRuvaUrlApple");
    public string aEvaluationUrlAndroid { get; } = pSheet.GetStringValue("EvaluationUrlAndroid");
    public string aEvaluationUrlApple { get; } = pSheet.GetStringValue("EvaluationUrlApple");
    public string aUpdateUrlAndroid { get; } = pSheet.GetStringValue("UpdateUrlAndroid");
    public string aUpdateUrlApple { get; } = pSheet.GetStringValue("UpdateUrlApple");
    public string aSingleVersionUrlAndroid { get; } = pSheet.GetStringValue("SingleVersionUrlAndroid");
    public string aSingleVersionUrlApple { get; } = pSheet.GetStringValue("SingleVersionUrlApple");
    public string aOrvexGDPRUrl { get; } = pSheet.GetStringValue("OrvexGDPRUrl");
    public string aOrvexCoolingOffUrl { get; } = pSheet.GetStringValue("OrvexCoolingOffUrl");
    public string aProbabilityDetailURL { get; } = pSheet.GetStringValue("ProbabilityDetailURL");
    public string aOrvexPrivacySummaryURL { get; } = pSheet.GetStringValue("OrvexPrivacySummaryURL");
    public string aOrvexSoftwareURL { get; } = pSheet.GetStringValue("OrvexSoftwareURL");
    public string aFacebookFanPageURL { get; } = pSheet.GetStringValue("FacebookFanPageURL");

    /// <summary>
    /// Each icon set takes a bundle and a path prefix from two sheet rows. The methods below supply
    /// only the postfix, such as a number or a rank code, so renaming sprites under another prefix
    /// needs a change in the sheet alone.
    /// </summary>
    private readonly IconSet mGradeIcons = pSheet.GetIconSet("GradeIconBundle", "GradeIconPathPrefix");
    private readonly IconSet mCharacterRankIcons = pSheet.GetIconSet("RankIconBundle", "RankIconPathPrefix");
    private readonly IconSet mCountryIcons = pSheet.GetIconSet("CountryIconBundle", "CountryIconPathPrefix");
    private readonly IconSet mCharUpgradeSprites = pSheet.GetIconSet("CharUpgradeBundle", "CharUpgradePathPrefix");
    private readonly IconSet mShopCharSprites = pSheet.GetIconSet("ShopCharIconBundle", "ShopCharIconPathPrefix");
    private readonly IconSet mTreasureBoxSprites =
        pSheet.GetIconSet("TreasureBoxIconBundle", "TreasureBoxIconPathPrefix");
    /// <summary>
    /// Shares the bundle row with mTreasureBoxSprites and differs only in the path prefix, so
    /// moving that bundle affects both sets.
    /// </summary>
    private readonly IconSet mTreasureBoxFrontSprites =
        pSheet.GetIconSet("TreasureBoxIconBundle", "TreasureBoxFrontIconPathPrefix");
    private readonly IconSet mShopIcons = pSheet.GetIconSet("ShopIconBundle", "ShopIconPathPrefix");
    private readonly IconSet mBannerIcons = pSheet.GetIconSet("BannerIconBundle", "BannerIconPathPrefix");

    /// <summary>
    /// Reads the sheet again and replaces the shared instance, or sets it to null outside play
    /// mode. References to the old instance keep their values, and a value set by SetTutorialABTest
    /// does not carry over.
    /// </summary>
    public static void CreateSingleton() => sInstance.Value = _Load();

    private static GameConfig? _Load()
    {
        // Returns before the sheet is touched, so nothing is read outside play mode.
        if (!PlayMode.IsPlaying)
            return null;
        var config = new GameConfig(new());
        // GetRankingText has no text for places beyond the array: a count of 12 would leave
        // rankings 11 and 12 without one. A mismatch is only logged, and the config is still
        // returned.
        if (config.aGameRankingDataCount != cRankingTexts.Length)
            Logger.LogError($"mRankingTexts.Length mismatch - {nameof(GameConfig)}");
        return config;
    }

    /// <summary>
    /// Multiplying by 1000 gives thousandths of a metre, and dividing by the scale in thousandths,
    /// after another 1000, gives thousandths of a unit: 3 m at a scale of 500 becomes 6000. The
    /// arithmetic is in float, so large results lose their last digits, and the cast truncates.
    /// </summary>
    public int GetMeterToCoord(float pMeter) => (int)(pMeter * 1000 * 1000 / aJumpHeightScale);
    /// <summary>
    /// The inverse of GetMeterToCoord: 6000 at a scale of 500 gives 3 m. The cast to float comes
    /// before the product, which therefore cannot overflow an int.
    /// </summary>
    public float GetCoordToMeter(int pCoord) => (float)pCoord * aJumpHeightScale / 1_000_000;

    /// <summary>Converts a course height to the whole metres shown to the player.</summary>
    public int GetRecordHeight(int pCoord) => (int)((long)pCoord * aJumpHeightScale / 1_000_000);

    /// <summary>
    /// Converts whole metres back to a coordinate. The long cast is needed because 3000 m times
    /// 1,000,000 already exceeds int. This method and GetRecordHeight both truncate, so a round
    /// trip can lose a metre: at a scale of 300, 1 m becomes 3333, which GetRecordHeight turns into
    /// 0.
    /// </summary>
    public int GetJumpHeight(int pRecordHeight) => (int)((long)pRecordHeight * 1_000_000 / aJumpHeightScale);
    /// <summary>
    /// Uses the same factor as heights, but accepts fractions: 2.5 at a scale of 500 gives 5000.
    /// </summary>
    public int GetJumpVelocity(float pRecordVelocity) => (int)(pRecordVelocity * 1_000_000 / aJumpHeightScale);

    /// <summary>The price in diamonds for ending a reward box's wait at once, at least 1.</summary>
    public int GetTreasureBoxSkipCost(TimeSpan pRemaining) =>
        Math.Max(1, (int)MathF.Ceiling((float)pRemaining.TotalMinutes / aTreasureBoxSkipCostPerMin));

    /// <summary>
    /// Overrides the sheet's value in this instance only; the sheet itself is not changed.
    /// </summary>
    public void SetTutorialABTest(int pValue) => aUseBETutorialVersion2 = pValue;

    // Sprite names within their atlases
    public string? GetCharacterRankIconName(string pRank) =>
        _GetRankPostfix(pRank) is { } postfix ? mCharacterRankIcons.GetName(postfix) : null;
    /// <summary>
    /// The cut number is padded to two digits, so character 12 with cut 3 gets the postfix "12_03".
    /// The asset key method builds the same postfix, and the two must stay in step to refer to the
    /// same sprite.
    /// </summary>
    public string GetCharacterUpgradeSpriteName(int pCharacterNo, int pCutNo) =>
        mCharUpgradeSprites.GetName($"{pCharacterNo}_{pCutNo:D2}");
    public string GetShopCharacterSpriteName(int pCharacterNo, int pCutNo) =>
        mShopCharSprites.GetName($"{pCharacterNo}_{pCutNo:D2}");
    /// <summary>
    /// Pads the index to two digits, so box 3 uses "03" and box 12 uses "12".
    /// </summary>
    public string GetTreasureBoxSpriteName(int pIdx) => mTreasureBoxSprites.GetName($"{pIdx:D2}");
    public string GetTreasureBoxFrontSpriteName(int pIdx) => mTreasureBoxFrontSprites.GetName($"{pIdx:D2}");

    // Asset keys of sprites
    public AssetKey? GetGradeIconAssetKey(int pGrade) => mGradeIcons.GetAssetKey($"{pGrade}");
    /// <summary>
    /// An unknown rank gives null and builds no key; _GetRankPostfix has already logged it.
    /// </summary>
    public AssetKey? GetCharacterRankIconAssetKey(string pRank) =>
        _GetRankPostfix(pRank) is { } postfix ? mCharacterRankIcons.GetAssetKey(postfix) : null;
    /// <summary>
    /// The text is used as the postfix unchanged, without a lookup in CountrySpecTable. The number
    /// that names a flag sprite is CountrySpec.aIngameCode.
    /// </summary>
    public AssetKey? GetCountryIconAssetKey(string pCountryCode) => mCountryIcons.GetAssetKey(pCountryCode);
    public AssetKey? GetCharacterUpgradeSpriteAssetKey(int pCharacterNo, int pCutNo) =>
        mCharUpgradeSprites.GetAssetKey($"{pCharacterNo}_{pCutNo:D2}");
    public AssetKey? GetShopCharacterSpriteAssetKey(int pCharacterNo, int pCutNo) =>
        mShopCharSprites.GetAssetKey($"{pCharacterNo}_{pCutNo:D2}");
    public AssetKey? GetTreasureBoxSpriteAssetKey(int pIdx) => mTreasureBoxSprites.GetAssetKey($"{pIdx:D2}");
    public AssetKey? GetTreasureBoxFrontSpriteAssetKey(int pIdx) => mTreasureBoxFrontSprites.GetAssetKey($"{pIdx:D2}");
    public AssetKey? GetShopIconSpriteAssetKey(string pName) => mShopIcons.GetAssetKey(pName);
    public AssetKey? GetBannerIconSpriteAssetKey(string pName) => mBannerIcons.GetAssetKey(pName);

    // Ranking
    public int GetTotalRanking(int pGrade, int pRanking) => pRanking + aGameRankingDataCount * (pGrade - 1);
    /// <summary>
    /// Accepts 1 to 10 and throws outside that range. Do not pass a result of GetTotalRanking: with
    /// 10 places per grade, third place in grade 2 is 3 + 10 * 1 = 13, which has no text.
    /// </summary>
    public string GetRankingText(int pRanking) => cRankingTexts[pRanking - 1];
    /// <summary>
    /// Adds the three rewards: a height of 200, a best combo of 15 and 4 used items give 10 + 15 +
    /// 4 = 29 gold.
    /// </summary>
    public int GetTotalRewardGold(int pHeight, int pMaxCombo, int pItemUseCount) =>
        GetMaxComboCountRewardGold(pMaxCombo) + GetJumpHeightRewardGold(pHeight) + GetItemUseCountRewardGold(pItemUseCount);
    /// <summary>
    /// Grows with the square of the height and truncates: 63 gives 0, 64 gives 1, 100 gives 2 and
    /// 200 gives 10. The square overflows an int above 46,340, which a raw course coordinate
    /// reaches at about 46 world units.
    /// </summary>
    public int GetJumpHeightRewardGold(int pHeight) => pHeight * pHeight / 4000;
    public int GetMaxComboCountRewardGold(int pMaxCombo) => pMaxCombo;
    public int GetItemUseCountRewardGold(int pItemUseCount) => pItemUseCount;

    /// <summary>
    /// Maps a rank name to the number in its sprite name, from 01 for S to 04 for C, with "_1"
    /// added for a plus rank, so "APlus" gives "02_1". The match is case-sensitive and uses the
    /// names of VuzaUpgradeUISpec.StatRank, so a new rank there needs a case here. Other names,
    /// including "Count", are logged and give null.
    /// </summary>
    private static string? _GetRankPostfix(string pRank)
    {
        string? postfix = pRank switch
        {
            "SPlus" => "01_1",
            "S" => "01",
            "APlus" => "02_1",
            "A" => "02",
            "BPlus" => "03_1",
            "B" => "03",
            "CPlus" => "04_1",
            "C" => "04",
            _ => null,
        };
        if (postfix is null)
            Logger.LogError($"can't find character rank:{pRank} - {nameof(GameConfig)}");
        return postfix;
    }

    /// <summary>
    /// An unknown name is logged and treated as Touch, so a wrong cell does not stop the config
    /// from loading.
    /// </summary>
    private static GameInputType _ParseInputType(string pName)
    {
        if (SpecValues.TryParseName(pName, out GameInputType type))
            return type;
        Logger.LogError($"invalid GameInputType:{pName} - {nameof(GameConfig)}");
        return GameInputType.Touch;
    }

    /// <summary>
    /// Takes X, Y and Z from the row's first three values. It is static so that property
    /// initializers can call it.
    /// </summary>
    private static Vector3 _GetScaleCorrection(GameConfigSheet pSheet) =>
        new(pSheet.GetValues(3, "PlatformScaleCorrection", pSheet.GetFloatValue));

    /// <summary>
    /// BlockLayerCount decides how many values are read, so raising it also requires more values in
    /// the BlockLayerScrollPercent row. A ConfigSheet row holds at most ten.
    /// </summary>
    private static int[] _GetLayerScrollPercents(GameConfigSheet pSheet) =>
        pSheet.GetValues(pSheet.GetIntValue("BlockLayerCount"), "BlockLayerScrollPercent", pSheet.GetCentiIntValue);
}
