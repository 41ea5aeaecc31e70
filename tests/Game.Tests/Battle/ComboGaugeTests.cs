/*
 * Checks the combo gauge of a player's HUD, which has one face for skill A and one for skill B and
 * flips between them. The tests start a race, show the gauge, feed it combo counts directly
 * through UpdateComboCount and let time pass, because the flip and the flash are animated.
 * SetCombo waits until a flip is over; tests that need a moment within a flip call the HUD
 * themselves. Opponents get a name in place of the gauge.
 */
using Climbrace.Game.Battle;

namespace Climbrace.Game.Tests.Battle;

public class ComboGaugeTests
{
    /// <summary>
    /// Names the face that can be seen, or gives an empty text if neither is active in the
    /// hierarchy. The circle of either face counts, whichever face is shown.
    /// </summary>
    private static (string Face, bool IsCircleTurning) Seen(StagePlayerHudEx_UGUI hud) =>
        (hud.vSkillGaugeA.ActiveInHierarchy ? "A" : hud.vSkillGaugeB.ActiveInHierarchy ? "B" : "",
            hud.vComboAActivationCircle.Object.ActiveInHierarchy
            || hud.vComboBActivationCircle.Object.ActiveInHierarchy);

    /// <summary>
    /// Counts the lines by their own flag, not by their visibility in the hierarchy, so the result
    /// does not depend on whether their face is shown.
    /// </summary>
    private static int Marks(SceneObject[] lines) => lines.Count(line => line.Active);

    private static StagePlayerHudEx_UGUI ShowGauge(RaceWithView race)
    {
        race.View.aHud.ShowGauge(true);
        race.Host.Step();
        return race.View.aHud;
    }

    private static void SetCombo(RaceWithView race, int combo, int readySkill, bool isBroken = false)
    {
        race.View.aHud.UpdateComboCount(race.Player.aCharacterSpec.aComboSkillSpecs, readySkill, combo, isBroken);
        // One second is longer than the 0.9 s of a flip, so callers see the gauge at rest.
        race.Host.Run(1);
    }

    /// <summary>Skill A fires at 10, 30 and so on, skill B at 20.</summary>
    [Fact]
    public void TheGaugeShowsTheSkillThatComesNext()
    {
        using var race = RaceWithView.Start(character: 1001);
        var hud = ShowGauge(race);
        for (int combo = 1; combo <= 9; combo++)
        {
            SetCombo(race, combo, readySkill: 0);
            Assert.Equal(("A", false), Seen(hud));
            // The second row has one mark for two combos, rounded down: a combo of 7 lights 7
            // lines of the first row and 3 of the second.
            Assert.Equal((combo, combo / 2), (Marks(hud.vComboALineAs), Marks(hud.vComboALineBs)));
        }

        // At 10 the next skill is already B, but the gauge stays on A with its circle turning. It
        // flips only with the combo of 11.
        SetCombo(race, 10, readySkill: 1);
        Assert.Equal(("A", true), Seen(hud));
        for (int combo = 11; combo <= 19; combo++)
        {
            SetCombo(race, combo, readySkill: 1);
            Assert.Equal(("B", true), Seen(hud));
            // Face B goes on counting from the whole combo and does not restart: 15 gives the
            // label "15" and 7 marks.
            Assert.Equal(($"{combo}", combo / 2), (hud.vComboBCountLabel.Value.ToString(), Marks(hud.vComboBLineBs)));
        }

        SetCombo(race, 20, readySkill: 0);
        Assert.Equal(("A", false), Seen(hud));
        // Back on A the label keeps the whole combo while the marks start again from none.
        Assert.Equal(("20", 0), (hud.vComboACountLabel.Value.ToString(), Marks(hud.vComboALineAs)));
        Assert.Equal(0, hud.vGaugeRoot.LocalEuler.X, 2);
    }

    [Fact]
    public void ABrokenComboFlashesAndFlipsTheGaugeBackAtOnce()
    {
        using var race = RaceWithView.Start(character: 1001);
        var hud = ShowGauge(race);
        SetCombo(race, 15, readySkill: 1);

        hud.UpdateComboCount(race.Player.aCharacterSpec.aComboSkillSpecs, 0, 0, pComboFail: true);
        race.Host.Step();
        // The flash is on face B, which is still in front one frame after the break.
        Assert.True(hud.vComboFailGaugeB.Alpha > .9f);
        race.Host.Run(hud.vGaugeModeChangeDelay);
        Assert.Equal((("A", false), 0), (Seen(hud), hud.vComboFailGaugeA.Alpha));
    }

    /// <summary>The flip takes 0.9 s, of which it waits for the first half second.</summary>
    [Theory]
    [InlineData(.2)]
    [InlineData(.6)]
    [InlineData(.8)]
    public void AComboThatBreaksDuringAFlipTurnsTheGaugeBack(double seconds)
    {
        using var race = RaceWithView.Start(character: 1001);
        var hud = ShowGauge(race);
        // Starts the flip to B without waiting for its end. After .2 s it is still waiting to
        // turn, after .6 s and .8 s it is turning.
        hud.UpdateComboCount(race.Player.aCharacterSpec.aComboSkillSpecs, 1, 11, pComboFail: false);
        race.Host.Run(seconds);
        SetCombo(race, combo: 0, readySkill: 0, isBroken: true);
        SetCombo(race, combo: 1, readySkill: 0);

        Assert.Equal((("A", false), "1"), (Seen(hud), hud.vComboACountLabel.Value.ToString()));
        Assert.Equal(0, hud.vGaugeRoot.LocalEuler.X, 2);
    }

    [Fact]
    public void HidingTheGaugeWaitsForARunningFlip()
    {
        using var race = RaceWithView.Start(character: 1001);
        var hud = ShowGauge(race);
        hud.UpdateComboCount(race.Player.aCharacterSpec.aComboSkillSpecs, 1, 11, pComboFail: false);
        race.Host.Run(.1);
        hud.ShowGauge(false);
        race.Host.Run(.3);
        Assert.True(hud.vGaugeRoot.Object.Active);
        // In all .7 s have passed since the flip began. The gauge is gone after its half second of
        // waiting, not only after the full 0.9 s.
        race.Host.Run(.3);
        Assert.False(hud.vGaugeRoot.Object.Active);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AnOpponentHasANameInsteadOfAGauge(bool isBot)
    {
        using var race = RaceWithView.Start(isBot ? RaceWithView.Role.Bot : RaceWithView.Role.Remote);
        var hud = ShowGauge(race);
        // Asking an opponent's HUD for the gauge or an arrow has no visible effect.
        hud.ShowDirectionArrow(pIsLeft: true);
        race.Host.Run(1);
        Assert.Equal(
            ("", false, true), (Seen(hud).Face, hud.vLeftArrowObject.Active, hud.vPlayerInfoRoot.Active));
        Assert.Equal("Finn", hud.vPlayerNameLabel.Value);
    }
}
