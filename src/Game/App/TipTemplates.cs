/*
 * Builds the loading screen: logo, bobbing racers, a speech bubble with a tip, and a spinner. Each
 * moving group has its own ClipPlayer, whose clip finds the parts by their names, while the
 * AsyncGameTip on the canvas holds the text that stands in the bubble.
 */
using static Climbrace.Host.Clip;

namespace Climbrace.Game.App;

/// <summary>What is shown while a scene is loaded.</summary>
public static class TipTemplates
{
    /// <summary>
    /// First and last values are equal in each row, so the loop closes without a jump. Fox and hare
    /// mirror each other: at 1.2 s one is at 18, the other at 0.
    /// </summary>
    private static readonly Clip cRace = new("Race", loop: true)
    {
        { At,              0,  .6, 1.2, 1.8, 2.4 },
        { MoveY("Star"),   0,  14,   0,  14,   0 },
        { MoveY("Fox"),    0,  __,  18,  __,   0 },
        { MoveY("Hare"),  18,  __,   0,  __,  18 },
    };

    /// <summary>
    /// Plays once: the text grows to full size by .15 s, then the sound starts at .25 s together
    /// with the bird's hop.
    /// </summary>
    private static readonly Clip cTell = new("Tell")
    {
        { At,             0, .15, .25, .4, .52, .6 },
        { Width("Text"), .8,   1,  __, __,  __, __ },
        { Height("Text"),.8,   1,  __, __,  __, __ },
        { MoveY("Bird"),  0,  __,   0, 26,   0, __ },
        { .25, (ClipPlayer _) => SoundManager.main?.PlayFxResource("Sounds0/FX_TIP") },
    };

    /// <summary>A waiting circle goes round.</summary>
    public static readonly Clip Spin = new("Spin", loop: true) { { At, 0, 1.2 }, { Rotate("", Ease.Linear), 0, -360 } };

    public static INode[] GameTip()
    {
        // Created first, as its text is also passed to the bubble below.
        var tip = new AsyncGameTip { vTipText = Ui.Text("Text").OnLightSurface().Stretch(28, 12, 28, 8).ShrinkToFit() };
        return
        [
            Ui.Canvas("GameTip",
                    Ui.Background("Sky", "Loading/background"),
                    Ui.Image("Logo", "Logo/logo").Scaled(.7f).Anchor(.5f, 1).At(0, -210),
                    Ui.Group("Racers",
                            Ui.Image("Star", "Loading/racers/star"),
                            Ui.Image("Steps", "Loading/racers/steps"),
                            Ui.Image("Fox", "Loading/racers/fox"),
                            Ui.Image("Hare", "Loading/racers/hare")).At(0, -96).With(new ClipPlayer(cRace)).Object,
                    Ui.Group("Speech",
                            Ui.Image("Bubble", "Common/tooltip", 580, 150, tip.vTipText).At(40, 0),
                            Ui.Bird().Scaled(.9f).At(-284, -20)).Anchor(.5f, 0).At(0, 220).With(new ClipPlayer(cTell)).Object,
                    Ui.Image("Spinner", "Common/spinner-dots").Scaled(.8f).Anchor(.5f, 0).At(0, 84).With(new ClipPlayer(Spin)).Object)
                .With(tip),
        ];
    }
}
