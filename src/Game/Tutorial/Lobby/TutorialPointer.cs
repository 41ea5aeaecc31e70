namespace Climbrace.Game.Tutorial;

/// <summary>Aims a phase's spotlight at a control of the screen behind it, and keeps the message next to it.</summary>
public sealed class TutorialPointer : Component
{
    // From the edge of the opening to the centre of the message. Below, the hand is in between.
    private const float cGapAbove = 100;
    private const float cGapBelow = 180;
    private const float cScreenMargin = 90;

    public Spotlight vSpotlight = null!;
    public SceneObject vSpeech = null!;
    public bool vIsSpeechBelow;

    /// <summary>Returns null while the control does not exist yet.</summary>
    public Func<INode?> vFindTarget = null!;

    protected override void OnCreate() => this.CheckLinks([vSpotlight, vSpeech]);

    protected override void OnUpdate()
    {
        vSpotlight.aTarget ??= vFindTarget();
        var opening = vSpotlight.vOpening.Rect.AreaIn(Transform);
        float y = vIsSpeechBelow ? opening.Bottom - cGapBelow : opening.Top + cGapAbove;
        vSpeech.At(0, Math.Max(y, Transform.Rect!.Area.Bottom + cScreenMargin));
    }
}
