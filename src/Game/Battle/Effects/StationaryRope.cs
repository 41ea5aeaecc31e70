namespace Climbrace.Game.Battle;

/// <summary>Shifts a rope that is attached to a rising character, so that its pattern appears to hang still.</summary>
internal sealed class StationaryRope : Component
{
    private const float cPatternLength = 40;

    protected override void OnLateUpdate()
    {
        float height = Transform.Parent!.Position.Y * Sprite.PixelsPerUnit;
        Transform.LocalPosition = new(0, MathF.Floor(height / cPatternLength) * cPatternLength - height, 0);
    }
}
