using Climbrace.Rules.Sim;

namespace Climbrace.Rules.Data;

/// <summary>The weights and spacing of platforms from a given height upwards.</summary>
public sealed class VuzaBalancePlatformSpec(CSVRow pRow) : CSVBalanceSpec<VuzaBalancePlatformSpec>(pRow)
{
    /// <summary>
    /// The platform names used in the course sheets' columns, indexed by <see cref="VuzaMapPlatformType"/>.
    /// </summary>
    internal static readonly string[] cKindNames =
        ["기본 발판", "스프링", "진흙", "왼쪽 컨베이어", "오른쪽 컨베이어", "막힘 발판", "회전판", "슈퍼 스프링"];

    /// <summary>The names of the platform types that can move.</summary>
    internal static readonly string[] cMovingKindNames = cKindNames[..5];

    /// <summary>Indexed by <see cref="VuzaMapPlatformType"/>, excluding the ground.</summary>
    public Ratios aStaticPlatformRatios { get; } =
        new(Array.ConvertAll(cKindNames, name => pRow.GetIntValue($"{name} 확률")));

    /// <summary>For each platform type, the weights of its tile counts, starting at the minimum count.</summary>
    public Ratios[] aPlatformTileCountRatios { get; } =
        Array.ConvertAll(cKindNames, name => _ReadTileCountRatios(pRow, name));

    /// <summary>The weight of moving platforms, relative to the sum of the static platform weights.</summary>
    private readonly int mMovingPlatformRatio = pRow.GetIntValue("이동 발판 확률");

    public int aConveyerSpeed { get; } = pRow.GetMilliIntValue("컨베이어 속도");
    public int aMudMoveBonusPercent { get; } = pRow.GetPercentIntValue("진흙 이동 배율");
    public int aMudJumpBonusPercent { get; } = pRow.GetPercentIntValue("진흙 점프 배율");
    public int aSpringJumpBonusPercent { get; } = pRow.GetPercentIntValue("스프링 점프 배율");
    public int aNextPlatformXDistanceMin { get; } = pRow.GetMilliIntValue("발판 X축 거리 최소");
    public int aNextPlatformXDistanceMax { get; } = pRow.GetMilliIntValue("발판 X축 거리 최대");
    public int aNextPlatformHeightMin { get; } = pRow.GetCourseHeightValue("가까운 높이");
    public int aNextPlatformHeightMax { get; } = pRow.GetCourseHeightValue("먼 높이");

    /// <summary>The increase of the walking speed scale per world unit of height, in thousandths.</summary>
    public int aSpeedScaleCorrection { get; } = pRow.GetMilliIntValue("DAMP/M");

    /// <summary>The probability that the next platform moves, out of 10,000.</summary>
    public int aMovingPlatformProb =>
        (int)(mMovingPlatformRatio * 10000L / (mMovingPlatformRatio + (long)aStaticPlatformRatios.aSum));

    public VuzaMapPlatformType GetRandomStaticPlatformType(SyncRandom pSyncRandom) =>
        (VuzaMapPlatformType)aStaticPlatformRatios.Pick(pSyncRandom);

    /// <summary>Picks the tile count of a static or moving platform.</summary>
    public int GetRandomTileCount(SyncRandom pSyncRandom, VuzaMapPlatformType pPlatformType) =>
        GameConfig.get.aPlatformTileCountMin + aPlatformTileCountRatios[(int)pPlatformType].Pick(pSyncRandom);

    public static VuzaMapPlatformTrapType GetTrapType(VuzaMapPlatformType pType) => pType switch
    {
        VuzaMapPlatformType.TrapBlock => VuzaMapPlatformTrapType.Block,
        VuzaMapPlatformType.TrapHole => VuzaMapPlatformTrapType.Hole,
        VuzaMapPlatformType.TrapSpring => VuzaMapPlatformTrapType.Spring,
        _ => VuzaMapPlatformTrapType.None,
    };

    /// <summary>Whether the trap event stops the body from walking.</summary>
    public static bool CheckBlockHorizontalMove(VuzaMapPlatformTrapEvent pTrapEvent) =>
        pTrapEvent is VuzaMapPlatformTrapEvent.Fall or VuzaMapPlatformTrapEvent.SuperJump;

    internal override string? Validate()
    {
        if (aNextPlatformHeightMin < 1)
            return "'가까운 높이' must be above 0, or the course never gains height";

        if (mMovingPlatformRatio + (long)aStaticPlatformRatios.aSum < 1)
            return "its '확률' must add up to more than 0";

        for (int kind = 0; kind < cKindNames.Length; kind++)
        {
            bool isGenerated = aStaticPlatformRatios[kind] > 0 || kind < cMovingKindNames.Length && aMovingPlatformProb > 0;
            if (isGenerated && aPlatformTileCountRatios[kind].aSum < 1)
                return $"its '{cKindNames[kind]} …칸 확률' must add up to more than 0";
        }
        return null;
    }

    private static Ratios _ReadTileCountRatios(CSVRow pRow, string pKindName)
    {
        int min = GameConfig.get.aPlatformTileCountMin;
        int max = GameConfig.get.aPlatformTileCountMax;
        var tileCounts = Enumerable.Range(min, max - min + 1);
        return new([.. tileCounts.Select(count => pRow.GetIntValue($"{pKindName} {count}칸 확률"))]);
    }
}

public sealed class VuzaBalancePlatformSpecTable()
    : CSVBalanceTable<VuzaBalancePlatformSpecTable, VuzaBalancePlatformSpec>(cCSVTablePath, static row => new(row))
{
    public const string cCSVTablePath = "BalancePlatformTableCSV";
}
