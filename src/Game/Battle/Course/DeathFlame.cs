namespace Climbrace.Game.Battle;

/// <summary>
/// Flames that take the bottom flame's place while the local player dies, and rise from there to the character.
/// </summary>
internal sealed class DeathFlame(Stage pStage) : Component
{
    private const float cRiseTime = .1f;

    // Puts the character among the tips of the flames.
    private const float cHeightAboveFeet = .08f;

    // A hiding bottom flame is far away; start just below the viewport instead.
    private const float cMaxRise = 1.5f;

    private bool mWasBottomFlameActive;
    private float mHeight;

    private SceneObject aBottomFlame => pStage.vMap.vBottomFlame.Object;
    private float aTargetHeight => pStage.aControlPlayer!.Transform.Position.Y + cHeightAboveFeet;

    protected override void OnEnable()
    {
        mWasBottomFlameActive = aBottomFlame.Active;
        aBottomFlame.Active = false;
        float lowest = aTargetHeight - cMaxRise;
        mHeight = mWasBottomFlameActive ? Math.Max(aBottomFlame.Transform.Position.Y, lowest) : lowest;
        _Place();
    }

    protected override void OnLateUpdate()
    {
        if (pStage.aControlPlayer is null)
            return;
        mHeight = float.Lerp(aTargetHeight, mHeight, MathF.Exp(-HostTime.Delta / cRiseTime));
        _Place();
    }

    protected override void OnDisable() => aBottomFlame.Alive()?.Active = mWasBottomFlameActive;

    private void _Place() => Transform.Position = Transform.Position with { Y = mHeight };
}
