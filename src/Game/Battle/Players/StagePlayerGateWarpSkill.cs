/*
 * Runs a skill's warp as two timed routines, one per gate. Casting starts _Enter, which places the
 * entrance gate, opens and closes it and then hides the character. The skill's end stops that
 * routine wherever it is and starts _Leave, which brings the character back through the exit gate.
 * Both gates are created once, inactive, and reused for later casts, so _PlaceGate has to reset
 * them. While the room is rewinding no gate sequence is started.
 */
namespace Climbrace.Game.Battle;

/// <summary>A skill view with two gates: one opens at the take-off point, the other at the landing point.</summary>
public sealed class StagePlayerGateWarpSkill : StagePlayerSkill
{
    public Animator? vEntranceGateAnimatorPrefab;
    public Animator? vExitGateAnimatorPrefab;

    // Delays of the gate sequence, in seconds and in order of use.
    public float vGateCastingDelay;
    public float vGateShowDelay = 1.5f;
    public float vGatePassDelay = 1.5f;
    public float vGateCloseDelay = 1;
    public float vGateHideDelay = 1.5f;

    public string vGateOpenFlag = "DoorOpen";
    public string vGateHideFlag = "Finish";
    public string vCharacterLeaveTrigger = "skillExit";

    private Animator? mEntranceGateAnimator;
    private Animator? mExitGateAnimator;
    /// <summary>
    /// The sequence started last, entrance or exit; _RemoveGates stops it through this handle.
    /// </summary>
    private Routine? mGateRoutine;

    public override void OnCreate(int pComboSkillIdx)
    {
        base.OnCreate(pComboSkillIdx);
        this.CheckLinks([vEntranceGateAnimatorPrefab, vExitGateAnimatorPrefab]);
        mEntranceGateAnimator = _CreateGate(vEntranceGateAnimatorPrefab, pIsExit: false);
        mExitGateAnimator = _CreateGate(vExitGateAnimatorPrefab, pIsExit: true);
    }

    private Animator? _CreateGate(Animator? pTemplate, bool pIsExit)
    {
        if (pTemplate is null)
            return null;
        var gate = Scenes.Instantiate(pTemplate, Transform);
        gate.Transform.LocalPosition = Vector3.Zero;
        // The template must carry this component in its hierarchy, since the result is used
        // without a null check.
        var dissolve = gate.Object.InChildren<VFX_ObjDissolveController>(includeInactive: true)!;
        dissolve.vPlayer = vPlayer;
        dissolve.isExit = pIsExit;
        gate.Object.Active = false;
        return gate;
    }

    public override void OnSkillCasting(VuzaSkillSpec pSkillSpec)
    {
        base.OnSkillCasting(pSkillSpec);
        if (!vPlayer.aVuzaRoom.aIsRewinding && mEntranceGateAnimator is not null)
            mGateRoutine = Run(_Enter(mEntranceGateAnimator));
    }

    public override void OnSkillEnd(VuzaSkillSpec? pSkillSpec)
    {
        base.OnSkillEnd(pSkillSpec);
        // Must come before _Leave starts: an entrance sequence still waiting would otherwise hide
        // the character again after the exit gate had shown it.
        _RemoveGates();
        if (vPlayer.aVuzaRoom.aIsRewinding)
            vPlayer.vAnimator.SetTrigger(vCharacterLeaveTrigger); // already past the exit gate
        else if (mExitGateAnimator is not null)
            mGateRoutine = Run(_Leave(mExitGateAnimator));
    }

    public override void OnInterrupted()
    {
        _RemoveGates();
        // A trigger that the animator has not consumed yet would otherwise fire later, outside
        // this skill.
        vPlayer.vAnimator.ResetTrigger(vCharacterLeaveTrigger);
    }

    /// <summary>Also makes sure that the character is visible, whatever the gates were doing.</summary>
    private void _RemoveGates()
    {
        mGateRoutine?.Stop();
        mEntranceGateAnimator?.Object.Active = false;
        mExitGateAnimator?.Object.Active = false;
        vPlayer.ShowCharacter(true);
    }

    /// <summary>
    /// With the default delays the gate appears at 0 s, opens at 1.5 s and closes at 3 s; the
    /// character is hidden at 4 s and the gate is switched off at 5.5 s. A skill that ends sooner
    /// cuts this short.
    /// </summary>
    private IEnumerator _Enter(Animator pGate)
    {
        if (vGateCastingDelay > 0)
            yield return new Wait(vGateCastingDelay);
        _PlaceGate(pGate);
        yield return new Wait(vGateShowDelay);

        pGate.SetBool(vGateOpenFlag, true);
        yield return new Wait(vGatePassDelay);

        pGate.SetBool(vGateOpenFlag, false);
        yield return new Wait(vGateCloseDelay);

        vPlayer.ShowCharacter(false);
        pGate.SetBool(vGateHideFlag, true);
        yield return new Wait(vGateHideDelay);

        pGate.Object.Active = false;
    }

    private IEnumerator _Leave(Animator pGate)
    {
        // _RemoveGates has just made the character visible, so it is hidden again until the gate
        // has appeared.
        vPlayer.ShowCharacter(false);
        _PlaceGate(pGate);
        yield return new Wait(vGateShowDelay);

        vPlayer.ShowCharacter(true);
        // The landing may have started the next skill, whose clips must run to restore camera and screen.
        if (vPlayer.aComboSkill is null)
            vPlayer.vAnimator.SetTrigger(vCharacterLeaveTrigger);
        pGate.SetBool(vGateOpenFlag, true);
        vPlayer.aHud.ShowDirectionArrow(pIsLeft: vPlayer.aVuzaObject.aVelocityX < 0);
        yield return new Wait(vGatePassDelay);

        pGate.SetBool(vGateOpenFlag, false);
        vPlayer.ShowControlUi(pIsShowGauge: true, pIsCutscene: false);
        vPlayer.aHud.HideDirectionArrow();
        yield return new Wait(vGateCloseDelay);

        pGate.SetBool(vGateHideFlag, true);
        yield return new Wait(vGateHideDelay);

        pGate.Object.Active = false;
    }

    /// <summary>
    /// Parents a gate to the course. An opponent's gate uses the opponent layer, so that the cut-in shows it.
    /// </summary>
    private void _PlaceGate(Animator pGate)
    {
        // Under the course the gate stays where it was placed while the player moves on. The
        // parent is set first, because the world position assigned below must be the final one.
        pGate.Transform.SetParent(aStage.vMap.Transform, keepWorld: false);
        pGate.Object.Layer = vPlayer.aIsControlPlayer ? RenderLayer.cPlayer : RenderLayer.cOpponent;
        pGate.Transform.Position = vPlayer.Transform.Position;
        pGate.Object.Active = true;
        // The previous use left the hide flag set, so both flags are cleared before the gate is
        // shown again.
        pGate.SetBool(vGateOpenFlag, false);
        pGate.SetBool(vGateHideFlag, false);
    }
}
