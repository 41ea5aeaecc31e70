namespace Climbrace.Game.Battle;

/// <summary>Holds what has to be read, over a climber or beside him. Where he runs along a wall the picture ends: there it moves inwards.</summary>
internal sealed class KeepOnScreenFx : Component
{
    /// <summary>Half its width, and its distance from the climber's middle, in units of the drawings.</summary>
    public float vHalfWidth, vOffsetX;

    private float mOffsetX;

    private float aMinX => GameConfig.get.aSideWallMinX * CoordXY.cToWorld * Sprite.PixelsPerUnit + vHalfWidth;
    private float aMaxX => GameConfig.get.aSideWallMaxX * CoordXY.cToWorld * Sprite.PixelsPerUnit - vHalfWidth;
    private float aPlayerX => Transform.Parent!.Position.X * Sprite.PixelsPerUnit;

    /// <summary>It stays on the side where there is room when it appears.</summary>
    protected override void OnEnable() => mOffsetX = aPlayerX + vOffsetX <= aMaxX ? vOffsetX : -vOffsetX;

    protected override void OnLateUpdate() => Transform.LocalPosition = new(Math.Clamp(aPlayerX + mOffsetX, aMinX, aMaxX) - aPlayerX, 0, 0);
}
