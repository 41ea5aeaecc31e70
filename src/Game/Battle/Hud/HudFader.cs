namespace Climbrace.Game.Battle;

/// <summary>Fades a HUD element in while a condition holds and out otherwise. It takes no touches while hidden.</summary>
internal sealed class HudFader(Func<bool> pIsShown) : Component
{
    private const float cFadeTime = .2f;

    private readonly CanvasGroup mGroup = new() { Alpha = 0 };

    protected override void OnCreate() => Object.Add(mGroup);

    protected override void OnLateUpdate()
    {
        bool isShown = mGroup.IsTouchable = pIsShown();
        mGroup.Alpha = MathUtil.ApproachValue(mGroup.Alpha, isShown ? 1 : 0, HostTime.UnscaledDelta / cFadeTime);
    }
}
