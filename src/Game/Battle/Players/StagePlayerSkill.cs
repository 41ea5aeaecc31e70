namespace Climbrace.Game.Battle;

/// <summary>How one combo skill of a character is shown, and how often it jumps.</summary>
public class StagePlayerSkill : Component
{
    public StagePlayer vPlayer = null!;

    /// <summary>Starts the skill's clips.</summary>
    public string vAnimatorTrigger = "skill";

    /// <summary>Without them the first two moments sound as the skill's row says.</summary>
    public AudioClip? vCastingAudioClip, vActivationAudioClip, vEndingAudioClip;

    public Stage aStage { get; private set; } = null!;

    /// <summary>0 for the smaller skill, 1 for the great one.</summary>
    public int aComboSkillIdx { get; private set; }

    public bool aIsSuperSkill => aComboSkillIdx == 0;
    public bool aIsHyperSkill => aComboSkillIdx != 0;

    /// <summary>The skill has failed: it is neither seen nor heard any more.</summary>
    public bool aIsCancel { get; protected set; }

    /// <summary>Called when the climber has his player. Makes the skill's effects ahead.</summary>
    public virtual void OnCreate(int pComboSkillIdx)
    {
        if (vPlayer is null)
        {
            Logger.LogError($"vPlayer is empty - {this}");
            return;
        }

        aStage = vPlayer.aStage;
        aComboSkillIdx = pComboSkillIdx;
        // Two of each: the rival may have the same character.
        for (int i = 0; i < 2; i++)
            vPlayer.PreloadSkill(vPlayer.aVuzaPlayer.aCharacterSpec.aComboSkillSpecs[pComboSkillIdx]);
    }

    /// <summary>The body holds still and gets ready.</summary>
    public virtual void OnSkillCasting(VuzaSkillSpec pSkillSpec)
    {
        aIsCancel = false;
        CastSkill(vPlayer, pSkillSpec, vAnimatorTrigger, vCastingAudioClip);
    }

    /// <summary>Decides whether the skill has failed.</summary>
    public virtual void OnCheckSkillCancel(VuzaSkillSpec pSkillSpec) => aIsCancel = false;

    /// <summary>The body is about to rise.</summary>
    public virtual void OnSkillActivation(VuzaSkillSpec pSkillSpec)
    {
        OnCheckSkillCancel(pSkillSpec);
        ActivateSkill(vPlayer, pSkillSpec, vActivationAudioClip, aIsCancel);
    }

    /// <summary>The body has landed.</summary>
    public virtual void OnSkillEnd(VuzaSkillSpec? pSkillSpec) => EndSkill(vPlayer, vEndingAudioClip, aIsCancel);

    /// <summary>The match is over before the body has landed.</summary>
    public virtual void OnInterrupted()
    {
    }

    /// <summary>How often the body rises. All machines have to come to the same answer.</summary>
    public virtual int OnGetSkillJumpCount(VuzaSkillSpec pSkillSpec) => 1;

    // Moments that the skill's clips mark.

    public virtual void OnTouchTouchInputStart(VuzaSkillSpec pSkillSpec)
    {
    }

    public virtual void OnTouchTouchInputEnd(VuzaSkillSpec pSkillSpec)
    {
    }

    public virtual void OnWarpPoint(VuzaSkillSpec pSkillSpec)
    {
    }

    public void PlayCharacterSound(AudioClip? pAudioClip) => vPlayer.PlaySound(vPlayer.vCharacterAudioSource, pAudioClip);

    public static void CastSkill(StagePlayer pPlayer, VuzaSkillSpec pSkillSpec, string pAnimatorTrigger, AudioClip? pCastingAudioClip)
    {
        if (pPlayer.aVuzaRoom.aIsRewinding)
            return;
        if (pAnimatorTrigger != "")
            pPlayer.vAnimator.SetTrigger(pAnimatorTrigger);
        _Show(pPlayer, pSkillSpec.aCastingFxAssetKey, pCastingAudioClip, pSkillSpec.aCastingSoundKey);
    }

    public static void ActivateSkill(StagePlayer pPlayer, VuzaSkillSpec pSkillSpec, AudioClip? pActivationAudioClip, bool pIsCancel)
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

/// <summary>A skill after which the gauges come back.</summary>
public sealed class StagePlayerSuperJumpSkill : StagePlayerSkill
{
    public override void OnSkillEnd(VuzaSkillSpec? pSkillSpec)
    {
        base.OnSkillEnd(pSkillSpec);
        vPlayer.ShowControlUi(pIsShowGauge: true, pIsCutscene: false);
    }
}
