using Climbrace.Rules.Sim;

namespace Climbrace.Rules.Data;

public enum VuzaSkillActivationType
{
    Passive,
    Combo,
}

/// <summary>
/// How a skill jump rises: easing out or at constant speed. The Landing variants end on the platform below the target
/// height.
/// </summary>
public enum VuzaSkillMovementType
{
    Accelerated,
    AcceleratedLanding,
    Constant,
    ConstantLanding,
}

public enum VuzaSkillEffectFunction
{
    None,
    SkillJump,
    JumpSpeedAdd,
}

/// <summary>A skill of a character. Times are in milliseconds.</summary>
public sealed class VuzaSkillSpec(CSVRow pRow, int pIdx) : CSVIndexedSpec(pRow, pIdx, "스킬 No", "이름")
{
    /// <summary>The parameters of a skill jump, which consists of one rise or, for a tap skill, of several.</summary>
    public sealed class SkillJumpParam(CSVRow pRow)
    {
        private const int cIntervalCount = 10;

        public int aBaseJumpUpDistance { get; } = pRow.GetCourseHeightValue("효과 수치 1");

        /// <summary>The distance added by each rise after the first.</summary>
        public int aTouchJumpUpDistance { get; } = SpecValues.ToCourseHeight(pRow.TryGetMilliIntValue("효과 수치 2", 0));
        public int aMaxTouchCount { get; } = pRow.TryGetIntValue("효과 수치 3", 1);

        /// <summary>Whether the player taps to earn additional rises.</summary>
        public bool aIsTapped => aMaxTouchCount > 1;

        public int aMaxJumpCount { get; } = pRow.TryGetIntValue("효과 수치 4", 1);
        public int aTouchInputTime { get; } = pRow.TryGetMilliIntValue("효과 수치 5", 0);

        /// <summary>The duration of one rise.</summary>
        public int aJumpUpTime { get; } = pRow.TryGetMilliIntValue("효과 시간", 0);

        /// <summary>The pauses between rises.</summary>
        public int[] aJumpUpIntervalTimes { get; } =
            [.. Enumerable.Range(1, cIntervalCount).Select(no => pRow.TryGetMilliIntValue($"간격 {no}", 0))];
        public bool aIsJumpUpIntervalPositionLock { get; } = pRow.GetBoolValue("간격 멈춤");

        /// <summary>The total height of all rises in whole metres, as shown on the character screens.</summary>
        public int aDisplayJumpUpDistance { get; } = pRow.GetIntValue("효과 수치 1") * pRow.TryGetIntValue("효과 수치 4", 1);

        /// <summary>The total height of a jump. The distances are parameters because upgrades replace them.</summary>
        public static int GetJumpUpDistance(int pJumpCount, int pBaseDistance, int pTouchDistance) =>
            pBaseDistance + pTouchDistance * (pJumpCount - 1);

        public int GetTotalJumpUpTime(int pJumpCount) => pJumpCount * aJumpUpTime;
    }

    public sealed class JumpSpeedAddParam(CSVRow pRow)
    {
        public int aJumpSpeedAdd { get; } = pRow.GetMilliIntValue("효과 수치 1");
    }

    public int aBalanceNo { get; } = pRow.GetIntValue("밸런스");
    public string aLabelKey { get; } = pRow.GetStringValue("레이블 키");
    public string aDescKey { get; } = pRow.GetStringValue("설명 키");
    public required VuzaSkillActivationType aActivationType { get; init; }
    public required VuzaSkillMovementType aMovementType { get; init; }
    public bool aIsLandingMovement =>
        aMovementType is VuzaSkillMovementType.AcceleratedLanding or VuzaSkillMovementType.ConstantLanding;
    public bool aIsCutscene { get; } = pRow.GetBoolValue("컷씬 연출");

    /// <summary>A combo skill fires at this combo count and at every multiple of it.</summary>
    public int aComboCount { get; } = pRow.GetIntValue("콤보 개수");
    public int aDuration { get; } = pRow.GetIntValue("지속 시간");

    /// <summary>Whether landing from the skill's jump increases the combo.</summary>
    public bool aIsComboUpJump { get; } = pRow.GetBoolValue("콤보 증가 여부");

    public required VuzaSkillEffectFunction aEffectFunction { get; init; }
    public SkillJumpParam? aSkillJumpParam { get; init; }
    public JumpSpeedAddParam? aJumpSpeedAddParam { get; init; }

    /// <summary>The upgraded values; null unless this is a combo skill.</summary>
    public VuzaUpgradeSkillValueSpec? aUpgradeValueSepc { get; init; }

    /// <summary>Selects the skill's presentation. "SuperJump" marks a character's skill A.</summary>
    public string aVisualHandlerName { get; } = pRow.GetStringValue("연출 타입");

    /// <summary>How long the body holds still before the rise. The post-activation delay follows the landing.</summary>
    public int aPreActivationDelay { get; } = pRow.GetMilliIntValue("활성 전 딜레이");
    public int aPostActivationDelay { get; } = pRow.GetMilliIntValue("활성 후 딜레이");

    public AssetKey? aCastingFxAssetKey { get; } = pRow.TryGetAssetKeyValue("캐스팅 이펙트 번들", "캐스팅 이펙트 경로");
    public string aCastingSoundKey { get; } = pRow.TryGetStringValue("캐스팅 사운드", "");
    public AssetKey? aActivationFxAssetKey { get; } = pRow.TryGetAssetKeyValue("발동 이펙트 번들", "발동 이펙트 경로");
    public string aActivationSoundKey { get; } = pRow.TryGetStringValue("발동 사운드", "");
    public AssetKey? aIconAssetKey { get; } = pRow.TryGetAssetKeyValue("아이콘 번들", "아이콘 경로");
    public string? aIconName { get; } = SpecValues.GetSpriteName(pRow.TryGetStringValue("아이콘 경로", ""));

    /// <summary>Applies the skill. Jump speed bonuses do not stack: the largest one applies.</summary>
    public void AffectPlayer(VuzaPlayer pPlayer)
    {
        if (aSkillJumpParam is not null)
            pPlayer.aVuzaObject.SkillJump(this);
        else if (aJumpSpeedAddParam is not null)
            pPlayer.aVuzaObject.aPassiveJumpSpeedAdd =
                Math.Max(pPlayer.aVuzaObject.aPassiveJumpSpeedAdd, aJumpSpeedAddParam.aJumpSpeedAdd);
    }
}

/// <summary>The skills for one balance number.</summary>
public sealed class VuzaSkillSpecTable : CSVIndexedTable<VuzaSkillSpecTable, VuzaSkillSpec>
{
    public VuzaSkillSpecTable() : base("SkillTableCSV", "스킬 No", "이름", "밸런스") =>
        LoadBalance(GameConfig.get.aDefaultBalanceNo);

    public static VuzaSkillActivationType ParseVuzaSkillActivationType(string pName) =>
        SpecValues.ParseName(pName, "Type", VuzaSkillActivationType.Combo);
    public static VuzaSkillMovementType ParseVuzaSkillMovementType(string pName) =>
        SpecValues.ParseName(pName, "Type", VuzaSkillMovementType.Accelerated);
    public static VuzaSkillEffectFunction ParseVuzaSkillEffectFunction(string pName) =>
        SpecValues.ParseName(pName, "EffectFunction", VuzaSkillEffectFunction.None);

    protected override VuzaSkillSpec? _LoadSpec(CSVRow pRow, int pIdx)
    {
        var activationType = _ParseType<VuzaSkillActivationType>(
            pRow, "SkillActivationType", pRow.GetStringValue("활성화 타입"));
        var movementType = _ParseType<VuzaSkillMovementType>(
            pRow, "SkillMovementType", pRow.GetStringValue("이동 타입"));
        var effectFunction = _ReadEffectFunction(pRow);
        var spec = new VuzaSkillSpec(pRow, pIdx)
        {
            aActivationType = activationType,
            aMovementType = movementType,
            aEffectFunction = effectFunction,
            aSkillJumpParam = effectFunction == VuzaSkillEffectFunction.SkillJump ? new(pRow) : null,
            aJumpSpeedAddParam = effectFunction == VuzaSkillEffectFunction.JumpSpeedAdd ? new(pRow) : null,
            aUpgradeValueSepc = activationType == VuzaSkillActivationType.Combo
                ? VuzaUpgradeSkillValueSpecTable.get.FindSpec(pRow.GetIntValue("스킬 No")) : null,
        };

        // These values would cause an endless search for the next combo skill or a division by zero in a race.
        if (spec is { aActivationType: VuzaSkillActivationType.Combo, aComboCount: < 1 })
            return _Reject(spec, "콤보 개수");
        if (spec is { aSkillJumpParam: { aJumpUpTime: < 1 } })
            return _Reject(spec, "효과 시간");
        if (spec is { aSkillJumpParam: { aMaxJumpCount: < 1 } })
            return _Reject(spec, "효과 수치 4");
        return spec;
    }

    private static VuzaSkillSpec? _Reject(VuzaSkillSpec pSpec, string pColumn)
    {
        Logger.LogError($"SkillTableCSV[{pSpec.aSpecName}] is left out: '{pColumn}' must be above 0");
        return null;
    }

    private static VuzaSkillEffectFunction _ReadEffectFunction(CSVRow pRow)
    {
        if (!pRow.TryStringValue("효과", out string text))
            return VuzaSkillEffectFunction.None;

        var effectFunction = _ParseType<VuzaSkillEffectFunction>(pRow, "EffectFunction", text);
        if (effectFunction == VuzaSkillEffectFunction.None)
            Logger.LogError($"not implemented {text}");
        return effectFunction;
    }

    private static T _ParseType<T>(CSVRow pRow, string pTypeName, string pText) where T : struct, Enum
    {
        if (SpecValues.TryParseName(pText, out T value))
            return value;

        Logger.LogError($"SkillTable[{pRow.GetIntValue("스킬 No")}] invalid {pTypeName} '{pText}'");
        return default;
    }
}
