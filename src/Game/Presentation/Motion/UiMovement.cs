namespace Climbrace.Game.Presentation;

/// <summary>A deviation from an object's resting state. Scale and alpha are factors.</summary>
public readonly record struct UiPose(Vector2 aOffset, Vector2 aScale, float aDegrees, float aAlpha)
{
    public static readonly UiPose cRest = new(Vector2.Zero, Vector2.One, 0, 1);

    public UiPose Moved(float pX, float pY) => this with { aOffset = aOffset + new Vector2(pX, pY) };
    public UiPose Scaled(float pFactor) => Scaled(pFactor, pFactor);
    public UiPose Scaled(float pX, float pY) => this with { aScale = aScale * new Vector2(pX, pY) };
    public UiPose Rotated(float pDegrees) => this with { aDegrees = aDegrees + pDegrees };
    public UiPose Faded(float pAlpha) => this with { aAlpha = aAlpha * Math.Clamp(pAlpha, 0, 1) };
}

/// <summary>
/// A small animation relative to an object's resting state, in real time. <see cref="UiMover"/> plays it.
/// </summary>
/// <param name="aCurve">Changes a pose according to the progress, which runs from 0 to 1.</param>
public sealed record UiMovement(float aSeconds, Func<UiPose, float, UiPose> aCurve)
{
    /// <summary>Seconds to hold the first pose before starting. Entrances are invisible in that pose.</summary>
    public float aDelay { get; init; }

    /// <summary>Seconds from one start to the next; 0 plays once.</summary>
    public float aPeriod { get; init; }

    public UiMovement After(float pSeconds) => this with { aDelay = aDelay + pSeconds };

    public UiMovement Every(float pSeconds) => this with { aPeriod = pSeconds };

    // Movements with which an element appears.

    /// <summary>Grows from nothing with an overshoot.</summary>
    public static UiMovement PopIn(float pSeconds = .3f) => new(pSeconds, static (pose, t) => pose.Scaled(_Overshoot(t)));

    /// <summary>The entrance of all popups: scales from 80% through 105% to 100% and fades in.</summary>
    public static UiMovement OpenPopup() => new(PopUpShade.cFadeTime, static (pose, t) =>
    {
        float remaining = 1 - t;
        return pose.Scaled(1 - .2f * remaining * remaining * (1 - 4 * t)).Faded(t * 3);
    });

    /// <summary>Fades in while it moves from an offset to its position.</summary>
    public static UiMovement SlideIn(float pFromX, float pFromY, float pSeconds = .25f) => new(pSeconds, (pose, t) =>
        pose.Moved(pFromX * (1 - _Overshoot(t)), pFromY * (1 - _Overshoot(t))).Faded(t * 2));

    /// <summary>Falls onto the screen from a larger scale, like a stamp.</summary>
    public static UiMovement DropIn(float pFromScale = 1.6f, float pSeconds = .25f) =>
        new(pSeconds, (pose, t) => pose.Scaled(float.Lerp(pFromScale, 1, t * t)).Faded(t * 3));

    public static UiMovement FadeIn(float pSeconds = .25f) => new(pSeconds, static (pose, t) => pose.Faded(t));

    /// <summary>
    /// As a template's movement, it keeps its last pose; played once, the object reappears afterwards.
    /// </summary>
    public static UiMovement FadeOut(float pSeconds = .25f, float pEndScale = 1) =>
        new(pSeconds, (pose, t) => pose.Scaled(float.Lerp(1, pEndScale, t)).Faded(1 - t));

    // Accents. They play once unless they are given a period with Every.

    public static UiMovement Hop(float pHeight = 24, float pSeconds = .45f) => new(pSeconds, (pose, t) =>
    {
        const float airborne = .7f;
        float squash = t < airborne ? 0 : .1f * _Arc((t - airborne) / (1 - airborne));
        return pose.Moved(0, pHeight * _Arc(Math.Min(1, t / airborne))).Scaled(1 + squash, 1 - squash);
    });

    /// <summary>A horizontal shake that dies down, for a refusal.</summary>
    public static UiMovement Shake(float pDistance = 14, float pSeconds = .4f) =>
        new(pSeconds, (pose, t) => pose.Moved(pDistance * _Wave(t * 4) * (1 - t), 0));

    /// <summary>Briefly scales up, for a value that has changed.</summary>
    public static UiMovement Bump(float pScale = 1.25f, float pSeconds = .2f) =>
        new(pSeconds, (pose, t) => pose.Scaled(float.Lerp(1, pScale, _Arc(t))));

    /// <summary>Flattens and springs back, for a landing.</summary>
    public static UiMovement Squash(float pAmount = .2f, float pSeconds = .35f) => new(pSeconds, (pose, t) =>
    {
        float squash = pAmount * _Wave(t * 1.5f) * (1 - t);
        return pose.Scaled(1 + squash, 1 - squash);
    });

    /// <summary>Swings around the pivot and comes to rest.</summary>
    public static UiMovement Swing(float pDegrees = 16, float pSeconds = .6f) =>
        new(pSeconds, (pose, t) => pose.Rotated(pDegrees * _Wave(t * 2) * (1 - t)));

    // Movements that repeat forever.

    public static UiMovement Breathe(float pScale = 1.03f, float pSeconds = 2) =>
        _Loop(pSeconds, (pose, t) => pose.Scaled(float.Lerp(1, pScale, _ThereAndBack(t))));

    /// <summary>Fades to an opacity and back.</summary>
    public static UiMovement Pulse(float pMinAlpha = .5f, float pSeconds = 1) =>
        _Loop(pSeconds, (pose, t) => pose.Faded(float.Lerp(1, pMinAlpha, _ThereAndBack(t))));

    /// <summary>Floats back and forth around its position.</summary>
    public static UiMovement Bob(float pX = 0, float pY = 6, float pSeconds = 2) =>
        _Loop(pSeconds, (pose, t) => pose.Moved(pX * _Wave(t), pY * _Wave(t)));

    public static UiMovement Sway(float pDegrees = 6, float pSeconds = 2) =>
        _Loop(pSeconds, (pose, t) => pose.Rotated(pDegrees * _Wave(t)));

    /// <summary>One clockwise turn in the given time.</summary>
    public static UiMovement Spin(float pSeconds) => _Loop(pSeconds, static (pose, t) => pose.Rotated(-360 * t));

    internal UiPose Apply(UiPose pPose, float pElapsed)
    {
        float time = Math.Max(0, pElapsed - aDelay);
        return aCurve(pPose, Math.Min(1, (aPeriod > 0 ? time % aPeriod : time) / aSeconds));
    }

    private static UiMovement _Loop(float pSeconds, Func<UiPose, float, UiPose> pCurve) =>
        new(pSeconds, pCurve) { aPeriod = pSeconds };

    private static float _Wave(float pTurns) => float.SinPi(2 * pTurns);

    private static float _ThereAndBack(float pProgress) => (1 - float.CosPi(2 * pProgress)) / 2;

    private static float _Arc(float pProgress) => 4 * pProgress * (1 - pProgress);

    /// <summary>Eases from 0 to 1 and exceeds 1 by a tenth on the way.</summary>
    private static float _Overshoot(float pProgress)
    {
        float remaining = 1 - pProgress;
        return 1 - remaining * remaining * (1 - 2.7f * pProgress);
    }
}
