namespace Climbrace.Rules.Sim;

// Accessories trigger with a probability and under conditions. Every check consumes one random number per accessory, so
// all clients must make the same checks in the same order.
public sealed partial class VuzaPlayer
{
    private const int cAccessoryCount = 3;
    private const int cNoTile = int.MinValue;

    private readonly record struct AccState(
        int NormalJumpCount, int AccComboUpCount, VuzaMapPlatform? LastBottomPlatform, int LastBottomPlatformTileIdx,
        VuzaMapPlatform? LastAccComboUpBottomPlatform, int LastAccComboUpBottomPlatformTileIdx);

    public int aNormalJumpCount { get; private set; }

    /// <summary>The number of combo breaks that each accessory has prevented.</summary>
    public int[] aComboBarrierCounts { get; } = new int[cAccessoryCount];
    public int aTotalComboBarrierCount => aComboBarrierCounts[0] + aComboBarrierCounts[1] + aComboBarrierCounts[2];

    private readonly int[] mBackupComboBarrierCounts = new int[cAccessoryCount];

    // The combo gain from accessories in this step, applied at the end of the step.
    private int mAccComboUpCount;

    private VuzaMapPlatform? mLastBottomPlatform;
    private int mLastBottomPlatformTileIdx;

    // A trap grants its combo bonus only once, however long the body stays on it.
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

        // Only the first combo barrier that triggers is used.
        bool isComboBarrier = pWorkCategory == VuzaAccSpec.WorkCategory.ComboBarrier;
        VuzaAccOptionEffectAccum? effects = null;
        for (int i = 0; i < options.Count && !(isComboBarrier && effects is not null); i++)
        {
            ReadOnlySpan<int> conditions =
                [0, aRecordHeight, aComboCount, isComboBarrier ? aComboBarrierCounts[i] : 0, aNormalJumpCount];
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
        aVuzaObject.aOnAccOptionActivationDelegate?.Invoke(
            pWorkCategory, pEffects, VuzaAccOptionEffect.EffectType.Combo, change);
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
        // While a trap drops the body, the trap's tile remains the current tile.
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
