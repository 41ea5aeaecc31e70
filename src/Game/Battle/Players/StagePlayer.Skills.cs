namespace Climbrace.Game.Battle;

/// <summary>The skills of the climber. Each great one has a view of its own that shows it and counts its jumps.</summary>
public sealed partial class StagePlayer
{
    public StagePlayerSkill? vSuperSkill, vHyperSkill;

    /// <summary>Shows the combo skill that is being played.</summary>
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
        if (!aComboSkill.aIsHyperSkill)
            return;

        aHeightSlider?.ActiveCombo2Skill(true);
        if (aIsControlPlayer)
            ShowControlUi(pIsShowGauge: false, pIsCutscene: false);
    }

    private StagePlayerSkill? _FindSkillView(VuzaSkillSpec pSkillSpec) => pSkillSpec.aVisualHandlerName switch
    {
        "SuperJump" => vSuperSkill,
        "HyperJump" => vHyperSkill,
        _ => null,
    };

    private static bool _IsComboSkill(VuzaSkillSpec pSkillSpec) => pSkillSpec.aVisualHandlerName is "SuperJump" or "HyperJump";

    /// <summary>What would only be in the way of a combo skill.</summary>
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
        skill.OnSkillEnd(pSkillSpec);
        _ShowForSkill(true);
        if (skill.aIsHyperSkill)
            aHeightSlider?.ActiveCombo2Skill(false);
        aComboSkill = null;
        if (HasParameter("SkillExit", vAnimator))
            vAnimator.SetBool("SkillExit", true);
    }

    /// <summary>
    /// Somebody at another machine may be in a skill whose beginning was not seen here,
    /// also after his room was taken back from his next one.
    /// </summary>
    private void _RestoreComboSkill()
    {
        if (!aVuzaObject.aIsNetworkUpdating || aVuzaObject.aPlayingSkillSpec is not { } spec || _FindSkillView(spec) is var skill && skill == aComboSkill)
            return;
        aComboSkill = skill;
        skill?.OnSkillCasting(spec);
    }

    /// <summary>The one answer that the race takes from the screen: how often the skill jumps.</summary>
    private int _OnGetSkillJumpCount(VuzaSkillSpec pSkillSpec)
    {
        _RestoreComboSkill();
        return aComboSkill?.OnGetSkillJumpCount(pSkillSpec) ?? 1;
    }

    private void _OnSkillActivation(VuzaSkillSpec pSkillSpec)
    {
        _RestoreComboSkill();
        if (aComboSkill is not null)
            aComboSkill.OnSkillActivation(pSkillSpec);
        else
            StagePlayerSkill.ActivateSkill(this, pSkillSpec, null, pIsCancel: false);
    }

    // What clips tell the skill.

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

    /// <summary>The rival's great skill is shown in a picture of its own.</summary>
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

    /// <summary>Moves the rig of that picture's camera, or its lens. The player's own clips make the same calls, and would disturb it.</summary>
    public void DoPlayOppCamAnim(string pKey, bool isBodyAnim)
    {
        if (!aIsControlPlayer)
            aStage.stagePlayerSkillControl.PlayCamAnim(pKey, isBodyAnim);
    }
}
