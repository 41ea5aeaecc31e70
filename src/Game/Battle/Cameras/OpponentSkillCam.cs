namespace Climbrace.Game.Battle;

/// <summary>A camera that drifts after the opponent and looks at its face.</summary>
public sealed class OpponentSkillCam : Component
{
    private const float cDriftSpeed = .3f;

    public SceneObject cam = null!;

    /// <summary>The backdrop behind the opponent, in the character's colour.</summary>
    public SceneObject oppBG = null!;

    public bool isTrack { get; private set; }
    public StagePlayer? targetPlayer { get; private set; }

    private Animator? mCamAnim;
    private MeshRenderer? mBgRend;
    private float mValue;

    protected override void OnStart()
    {
        mCamAnim = cam.Get<Animator>();
        cam.Active = false;
        mBgRend = oppBG.InChildren<MeshRenderer>(includeInactive: true);
        oppBG.Active = false;
    }

    public void TrackingOppPos(SceneObject pTarget)
    {
        targetPlayer = pTarget.Get<StagePlayer>()!;
        cam.Active = true;
        oppBG.Active = true;
        mBgRend?.SharedMaterial = targetPlayer.fadeScreenMat.Copy();
        oppBG.Transform.Position = targetPlayer.Transform.Position;
        isTrack = true;
    }

    public void CloseCam()
    {
        isTrack = false;
        cam.Active = false;
        oppBG.Active = false;
    }

    public void CamFallDown() => mCamAnim?.SetTrigger("FallDown");

    public void CamLiftUp() => mCamAnim?.SetTrigger("LiftUp");

    protected override void OnLateUpdate()
    {
        if (!isTrack || targetPlayer is null)
            return;
        if (mValue >= 1)
            mValue = 0;
        mValue += HostTime.Delta * cDriftSpeed;
        cam.Transform.LookAt(targetPlayer.headPos.Transform.Position);
        var target = targetPlayer.Transform.Position with { Z = Transform.Position.Z };
        Transform.Position = Vector3.Lerp(Transform.Position, target, mValue);
    }
}
