/*
 * Builds the match clock, the counter of the last ten seconds and the start countdown, and hands
 * the parts that change to StageUi_UGUI. _Clock must run before _EndCounter, which adds an
 * animator to the object that _Clock stores in vTimeAttackModeObject. StageUi_UGUI then drives
 * them through those fields.
 */
namespace Climbrace.Game.Battle;

// The match clock and the two countdowns.
public static partial class HudTemplates
{
    private const int cEndCountStart = 10;

    private static SceneObject _Clock(StageUi_UGUI pUi)
    {
        var face = new ClockFace();
        pUi.vWarningLabTimeColor = Color.White; // the frame turns red instead
        // The label is also the face's source, so text from _ShowTime, such as 029:50 for 29,500
        // ms, is available to ClockFace.
        pUi.vTimeAttackModeObject = Ui.Group("Time",
            pUi.vNormalLabTimeSprite = Ui.Image("Normal", "Common/time", 236, 84),
            pUi.vWarningLabTimeSprite = Ui.Image("Warning", "Common/time-warning", 236, 84),
            Ui.Image("Icon", "Common/icon-clock").Scaled(.46f).At(-76, 1),
            pUi.vLapTimeLabel = face.vSource = Ui.Text("Text"),
            face.vZeros = Ui.Text("Zeros", size: 48).RightAligned(100).OnLightSurface(),
            face.vSeconds = Ui.Text("Seconds", size: 48).RightAligned(100).At(42, 3),
            face.vHundredths = Ui.Text("Hundredths", size: Theme.Label).LeftAligned(60).At(45, -6));
        face.vWarningFrame = pUi.vWarningLabTimeSprite.Object;
        return pUi.vTimeAttackModeObject.Anchor(.5f, 1).At(0, -58).With(face).Object;
    }

    private static StageGameEndCounter _EndCounter(StageUi_UGUI pUi)
    {
        // Number k is at index k - 1: n1 at 0, n10 at 9.
        Sprite[] Numbers(string kind) => Ui.Repeat(cEndCountStart, i => Ui.SpriteAt($"Common/count/{kind}{i + 1}")!);

        var glow = Ui.Image("Glow", "Common/count/glow10").Scaled(.85f);
        var number = Ui.Image("Number", "Common/count/n10");
        var root = Ui.Group("EndCounter", glow, number).Scaled(.56f).Anchor(.5f, 1).At(0, -208);
        return pUi.stageGameEndCounter = root.With(new StageGameEndCounter
        {
            counterImg = [number, glow],
            counterSprits = Numbers("n"),
            counterVfxSprits = Numbers("glow"),
            counterAnim = root.Add(new Animator(HudClips.EndCount) { UsesUnscaledTime = true }),
            topMenuAnim = pUi.vTimeAttackModeObject.Add(new Animator(HudClips.TimeFrame) { UsesUnscaledTime = true }),
        });
    }

    /// <summary>
    /// StageUi_UGUI._Count shows the children in this order and treats the last as GO.
    /// </summary>
    private static SceneObject _ReadyCount() =>
        Ui.Group("GameStartCount",
                _ReadyNumber("n3", 1.5f), _ReadyNumber("n2", 1.5f), _ReadyNumber("n1", 1.5f), _ReadyNumber("go", 1))
            .At(0, 170).Inactive();

    /// <summary>
    /// The clip scales the outer group, so pScale on the sprite survives: 1.6 times 1.5 starts a
    /// digit at 2.4.
    /// </summary>
    private static ClipPlayer _ReadyNumber(string pName, float pScale) =>
        Ui.Group(pName,
                Ui.Image("Rays", "Reward/rays", 560, 560),
                Ui.Group("Number", Ui.Image("Sprite", $"Common/count/{pName}").Scaled(pScale)))
            .With(new ClipPlayer(HudClips.ReadyCount));
}
