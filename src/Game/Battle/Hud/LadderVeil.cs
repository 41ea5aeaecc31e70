namespace Climbrace.Game.Battle;

/// <summary>Makes the height ladder translucent while the followed player is behind it.</summary>
internal sealed class LadderVeil(Stage pStage) : Component
{
    // World x from which the character overlaps the portraits.
    private const float cHidingX = 1.52f;

    private const float cFaintAlpha = .4f;
    private const float cFadeTime = .25f;

    private readonly CanvasGroup mGroup = new();

    protected override void OnCreate() => Object.Add(mGroup);

    protected override void OnUpdate()
    {
        bool isHiding = pStage.aViewPlayer?.Transform.Position.X > cHidingX;
        mGroup.Alpha = MathUtil.ApproachValue(mGroup.Alpha, isHiding ? cFaintAlpha : 1, HostTime.Delta / cFadeTime);
    }
}
