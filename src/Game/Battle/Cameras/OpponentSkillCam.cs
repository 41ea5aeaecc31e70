/*
 * Shows a close-up of the opponent while tracking is on. TrackingOppPos sets the target and
 * switches on the camera and backdrop, OnLateUpdate follows the target, and CloseCam ends it.
 * OnStart has to run before that, because it fetches the animator and renderer and switches both
 * objects off.
 */
namespace Climbrace.Game.Battle;

/// <summary>A camera that drifts after the opponent and looks at its face.</summary>
public sealed class OpponentSkillCam : Component
{
    private const float cDriftSpeed = .3f;

    public SceneObject cam = null!;

    /// <summary>The backdrop behind the opponent, in the character's colour.</summary>
    public SceneObject oppBG = null!;

    public bool isTrack { get; private set; }
    public SceneObject? targetObj { get; private set; }
    public StagePlayer? targetPlayer { get; private set; }
    public Animator? camAnim { get; private set; }
    public MeshRenderer? bgRend { get; private set; }

    private float mValue;

    protected override void OnStart()
    {
        camAnim = cam.Get<Animator>();
        cam.Active = false;
        // The template creates the backdrop inactive, so the search must include inactive
        // children.
        bgRend = oppBG.InChildren<MeshRenderer>(includeInactive: true);
        oppBG.Active = false;
    }

    public void TrackingOppPos(SceneObject pTarget)
    {
        targetObj = pTarget;
        // The target must carry a StagePlayer, because OnLateUpdate needs its face.
        targetPlayer = pTarget.Get<StagePlayer>()!;
        cam.Active = true;
        oppBG.Active = true;
        bgRend?.SharedMaterial = targetPlayer.fadeScreenMat.Copy();
        oppBG.Transform.Position = targetPlayer.Transform.Position;
        isTrack = true;
    }

    public void CloseCam()
    {
        isTrack = false;
        cam.Active = false;
        oppBG.Active = false;
    }

    public void CamFallDown() => camAnim?.SetTrigger("FallDown");

    public void CamLiftUp() => camAnim?.SetTrigger("LiftUp");

    protected override void OnLateUpdate()
    {
        if (!isTrack || targetObj is null)
            return;
        if (mValue >= 1)
            mValue = 0;
        // At 60 frames per second this adds 0.005 a frame, so the value starts over after about
        // 200 frames.
        mValue += HostTime.Delta * cDriftSpeed;
        cam.Transform.LookAt(targetPlayer!.FollowFace());
        var target = targetObj.Transform.Position with { Z = Transform.Position.Z };
        Transform.Position = Vector3.Lerp(Transform.Position, target, HostTime.ScaleLerpFactor(mValue));
    }
}
