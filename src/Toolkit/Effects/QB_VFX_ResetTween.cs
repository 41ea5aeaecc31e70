namespace Climbrace.Toolkit;

/// <summary>Replays its object's colour and scale tweens whenever it is enabled. Either may be absent.</summary>
public sealed class QB_VFX_ResetTween : Component
{
    public bool ResetTweeenColor = true;
    public bool ResetTweenScale = true;

    protected override void OnEnable()
    {
        if (ResetTweeenColor)
            _Replay(Object.Get<UGUITweenColor>());
        if (ResetTweenScale)
            _Replay(Object.Get<UGUITweenScale>());
    }

    private static void _Replay(UGUITweener? pTween)
    {
        pTween?.PlayForward(); // first, so that a tween that last ran in reverse also rewinds to 0
        pTween?.ResetToBeginning();
        pTween?.PlayForward();
    }
}

/// <summary>Animates the local scale.</summary>
public sealed class UGUITweenScale : UGUITweener
{
    public Vector3 from = Vector3.One;
    public Vector3 to = Vector3.One;

    protected override void OnUpdate(float pFactor, bool pIsFinished) =>
        Transform.LocalScale = Vector3.Lerp(from, to, pFactor);
}
