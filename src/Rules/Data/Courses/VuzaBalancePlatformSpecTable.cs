using Climbrace.Rules.Sim;

namespace Climbrace.Rules.Data;

/// <summary>How the platforms of a course are mixed and spaced from one height on.</summary>
public sealed class VuzaBalancePlatformSpec(CSVRow pRow) : CSVBalanceSpec<VuzaBalancePlatformSpec>(pRow)
{
    /// <summary>How the columns of all course sheets call the kinds of platforms, by <see cref="VuzaMapPlatformType"/>.</summary>
    internal static readonly string[] cKindNames =
        ["기본 발판", "스프링", "진흙", "왼쪽 컨베이어", "오른쪽 컨베이어", "막힘 발판", "회전판", "슈퍼 스프링"];

    /// <summary>The kinds that can move.</summary>
    internal static readonly string[] cMovingKindNames = cKindNames[..5];

    /// <summary>By <see cref="VuzaMapPlatformType"/>, without the ground.</summary>
    public Ratios aStaticPlatformRatios { get; } = new(Array.ConvertAll(cKindNames, name => pRow.GetIntValue($"{name} 확률")));

    /// <summary>For each kind, the ratios of its tile counts from the smallest on.</summary>
    public Ratios[] aPlatformTileCountRatios { get; } = Array.ConvertAll(cKindNames, name => _ReadTileCountRatios(pRow, name));

    /// <summary>In the same measure as the static kinds, with which it competes.</summary>
    private readonly int mMovingPlatformRatio = pRow.GetIntValue("이동 발판 확률");

    public int aConveyerSpeed { get; } = pRow.GetMilliIntValue("컨베이어 속도");
    public int aMudMoveBonusPercent { get; } = pRow.GetPercentIntValue("진흙 이동 배율");
    public int aMudJumpBonusPercent { get; } = pRow.GetPercentIntValue("진흙 점프 배율");
    public int aSpringJumpBonusPercent { get; } = pRow.GetPercentIntValue("스프링 점프 배율");
    public int aNextPlatformXDistanceMin { get; } = pRow.GetMilliIntValue("발판 X축 거리 최소");
    public int aNextPlatformXDistanceMax { get; } = pRow.GetMilliIntValue("발판 X축 거리 최대");
    public int aNextPlatformHeightMin { get; } = pRow.GetCourseHeightValue("가까운 높이");
    public int aNextPlatformHeightMax { get; } = pRow.GetCourseHeightValue("먼 높이");

    /// <summary>Thousandths by which platforms become faster for each unit of height.</summary>
    public int aSpeedScaleCorrection { get; } = pRow.GetMilliIntValue("DAMP/M");

    /// <summary>Per 10000: the chance that the next platform moves.</summary>
    public int aMovingPlatformProb => (int)(mMovingPlatformRatio * 10000L / (mMovingPlatformRatio + (long)aStaticPlatformRatios.aSum));

    public VuzaMapPlatformType GetRandomStaticPlatformType(SyncRandom pSyncRandom) => (VuzaMapPlatformType)aStaticPlatformRatios.Pick(pSyncRandom);

    /// <summary>Serves moving platforms too.</summary>
    public int GetRandomTileCount(SyncRandom pSyncRandom, VuzaMapPlatformType pPlatformType) =>
        GameConfig.get.aPlatformTileCountMin + aPlatformTileCountRatios[(int)pPlatformType].Pick(pSyncRandom);

    public static VuzaMapPlatformTrapType GetTrapType(VuzaMapPlatformType pType) => pType switch
    {
        VuzaMapPlatformType.TrapBlock => VuzaMapPlatformTrapType.Block,
        VuzaMapPlatformType.TrapHole => VuzaMapPlatformTrapType.Hole,
        VuzaMapPlatformType.TrapSpring => VuzaMapPlatformTrapType.Spring,
        _ => VuzaMapPlatformTrapType.None,
    };

    /// <summary>Whether the event keeps a body from walking.</summary>
    public static bool CheckBlockHorizontalMove(VuzaMapPlatformTrapEvent pTrapEvent) =>
        pTrapEvent is VuzaMapPlatformTrapEvent.Fall or VuzaMapPlatformTrapEvent.SuperJump;

    internal override string? FindFault()
    {
        if (aNextPlatformHeightMin < 1)
            return "'가까운 높이' must be above 0, or the course never gains height";

        if (mMovingPlatformRatio + (long)aStaticPlatformRatios.aSum < 1)
            return "its '확률' must add up to more than 0";

        for (int kind = 0; kind < cKindNames.Length; kind++)
        {
            bool isBuilt = aStaticPlatformRatios[kind] > 0 || kind < cMovingKindNames.Length && aMovingPlatformProb > 0;
            if (isBuilt && aPlatformTileCountRatios[kind].aSum < 1)
                return $"its '{cKindNames[kind]} …칸 확률' must add up to more than 0";
        }
        return null;
    }

    private static Ratios _ReadTileCountRatios(CSVRow pRow, string pKindName)
    {
        var (min, max) = (GameConfig.get.aPlatformTileCountMin, GameConfig.get.aPlatformTileCountMax);
        return new([.. Enumerable.Range(min, max - min + 1).Select(count => pRow.GetIntValue($"{pKindName} {count}칸 확률"))]);
    }
}

public sealed class VuzaBalancePlatformSpecTable()
    : CSVBalanceTable<VuzaBalancePlatformSpecTable, VuzaBalancePlatformSpec>(cCSVTablePath, static row => new(row))
{
    public const string cCSVTablePath = "BalancePlatformTableCSV";
}
