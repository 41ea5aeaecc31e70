namespace Climbrace.Game.Presentation;

/// <summary>Fades a HUD element in while a condition holds and out otherwise. It takes no touches while hidden.</summary>
/// <param name="pIsShown">Evaluated every frame.</param>
/// <param name="pIsInTheWay">Makes the element translucent while it covers something.</param>
internal sealed class HudFader(Func<bool> pIsShown, Func<bool>? pIsInTheWay = null) : Component
{
    private const float cFadeTime = .2f;
    private const float cTranslucent = .4f;

    private readonly CanvasGroup mGroup = new() { Alpha = 0 };

    protected override void OnCreate() => Object.Add(mGroup);

    protected override void OnEnable() => mGroup.Alpha = 0;

    protected override void OnLateUpdate()
    {
        bool isShown = mGroup.IsTouchable = pIsShown();
        float alpha = !isShown ? 0 : pIsInTheWay?.Invoke() is true ? cTranslucent : 1;
        mGroup.Alpha = MathUtil.ApproachValue(mGroup.Alpha, alpha, HostTime.UnscaledDelta / cFadeTime);
    }
}
