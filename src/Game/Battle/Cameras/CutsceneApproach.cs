namespace Climbrace.Game.Battle;

/// <summary>Leads the camera of a cutscene from where that of the game was to the climber, without a cut.</summary>
public sealed class CutsceneApproach : Component
{
    // He stands in the lower half of the picture and fills about a third of it.
    private static readonly Vector3 cCloseUpOffset = new(0, .36f, -1.15f);

    // From the middle of the course: farther aside the scenery would end within the picture.
    private const float cMaxOffsetX = .5f;

    // It comes to his height before it comes near: who has fallen is at the edge of the picture.
    private const float cHeightLead = 3;

    /// <summary>0 is the place from which the game was seen.</summary>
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
        var place = mCharacter.Position + cCloseUpOffset;
        place.X = Math.Clamp(place.X, mStart.X - cMaxOffsetX, mStart.X + cMaxOffsetX);
        Transform.Position = Vector3.Lerp(mStart, place, aProgress) with { Y = float.Lerp(mStart.Y, place.Y, Math.Min(aProgress * cHeightLead, 1)) };
        Transform.Rotation = Quaternion.Identity;
    }
}
