namespace Climbrace.Game.Battle;

/// <summary>
/// Controls the combo skill overlays: the dark screen for the local player and the cut-in for the opponent.
/// </summary>
public sealed class StagePlayerSkillControl : Component
{
    // Growth per second of the lerp factor with which the cut-in rig follows its target. The factor restarts at 1.
    private const float cCamLerpSpeed = .3f;

    public Stage vStage = null!;

    /// <summary>The light behind the local player during a skill.</summary>
    public Transform vPlayerLight = null!;

    public SkillBanner? vSkillBanner;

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
    public Animator? oppCameraAnim { get; private set; }
    public SceneObject? oppCamTarget { get; private set; }
    public StagePlayer? targetPlayer { get; private set; }
    public float camLerpValue { get; private set; }

    private Routine? mPlayerExitRoutine;

    protected override void OnCreate() => this.CheckLinks([
        vStage, vPlayerLight,
        fadeScreenPlayer, fadeScreenOpponent, fadeScreenOpponentRend, oppentSkillBackGround, oppCam, oppCamRootAnim,
        oppCamera, StageScrollCamera,
        screenRoot]);

    protected override void OnStart()
    {
        oppCameraAnim = oppCamera.Object.Get<Animator>();
        Initailize();
    }

    /// <summary>Hides the cut-in's background and rig.</summary>
    public void Initailize()
    {
        oppentSkillBackGround.Object.Active = false;
        oppCam.Object.Active = false;
    }

    /// <summary>Starts the cut-in close-up of the opponent.</summary>
    public void ActiveOpponentSkill(SceneObject pTarget)
    {
        if (targetPlayer is null)
            (targetPlayer, oppCamTarget) = (pTarget.Get<StagePlayer>()!, pTarget);
        fadeScreenOpponentRend.SharedMaterial = oppentSkillBackGround.SharedMaterial = targetPlayer.fadeScreenMat;

        oppCam.Position = oppCamTarget!.Transform.Position;
        var background = oppentSkillBackGround.Transform;
        background.Position = background.Position with { Y = pTarget.Transform.Position.Y };
        fadeScreenOpponent.SetTrigger("Start");
        fadeScreenOpponentRend.Object.Active = true;
        oppentSkillBackGround.Object.Active = true;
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

    /// <summary>Darkens the background and hides the opponent.</summary>
    public void ActivePlayerFadeScreen()
    {
        // The previous screen may still be fading out.
        mPlayerExitRoutine?.Stop();
        mPlayerExitRoutine = null;
        fadeScreenPlayer.ResetTrigger("Exit");
        fadeScreenPlayer.ResetTrigger("Fly");
        isTrackPlayer = true;
        StageScrollCamera.SetSkillLayer();
        fadeScreenPlayer.SetTrigger("Start");
    }

    /// <summary>Changes the light of the cast into the trail and speed lines of the flight.</summary>
    public void ShowPlayerFlight() => fadeScreenPlayer.SetTrigger("Fly");

    public void DeactivePlayerFadeScreen()
    {
        // A second exit would play the fade-out again from full darkness.
        if (!isTrackPlayer || mPlayerExitRoutine is { IsDone: false })
            return;
        StageScrollCamera.SetBasicLayer();
        fadeScreenPlayer.SetTrigger("Exit");
        mPlayerExitRoutine = RunLater(() => isTrackPlayer = false, playerFadeScreenExitTime);
    }

    public void PlayCamAnim(string pKey, bool isRootAnim)
    {
        if (oppCamRootAnim.IsInitialised)
            (isRootAnim ? oppCamRootAnim : oppCameraAnim)?.SetTrigger(pKey);
    }

    protected override void OnLateUpdate()
    {
        if (isTrackOppCam)
        {
            if (camLerpValue >= 1)
                camLerpValue = 0;
            camLerpValue += HostTime.Delta * cCamLerpSpeed;
            oppCam.Position = Vector3.Lerp(
                oppCam.Position, oppCamTarget!.Transform.Position, HostTime.ScaleLerpFactor(camLerpValue));
            // After the move, which would otherwise carry the narrow view off the face.
            oppCamera.Transform.LookAt(targetPlayer!.FollowFace());
        }
        if (isTrackOppCam || isTrackPlayer)
            screenRoot.Transform.Position = new(
                screenRoot.Transform.Position.X, StageScrollCamera.Transform.Position.Y, 0);
        if (isTrackPlayer && vStage.aControlPlayer is { } player)
            vPlayerLight.Position = player.vCenterFxRoot.Position;
    }
}
