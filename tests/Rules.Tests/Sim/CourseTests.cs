/*
 * Checks the platforms of a course: how they move, how temporary type changes overlap, and how one
 * is provided for the landing of a skill jump. SmallRace builds a small course, with single table
 * cells replaced where a test needs a certain kind of platform. The tests then change race.Map
 * directly or advance the room time, and read the result from aPlatformList.
 */
using Climbrace.Rules.Sim;

namespace Climbrace.Rules.Tests.Sim;

public class CourseTests
{
    private const string Platforms = "BalancePlatformTableCSV";

    // The walls are 1800 apart, so a platform 900 wide travels 900 at a speed of 300 per second.
    [Fact]
    public void AMovingPlatformTravelsFromWallToWallByRoomTime()
    {
        // The cells set the chance of a basic platform to 0 and that of a moving one to 1.
        using var race = SmallRace.Start(
            tiles: 3, cells: [(Platforms, 0, "기본 발판 확률", "0"), (Platforms, 0, "이동 발판 확률", "1")]);
        var platform = race.Map.aPlatformList
            .First(platform => platform is { aIsMoving: true, aType: VuzaMapPlatformType.Normal });
        // Despite its name the value covers one crossing, 900 / 300 = 3 s, so the platform is back
        // at its start after 6000 ms.
        Assert.Equal(3000, platform.aRoundTripTime);

        var positions = new List<int>();
        // 375 steps of 16 ms make exactly 6000 ms, which the last assertion relies on.
        for (int time = 0; time < 6000; time += 16)
        {
            positions.Add(platform.aCenterX);
            race.Run(16);
        }
        // The centre turns at 550 and 1450. A step moves it by 4.8, so the nearest sample lies
        // within 5 of a turning point.
        Assert.InRange(positions.Min(), 550, 555);
        Assert.InRange(positions.Max(), 1445, 1450);
        Assert.Equal(positions[0], platform.aCenterX);
    }

    [Fact]
    public void OverlappingSpringChangesAreFullyRevertedOnlyByTheLast()
    {
        using var race = SmallRace.Start(VuzaMapPlatformType.Mud);
        var platform = race.Map.aPlatformList[2];
        race.Map.ChangePlatformsType(250, 500, VuzaMapPlatformType.Spring);
        race.Map.ChangePlatformsType(500, 1000, VuzaMapPlatformType.Spring);
        Assert.Equal((VuzaMapPlatformType.Spring, 100), (platform.aType, platform.aJumpBonusPercent));

        // The platform lies in both ranges, which share only the value 500. The first revert
        // already restores the type, but the jump bonus stays at 100 until the second.
        race.Map.RevertPlatformsType(250, 500);
        Assert.Equal((VuzaMapPlatformType.Mud, 100), (platform.aType, platform.aJumpBonusPercent));
        race.Map.RevertPlatformsType(500, 1000);
        Assert.Equal((VuzaMapPlatformType.Mud, 85), (platform.aType, platform.aJumpBonusPercent));
        Assert.Equal("Platform/A_Mud4", platform.aAssetKey?.aAssetPath);
    }

    // Unless a platform in range already covers the landing, the lowest one is moved there and its hole closed.
    [Theory]
    [InlineData(VuzaMapPlatformType.Normal, 1000, 4, 550)]
    [InlineData(VuzaMapPlatformType.Normal, 300, 3, 100)]
    [InlineData(VuzaMapPlatformType.TrapHole, 1000, 3, 550)]
    public void ASkillJumpFindsAPlatformCloseBelowItsApex(VuzaMapPlatformType kind, int x, int platformIdx, int minX)
    {
        using var race = SmallRace.Start(kind, tiles: 3);
        // A platform is 900 wide. At x = 1000 the normal platform 4 already covers the landing; at
        // x = 300 centring would put the left edge at -150, so platform 3 stops at the wall at
        // 100.
        race.Map.SetSafeSkillJumpLanding(x, 1000, pVelocity: 750, pSafeSkillJumpLandingLimit: 380);

        // Last picks the uppermost match. Open holes are left out, so the third case passes only
        // if the hole was closed.
        var landing = race.Map.aPlatformList.Last(platform =>
            platform.aHeightY <= 1000
            && platform.aMinX <= x && x <= platform.aMaxX
            && platform.aTrapType != VuzaMapPlatformTrapType.Hole);
        Assert.Equal((platformIdx, minX), (landing.aIdx, landing.aMinX));
    }
}
