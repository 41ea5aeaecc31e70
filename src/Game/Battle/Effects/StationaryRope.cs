namespace Climbrace.Game.Battle;

/// <summary>A rope that hangs still while the climber who carries its picture goes up along it.</summary>
internal sealed class StationaryRope : Component
{
    private const float cPatternLength = 40;

    protected override void OnLateUpdate()
    {
        float height = Transform.Parent!.Position.Y * Sprite.PixelsPerUnit;
        Transform.LocalPosition = new(0, MathF.Floor(height / cPatternLength) * cPatternLength - height, 0);
    }
}
