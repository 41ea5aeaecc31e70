namespace Climbrace.Game.Battle;

/// <summary>Holds what has to be read, over a climber or beside him. Where he runs along a wall the picture ends: there it moves inwards.</summary>
internal sealed class ReadableFx : Component
{
    /// <summary>Half its width, and its distance from the climber's middle, in units of the drawings.</summary>
    public float vReach, vAside;

    private float mAside;

    private float aLeft => GameConfig.get.aSideWallMinX * CoordXY.cToWorld * Sprite.UnitsOfWorld + vReach;
    private float aRight => GameConfig.get.aSideWallMaxX * CoordXY.cToWorld * Sprite.UnitsOfWorld - vReach;
    private float aClimber => Transform.Parent!.Position.X * Sprite.UnitsOfWorld;

    /// <summary>It stays on the side where there is room when it appears.</summary>
    protected override void OnEnable() => mAside = aClimber + vAside <= aRight ? vAside : -vAside;

    protected override void OnLateUpdate() => Transform.LocalPosition = new(Math.Clamp(aClimber + mAside, aLeft, aRight) - aClimber, 0, 0);
}
