namespace Climbrace.Game.Battle;

/// <summary>
/// Moves a cutscene's camera smoothly from the game camera's position to a close-up of the player that the game camera
/// follows.
/// </summary>
public sealed class CutsceneApproach : Component
{
    // The height catches up before the zoom does, because a fallen character is at the edge of the viewport.
    private const float cHeightLead = 3;

    // Fraction of the distance per second at which the view follows its subject, such as from a character to its
    // tombstone.
    private const float cFollowSpeed = 6;

    /// <summary>From the character's feet to the camera in the close-up.</summary>
    public Vector3 vOffset;

    /// <summary>Maximum distance of the camera from the centre of the course.</summary>
    public float vMaxPan = float.MaxValue;

    /// <summary>0 at the game camera's position, 1 at the close-up.</summary>
    public float aProgress { get; set; }

    private Vector3 mStart;
    private Vector3 mSubject;
    private StagePlayer? mPlayer;

    protected override void OnEnable()
    {
        mPlayer = Object.InParents<StagePlayer>();
        mPlayer = mPlayer?.aStage.aViewPlayer ?? mPlayer;
        mSubject = _FindSubject();
        mStart = DirectorCamera.View?.GetGameCamera()?.Transform.Position ?? mSubject + vOffset;
        _Approach();
    }

    protected override void OnLateUpdate()
    {
        mSubject = Vector3.Lerp(mSubject, _FindSubject(), Math.Min(cFollowSpeed * HostTime.Delta, 1));
        _Approach();
    }

    private Vector3 _FindSubject() => mPlayer?.aFinalPosition ?? Transform.Root.Position;

    private void _Approach()
    {
        // A narrow screen steps back in proportion, so that the character keeps its size relative to the HUD.
        float stepBack = Math.Max(1, Screen.Size.Y / Screen.Size.X * Ui.ReferenceSize.X / Ui.ReferenceSize.Y);
        var target = mSubject + vOffset with { Z = vOffset.Z * stepBack };
        float centerX = GameConfig.get.aCenterX * CoordXY.cToWorld;
        target.X = centerX + Math.Clamp(target.X - centerX, -vMaxPan, vMaxPan);
        float y = float.Lerp(mStart.Y, target.Y, Math.Min(aProgress * cHeightLead, 1));

        // The rendering camera adds its own narrow-screen offset, which suits only the game camera's distance.
        var screenOffset = DirectorCameraManager.main?.aEventCameraOffset ?? Vector3.Zero;
        Transform.Position = Vector3.Lerp(mStart, target, aProgress) with { Y = y } - screenOffset;
        Transform.Rotation = Quaternion.Identity;
    }
}
