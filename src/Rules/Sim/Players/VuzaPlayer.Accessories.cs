namespace Climbrace.Rules.Sim;

/// <summary>
/// Accessories work by chance and on conditions. Each of them takes one draw whenever it is asked,
/// so what is asked, and in which order, is as fixed as the draws of the course.
/// </summary>
public sealed partial class VuzaPlayer
{
    private const int cAccessoryCount = 3;
    private const int cNoTile = int.MinValue;

    private readonly record struct AccState(
        int NormalJumpCount, int AccComboUpCount, VuzaMapPlatform? LastBottomPlatform, int LastBottomPlatformTileIdx,
        VuzaMapPlatform? LastAccComboUpBottomPlatform, int LastAccComboUpBottomPlatformTileIdx);

    public int aNormalJumpCount { get; private set; }

    /// <summary>How many combo breaks each accessory has held off.</summary>
    public int[] aComboBarrierCounts { get; } = new int[cAccessoryCount];
    public int aTotalComboBarrierCount => aComboBarrierCounts[0] + aComboBarrierCounts[1] + aComboBarrierCounts[2];

    private readonly int[] mBackupComboBarrierCounts = new int[cAccessoryCount];

    // The combo that accessories have added in this step.
    private int mAccComboUpCount;

    private VuzaMapPlatform? mLastBottomPlatform;
    private int mLastBottomPlatformTileIdx;

    // A trap gives its combo once, however long the body stays at it.
    private VuzaMapPlatform? mLastAccComboUpBottomPlatform;
    private int mLastAccComboUpBottomPlatformTileIdx;

    private AccState aAccState
    {
        get => new(
            aNormalJumpCount, mAccComboUpCount, mLastBottomPlatform, mLastBottomPlatformTileIdx,
            mLastAccComboUpBottomPlatform, mLastAccComboUpBottomPlatformTileIdx);
        set => (
            aNormalJumpCount, mAccComboUpCount, mLastBottomPlatform, mLastBottomPlatformTileIdx,
            mLastAccComboUpBottomPlatform, mLastAccComboUpBottomPlatformTileIdx) = value;
    }

    private void _ResetAccOptions()
    {
        aAccState = new() { LastAccComboUpBottomPlatformTileIdx = cNoTile };
        Array.Clear(aComboBarrierCounts);
    }

    private VuzaAccOptionEffectAccum? _GetAccOptionEffectAccum(VuzaAccSpec.WorkCategory pWorkCategory)
    {
        if (aCharacter.GetAccOptions(pWorkCategory) is not { } options)
            return null;

        // Of those that save the combo one is enough.
        bool isComboBarrier = pWorkCategory == VuzaAccSpec.WorkCategory.ComboBarrier;
        VuzaAccOptionEffectAccum? effects = null;
        for (int i = 0; i < options.Count && !(isComboBarrier && effects is not null); i++)
        {
            ReadOnlySpan<int> conditions = [0, aRecordHeight, aComboCount, isComboBarrier ? aComboBarrierCounts[i] : 0, aNormalJumpCount];
            if (!options[i].aCondition.CheckCondition(aRoom.aIndividualRandom.Range(100), conditions))
                continue;

            (effects ??= new()).Accumulate(options[i]);
            if (isComboBarrier)
                aComboBarrierCounts[i]++;
        }

        if (effects is not null)
            _AddAccComboUp(pWorkCategory, effects);
        return effects;
    }

    private void _AddAccComboUp(VuzaAccSpec.WorkCategory pWorkCategory, VuzaAccOptionEffectAccum pEffects)
    {
        int change = pEffects.Get(VuzaAccOptionEffect.EffectType.Combo);
        bool isSamePlatform = mLastAccComboUpBottomPlatform == mLastBottomPlatform;
        bool isSameTile = isSamePlatform && mLastAccComboUpBottomPlatformTileIdx == mLastBottomPlatformTileIdx;
        if (change == 0
            || pWorkCategory == VuzaAccSpec.WorkCategory.TrapBlock && isSamePlatform
            || pWorkCategory == VuzaAccSpec.WorkCategory.TrapHole && isSameTile)
            return;

        mLastAccComboUpBottomPlatform = mLastBottomPlatform;
        mLastAccComboUpBottomPlatformTileIdx = mLastBottomPlatformTileIdx;
        mAccComboUpCount += change;
        aVuzaObject.aOnAccOptionActivationDelegate?.Invoke(pWorkCategory, pEffects, VuzaAccOptionEffect.EffectType.Combo, change);
    }

    private void _ApplyAccComboUp()
    {
        int change = mAccComboUpCount;
        mAccComboUpCount = 0;
        if (change != 0)
            UpdateComboCount(change);
    }

    private void _UpdateLastBottomPlatformTile(VuzaMapPlatform pPlatform, int pTileIdx)
    {
        // A trap that drops the body is still the place where it is.
        if (pTileIdx < 0 && aVuzaObject.aJumpState == VuzaObject.JumpState.Fall)
            return;

        if (pPlatform != mLastAccComboUpBottomPlatform)
            mLastAccComboUpBottomPlatform = null;
        if (pTileIdx != mLastAccComboUpBottomPlatformTileIdx)
            mLastAccComboUpBottomPlatformTileIdx = cNoTile;
        mLastBottomPlatform = pPlatform;
        mLastBottomPlatformTileIdx = pTileIdx;
    }
}
