namespace Climbrace.Game.Battle;

// Skill notifications. Each combo skill has a view that presents it and decides its jump count.
public sealed partial class StagePlayer
{
    private const float cSystemMessageTime = 2;

    public StagePlayerSkill? vSuperSkill;
    public StagePlayerSkill? vHyperSkill;

    /// <summary>The view of the running combo skill, or null.</summary>
    public StagePlayerSkill? aComboSkill { get; private set; }

    private void _OnSkillCasting(VuzaSkillSpec pSkillSpec)
    {
        if (HasParameter("SkillExit", vAnimator))
            vAnimator.SetBool("SkillExit", false);
        _ShowAlarmFxs(false);
        if (pSkillSpec.aIsCutscene)
            ShowBuffEffect(false);
        float fromCenter = (aVuzaObject.aCoordX - GameConfig.get.aCenterX) * .001f;
        vAnimator.SetFloat("VelocityX", aVuzaObject.aVelocityX * .001f);
        vAnimator.SetFloat("PositionX", fromCenter == 0 ? float.Epsilon : fromCenter);

        aComboSkill = _FindSkillView(pSkillSpec);
        if (aComboSkill is null)
        {
            if (_IsComboSkill(pSkillSpec))
                StagePlayerSkill.CastSkill(this, pSkillSpec, "", null);
            return;
        }
        aComboSkill.OnSkillCasting(pSkillSpec);
        _ShowForSkill(false);
        // A tap skill shows its prompt in the banner's place.
        if (aIsControlPlayer && pSkillSpec.aSkillJumpParam is not { aIsTapped: true })
            aStage.stagePlayerSkillControl.vSkillBanner?.Show(pSkillSpec);
        if (!aComboSkill.aIsHyperSkill)
            return;

        aHeightSlider?.ActiveCombo2Skill(true);
        if (aIsControlPlayer)
            ShowControlUi(pIsShowGauge: false, pIsCutscene: false);
        else
            aStage.vUi.UpdateSystemMessage($"{aVuzaPlayer.aPlayerName} is casting a hyper skill ", cSystemMessageTime);
    }

    private StagePlayerSkill? _FindSkillView(VuzaSkillSpec pSkillSpec) => pSkillSpec.aVisualHandlerName switch
    {
        "SuperJump" => vSuperSkill,
        "HyperJump" => vHyperSkill,
        _ => null,
    };

    private static bool _IsComboSkill(VuzaSkillSpec pSkillSpec) =>
        pSkillSpec.aVisualHandlerName is "SuperJump" or "HyperJump";

    /// <summary>Hides or restores the objects that would obscure a combo skill.</summary>
    private void _ShowForSkill(bool pIsShow)
    {
        if (aIsControlPlayer)
            aStage.HideOnSkillObjects(!pIsShow);
        foreach (var item in hideVfxOnSkillPlay)
            item.Active = pIsShow;
    }

    private void _EndComboSkill(VuzaSkillSpec? pSkillSpec)
    {
        var skill = aComboSkill!;
        // A late event can end the skill before its clips have started.
        vAnimator.ResetTrigger(skill.vAnimatorTrigger);
        skill.OnSkillEnd(pSkillSpec);
        _ShowForSkill(true);
        if (aIsControlPlayer)
            aStage.vView.Shake();
        if (skill.aIsHyperSkill)
        {
            aHeightSlider?.ActiveCombo2Skill(false);
            ExitOppSkillEvent();
        }
        aComboSkill = null;
        if (HasParameter("SkillExit", vAnimator))
            vAnimator.SetBool("SkillExit", true);
    }

    /// <summary>
    /// Selects the view for a remote player's skill whose cast was not seen here, which also happens after a rewind
    /// from a later skill.
    /// </summary>
    private void _RestoreComboSkill()
    {
        if (!aVuzaObject.aIsNetworkUpdating || aVuzaObject.aPlayingSkillSpec is not { } spec
            || _FindSkillView(spec) is var skill && skill == aComboSkill)
            return;
        aComboSkill = skill;
        skill?.OnSkillCasting(spec);
    }

    /// <summary>The only value that the simulation takes from the view: how many times the skill jumps.</summary>
    private int _OnGetSkillJumpCount(VuzaSkillSpec pSkillSpec)
    {
        _RestoreComboSkill();
        return aComboSkill?.OnGetSkillJumpCount(pSkillSpec) ?? 1;
    }

    private void _OnSkillActivation(VuzaSkillSpec pSkillSpec)
    {
        _RestoreComboSkill();
        if (aIsControlPlayer && aComboSkill is not null)
            aStage.stagePlayerSkillControl.ShowPlayerFlight();
        if (aComboSkill is not null)
            aComboSkill.OnSkillActivation(pSkillSpec);
        else
            StagePlayerSkill.ActivateSkill(this, pSkillSpec, null, pIsCancel: false);
    }

    // Animation events, forwarded to the running skill.

    public void GetTouchTouchInputStart()
    {
        if (aVuzaObject.aPlayingSkillSpec is { } spec)
            aComboSkill?.OnTouchTouchInputStart(spec);
    }

    public void GetTouchTouchInputEnd()
    {
        if (aVuzaObject.aPlayingSkillSpec is { } spec)
            aComboSkill?.OnTouchTouchInputEnd(spec);
    }

    public void SetWarpPoint()
    {
        if (aVuzaObject.aPlayingSkillSpec is { } spec)
            aComboSkill?.OnWarpPoint(spec);
    }

    /// <summary>
    /// Moves <see cref="headPos"/> to the face, which a cast lowers and a somersault turns. Called by the cameras that
    /// look at it.
    /// </summary>
    public Vector3 FollowFace()
    {
        if (vRig is not null)
            headPos.Transform.Position = vRig.FindFace();
        return headPos.Transform.Position;
    }

    /// <summary>Opens the cut-in window for the opponent's hyper skill.</summary>
    public void StartOppSkillEvent()
    {
        if (aIsControlPlayer)
            return;
        aStage.vView.vTopLight.Object.Active = false;
        aStage.stagePlayerSkillControl.ActiveOpponentSkill(Object);
        aStage.vUi.OppPlayerSkillPopupOpen(isUp: aStage.CompareHeight(isControl: false));
    }

    public void ExitOppSkillEvent()
    {
        if (aIsControlPlayer)
            return;
        aStage.stagePlayerSkillControl.DeactiveOppentSkill();
        aStage.vUi.OppPlayerSkillPopupClose();
        aStage.vView.vTopLight.Object.Active = true;
    }

    /// <summary>
    /// Animates the cut-in camera or its rig. Ignored for the local player, whose clips raise the same events.
    /// </summary>
    public void DoPlayOppCamAnim(string pKey, bool isBodyAnim)
    {
        if (!aIsControlPlayer)
            aStage.stagePlayerSkillControl.PlayCamAnim(pKey, isBodyAnim);
    }
}
