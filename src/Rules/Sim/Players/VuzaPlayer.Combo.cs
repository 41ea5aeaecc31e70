namespace Climbrace.Rules.Sim;

// The combo: landings increase or break it, and certain combo counts fire a skill.
public sealed partial class VuzaPlayer
{
    private readonly record struct ComboState(
        int ComboCount, int MaxComboCount, int MissComboCount, int PrevComboCount, int NextComboCount, int ReadyToSkillIdx,
        VuzaMapPlatform? LastComboUpItemBottomPlatform, int LastComboUpCount);

    public int aComboCount { get; private set; }
    public int aMaxComboCount { get; private set; }
    public int aMissComboCount { get; private set; }

    /// <summary>
    /// The combo count at which the last skill fired. The next skill fires at <see cref="aNextComboCount"/>.
    /// </summary>
    public int aPrevComboCount { get; private set; }
    public int aNextComboCount { get; private set; }

    /// <summary>The index of the combo skill that fires next.</summary>
    public int aReadyToSkillIdx { get; private set; }

    /// <summary>The progress towards the next skill, 0 to 100.</summary>
    public int aReadyToSkillPercent =>
        aNextComboCount > aPrevComboCount ? (aComboCount - aPrevComboCount) * 100 / (aNextComboCount - aPrevComboCount) : 0;

    /// <summary>How often each combo skill fired.</summary>
    public int[] aSkillCounts { get; } = new int[VuzaCharacterSpec.cMaxComboSkillCount];

    /// <summary>Whether the character has any combo skill.</summary>
    public bool aIsComboSkill => aCharacterSpec.aComboSkillSpecs[0] is not null;

    public bool aIsInComboSkill => aVuzaObject.aPlayingSkillSpec is { aActivationType: VuzaSkillActivationType.Combo };

    /// <summary>Whether landing at the same height also breaks the combo.</summary>
    public bool aIsResetComboOnSamePlatformLanding { get; set; }

    /// <summary>Raised when the combo is updated. The argument is true if the combo broke.</summary>
    public Action<bool>? aOnComboCountUpdateDelegate { get; set; }

    // A player who collects a combo item and then falls onto its platform keeps the item's combo gain.
    private VuzaMapPlatform? mLastComboUpItemBottomPlatform;
    private int mLastComboUpCount;

    private readonly int[] mBackupSkillCounts = new int[VuzaCharacterSpec.cMaxComboSkillCount];

    private ComboState aComboState
    {
        get => new(
            aComboCount, aMaxComboCount, aMissComboCount, aPrevComboCount, aNextComboCount, aReadyToSkillIdx,
            mLastComboUpItemBottomPlatform, mLastComboUpCount);
        set => (
            aComboCount, aMaxComboCount, aMissComboCount, aPrevComboCount, aNextComboCount, aReadyToSkillIdx,
            mLastComboUpItemBottomPlatform, mLastComboUpCount) = value;
    }

    private void _ResetCombo()
    {
        aComboState = default;
        Array.Clear(aSkillCounts);
        aIsResetComboOnSamePlatformLanding = false;
        _UpdateNextComboCount(0);
    }

    public void UpdateComboCount(int pChange) => _UpdateComboCount(Math.Max(aComboCount + pChange, 0), pIsFailed: false);

    private void _OnBottomPlatformLanding(
        VuzaMapPlatform pLastPlatform, VuzaMapPlatform pLandingPlatform,
        VuzaObject.JumpState pLastJumpState, bool pIsComboUp)
    {
        switch (pLastJumpState)
        {
            case VuzaObject.JumpState.NormalJump when pLandingPlatform.aHeightY > pLastPlatform.aHeightY:
            case VuzaObject.JumpState.SkillJump when pIsComboUp:
                UpdateComboCount(1 + aVuzaObject.aBuffJumpCountAdd);
                break;

            case VuzaObject.JumpState.NormalJump
                when pLandingPlatform.aHeightY < pLastPlatform.aHeightY || aIsResetComboOnSamePlatformLanding:
                _BreakCombo(0);
                break;

            case VuzaObject.JumpState.None when pLandingPlatform == mLastComboUpItemBottomPlatform:
                mLastComboUpItemBottomPlatform = null;
                _BreakCombo(mLastComboUpCount);
                break;

            case VuzaObject.JumpState.None when pLandingPlatform == pLastPlatform:
                Logger.LogWarning("VuzaObject.JumpState.None, Same BottomPlatform");
                return;

            case VuzaObject.JumpState.None:
                _BreakCombo(0);
                break;

            // Being dropped by a trap is not a jump and leaves the combo unchanged.
            case VuzaObject.JumpState.Fall:
                return;
        }
        aTutorial?.OnLanding(pLastJumpState);
    }

    private void _BreakCombo(int pComboCount)
    {
        if (aTutorial?.CheckJump() != true)
            _UpdateComboCount(pComboCount, pIsFailed: true);
    }

    private void _CaptureComboUp(VuzaMapItem pItem)
    {
        mLastComboUpItemBottomPlatform = pItem.aBottomPlatform;
        mLastComboUpCount = pItem.aComboUpCount;
        UpdateComboCount(pItem.aComboUpCount);
    }

    private void _UpdateComboCount(int pComboCount, bool pIsFailed)
    {
        if (pIsFailed)
        {
            int barrier = aVuzaObject.GetAccOptionEffect(
                VuzaAccSpec.WorkCategory.ComboBarrier, VuzaAccOptionEffect.EffectType.ComboBarrier);
            if (barrier != 0)
                return;
            aMissComboCount++;
        }

        int oldComboCount = aComboCount;
        aComboCount = pComboCount;
        aMaxComboCount = Math.Max(aMaxComboCount, pComboCount);
        int skillIdx = _UpdateNextComboCount(oldComboCount);
        aOnComboCountUpdateDelegate?.Invoke(pIsFailed);
        if (skillIdx >= 0)
            _UseComboSkill(skillIdx);
        aTutorial?.OnUpdateCombo(aComboCount);
    }

    private void _UseComboSkill(int pSkillIdx)
    {
        var skill = aCharacterSpec.aComboSkillSpecs[pSkillIdx]!;
        if (aTutorial?.CheckSkillUse(skill) != true)
            skill.AffectPlayer(this);
        aSkillCounts[pSkillIdx]++;
    }

    /// <summary>
    /// Updates the next skill threshold and returns the index of the skill reached since the old combo count, or -1. If
    /// several were reached, the one with the highest combo count wins.
    /// </summary>
    private int _UpdateNextComboCount(int pOldComboCount)
    {
        if (!aIsComboSkill)
            return -1;

        if (aComboCount < pOldComboCount)
            aPrevComboCount = 0;

        int reachedSkillIdx = -1;
        for (int count = pOldComboCount + 1; count <= aComboCount; count++)
        {
            int skillIdx = _FindComboSkill(count);
            if (skillIdx < 0 || skillIdx < reachedSkillIdx)
                continue;
            reachedSkillIdx = skillIdx;
            aPrevComboCount = count;
        }

        aNextComboCount = aComboCount;
        do
            aReadyToSkillIdx = _FindComboSkill(++aNextComboCount);
        while (aReadyToSkillIdx < 0);
        return reachedSkillIdx;
    }

    /// <summary>
    /// The index of the skill that fires at a combo count, or -1. Skills are sorted by combo count, and the highest
    /// match wins.
    /// </summary>
    private int _FindComboSkill(int pComboCount)
    {
        var skills = aCharacterSpec.aComboSkillSpecs;
        for (int i = skills.Length - 1; i >= 0; i--)
            if (skills[i] is { } skill && pComboCount % skill.aComboCount == 0)
                return i;
        return -1;
    }
}
