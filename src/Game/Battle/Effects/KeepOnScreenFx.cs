namespace Climbrace.Game.Battle;

/// <summary>Keeps a readable effect, such as a number, between the side walls while it follows the player.</summary>
internal sealed class KeepOnScreenFx : Component
{
    // Half the effect's width, and its offset from the player's centre, in art units.
    public float vHalfWidth;
    public float vOffsetX;

    private float mOffsetX;

    private float aMinX => GameConfig.get.aSideWallMinX * CoordXY.cToWorld * Sprite.PixelsPerUnit + vHalfWidth;
    private float aMaxX => GameConfig.get.aSideWallMaxX * CoordXY.cToWorld * Sprite.PixelsPerUnit - vHalfWidth;
    private float aPlayerX => Transform.Parent!.Position.X * Sprite.PixelsPerUnit;

    /// <summary>Picks the side that has room, and keeps it while the effect is shown.</summary>
    protected override void OnEnable() => mOffsetX = aPlayerX + vOffsetX <= aMaxX ? vOffsetX : -vOffsetX;

    protected override void OnLateUpdate() =>
        Transform.LocalPosition = new(Math.Clamp(aPlayerX + mOffsetX, aMinX, aMaxX) - aPlayerX, 0, 0);
}
