namespace Climbrace.Game.Services;

/// <summary>The style that marks a screen as simulated: a strip of tape, cardboard and the bird in disguise.</summary>
public static class SimulatedUi
{
    public const float cFrameWidth = 648;
    public const float cCardWidth = 560;

    /// <summary>
    /// A cardboard panel over a shade. The tape, the title and the bird take its top 260 units; children are
    /// positioned from its centre. It has a close button unless the component turns that off.
    /// </summary>
    public static T Panel<T>(
        string name, T panel, string titleKey, string infoKey, float height, params ReadOnlySpan<INode> children)
        where T : SimulatedPanel
    {
        float top = height / 2;
        var frame = Ui.Image("Frame", "Simulated/frame", cFrameWidth, height,
        [
            Tape().At(0, top - 8),
            Ui.Label("Title", titleKey, size: 36).OnLightSurface().Boxed(500).At(0, top - 86),
            BirdSpeech(infoKey).At(0, top - 190),
            .. children,
        ]);
        if (panel.vActiveCloseBtn)
            frame.WithChildren(Ui.CloseButton(panel.OnClickDestroy).At(292, top - 32));
        return Ui.Modal(name, panel, frame.Touchable().Animated(UiMovement.OpenPopup()));
    }

    /// <summary>An opaque full-screen panel with a close button in its top right corner.</summary>
    public static T Screen<T>(string name, T panel, string color, params ReadOnlySpan<INode> children)
        where T : SimulatedPanel =>
        Ui.Solid(name, color).Touchable().Stretch()
            .WithChildren([.. children, Ui.CloseButton(panel.OnClickDestroy).Anchor(1, 1).At(-64, -68)])
            .With(panel);

    public static Image Tape(float width = 280, float height = 64, float fontSize = 30) =>
        Ui.Image("Tape", "Simulated/tape", width, height,
            Ui.Label("Label", "Sim_Label", fontSize).OnLightSurface().Stretch(24, 4, 24, 0));

    /// <summary>The disguised bird, who explains what is not real. It spans a panel; position it by y only.</summary>
    public static SceneObject BirdSpeech(string key) =>
        Ui.Group("BirdSpeech",
            Ui.Bubble("Bubble", width: 450, height: 108, tail: new(0, .5f), Ui.Label("Info", key, size: 22)).At(61, 0),
            Ui.Bird().WithChildren(Ui.Image("Disguise", "Simulated/disguise"))
                .Scaled(.8f).At(-240, -10).Animated(UiMovement.Hop().After(.3f)));

    /// <summary>A cream card that spans a panel.</summary>
    public static Image Card(string name, float height, params ReadOnlySpan<INode> children) =>
        Ui.Image(name, "Common/card-cream", cCardWidth, height, children);
}
