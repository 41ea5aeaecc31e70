/*
 * Checks the race HUD of the demo scene, whose combo and height change as time runs. Tests wait
 * for a combo value or tap the demo's buttons, then compare labels, gauge parts and arrows with
 * each other.
 */
namespace Climbrace.Toolkit.Tests;

public sealed class HudTests() : DemoFixture(HudDemo.cScene)
{
    [Theory]
    [InlineData(3, "30%", 3, "gauge_bg_01", "PercentB", "15%")]
    [InlineData(13, "30%", 3, "gauge_bg_02", "PercentHyper", "65%")]
    public void BothGaugesFollowTheCombo(
        int combo, string percent, int steps, string dial, string label, string hyperPercent)
    {
        var hud = Find<StagePlayerHud>("Dial");
        Host.RunUntil(() => TextOf("Combo") == $"{combo}");

        Assert.Equal((percent, dial), (TextOf("Percent"), hud.vSkillGaugeBackground.Sprite!.Name));
        Assert.Equal(steps, hud.vSkillGaugeGradationSprites.Count(step => step.Object.Active));
        Assert.Equal(hyperPercent, TextOf(label));

        int height = Find<StagePlayerHeightSlider>("Height").aVuzaPlayer!.aRecordHeight;
        // The text below holds only in this range: the distance left is 1500 less the height, so
        // 120 gives "1,380m".
        Assert.InRange(height, 1, 499);
        Assert.Equal(($"{height}m", $"1,{500 - height:000}m"), (TextOf("Height"), TextOf("Above")));
    }

    [Fact]
    public void TheChargeMovesTheBarAndTheNeedle()
    {
        var hud = Find<StagePlayerHud>("Dial");
        Tap("Charge");

        Assert.Equal(.66f, hud.vChargeGauge.Value, .01f);
        Assert.Equal(270, hud.vSkillGaugeArrowRoot.LocalEuler.Z, 2f);
    }

    [Fact]
    public void ArrowsAndTheRecordDisappearAfterTheirDelays()
    {
        string[] names = ["LeftArrow", "RightArrow", "Dial/NewRecord"];
        // Find skips inactive objects by default, so a null result means hidden.
        string Shown() => string.Join(' ', names.Where(name => Scenes.Find(name) is not null));
        var buttons = Find<SceneObject>(Theme.MainCanvas).AllInChildren<Button>()
            .ToDictionary(button => button.Object.Name);
        foreach (string name in (string[])["Left", "Right", "Record", "No arrow"])
            Host.Tap(buttons[name]);

        // The right arrow has replaced the left one and outlasts the "No arrow" tap for a while;
        // it goes within a second, the record within about three.
        Assert.Equal("RightArrow Dial/NewRecord", Shown());
        Host.Run(1);
        Assert.Equal("Dial/NewRecord", Shown());
        Host.Run(2.1);
        Assert.Equal("", Shown());
    }
}
