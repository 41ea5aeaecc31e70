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
    private float mStateCoordYOffset;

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
        _UpdatePosition(0);
        _ShowState();
        pVuzaMapBottomFlame.aOnChangeScrollStateDelegate += _OnChangeScrollState;
    }

    private void _OnChangeScrollState(VuzaMapBottomFlame.ScrollState pScrollState)
    {
        _ShowState();
        mStateCoordYOffset = pScrollState switch
        {
            VuzaMapBottomFlame.ScrollState.None => mStateCoordYOffset,
            VuzaMapBottomFlame.ScrollState.Hide => vHideCoordYOffset,
            _ => 0,
        };
    }

    private void _ShowState()
    {
        bool isShown = aVuzaMapBottomFlame!.aScrollState != VuzaMapBottomFlame.ScrollState.None;
        if (Object.Active != isShown)
            Object.Active = isShown;
    }

    protected override void OnUpdate()
    {
        if (aVuzaMapBottomFlame is not null)
            _UpdatePosition(mStateCoordYOffset);
    }

    private void _UpdatePosition(float pOffset)
    {
        float y = aVuzaMapBottomFlame!.aCoordY * CoordXY.cToWorld + pOffset, distance = y - Transform.Position.Y;
        if (Math.Abs(distance) < cSnapDistance)
            y -= distance * MathF.Exp(-HostTime.Delta / cRiseTime);
        Transform.Position = mUpdatePosition with { Y = y };
    }
}
