namespace Climbrace.Rules.Data;

/// <summary>What an upgrade costs, also if it fails, and its chance of success from 0 to 1.</summary>
public readonly record struct UpgradeAttempt(int aPrice, float aChance);

/// <summary>
/// A character's body, skills, costumes and upgrades. Lengths are in thousandths of a world unit, times in ms.
/// </summary>
public sealed class VuzaCharacterSpec(CSVRow pRow, int pIdx) : CSVIndexedSpec(pRow, pIdx, "캐릭터 No", "이름")
{
    public const int cMaxPassiveSkillCount = 3;
    public const int cMaxComboSkillCount = 3;

    // A character that holds still for longer than this (ms) must move along with a moving platform.
    private const int cPlatformMoveHoldingDelayLimit = 100;

    public int aBalanceNo { get; } = pRow.GetIntValue("밸런스");
    public int aCharacterType => aSpecNo / 1000;
    public int aCharacterRank => aSpecNo % 10;
    public int aCharacterCode => aCharacterType * 10 + aCharacterRank;

    public int aColliderHalfWidth { get; } = _ReadHalfWidth(pRow);
    public int aColliderHeight { get; } = pRow.GetMilliIntValue("ColliderHeight");

    /// <summary>The horizontal range of the body's centre between the walls.</summary>
    public int aMoveMinX { get; } = GameConfig.get.aSideWallMinX + _ReadHalfWidth(pRow);
    public int aMoveMaxX { get; } = GameConfig.get.aSideWallMaxX - _ReadHalfWidth(pRow);

    /// <summary>The character's mass in thousandths of the normal one.</summary>
    public int aMass { get; } = pRow.GetMilliIntValue("Mass");

    /// <summary>The distance above a platform at which a falling body raises its pre-landing event.</summary>
    public int aPreLandingDistance { get; } = pRow.GetMilliIntValue("PreLandingDistance");

    public int aHoldMoveDelayOnJumping { get; } = pRow.GetMilliIntValue("HoldMoveDelayOnJumping");
    public int aHoldMoveDelayOnLanding { get; } = pRow.GetMilliIntValue("HoldMoveDelayOnLanding");
    public bool aIsPlatformMoveOnJumping => aHoldMoveDelayOnJumping > cPlatformMoveHoldingDelayLimit;
    public bool aIsPlatformMoveOnLanding => aHoldMoveDelayOnLanding > cPlatformMoveHoldingDelayLimit;

    /// <summary>Whether jumps by passive skills have their own animation.</summary>
    public bool aIsPassiveJumpUp => aIsPlatformMoveOnJumping;

    public float aLandAnimationSpeedScale { get; } = 1 / pRow.GetFloatValue("LandAnimationSpeedFactor");
    public int aMoveSpeed { get; } = pRow.GetMilliIntValue("기본 이동 속도");
    public int aNormalJumpBaseSpeed { get; } = pRow.GetMilliIntValue("기본 점프 속도");
    public int aSpringJumpBaseSpeed { get; } = pRow.GetMilliIntValue("스프링 점프 전체 높이 상승");

    /// <summary>The upward speed relative to the opponent above which overtaking triggers slow motion.</summary>
    public int aPassingSlowStartVelocity { get; } =
        GameConfig.get.GetJumpVelocity(pRow.GetFloatValue("PvP 슬로우 시작 상대 속도"));
    public int aPassingSlowScale { get; } = pRow.GetMilliIntValue("PvP 슬로우 배율");

    public int aCostumeChangeUpgrade { get; } = pRow.GetIntValue("코스튬 변경 강화량");
    public VuzaUpgradeCostumeSpec? aBaseCostumeSpec { get; } = _FindCostume(pRow, "기본코스튬 인덱스");
    public VuzaUpgradeCostumeSpec? aSpecialCostumeSpec { get; } = _FindCostume(pRow, "스페셜코스튬 인덱스");

    public VuzaSkillSpec? aSuperSpringJumpSkillSpec { get; } = _FindSkill(pRow, "슈퍼 스프링 점프 스킬");

    /// <summary>The skill jump with which a barrier rescues the player.</summary>
    public VuzaSkillSpec? aBarrierJumpSkillSpec { get; } = _FindSkill(pRow, "보호막 점프 스킬");

    /// <summary>The passive skills in column order; unused slots are null.</summary>
    public VuzaSkillSpec?[] aPassiveSkillSpecs { get; } = _ReadSkills(pRow, "패시브 스킬", cMaxPassiveSkillCount);

    /// <summary>
    /// The combo skills by ascending combo count, null slots last. The first is upgraded as skill A, the others as
    /// skill B.
    /// </summary>
    public VuzaSkillSpec?[] aComboSkillSpecs { get; } =
        _SortByComboCount(_ReadSkills(pRow, "콤보 스킬", cMaxComboSkillCount));

    public VuzaUpgradeCharValueSpec? aUpgradeValueSpec { get; } =
        VuzaUpgradeCharValueSpecTable.get.FindSpec(pRow.GetIntValue("캐릭터 No"));
    public VuzaUpgradeUISpec? aUpgradeUISpec { get; } = VuzaUpgradeUISpecTable.get.FindSpec(pRow.GetIntValue("캐릭터 No"));
    public VuzaUpgradePriceGoldSpec? aUpgradeGoldSpec { get; } =
        VuzaUpgradePriceGoldSpecTable.get.FindSpec(pRow.GetIntValue("캐릭터 No"));
    public VuzaUpgradePriceCashSpec? aUpgradeCashSpec { get; } =
        VuzaUpgradePriceCashSpecTable.get.FindSpec(pRow.GetIntValue("캐릭터 No"));

    /// <param name="pLevel">The number of upgrades that the character has.</param>
    public UpgradeAttempt GetGoldUpgrade(int pLevel) =>
        new(aUpgradeGoldSpec!.aGold[pLevel], aUpgradeGoldSpec.aProbability[pLevel]);

    /// <inheritdoc cref="GetGoldUpgrade"/>
    public UpgradeAttempt GetDiamondUpgrade(int pLevel) =>
        new(aUpgradeCashSpec!.aCash[pLevel], aUpgradeCashSpec.aProbability[pLevel]);

    public override string ToString() => $"VuzaCharacterSpec[{aIdx}]<No={aSpecNo} Name={aSpecName}>";

    private static int _ReadHalfWidth(CSVRow pRow) => pRow.GetMilliIntValue("ColliderWidth") / 2;

    private static VuzaUpgradeCostumeSpec? _FindCostume(CSVRow pRow, string pColumn) =>
        pRow.LogUnlessFound(pColumn, VuzaUpgradeCostumeSpecTable.get.FindSpec(pRow.GetIntValue(pColumn)));

    private static VuzaSkillSpec? _FindSkill(CSVRow pRow, string pColumn)
    {
        var skill = VuzaSkillSpecTable.get.FindSpec(pRow.GetStringValue(pColumn));
        if (skill is null)
            Logger.LogError($"can't find character skill of {pRow.GetStringValue("이름")} - {pColumn}");
        return skill;
    }

    private static VuzaSkillSpec?[] _ReadSkills(CSVRow pRow, string pColumn, int pCount)
    {
        var skills = new VuzaSkillSpec?[pCount];
        for (int i = 0; i < pCount; i++)
            if (pRow.TryStringValue($"{pColumn} {i + 1}", out _))
                skills[i] = _FindSkill(pRow, $"{pColumn} {i + 1}");
        return skills;
    }

    // Do not replace this with a stable sort: that would change which of two equal skills becomes skill A.
    private static VuzaSkillSpec?[] _SortByComboCount(VuzaSkillSpec?[] pSkills)
    {
        var skills = pSkills.OfType<VuzaSkillSpec>().ToArray();
        for (int j = 0; j < skills.Length; j++)
            for (int i = j; i < skills.Length; i++)
                if (skills[i].aComboCount < skills[j].aComboCount)
                    (skills[i], skills[j]) = (skills[j], skills[i]);
        return [.. skills, .. new VuzaSkillSpec?[pSkills.Length - skills.Length]];
    }
}

/// <summary>The characters for one balance number.</summary>
public sealed class VuzaCharacterSpecTable : CSVIndexedTable<VuzaCharacterSpecTable, VuzaCharacterSpec>
{
    public VuzaCharacterSpecTable() : base("CharacterTableCSV", "캐릭터 No", "이름", "밸런스") =>
        LoadBalance(GameConfig.get.aDefaultBalanceNo);

    protected override VuzaCharacterSpec _LoadSpec(CSVRow pRow, int pIdx) => new(pRow, pIdx);
}
