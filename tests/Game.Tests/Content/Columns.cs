/*
 * Describes the columns of the content sheets in a compact text notation and checks single cells
 * against it. The small helpers Numbers, Repeat and Assets expand patterns into the entry lists of
 * OfSheet, which Parse turns into a dictionary from column name to type. Validate then takes one
 * cell and one such type and returns the message or null. The settings sheets hold plain strings
 * as far as OfSheet is concerned; the types of their values are listed by row name in Settings.
 * Static fields are initialised from top to bottom, so the lists and shared fragments must stay
 * above OfSheet, which reads them.
 */
using System.Text.RegularExpressions;

namespace Climbrace.Game.Tests.Content;

/// <summary>
/// The schema of every sheet, as "name:type" entries in any order. Types: i integer, f decimal, s string, b boolean,
/// u URL or empty, - always empty. i and f take a range ("i0..9", "f0.."), and "?" allows an empty string.
/// </summary>
internal static partial class Columns
{
    /// <summary>
    /// These names are the prefixes of generated columns. A change here alters the schema of
    /// BalanceMovingPlatformTableCSV, 발판 테이블 and 이동 발판 테이블, and through PlatformKinds also that of
    /// BalancePlatformTableCSV. The field has to stay first, because the next two initialisers read
    /// it and would otherwise find null.
    /// </summary>
    private static readonly string[] Moving = ["기본 발판", "스프링", "진흙", "왼쪽 컨베이어", "오른쪽 컨베이어"];

    /// <summary>
    /// The moving kinds come first, followed by three that have no moving variant in the schema.
    /// Each name yields one probability column and three more for widths of 3, 4 and 5 cells in
    /// BalancePlatformTableCSV, so its eight names make 32 columns there.
    /// </summary>
    public static readonly string[] PlatformKinds = [.. Moving, "막힘 발판", "회전판", "슈퍼 스프링"];
    /// <summary>
    /// Refers to the same array as Moving, not to a copy, so writing to an element would change
    /// both.
    /// </summary>
    public static readonly string[] MovingKinds = Moving;
    /// <summary>
    /// Each name becomes one "발생 비율" column of BalanceItemTableCSV. The duration and strength
    /// columns of the items are written out by hand in that sheet's schema, so a new kind needs its
    /// own entries there as well.
    /// </summary>
    public static readonly string[] ItemKinds = ["스프링", "슬로우", "콤보 UP", "콤보 부스트", "무적", "점프 부스트"];

    /// <summary>
    /// The names are the exact column headers of the four text sheets. They may contain spaces and
    /// brackets, but no comma, colon or line break, because Parse splits the schema at these
    /// characters.
    /// </summary>
    public static readonly string[] Languages =
    [
        "중국어간체", "중국어번체", "ENG", "FR", "DE (German)", "HINDI", "IND", "IT", "JP", "KOR",
        "PT (BR)", "RU", "ES (Latin America)", "THAI", "TURKEY", "VIETNAM",
    ];

    /// <summary>
    /// Expands to "Name:s, Value0:s?, Value1:s?" and so on up to Value9. All values are optional
    /// strings here, since each row has its own types, which Settings lists by the row's name.
    /// </summary>
    private static readonly string Keyed = "Name:s, " + Repeat("Value{0}:s?", Numbers(0, 9));
    /// <summary>
    /// The language columns carry no "?", so a text that is empty in any language fails Validate
    /// with "must not be empty".
    /// </summary>
    private static readonly string Texts = "Key:s, " + Repeat("{0}:s", Languages);
    /// <summary>
    /// The leading pair of columns in the platform and item sheets: a balance number from 0 to 9
    /// and a distance. Both ends of the ranges are allowed values.
    /// </summary>
    private static readonly string Band = "밸런스:i0..9, 거리:i0..2147";
    /// <summary>
    /// The two leading columns of the four upgrade sheets that are keyed by character.
    /// CharacterRules skips them by count when it reads the gauges of Upgrade_UICSV, so a column
    /// added here has to be reflected there.
    /// </summary>
    private static readonly string Upgrade = "캐릭터인덱스:i1001..9999, 캐릭터이름:s";
    /// <summary>
    /// Gives the columns "1 확률" to "10 확률", which the gold and cash price sheets share. The lower
    /// bound of 0.01 means that an upgrade step cannot have a probability of zero.
    /// </summary>
    private static readonly string UpgradeProbabilities = Repeat("{0} 확률:f0.01..1", Numbers(1, 10));

    /// <summary>
    /// The columns by sheet name. Map sheets can have any name, so they are listed under the column that refers to
    /// them.
    /// </summary>
    public static readonly Dictionary<string, string[]> OfSheet = new()
    {
        ["ConfigCSV"] = ["Key:s, Value:s"],
        ["GameConfigTableCSV"] = [Keyed],
        ["LocalPushConfigTableCSV"] = [Keyed],
        ["LocalizingTableCSV"] = [Texts],
        ["LocalizingQuestCSV"] = [Texts],
        ["LocalizingAccessoryCSV"] = [Texts],
        ["LocalizingShopCSV"] = [Texts],

        ["BalancePlatformTableCSV"] =
        [
            Band,
            Repeat("{0} 확률:i0..", [.. PlatformKinds, "이동 발판"]),
            """
            컨베이어 속도:f0.., 진흙 이동 배율:f0.01..1, 진흙 점프 배율:f0.01..1, 스프링 점프 배율:f0.01..
            발판 X축 거리 최소:f0.., 발판 X축 거리 최대:f0.., 가까운 높이:f0.1..2147, 먼 높이:f0.1..2147, DAMP/M:f0..
            """,
            Repeat("{0} 3칸 확률:i0.., {0} 4칸 확률:i0.., {0} 5칸 확률:i0..", PlatformKinds),
        ],
        ["BalanceMovingPlatformTableCSV"] = [Band, Repeat("{0} 확률:i0.., {0} 이동 속도:f0.001..", Moving)],
        ["BalanceItemTableCSV"] =
        [
            Band,
            "아이템 드랍 확률:f0..100",
            Repeat("{0} 발생 비율:i0..", ItemKinds),
            """
            스프링 지속 시간:f0.1.., 스프링 변화 범위:f0.., 슬로우 지속 시간:f0.1.., 슬로우 성능 ratio:f0.01..1
            콤보 UP 수치 MIN:i1.., 콤보 UP 수치 MAX:i1.., 콤보 부스트 지속 시간:f0.1.., 콤보 부스트 수치:i1..
            무적 지속 시간:f0.1.., 점프 부스트 지속 시간:f0.1.., 점프 부스트 성능 ratio:f1..
            """,
        ],

        ["MapTableCSV"] =
        [
            """
            밸런스:i0..9, 맵 번호:i1.., 이름:s, 레이블 키:s, 설명 키:s, 테이블 번들:s, 환경 테이블:s, 발판 테이블:s
            이동 발판 테이블:s, 3D 로비 스테이지 번들:s, 3D 로비 스테이지 리소스:s, 매치 BG 번들:s, 매치 BG 리소스:s
            베팅금액:i1.., 상금:i1.., 수수료율(%):f0..100, 입장가능최소금액:i0.., 스테이지 미션보상판수:i0..
            보상 아이템 인덱스:i0.., 수량:i0.., 사용가능 캐릭터 TYPE:i0.., Prize_Color_R:i0..255, Prize_Color_G:i0..255
            Prize_Color_B:i0..255, RecommendType:i0..2, RecommendLevel:i0..10, RecommendAccGrade_0:i0..4
            RecommendAccCount_0:i0..3, RecommendAccGrade_1:i0..4, RecommendAccCount_1:i0..3, StartPackage:i0..
            OpenCondition_Channel:i0.., OpenCondition_Value:i0.., OpenReward_Value:i0.., Insurance:i0..
            Insurance_Icon:s, Ads_Reward_0:i1.., Ads_Reward_1:i1..
            """,
        ],
        ["환경 테이블"] =
        [
            "거리:i0..2147, 블럭 테이블:s, 배경음 번들:s, 배경음 경로:s, 눈 확률:i0.., 비 확률:i0.., 폭포 확률:i0..",
            Repeat("{0} 빨간색:i0..255, {0} 녹색:i0..255, {0} 파란색:i0..255, {0} 알파:i0..255", ["FX1", "FX2"]),
            "ambient 빨간색:f0..1, ambient 녹색:f0..1, ambient 파란색:f0..1",
            "하늘 번들:s, 하늘 경로:s, 풍경 빨간색:i0..255, 풍경 녹색:i0..255, 풍경 파란색:i0..255",
        ],
        ["블럭 테이블"] = ["레이어:i0..2, 프리팹 번들:s, 프리팹 경로:s, 세로 유니티 길이:f0.1.., 등장 비율:i0.."],
        ["발판 테이블"] = [Band, Assets([.. Moving.Select(kind => kind + " 프리팹"), "지면 프리팹"])],
        ["이동 발판 테이블"] = [Band, Assets([.. Moving.Select(kind => kind + " 프리팹")])],
        ["LimitCharTypeCSV"] = ["map_no:i1.., characters:s"],

        ["CharacterTableCSV"] =
        [
            """
            밸런스:i0..9, 캐릭터 No:i1001..9999, 이름:s, ColliderWidth:f0.01.., ColliderHeight:f0.01.., Mass:f0.01..
            PreLandingDistance:f0.., HoldMoveDelayOnJumping:f0.001.., HoldMoveDelayOnLanding:f0..
            LandAnimationSpeedFactor:f1.., 기본 이동 속도:f0.01.., 기본 점프 속도:f0.01..
            스프링 점프 전체 높이 상승:f0.01.., PvP 슬로우 시작 상대 속도:f0.., PvP 슬로우 배율:f0..
            코스튬 변경 강화량:i0..10, 기본코스튬 인덱스:i1.., 스페셜코스튬 인덱스:i1.., 슈퍼 스프링 점프 스킬:s
            보호막 점프 스킬:s, 패시브 스킬 1:s?, 패시브 스킬 2:s?, 패시브 스킬 3:s?, 콤보 스킬 1:s, 콤보 스킬 2:s
            콤보 스킬 3:s?
            """,
        ],
        ["SkillTableCSV"] =
        [
            "밸런스:i0..9, 스킬 No:i1.., 이름:s, 레이블 키:s, 설명 키:s, 활성화 타입:s, 이동 타입:s, 컷씬 연출:b",
            "콤보 개수:i0.., 지속 시간:i0.., 콤보 증가 여부:b, 효과:s?, 효과 수치 1:i1..",
            Repeat("효과 수치 {0}:f?", Numbers(2, 5)),
            "효과 시간:f0.001..",
            Repeat("간격 {0}:f?", Numbers(1, 10)),
            """
            간격 멈춤:b, 연출 타입:s?, 활성 전 딜레이:f0.001.., 활성 후 딜레이:f0.., 캐스팅 이펙트 번들:s?
            캐스팅 이펙트 경로:s?, 캐스팅 사운드:s?, 발동 이펙트 번들:s?, 발동 이펙트 경로:s?, 발동 사운드:s?
            아이콘 번들:s, 아이콘 경로:s
            """,
        ],
        ["Upgrade_SkillValue"] = ["스킬 No:i1.., 이름:s, 1강화:i1.., 2강화:i1.."],
        ["Upgrade_ValueCSV"] =
        [
            Upgrade,
            "점프력 강화1:f0.01.., 점프력 강화2:f0.01.., 스프링1강화:f0.01.., 스프링2강화:f0.01..",
            Repeat("HoldMoveDelayOnJumping {0}:f0.001.., HoldMoveDelayOnLanding {0}:f0.., LandAnimationSpeedFactor {0}:f1..",
                Numbers(1, 2)),
        ],
        ["Upgrade_Costume"] = ["코스튬인덱스:i1.., 이름:s, 레이블 키:s", Assets(["게임 프리팹", "로비 프리팹", "로비 더미", "매칭 프리팹", "아이콘"])],
        ["UpgradePrice_GOLDCSV"] = [Upgrade, Repeat("{0} 골드가격:i1..", Numbers(1, 10)), UpgradeProbabilities],
        ["UpgradePrice_CASH"] = [Upgrade, Repeat("{0} 보석개수:i1..", Numbers(1, 10)), UpgradeProbabilities],
        ["Upgrade_UICSV"] =
        [
            Upgrade,
            "점프력 랭크:s, 스프링 탄성 랭크:s, 스킬 랭크:s",
            Repeat("{0}:f0..100",
            [
                "점프력 랭크 MAX 게이지 %", "점프력 랭크 시작 게이지 %", "점프력 강화1 게이지 도착점", "점프력 강화2 게이지 도착점",
                "스프링 탄성 MAX 게이지 %", "스프링 탄성 시작게이지 %", "스프링 탄성1강화 게이지 도착점", "스프링 탄성2강화 게이지 도착점",
                "스킬A MAX 게이지%", "스킬A 시작게이지%", "스킬A 강화1", "스킬A 강화2", "스킬B MAX 게이지%", "스킬B 시작게이지%", "스킬B 강화1", "스킬B 강화2",
                "재도약 딜레이 MAX 게이지%", "재도약 딜레이 향상 게이지%", "재도약 강화1", "재도약 강화2",
            ]),
        ],

        ["AccessoryCSV"] =
        [
            """
            ID:i1000001..2999999, String_ID:i1.., Icon_Image:s, Upgrade:i0.., WorkCategory:i0..7, Condition_Type_0:i0..4
            Condition_Value_0:i0.., Condition_Type_1:i0..4, Condition_Value_1:i0.., Effect_Type_0:i1..9
            Effect_Value_0:i1.., Effect_Type_1:i0..9, Effect_Value_1:i0.., Probability:i0..99, Make_Point:i1..
            Dismantle_Point:i0.., Dropdown_Effect:i1..
            """,
        ],
        ["AccessoryGachaCSV"] =
        [
            "Index:i1.., CostType:i0..1, CostValue:i0.., GachaCount:i1..",
            Repeat("Grade_{0}:i0..1000", Numbers(0, 4)),
            "Min_Grade:i0..4, Target_Parts:i0..2, Target_Character:s, Target_Grade:s",
        ],
        ["AccessoryGachaPageCSV"] =
        [
            "Index:i1.., OnOff:i0..1, Title:s, Desc:s, Image:s, Discount:i0..99",
            "Button1:i1.., Tooltip1:i0..1, Button2:i1.., Tooltip2:i0..1",
        ],

        ["ItemCSV"] = ["ID:i1.., Type:i0..2, Value_Min:i1.., Value_Max:i1.., AccGacha_ID:i0.."],
        ["BoxRewardCSV"] =
            ["Box_Id:i0.., Box_Prefab_ID:i0..5, Cooltime:i0.., ReduceTime:i0..", Repeat("Reward_{0}:i0..", Numbers(0, 9))],
        ["BoxRewardPatternCSV"] = ["BoxLine_0:i1.., BoxLine_1:i1.., BoxLine_2:i1.."],
        ["FreeChargeConfigTableCSV"] = ["type:i0..4, reward_type:i0.., reward_value:i1.., today_limit_count:i1.."],
        ["RandomBox"] =
            ["index:i1.., kindbox:i1.., play_count:i0.., grade:i1.., probability:i1.., gold_count:i0.., diamond_count:i0.."],
        ["FE_CashStoreCSV"] =
        [
            """
            index:i1.., item_type:i0..4, item_index:i0.., item_recommend:i0.., item_desc:s, default_sort:i0..
            buy_count:i0.., day_limit_count:i0.., item_name_text_code:s, item_text_short_code:s?, item_text_long_code:s?
            item_icon_code:s?, item_kind1:i0..5, item_kind1_count:i1.., pay_type:i0..1, price:f0.., display_discount%:s?
            item_code_AOS:s?, item_code_IOS:s?
            """,
        ],

        ["QuestCSV"] =
        [
            """
            Quest_Id:i10000..39999, Quest_Group:i1.., Quest_Type:i0..18, Condition_Count:i1.., Add_Condition_Min_1:i0..
            Add_Condition_Max_1:i0.., Add_Condition_Min_2:i0.., Add_Condition_Max_2:i0.., Reward_Type:i0..1
            Reward_Value:i1.., Reward_Count:i1.., Repeat_Type:i0..2
            """,
        ],
        ["RankingCSV"] = ["League:i1..7, Enter_Fee:i1.., Icon_Image:s, Localizing_Key:s, Map_ID:i2.., Bot_Height:i1.."],
        ["RankingRewardCSV"] =
        [
            "Reward_Rank:i1..3",
            Repeat("Reward_{0}:i1..", ["Beginner", "Bronze", "Silver", "Gold", "Platinum", "Diamond", "Master"]),
        ],
        ["TutorialCSV"] =
        [
            """
            ID:i1.., NextId:i0.., Start_Delay:f0.., Msg_Delay:f0.., Touch_Delay:f0.., Disappear_AddObj_Delay:f0..
            Input:i0..1, EndFunction:s?, ExceptionFunction:s?
            """,
        ],
        ["TutorialFreeCharacterCSV"] = ["CharacterID:i1001..9999, Order:i0.."],
        ["Matching_EmoticonCSV"] =
            ["Index:i0..3, 사용 확률:f0..1, Min_Time:i0.., Max_Time:i0..", Repeat("Emoticon_0{0}:f0..1", Numbers(0, 4))],
        ["FacebookCountryTableCSV"] = ["facebook_code:s, ingame_code:i0.., korean_country_name:s, country_name:s"],
    };

    /// <summary>The value types of each row of the settings sheets. "*" means one value per balance number.</summary>
    public static readonly Dictionary<string, string> Settings = new()
    {
        ["GameConfigTableCSV"] = """
            JumpHeightScale f0.001..; BalanceVersion s; DefaultBalanceNo i0..9; BalanceCount i1..10
            BalanceVariationSeed i0..; GameInputType s; GameRankingDataCount i10..10; GameRankingGradeCount i1..
            TimeAttackModeTimeLimit f20..; TimeAttackModeWarningTime f12..; SyncFps i1..; LeftWallX f; RightWallX f
            PlatformScaleCorrection f0..2 f0..2 f0..2; PlatformTileWidth f0.001..; PlatformTileCountMin i3..3
            PlatformTileCountMax i5..5; PlatformSearchIntervalHeight f0.001..; TrapBlockWidth f0..
            TrapBlockTopHeightOffset f; TrapBlockBottomHeightOffset f; TrapHoleWidth f0..; TrapSpringWidth f0..
            BottomFlameStartHeights f0.1..*; BottomFlameShowStartHeights f..-0.1*; BottomFlameShowEndHeights f..-0.1*
            BottomFlameHideTimes f0.001..*; BottomFlameShowTimes f0.001..*; BottomFlameSlowScrollTimes f0.001..*
            BottomFlameSlowScrollDistances f0.001..*; BottomFlameFastScrollStartDelays f0.001..*
            BottomFlameFastScrollTimes f0.001..*; BottomFlameFastScrollDistances f0.001..*; SafeLandingMarginX f0..
            BlockLayerCount i3..3; BlockLayerScrollPercent i0..100 i0..100 i0..100; ItemColliderWidth f0.001..
            ItemColliderHeight f0.001..; ComboUpCountChangeDelay f0..; MaxBarrierCount i0..
            BarrierItemBuffAlarmTime f0..; StartSpeedScale f0.001..; Gravity f..-0.001; JumpGaugeScale f0..
            GameOverHeightOffset f..-0.1; BigJumpHeightOffset f0.1..; PreLandingJumpDelay f0..; MaxPlayerCount i2..2
            ItemPrefabBundles s s s s s s; ItemPrefabPaths s s s s s s; DefaultBgm s s; ItemGetSound s s; TouchSound s s
            Ranking_Stage_BGM s s; GradeIconBundle s; GradeIconPathPrefix s; RankIconBundle s; RankIconPathPrefix s
            CountryIconBundle s; CountryIconPathPrefix s; CharUpgradeBundle s; CharUpgradePathPrefix s
            ShopCharIconBundle s; ShopCharIconPathPrefix s; TreasureBoxSkipCostPerMin i1..; TreasureBoxOneMoreCost i1..
            TreasureBoxIconBundle s; TreasureBoxIconPathPrefix s; TreasureBoxFrontIconPathPrefix s; ShopIconBundle s
            ShopIconPathPrefix s; BannerIconBundle s; BannerIconPathPrefix s; UserDisplayNameDefaultKey s
            GivenCharacter s; EvaluationRewardHeight f0..; EvaluationRewardGold i0..; EvaluationStarCount i1..5
            FyberAppIdAndroid -; FyberAppIdApple -; FyberSecurityTokenAndroid -; FyberSecurityTokenApple -
            AdColonyAppIdAndroid -; AdColonyAppIdApple -; AdColonyZoneIdAndroid -; AdColonyZoneIdApple -
            AdColonySecretKeyAndroid -; AdColonySecretKeyApple -; VungleAppIdAndroid -; VungleAppIdApple -
            EngineAdsGameIdAndroid -; EngineAdsGameIdApple -; EngineAdsPlacementIdAndroid -; EngineAdsPlacementIdApple -
            FanAppId -; FanSecretCode -; FanPlacementIdInterstitial -; OfferWallShowLimit i0..
            RewardedVideoRequestDelayMinutes i0..; StageRewardedVideoRewardGold i0..; ShopRewardedVideoRewardGold i0..
            InterstitialPlayCount i0..; InterstitialShowLimit i0..; DodoRuvaUrlAndroid u; DodoRuvaUrlApple u
            EvaluationUrlAndroid u; EvaluationUrlApple u; UpdateUrlAndroid u; UpdateUrlApple u; DevelopServerUrl u
            LiveServerUrl u; PVPDevelopServerUrl u; PVPLiveServerUrl u; TestBalanceButton b; TestOptionButton b
            TestCheatMenu b; TestFreePlay b; StartGold i0..; StartDiamond i0..; UpdateRate i16..16; SlowMin f0..1
            StartCraftPoint i50..; AttendanceRewards s; DailyHeightGoals s
            SlowMax f0..1; SlowSnap f0..1; SlowSnapRange i0..; SlowSnapDuration f0..; FriendMatchMapSpecNo i2..
            TutorialWinCount i3..3; UseBETutorialVersion2 i0..2; ForceSelectTutorialType i0..; TutorialLimitTime f46..
            InsuranceInterval i1..; SleepUserTargetDays s; SleepUserRewardType s; SleepUserRewardValue s
            SingleVersionUrlAndroid u; SingleVersionUrlApple u; OrvexGDPRUrl u; OrvexCoolingOffUrl u
            ProbabilityDetailURL u; OrvexPrivacySummaryURL u; OrvexSoftwareURL u; FacebookFanPageURL u
            RankingEntranceCoolTimeHour i1..; IntroSkip f0..
            """,
        ["LocalPushConfigTableCSV"] = """
            DailyQuestTargetDays s; DailyQuestMidDayHour i0..23; DailyQuestMidDayMin i0..59
            DailyQuestTwilightHour i0..23; DailyQuestTwilightMin i0..59; DailyQuestTitleFontColor s
            DailyQuestContentFontColor s; DailyQuestContentBGColor s; DailyQuestContentExpandImgURL u
            BoxGetRewardMissMin i1..; BoxOpenMissMin i1..; BoxTitleFontColor s; BoxContentFontColor s
            BoxContentBGColor s; MorningAlarmHour i0..23; MorningAlarmMin i0..59; NightPushStartHour i0..23
            NightPushStartMin i0..59; KoreaNightPushStartHour i0..23; KoreaNightPushStartMin i0..59
            RankingPrevEndHour i0..23; RankingPrevEndMin i0..59; RankingPrevEndDays s; RankingPrevEndPushTargetRank i1..
            RankingEndHour i0..23; RankingEndMin i0..59; RankingEndDays s; RankingEndPushTargetRank i1..
            """,
    };

    /// <summary>
    /// Entries end at a comma or a line break, which is why the multi-line literals need no comma
    /// at the end of a line. "밸런스:i0..9, 거리:i0..2147" gives 밸런스 with i0..9 and 거리 with i0..2147.
    /// Trim removes the space after a comma. An entry without a colon, or one made only of spaces,
    /// as after a trailing ", ", throws at entry[1]. A column listed twice throws in ToDictionary,
    /// and a sheet name missing from OfSheet throws as well. The dictionary is built anew on each
    /// call.
    /// </summary>
    public static Dictionary<string, string> Parse(string sheet) =>
        OfSheet[sheet]
            .SelectMany(part => part.Split([',', '\n'], StringSplitOptions.RemoveEmptyEntries))
            .Select(entry => entry.Trim().Split(':'))
            .ToDictionary(entry => entry[0], entry => entry[1]);

    /// <summary>Returns an error message, or null if the cell matches its type.</summary>
    public static string? Validate(string cell, string type)
    {
        // The groups hold the optional mark and the bounds as text: "i0..9" gives low 0 and high
        // 9, "f..-0.1" only a high of -0.1, and "f" neither. The pattern has no place for the "*"
        // used in Settings, so a type must be passed without it for its bounds to take effect.
        var parts = TypePattern().Match(type).Groups;
        char kind = type[0];
        // A cell holding just a quotation mark stands for a deliberately empty string. It must be
        // handled before the switch, where a required string would accept it as ordinary text and
        // an optional number would reject it as no number. Types u and - allow it without a "?".
        if (cell == "\"")
            return parts["optional"].Success || kind is 'u' or '-' ? null : "must not be empty";
        // The arms are tried from top to bottom, and their order matters. A blank cell is refused
        // first, even for strings. The arms for -, u, b and s settle their kinds completely, so
        // the rest see only i and f. The number format is tested before the bounds, so
        // decimal.Parse receives nothing but digits with an optional minus sign and fraction;
        // "+5", ".5" and "1e3" are refused. Bounds are inclusive: for i0..9, "9" passes, "10"
        // returns "10 is above 9" and "-1" returns "-1 is below 0".
        return kind switch
        {
            _ when cell.Length == 0 => "is blank; an empty string is written as \"\"",
            '-' => "must be \"\": IDs and secrets do not belong in the sheets",
            'u' => Regex.IsMatch(cell, @"^https?://[^\s/]+(/\S*)?$") ? null : $"'{cell}' is not a URL",
            'b' => cell is "true" or "false" ? null : $"'{cell}' is neither true nor false",
            's' => null,
            _ when !Regex.IsMatch(cell, kind == 'i' ? @"^-?\d+$" : @"^-?\d+(\.\d+)?$") =>
                $"'{cell}' is not {(kind == 'i' ? "an integer" : "a decimal number")}",
            _ when parts["low"].Success && decimal.Parse(cell) < decimal.Parse(parts["low"].Value) =>
                $"{cell} is below {parts["low"]}",
            _ when parts["high"].Success && decimal.Parse(cell) > decimal.Parse(parts["high"].Value) =>
                $"{cell} is above {parts["high"]}",
            _ => null,
        };
    }

    /// <summary>
    /// Reads one kind letter or a hyphen, an optional "?", then an optional lower bound and an
    /// optional ".." with an optional upper bound. In "i0..9" the first dot is not taken for a
    /// decimal point, because a digit would have to follow it. A number without dots, as in "f5",
    /// is a lower bound only, so an exact value has to be written with both ends, as in "i16..16".
    /// </summary>
    [GeneratedRegex(@"^[ifsbu-](?<optional>\?)?(?<low>-?\d+(\.\d+)?)?(\.\.(?<high>-?\d+(\.\d+)?)?)?$")]
    private static partial Regex TypePattern();

    /// <summary>
    /// Both ends are included: Numbers(0, 4) gives the five strings "0" to "4". They are strings
    /// because they are inserted into column names, here through Repeat and in CharacterRules
    /// directly.
    /// </summary>
    public static string[] Numbers(int first, int last) =>
        [.. Enumerable.Range(first, last - first + 1).Select(number => $"{number}")];

    /// <summary>
    /// Fills the pattern once per value and joins the results with commas, so that Parse can split
    /// them again. A pattern may describe several columns: "{0} 확률:i0.., {0} 이동 속도:f0.001.." yields
    /// a pair for each value, and the pairs stay together. The pattern goes through string.Format,
    /// so a literal brace would have to be doubled. No values give an empty string, which Parse
    /// drops.
    /// </summary>
    private static string Repeat(string pattern, string[] values) =>
        string.Join(", ", values.Select(value => string.Format(pattern, value)));
    /// <summary>
    /// An asset is addressed by two columns, bundle and path: "아이콘" becomes "아이콘 번들:s, 아이콘 경로:s".
    /// Neither is optional, so both cells must be filled.
    /// </summary>
    private static string Assets(string[] names) => Repeat("{0} 번들:s, {0} 경로:s", names);
}
