namespace Climbrace.Game.Battle;

/// <summary>Receives the animation events of the race clips. Belongs on the same object as the animator.</summary>
public sealed class StagePlayerEventHandler : Component
{
    // The dissolve takes a third of a second.
    private const float cDissolveSpeed = 3;

    // In world units. At the event camera's zoom this keeps the character 220 canvas units from the edge.
    private const float cMaxCameraOffsetX = .25f;

    /// <summary>Null for a stand-alone rig, such as in the character tool; events are then ignored.</summary>
    public StagePlayer? vPlayer;

    // Anchors of the event camera that skills use.
    public Transform vEventCameraParent = null!;
    public Transform vEventCameraPositionRoot = null!;
    public Transform vEventCameraDirectionRoot = null!;

    /// <summary>Templates of the reusable start effects.</summary>
    public VfxRecache?[] startVfx = [];

    private VfxRecache?[] mStartVfxs = [];
    private bool mIsVisible;

    protected override void OnCreate()
    {
        this.CheckLinks([vPlayer, vEventCameraParent, vEventCameraPositionRoot, vEventCameraDirectionRoot]);
        _SetSlice(1);
        mStartVfxs = Array.ConvertAll(startVfx, _CreateStartVfx);
    }

    private VfxRecache? _CreateStartVfx(VfxRecache? pTemplate)
    {
        if (pTemplate is null)
            return null;
        var vfx = Scenes.Instantiate(pTemplate, vPlayer?.Transform);
        vfx.Object.Active = false;
        return vfx;
    }

    /// <summary>Turns the character. A null or unknown name shows its back.</summary>
    public void RotatePC(string? pView)
    {
        var (view, seconds) = pView switch
        {
            "Front" => (StagePlayer.CharacterView.Front, .25f),
            "PrePos" => (StagePlayer.CharacterView.Side, .25f),
            "Left" => (StagePlayer.CharacterView.Left, .25f),
            "Right" => (StagePlayer.CharacterView.Right, .25f),
            _ => (StagePlayer.CharacterView.Back, .5f),
        };
        vPlayer?.SetCharacterView(view, seconds);
    }

    /// <summary>Turns the character towards the centre of the course.</summary>
    public void RotateByScreenPos() => vPlayer?.SetCharacterView(StagePlayer.CharacterView.OppositeSide, .25f);

    public void AnimRotateDirection(string? pDirection) => vPlayer?.SetAnimDirection(
        pDirection == "Right" != vPlayer.isInversRot ? StagePlayer.CharacterView.Right : StagePlayer.CharacterView.Left);

    public void PlayStepVfx() => vPlayer?.PlayStepVfx();

    public void PlayEventFx(int pIdx) => vPlayer?.PlayEventFx(pIdx);

    /// <summary>"FadeOut" darkens the background during the local player's skill; "FadeIn" restores it.</summary>
    public void ScreenAction(string? pState)
    {
        if (vPlayer is not { aIsControlPlayer: true })
            return;
        var control = vPlayer.aStage.stagePlayerSkillControl;
        if (pState == "FadeOut")
        {
            control.ActivePlayerFadeScreen();
            _FadeOtherNames(0);
        }
        else if (pState == "FadeIn")
        {
            control.DeactivePlayerFadeScreen();
            _FadeOtherNames(1);
        }
    }

    private void _FadeOtherNames(float pAlpha)
    {
        foreach (var view in vPlayer!.aStage.aPlayers)
            if (view is not null && view != vPlayer)
                view.aHud.infoRootCanvas.Alpha = pAlpha;
    }

    /// <summary>Zooms in on the local player, panning only as far as needed to keep it away from the edge.</summary>
    public void FollowCam(float pSeconds)
    {
        if (vPlayer is not { aIsControlPlayer: true })
            return;
        float toCenter = (GameConfig.get.aCenterX - vPlayer.aVuzaObject.aCoordX) * CoordXY.cToWorld;
        vEventCameraParent.LocalPosition = new(Math.Clamp(toCenter, -cMaxCameraOffsetX, cMaxCameraOffsetX), 0, 0);
        vPlayer.aStage.vView.SetEventCamera(
            vEventCameraParent, vEventCameraPositionRoot, vEventCameraDirectionRoot, pSeconds);
    }

    public void ReturnCam(float pSeconds)
    {
        if (vPlayer is { aIsControlPlayer: true })
            vPlayer.aStage.vView.ResetEventCamera(pSeconds);
    }

    public void PlayCutscene(int pIdx) => vPlayer?.PlayCutscene(pIdx);

    public void GetTouchTouchInputStart()
    {
        if (vPlayer is { aIsControlPlayer: true })
            vPlayer.GetTouchTouchInputStart();
    }

    public void GetTouchTouchInputEnd() => vPlayer?.GetTouchTouchInputEnd();

    public void WarpPoint() => vPlayer?.SetWarpPoint();

    public void HideRenderMesh()
    {
        vPlayer?.vCharacterRoot.Object.Active = false;
        if (vPlayer is { isDead: true })
            vPlayer.GenerateTombStone();
    }

    // Events for the cut-in camera and its rig.

    public void ZoomInCam() => vPlayer?.DoPlayOppCamAnim("ZoomIn", isBodyAnim: false);
    public void ZoomOutCam() => vPlayer?.DoPlayOppCamAnim("ZoomOut", isBodyAnim: false);
    public void ZoomBasicCam() => vPlayer?.DoPlayOppCamAnim("ZoomBasic", isBodyAnim: false);
    public void RotationCam() => vPlayer?.DoPlayOppCamAnim("Rotation", isBodyAnim: true);
    public void Spiraling() => vPlayer?.DoPlayOppCamAnim("Spiraling", isBodyAnim: true);
    public void FallDown() => vPlayer?.DoPlayOppCamAnim("FallDown", isBodyAnim: true);
    public void LiftUp() => vPlayer?.DoPlayOppCamAnim("LiftUp", isBodyAnim: true);

    /// <summary>
    /// Dissolves the character in. It is invisible until the first of these events; later ones do nothing.
    /// </summary>
    public void DissolveColor()
    {
        if (mIsVisible)
            return;
        mIsVisible = true;
        Run(_DissolveColor());
    }

    private IEnumerator _DissolveColor()
    {
        yield return null;
        for (float value = HostTime.Delta * cDissolveSpeed; value < 1; value += HostTime.Delta * cDissolveSpeed)
        {
            _SetSlice(1 - value);
            yield return null;
        }
        _SetSlice(0);
        vPlayer?.SetBasicMaterials();
    }

    private void _SetSlice(float pAmount)
    {
        foreach (var renderer in vPlayer?.vCharacterRenderers ?? [])
            renderer.SharedMaterial?.SetFloat("_SliceAmount", pAmount);
    }

    public void DoPlayStartVFX(int pIdx)
    {
        if (vPlayer is null || pIdx >= mStartVfxs.Length || mStartVfxs[pIdx] is not { } vfx)
            return;
        vfx.Object.Active = true;
        vfx.stagePlayer = vPlayer;
        vfx.ActiveVfx();
    }
}
