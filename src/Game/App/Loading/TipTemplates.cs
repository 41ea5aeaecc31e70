/*
 * Builds the tip canvas from the backdrop, emblem and spinner of LoadingTemplates, plus a bird
 * with a speech bubble.
 */
namespace Climbrace.Game.App;

/// <summary>The loading tip that covers the screen while the next scene loads.</summary>
public static class TipTemplates
{
    public static INode[] GameTip()
    {
        // The text is created with the component, which keeps the reference, and is then placed in
        // the bubble below.
        var tip = new AsyncGameTip { vTipText = Ui.Text("Text").ShrinkToFit() };
        var screen = Ui.Canvas("GameTip",
            LoadingTemplates.Backdrop(),
            LoadingTemplates.Logo(),
            Ui.Group("Speech",
                    Ui.Image("Bubble", "Common/tooltip", width: 580, height: 150,
                            tip.vTipText.OnLightSurface().Stretch(36, 12, 28, 8))
                        .At(40, 0),
                    Ui.Bird().Scaled(.9f).At(-284, -20).Animated(UiMovement.Hop().After(AsyncGameTip.cHopDelay)))
                .Anchor(.5f, 0).At(0, 220),
            LoadingTemplates.Spinner().Scaled(.7f).Anchor(.5f, 0).At(0, 80));
        // The order is set on the canvas itself, since With returns the attached component.
        screen.Order = AsyncLoadingTip.cCanvasOrder;
        return [screen.With(tip)];
    }
}
