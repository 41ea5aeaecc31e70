/*
 * Drives a body through short courses built by SmallRace and checks walking, jumping, landing,
 * platform effects and traps. A test starts a race, advances it with Run, RunUntil or JumpAt, and
 * then compares the exact state of the body and its player. The simulation moves in steps of 16
 * ms, so positions depend on the number of steps, and a state has to be awaited before it is
 * compared.
 */
using Climbrace.Rules.Sim;

namespace Climbrace.Rules.Tests.Sim;

public class BodyTests
{
    [Fact]
    public void ABodyTurnsBackAtTheWall()
    {
        using var race = SmallRace.Start();
        // At 750 per second a step of 16 ms moves the body by 12, so 131 steps take it 1572
        // further, from 260 to 1832.
        race.Run(131 * 16);
        Assert.Equal((1832, 750), (race.Body.aCoordX, race.Body.aVelocityX));
        race.Run(16); // overshoots the limit of 1840 by 4 and is reflected
        Assert.Equal((1836, -750), (race.Body.aCoordX, race.Body.aVelocityX));
    }

    [Fact]
    public void AJumpLandsOnTheHighestPlatformItPassed()
    {
        using var race = SmallRace.Start();
        race.RunUntil(() => race.Body.aCoordX >= 600);
        race.Player.Jump();
        Assert.Equal(551, race.Body.aJumpUpExpectationY); // 3150 * 3150 / (2 * 9000)

        race.RunUntil(() => race.Body.aIsBottomLanding);
        // Heights are in hundredths of a metre: the apex of 551 clears the platform at 500, which
        // is recorded as 5 m.
        Assert.Equal((500, 1, 5), (race.Body.aCoordY, race.Player.aComboCount, race.Player.aRecordHeight));
    }

    // A tap in the air is buffered for a quarter of a second.
    [Theory]
    [InlineData(false, 1), InlineData(true, 2)]
    public void ATapJustBeforeLandingStartsTheNextJump(bool isJustBeforeLanding, int jumps)
    {
        using var race = SmallRace.Start();
        // The flight up to 551 and down to 500 takes about 0.46 s, so a tap at take-off has
        // expired at landing, while one from the pre-landing callback is still buffered.
        if (isJustBeforeLanding)
            race.Body.aOnPreLandingDelegate = () => race.Player.Jump();
        else
            race.Body.aOnTakingOffDelegate = _ => race.Player.Jump();
        race.JumpAt(600);
        // Ten steps are enough for the buffered jump to start but too few for it to land, which
        // would trigger the callback again.
        race.Run(160);
        Assert.Equal(jumps, race.Player.aNormalJumpCount);
    }

    [Fact]
    public void WalkingOffAnEdgeFallsToThePlatformBelowAndBreaksTheCombo()
    {
        using var race = SmallRace.Start();
        race.JumpAt(600);
        race.RunUntil(() => !race.Body.aIsBottomLanding);
        // The edge is noticed only at the end of a step, so the position may vary within one step
        // of 12.
        Assert.InRange(race.Body.aCoordX, 1661, 1672); // the edge plus half the body's width
        race.RunUntil(() => race.Body.aIsBottomLanding);
        Assert.Equal(
            (0, 0, 1, 1),
            (race.Body.aCoordY, race.Player.aComboCount, race.Player.aMissComboCount, race.Player.aMaxComboCount));
    }

    [Theory]
    [InlineData(VuzaMapPlatformType.Normal, 0, 750, 551)]
    [InlineData(VuzaMapPlatformType.Spring, 0, 750, 1075)]
    [InlineData(VuzaMapPlatformType.Mud, 0, 450, 398)]
    [InlineData(VuzaMapPlatformType.Mud, 2400010, 750, 551)]
    public void APlatformChangesWalkingAndJumping(VuzaMapPlatformType kind, int accessory, int walkSpeed, int jumpHeight)
    {
        using var race = SmallRace.Start(kind, accessory: accessory);
        race.JumpAt(500);
        // Landing holds the body in place for a while, so the walking speed can be read only after
        // the hold and one further step.
        race.RunUntil(() => !race.Body.aIsHoldingMove);
        race.Run(16);
        Assert.Equal(walkSpeed, race.Body.aObjectSpeedX);
        race.Player.Jump();
        // Height grows with the square of the speed: mud leaves 85 percent of the jump speed, and
        // 551.25 * 0.85 * 0.85 gives 398.
        Assert.Equal(jumpHeight, race.Body.aJumpUpDistance);
    }

    // A block stops a jump from below. A hole drops the player through all the holes beneath it.
    [Theory]
    [InlineData(VuzaMapPlatformType.TrapBlock, 0, 840, 0)]
    [InlineData(VuzaMapPlatformType.TrapBlock, 2400008, 840, 500)]
    [InlineData(VuzaMapPlatformType.TrapHole, 0, 500, 0)]
    [InlineData(VuzaMapPlatformType.TrapHole, 2400009, 500, 500)]
    public void AnAccessoryProtectsFromATrap(VuzaMapPlatformType kind, int accessory, int jumpX, int endY)
    {
        using var race = SmallRace.Start(kind, tiles: 3, accessory);
        race.JumpAt(jumpX);
        // Stops once the body has walked past 1130 on a platform or is down at height 0, so both
        // outcomes end the wait.
        race.RunUntil(() => race.Body.aIsBottomLanding && race.Body.aCoordX > 1130 || race.Body.aCoordY == 0);
        race.RunUntil(() => race.Body.aIsBottomLanding);
        // A trap costs height but not the combo: the miss count stays 0 even when the body ends on
        // the ground.
        Assert.Equal((endY, 0), (race.Body.aCoordY, race.Player.aMissComboCount));
    }

    [Fact]
    public void ASuperSpringLaunchesTheBody()
    {
        using var race = SmallRace.Start(VuzaMapPlatformType.TrapSpring, tiles: 3);
        race.JumpAt(500);
        race.RunUntil(() => race.Body.aIsBigJump);
        // The vertical speed reaches zero at the apex, 1400 above the platform at 500.
        race.RunUntil(() => race.Body.aVelocityY <= 0);
        Assert.Equal(500 + 1400, race.Body.aCoordY);
    }
}
