using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>The view of the flame that rises below the players.</summary>
public sealed class StageMapBottomFlame : Component
{
    // The simulated flame moves ten times a second. The view smooths those steps and snaps over longer distances.
    private const float cRiseTime = .08f;
    private const float cSnapDistance = .2f;

    public StageMap vMap = null!;

    /// <summary>Moves a hiding flame off screen, whatever its height.</summary>
    public float vHideCoordYOffset = -10;

    public VuzaMapBottomFlame? aVuzaMapBottomFlame { get; private set; }

    private Vector3 mUpdatePosition;

    protected override void OnCreate()
    {
        this.CheckLinks([vMap]);
        mUpdatePosition = Transform.Position;
    }

    /// <summary>Follows the flame of a room. Called when its course is loaded.</summary>
    public void Init(VuzaMapBottomFlame pVuzaMapBottomFlame)
    {
        aVuzaMapBottomFlame?.aOnChangeScrollStateDelegate -= _OnChangeScrollState;
        aVuzaMapBottomFlame = pVuzaMapBottomFlame;
        pVuzaMapBottomFlame.aOnChangeScrollStateDelegate += _OnChangeScrollState;
        _UpdatePosition();
        _OnChangeScrollState(pVuzaMapBottomFlame.aScrollState);
    }

    private void _OnChangeScrollState(VuzaMapBottomFlame.ScrollState pScrollState)
    {
        bool isShown = pScrollState != VuzaMapBottomFlame.ScrollState.None;
        if (Object.Active != isShown)
            Object.Active = isShown;
    }

    // A flame that appears is drawn before its first update.
    protected override void OnEnable() => OnUpdate();

    protected override void OnUpdate()
    {
        if (aVuzaMapBottomFlame is not null)
            _UpdatePosition();
    }

    /// <summary>Reads the flame's current state, because a change of course or a rewind raises no notification.</summary>
    private void _UpdatePosition()
    {
        float y = aVuzaMapBottomFlame!.aCoordY * CoordXY.cToWorld;
        if (aVuzaMapBottomFlame.aScrollState == VuzaMapBottomFlame.ScrollState.Hide)
            y += vHideCoordYOffset;
        float distance = y - Transform.Position.Y;
        if (Math.Abs(distance) < cSnapDistance)
            y -= distance * MathF.Exp(-HostTime.Delta / cRiseTime);
        Transform.Position = mUpdatePosition with { Y = y };
    }
}
