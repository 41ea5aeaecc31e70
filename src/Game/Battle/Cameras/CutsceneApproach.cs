namespace Climbrace.Game.Battle;

/// <summary>
/// Moves a cutscene's camera smoothly from the game camera's position to a close-up of the character.
/// </summary>
public sealed class CutsceneApproach : Component
{
    // Puts the character in the lower half of the viewport, at about a third of its height.
    private static readonly Vector3 cCloseUpOffset = new(0, .36f, -1.15f);

    // Maximum distance from the centre of the course; beyond it the edge of the scenery would show.
    private const float cMaxOffsetX = .5f;

    // The height catches up before the zoom does, because a fallen character is at the edge of the viewport.
    private const float cHeightLead = 3;

    /// <summary>0 at the game camera's position, 1 at the close-up.</summary>
    public float aProgress { get; set; }

    private Vector3 mStart;
    private Transform mCharacter = null!;

    protected override void OnCreate() => mCharacter = Object.InParents<StagePlayer>()?.vCharacterRoot ?? Transform.Root;

    protected override void OnEnable()
    {
        mStart = DirectorCamera.View?.GetGameCamera()?.Transform.Position ?? mCharacter.Position + cCloseUpOffset;
        _Approach();
    }

    protected override void OnLateUpdate() => _Approach();

    private void _Approach()
    {
        var target = mCharacter.Position + cCloseUpOffset;
        target.X = Math.Clamp(target.X, mStart.X - cMaxOffsetX, mStart.X + cMaxOffsetX);
        float y = float.Lerp(mStart.Y, target.Y, Math.Min(aProgress * cHeightLead, 1));
        Transform.Position = Vector3.Lerp(mStart, target, aProgress) with { Y = y };
        Transform.Rotation = Quaternion.Identity;
    }
}
