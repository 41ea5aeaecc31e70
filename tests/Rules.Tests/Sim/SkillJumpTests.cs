/*
 * Fires skills in a small race and checks the path that the body takes. The tests override cells
 * of the skill table or the tap count, raise the combo to set off the skill, and then run the race
 * until the body reaches a certain state. The table gives heights in metres and pauses in seconds,
 * while the race counts 100 units to the metre and milliseconds.
 */
namespace Climbrace.Rules.Tests.Sim;

public class SkillJumpTests
{
    private const string Skills = "SkillTableCSV";
    private const int SkillA = 2; // the row of Runner's skill A, which fires at combo 10

    // Three rises of 700 ms each: 11 m, 5 m and 5 m. A landing jump ends exactly on the platform below its apex.
    [Theory]
    [InlineData("Accelerated", 1575, 2100)]
    [InlineData("AcceleratedLanding", 1500, 2000)]
    [InlineData("Constant", 1050, 2100)]
    [InlineData("ConstantLanding", 1000, 2000)]
    public void ASkillJumpFollowsItsCurve(string movement, int halfwayY, int topY)
    {
        // The rises add up to 21 m, or 2100, and the landing variants stop at the platform at
        // 2000. After half the time a constant jump has covered half its height and an accelerated
        // one three quarters: .75 x 2100 = 1575.
        using var race = SmallRace.Start(cells:
        [
            (Skills, SkillA, "이동 타입", movement),
            (Skills, SkillA, "효과 수치 1", "11"), (Skills, SkillA, "효과 수치 2", "5"), (Skills, SkillA, "효과 수치 4", "3"),
        ]);
        // Five taps are reported, but the 3 in the table limits the skill to three rises.
        race.Body.aOnGetSkillJumpCountDelegate = _ => 5;
        race.RunUntil(() => race.Body.aCoordX >= 800);
        race.Player.UpdateComboCount(10);

        race.RunUntil(() => race.Body.aVelocityY > 0);
        // The wait above has already used one step of the rise. The body climbs about 16 units per
        // step here, so the range of 20 allows for a little more than one step.
        race.Run(1050 - 16);
        Assert.InRange(race.Body.aCoordY, halfwayY - 20, halfwayY + 20);
        race.RunUntil(() => race.Body.aVelocityY <= 0);
        Assert.Equal((topY, 800), (race.Body.aCoordY, race.Body.aCoordX));
    }

    [Fact]
    public void WithoutATapASkillDoesNotRise()
    {
        using var race = SmallRace.Start();
        race.Body.aOnGetSkillJumpCountDelegate = _ => 0;
        race.Player.UpdateComboCount(10);
        race.Run(1000);
        Assert.Equal(
            (0, true, 1),
            (race.Player.aMaxJumpHeight, race.Body.aIsBottomLanding, race.Player.aSkillCounts[0]));
    }

    // The post-landing delay of one skill must not end the next skill.
    [Fact]
    public void ASkillCanFireOnTheLandingOfAnother()
    {
        using var race = SmallRace.Start(cells:
        [
            (Skills, SkillA, "이동 타입", "ConstantLanding"), (Skills, SkillA, "콤보 개수", "1"), (Skills, SkillA, "효과 수치 1", "6"),
        ]);
        race.RunUntil(() => race.Body.aCoordX >= 800);
        race.Player.UpdateComboCount(1);
        race.RunUntil(() => race.Player.aSkillCounts[0] == 4);
        // Each 6 m rise ends on the platform 500 above the last one. When the fourth skill fires,
        // three are complete.
        Assert.Equal(3 * 500, race.Body.aCoordY);
    }

    [Fact]
    public void ASkillPausesBetweenItsRises()
    {
        using var race = SmallRace.Start(cells:
        [
            (Skills, SkillA, "효과 수치 4", "3"),
            (Skills, SkillA, "간격 멈춤", "true"), (Skills, SkillA, "간격 1", "0.2"), (Skills, SkillA, "간격 2", "0.3"),
        ]);
        race.Player.UpdateComboCount(10);
        race.RunUntil(() => race.Body.aVelocityY > 0);
        int start = race.Room.aSyncTime;
        int pauses = 0;
        // The condition advances the race itself, so that it can see the lock turn on within a
        // step. The velocity must stay above zero during a pause, or the wait would end too early.
        race.RunUntil(() =>
        {
            int y = race.Body.aCoordY;
            bool wasLocked = race.Body.aIsPositionLock;
            race.Run(16);
            pauses += !wasLocked && race.Body.aIsPositionLock ? 1 : 0;
            return race.Body.aVelocityY == 0;
        });
        Assert.Equal(2, pauses);
        Assert.InRange(race.Room.aSyncTime - start, 3 * 700 + 500 - 50, 3 * 700 + 500 + 50);
    }

    [Fact]
    public void ASkillWithOneRiseStillPausesOnceAndThenLands()
    {
        using var race = SmallRace.Start(cells: [(Skills, SkillA, "간격 멈춤", "true"), (Skills, SkillA, "간격 1", "0.2")]);
        race.Player.UpdateComboCount(10);
        // Waiting for the lock first keeps the next wait from ending while the body still stands
        // on the floor at the start.
        race.RunUntil(() => race.Body.aIsPositionLock);
        race.RunUntil(() => race.Body.aIsBottomLanding);
        Assert.False(race.Body.aIsPositionLock);
    }
}
