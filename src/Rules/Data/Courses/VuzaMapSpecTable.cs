namespace Climbrace.Rules.Data;

/// <summary>A stage: its course, its bet and prize, and its appearance in the lobby.</summary>
public sealed class VuzaMapSpec(CSVRow pRow, int pIdx)
{
    public int aIdx { get; } = pIdx;
    public int aBalanceNo { get; } = pRow.GetIntValue("밸런스");

    /// <summary>The map number, which is the stage's channel number plus 1.</summary>
    public int aSpecNo { get; } = pRow.GetIntValue("맵 번호");
    public string aSpecName { get; } = pRow.GetStringValue("이름");
    public string aLabelKey { get; } = pRow.GetStringValue("레이블 키");
    public string aDescKey { get; } = pRow.GetStringValue("설명 키");

    public VuzaMapEnvironmentSpecTable aEnvironmentSpecTable { get; } = new(pRow.GetStringValue("환경 테이블"));
    public VuzaMapItemSpecTable aItemSpecTable { get; } = new(pRow.GetIntValue("밸런스"));
    public VuzaMapPlatformSpecTable aPlatformSpecTable { get; } =
        new(pRow.GetIntValue("밸런스"), pRow.GetStringValue("발판 테이블"));
    public VuzaMapMovingPlatformSpecTable aMovingPlatformSpecTable { get; } =
        new(pRow.GetIntValue("밸런스"), pRow.GetStringValue("이동 발판 테이블"));

    public AssetKey? aLobbyStageKey { get; } = pRow.GetAssetKeyValue("3D 로비 스테이지 번들", "3D 로비 스테이지 리소스");
    public AssetKey? aMatchBGKey { get; } = pRow.GetAssetKeyValue("매치 BG 번들", "매치 BG 리소스");
    public string? aMatchBGName { get; } = SpecValues.GetSpriteName(pRow.GetStringValue("매치 BG 리소스"));

    /// <summary>The bet in gold. All other amounts of a stage are in gold too.</summary>
    public int aBettingPrice { get; } = pRow.GetIntValue("베팅금액");
    public int aMatchPrize { get; } = pRow.GetIntValue("상금");

    /// <summary>The fee deducted from the prize, in percent.</summary>
    public float aMatchTex { get; } = pRow.GetFloatValue("수수료율(%)");

    /// <summary>What the winner receives: the prize less the fee, which is rounded down.</summary>
    public int aWinnerGold => aMatchPrize - (int)(aMatchPrize * (aMatchTex / 100));

    /// <summary>The minimum gold that a player needs to enter.</summary>
    public int aMinBettingEntrance { get; } = pRow.GetIntValue("입장가능최소금액");

    public int aStageMissionClearCount { get; } = pRow.GetIntValue("스테이지 미션보상판수");
    public int aStageMissionRewardNo { get; } = pRow.GetIntValue("보상 아이템 인덱스");
    public int aStageMissionRewardCount { get; } = pRow.GetIntValue("수량");
    public int aStageLimitCharacterType { get; } = pRow.GetIntValue("사용가능 캐릭터 TYPE");

    /// <summary>The prize label's colour channels, each from 0 to 255.</summary>
    public int aStagePrizeColorR { get; } = pRow.GetIntValue("Prize_Color_R");
    public int aStagePrizeColorG { get; } = pRow.GetIntValue("Prize_Color_G");
    public int aStagePrizeColorB { get; } = pRow.GetIntValue("Prize_Color_B");

    /// <summary>1 recommends upgrades, 2 accessories, 0 nothing.</summary>
    public int aStageRecommendType { get; } = pRow.GetIntValue("RecommendType");
    public int aStageRecommendLevel { get; } = pRow.GetIntValue("RecommendLevel");
    public int aStageRecommendAccGrade0 { get; } = pRow.GetIntValue("RecommendAccGrade_0");
    public int aStageRecommendAccCount0 { get; } = pRow.GetIntValue("RecommendAccCount_0");
    public int aStageRecommendAccGrade1 { get; } = pRow.GetIntValue("RecommendAccGrade_1");
    public int aStageRecommendAccCount1 { get; } = pRow.GetIntValue("RecommendAccCount_1");

    /// <summary>The shop item that is offered with the stage.</summary>
    public int aStartPackage { get; } = pRow.GetIntValue("StartPackage");

    /// <summary>The channel in which this stage is unlocked. Below 1, the stage is open from the start.</summary>
    public int aOpenConditionChannel { get; } = pRow.GetIntValue("OpenCondition_Channel");
    public int aOpenConditionValue { get; } = pRow.GetIntValue("OpenCondition_Value");
    public int aOpenRewardValue { get; } = pRow.GetIntValue("OpenReward_Value");

    public int aInsuranceReward { get; } = pRow.GetIntValue("Insurance");
    public string aInsuranceIcon { get; } = pRow.GetStringValue("Insurance_Icon");

    /// <summary>The reward for the offer wall.</summary>
    public int aADSReward0 { get; } = pRow.GetIntValue("Ads_Reward_0");

    /// <summary>The reward for watching a video to the end.</summary>
    public int aADSReward1 { get; } = pRow.GetIntValue("Ads_Reward_1");

    public override string ToString() => $"VuzaMapSpec<[{aIdx}] No={aSpecNo} Name={aSpecName}>";
}

/// <summary>
/// All stages in sheet order. Their course sheets are loaded up front, so that a match never waits for one.
/// </summary>
public sealed class VuzaMapSpecTable : CSVTableSingleton<VuzaMapSpecTable>
{
    public const string cCSVTablePath = "MapTableCSV";

    public IReadOnlyList<VuzaMapSpec> aSpecs => mSpecs;
    public int aSpecCount => mSpecs.Count;

    private Dictionary<int, VuzaMapSpec> mSpecNoToSpecDic = [];
    private Dictionary<string, VuzaMapSpec> mNameToSpecDic = [];
    private List<VuzaMapSpec> mSpecs = [];

    public VuzaMapSpecTable() => Load();

    /// <summary>Reloads all sheets. Specs that callers already hold stay valid.</summary>
    public void Load()
    {
        mSpecNoToSpecDic = [];
        mNameToSpecDic = [];
        mSpecs = [];
        foreach (var row in CSVObject.LoadSheet(cCSVTablePath))
        {
            if (!row.TryIntValue("밸런스", out _)
                || !row.TryIntValue("맵 번호", out int specNo)
                || !row.TryStringValue("이름", out string specName))
                continue;

            if (mSpecNoToSpecDic.ContainsKey(specNo))
                Logger.LogError($"VuzaMapSpecTable[{specNo}] duplicate SpecNo '{specNo}'");
            else if (mNameToSpecDic.ContainsKey(specName))
                Logger.LogError($"VuzaMapSpecTable[{specNo}] duplicate Name '{specName}'");
            else
                _LoadSpec(row, specName);
        }
    }

    public VuzaMapSpec? GetSpecByIdx(int pSpecIdx) => pSpecIdx >= 0 && pSpecIdx < mSpecs.Count ? mSpecs[pSpecIdx] : null;

    public VuzaMapSpec? FindSpec(int pSpecNo)
    {
        if (!mSpecNoToSpecDic.TryGetValue(pSpecNo, out var spec))
            Logger.LogError($"can't find pSpecNo:{pSpecNo} - VuzaMapSpecTable");
        return spec;
    }

    public VuzaMapSpec? FindSpec(string pSpecName)
    {
        if (!mNameToSpecDic.TryGetValue(pSpecName, out var spec))
            Logger.LogError($"can't find pSpecName:{pSpecName} - VuzaMapSpecTable");
        return spec;
    }

    private void _LoadSpec(CSVRow pCSVRow, string pSpecName)
    {
        pCSVRow.SetParsingLogPrefix(pCSVRow.aOnParsingLogPrefixDelegate, pSpecName);
        var spec = new VuzaMapSpec(pCSVRow, mSpecs.Count);

        if (_FindMissingTable(spec) is { } column)
        {
            Logger.LogError($"{cCSVTablePath}[{pSpecName}] is left out: its '{column}' leads to no rows of a course");
            return;
        }

        mSpecs.Add(spec);
        mSpecNoToSpecDic[spec.aSpecNo] = spec;
        mNameToSpecDic[spec.aSpecName] = spec;
    }

    // Course generation starts from the first row of each table, so no table may be empty.
    private static string? _FindMissingTable(VuzaMapSpec pSpec) =>
        pSpec.aEnvironmentSpecTable.aSpecs.Length == 0 ? "환경 테이블"
        : pSpec.aItemSpecTable.aSpecs.Length == 0 ? "밸런스"
        : pSpec.aPlatformSpecTable.aSpecs.Count == 0 ? "발판 테이블"
        : pSpec.aMovingPlatformSpecTable.aSpecs.Count == 0 ? "이동 발판 테이블"
        : null;
}
