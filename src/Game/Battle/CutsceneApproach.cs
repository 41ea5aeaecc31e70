using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>Leads the camera of a cutscene from where that of the game was to the climber, without a cut.</summary>
public sealed class CutsceneApproach : Component
{
    // Where the climber fills about a third of the picture.
    private static readonly Vector3 cNearPlace = new(0, .2f, -1.1f);

    /// <summary>0 is the place from which the game was seen.</summary>
    public float aNearness { get; set; }

    private Vector3 mStart;
    private Transform mClimber = null!;

    protected override void OnCreate() => mClimber = Transform.Parent!.Parent!;

    protected override void OnEnable() => mStart = DirectorCamera.View?.GetGameCamera()?.Transform.Position ?? mClimber.Position + cNearPlace;

    protected override void OnLateUpdate()
    {
        Transform.Position = Vector3.Lerp(mStart, mClimber.Position + cNearPlace, aNearness);
        Transform.Rotation = Quaternion.Identity;
    }
}
