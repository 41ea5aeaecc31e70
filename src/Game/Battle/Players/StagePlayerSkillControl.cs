namespace Climbrace.Game.Battle;

/// <summary>
/// Controls the combo skill overlays: the dark screen for the local player and the cut-in for the opponent.
/// </summary>
public sealed class StagePlayerSkillControl : Component
{
    // Growth per second of the lerp factor with which the cut-in rig follows its target. The factor restarts at 1.
    private const float cCamLerpSpeed = .3f;

    public Animator fadeScreenPlayer = null!;
    public Animator fadeScreenOpponent = null!;
    public Renderer fadeScreenOpponentRend = null!;
    public Renderer oppentSkillBackGround = null!;

    /// <summary>The rig of the cut-in camera.</summary>
    public Transform oppCam = null!;
    public Animator oppCamRootAnim = null!;
    public Camera oppCamera = null!;

    public StageScrollCamera StageScrollCamera = null!;

    /// <summary>Follows the height of the scroll camera.</summary>
    public SceneObject screenRoot = null!;

    /// <summary>Seconds for which the dark screen keeps following the camera while it fades out.</summary>
    public float playerFadeScreenExitTime = 1;

    public bool isTrackOppCam { get; private set; }
    public bool isTrackPlayer { get; private set; }

    private Animator? mOppCameraAnim;
    private SceneObject? mOppCamTarget;
    private StagePlayer? mTargetPlayer;
    private float mCamLerpValue;
    private Routine? mPlayerExitRoutine;

    protected override void OnCreate() => this.CheckLinks([
        fadeScreenPlayer, fadeScreenOpponent, fadeScreenOpponentRend, oppentSkillBackGround, oppCam, oppCamRootAnim,
        oppCamera, StageScrollCamera,
        screenRoot]);

    protected override void OnStart()
    {
        mOppCameraAnim = oppCamera.Object.Get<Animator>();
        oppCam.Object.Active = false;
    }

    /// <summary>Starts the cut-in close-up of the opponent.</summary>
    public void ActiveOpponentSkill(SceneObject pTarget)
    {
        if (mTargetPlayer is null)
            (mTargetPlayer, mOppCamTarget) = (pTarget.Get<StagePlayer>()!, pTarget);
        fadeScreenOpponentRend.SharedMaterial = oppentSkillBackGround.SharedMaterial = mTargetPlayer.fadeScreenMat;

        oppCam.Position = mOppCamTarget!.Transform.Position;
        var background = oppentSkillBackGround.Transform;
        background.Position = background.Position with { Y = pTarget.Transform.Position.Y };
        fadeScreenOpponent.SetTrigger("Start");
        fadeScreenOpponentRend.Object.Active = true;
        oppCam.Object.Active = true;
        isTrackOppCam = true;
    }

    public void DeactiveOppentSkill()
    {
        if (!isTrackOppCam)
            return;
        fadeScreenOpponent.SetTrigger("Exit");
        fadeScreenOpponentRend.Object.Active = false;
        isTrackOppCam = false;
        oppCam.Object.Active = false;
    }

    /// <summary>Darkens the course and hides the opponent.</summary>
    public void ActivePlayerFadeScreen()
    {
        // The previous screen may still be fading out.
        mPlayerExitRoutine?.Stop();
        fadeScreenPlayer.ResetTrigger("Exit");
        isTrackPlayer = true;
        StageScrollCamera.SetSkillLayer();
        fadeScreenPlayer.SetTrigger("Start");
    }

    public void DeactivePlayerFadeScreen()
    {
        if (!isTrackPlayer)
            return;
        StageScrollCamera.SetBasicLayer();
        fadeScreenPlayer.SetTrigger("Exit");
        mPlayerExitRoutine?.Stop();
        mPlayerExitRoutine = RunLater(() => isTrackPlayer = false, playerFadeScreenExitTime);
    }

    public void PlayCamAnim(string pKey, bool isRootAnim)
    {
        if (oppCamRootAnim.IsInitialised)
            (isRootAnim ? oppCamRootAnim : mOppCameraAnim)?.SetTrigger(pKey);
    }

    protected override void OnLateUpdate()
    {
        if (isTrackOppCam)
        {
            if (mCamLerpValue >= 1)
                mCamLerpValue = 0;
            mCamLerpValue += HostTime.Delta * cCamLerpSpeed;
            oppCamera.Transform.LookAt(mTargetPlayer!.headPos.Transform.Position);
            oppCam.Position = Vector3.Lerp(oppCam.Position, mOppCamTarget!.Transform.Position, mCamLerpValue);
        }
        if (isTrackOppCam || isTrackPlayer)
            screenRoot.Transform.Position = new(
                screenRoot.Transform.Position.X, StageScrollCamera.Transform.Position.Y, 0);
    }
}
