/*
 * Drives the stage's skill overlay through covering and clearing, and checks that its object goes
 * inactive once clearing has run its full time.
 */
namespace Climbrace.Game.Tests.Battle;

public class StageFadingTests
{
    [Fact]
    public void AnOverlayDeactivatesAfterClearingUnlessItCoversAgain()
    {
        using var race = RaceWithView.Start();
        var screen = race.Stage.vView.vPlayerSkillFading;
        screen.FadeOut(pIsFadeOut: false, pActive: true);
        Assert.False(screen.Object.Active);

        screen.FadeOut(pIsFadeOut: true, pActive: true);
        screen.FadeOut(pIsFadeOut: false, pActive: true);
        race.Host.Run(1);
        // Covering again halfway must cancel the pending switch-off, which the long run after it
        // would reveal.
        screen.FadeOut(pIsFadeOut: true, pActive: true);
        race.Host.Run(3);
        Assert.True(screen.Object.Active);

        screen.FadeOut(pIsFadeOut: false, pActive: true);
        race.Host.Run(screen.vFadingTime - .1);
        Assert.True(screen.Object.Active);
        race.Host.Run(.2);
        Assert.False(screen.Object.Active);
    }
}
