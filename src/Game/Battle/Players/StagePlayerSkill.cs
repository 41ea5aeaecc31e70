namespace Climbrace.Game.Battle;

/// <summary>Presents one combo skill of a character and decides its jump count.</summary>
public class StagePlayerSkill : Component
{
    public StagePlayer vPlayer = null!;

    /// <summary>The animator trigger that starts the skill's clips.</summary>
    public string vAnimatorTrigger = "skill";

    // Casting and activation fall back to the sounds in the skill's row when these are null.
    public AudioClip? vCastingAudioClip;
    public AudioClip? vActivationAudioClip;
    public AudioClip? vEndingAudioClip;

    public Stage aStage { get; private set; } = null!;

    /// <summary>0 for the super skill, 1 for the hyper skill.</summary>
    public int aComboSkillIdx { get; private set; }

    public bool aIsSuperSkill => aComboSkillIdx == 0;
    public bool aIsHyperSkill => aComboSkillIdx != 0;

    /// <summary>Whether the skill has failed, which suppresses its remaining effects and sounds.</summary>
    public bool aIsCancel { get; protected set; }

    /// <summary>Called once the view has its player. Preloads the skill's effects.</summary>
    public virtual void OnCreate(int pComboSkillIdx)
    {
        if (vPlayer is null)
        {
            Logger.LogError($"vPlayer is empty - {this}");
            return;
        }

        aStage = vPlayer.aStage;
        aComboSkillIdx = pComboSkillIdx;
        vPlayer.PreloadSkill(vPlayer.aVuzaPlayer.aCharacterSpec.aComboSkillSpecs[pComboSkillIdx]);
    }

    /// <summary>Called when the body stops to cast.</summary>
    public virtual void OnSkillCasting(VuzaSkillSpec pSkillSpec)
    {
        aIsCancel = false;
        CastSkill(vPlayer, pSkillSpec, vAnimatorTrigger, vCastingAudioClip);
    }

    /// <summary>Decides whether the skill has failed.</summary>
    public virtual void OnCheckSkillCancel(VuzaSkillSpec pSkillSpec) => aIsCancel = false;

    /// <summary>Called just before the body rises.</summary>
    public virtual void OnSkillActivation(VuzaSkillSpec pSkillSpec)
    {
        OnCheckSkillCancel(pSkillSpec);
        ActivateSkill(vPlayer, pSkillSpec, vActivationAudioClip, aIsCancel);
    }

    /// <summary>Called when the body has landed.</summary>
    public virtual void OnSkillEnd(VuzaSkillSpec? pSkillSpec) => EndSkill(vPlayer, vEndingAudioClip, aIsCancel);

    /// <summary>Called when the match ends before the body has landed.</summary>
    public virtual void OnInterrupted()
    {
    }

    /// <summary>How many times the body rises. Every client must return the same value.</summary>
    public virtual int OnGetSkillJumpCount(VuzaSkillSpec pSkillSpec) => 1;

    // Animation events of the skill's clips.

    public virtual void OnTouchTouchInputStart(VuzaSkillSpec pSkillSpec)
    {
    }

    public virtual void OnTouchTouchInputEnd(VuzaSkillSpec pSkillSpec)
    {
    }

    public virtual void OnWarpPoint(VuzaSkillSpec pSkillSpec)
    {
    }

    public void PlayCharacterSound(AudioClip? pAudioClip) =>
        vPlayer.PlaySound(vPlayer.vCharacterAudioSource, pAudioClip);

    public static void CastSkill(
        StagePlayer pPlayer, VuzaSkillSpec pSkillSpec, string pAnimatorTrigger, AudioClip? pCastingAudioClip)
    {
        if (pPlayer.aVuzaRoom.aIsRewinding)
            return;
        if (pAnimatorTrigger != "")
            pPlayer.vAnimator.SetTrigger(pAnimatorTrigger);
        _Show(pPlayer, pSkillSpec.aCastingFxAssetKey, pCastingAudioClip, pSkillSpec.aCastingSoundKey);
    }

    public static void ActivateSkill(
        StagePlayer pPlayer, VuzaSkillSpec pSkillSpec, AudioClip? pActivationAudioClip, bool pIsCancel)
    {
        pPlayer.vTrailFxRoot.Position = pPlayer.vCenterFxRoot.Position;
        if (!pIsCancel && !pPlayer.aVuzaRoom.aIsRewinding)
            _Show(pPlayer, pSkillSpec.aActivationFxAssetKey, pActivationAudioClip, pSkillSpec.aActivationSoundKey);
    }

    public static void EndSkill(StagePlayer pPlayer, AudioClip? pEndingAudioClip, bool pIsCancel)
    {
        if (!pIsCancel && pEndingAudioClip is not null)
            pPlayer.PlaySound(pPlayer.vCharacterAudioSource, pEndingAudioClip);
    }

    private static void _Show(StagePlayer pPlayer, AssetKey? pFxAssetKey, AudioClip? pAudioClip, string pSoundKey)
    {
        if (pFxAssetKey is not null)
            pPlayer.aStage.vFxManager.CreatePlayerFx(pFxAssetKey, pPlayer, 0);
        if (pAudioClip is not null || pSoundKey != "")
            pPlayer.PlaySound(pPlayer.vCharacterAudioSource, pAudioClip ?? pPlayer.aStage.FindSound(pSoundKey));
    }
}

/// <summary>A skill view that restores the combo gauges on landing.</summary>
public sealed class StagePlayerSuperJumpSkill : StagePlayerSkill
{
    public override void OnSkillEnd(VuzaSkillSpec? pSkillSpec)
    {
        base.OnSkillEnd(pSkillSpec);
        vPlayer.ShowControlUi(pIsShowGauge: true, pIsCutscene: false);
    }
}
