namespace Climbrace.Rules.Sim;

/// <summary>
/// An automatic player that simulates each jump, restores the snapshot, and then jumps after a reaction delay. It uses
/// the room's only snapshot, so it needs a race of its own; its jump times can be replayed in any room.
/// </summary>
public sealed class LookAheadPlayer
{
    /// <summary>
    /// A skill level: the maximum reaction time in ms, the percentage of jumps made without simulating, and the number
    /// of taps given to a tap skill.
    /// </summary>
    public readonly record struct Skill(int aReactionTime, int aBlindJumpPercent, int aTapCount);

    /// <summary>The maximum number of taps, which is also what a race assumes when it receives no tap count.</summary>
    public const int cAllTaps = int.MaxValue;

    public static readonly Skill cSkilled = new(80, 0, cAllTaps);
    public static readonly Skill cCasual = new(250, 3, 8);

    // In steps: the interval between decisions, the length of a simulated jump, and the look-ahead for the platform's
    // edge.
    private const int cDecisionInterval = 3;
    private const int cLookAheadSteps = 160;
    private const int cEdgeSteps = 10;

    private const int cNoJump = -1;
    private const int cNoLanding = int.MinValue;

    private readonly SoloRace mRace;
    private readonly VuzaObject mBody;
    private readonly Skill mSkill;
    private readonly SyncRandom mRandom = new();
    private int mLandingY;
    private int mStepCount;
    private int mJumpTime = cNoJump;

    public LookAheadPlayer(SoloRace pRace, Skill pSkill, int pSeed)
    {
        mRace = pRace;
        mSkill = pSkill;
        mBody = pRace.aPlayer.aVuzaObject;
        mBody.aOnLandingDelegate = _ => mLandingY = mBody.aCoordY;
        if (pSkill.aTapCount < cAllTaps)
            mBody.aOnSkillCastingDelegate = _ => mBody.ReceiveJumpInput(pSkill.aTapCount);

        // The seed only selects one of 16 start states, so larger seeds also skip ahead in the sequence.
        mRandom.RandomizeStatic(pSeed);
        for (int skipped = pSeed / SyncRandom.cStateCount % 1000; skipped > 0; skipped--)
            mRandom.Generate();
    }

    /// <summary>Plays the race to the end and returns the room times of the jumps.</summary>
    public List<int> Play()
    {
        List<int> jumpTimes = [];
        for (; !mRace.aIsOver; mRace.Step())
            if (_TryJumpNow())
                jumpTimes.Add(mRace.aRoom.aSyncTime);
        return jumpTimes;
    }

    /// <summary>
    /// Advances to the room time of a race that runs elsewhere. Returns true if that race must jump now.
    /// </summary>
    public bool Follow(int pSyncTime)
    {
        while (!mRace.aIsOver && mRace.aRoom.aSyncTime < pSyncTime)
            mRace.Step();
        return !mRace.aIsOver && _TryJumpNow();
    }

    /// <summary>Jumps if it is time to. Call once per step.</summary>
    private bool _TryJumpNow()
    {
        bool canJump = mBody.aIsBottomLanding && !mBody.aIsHoldingMove;
        bool isDecisionStep = mStepCount++ % cDecisionInterval == 0;
        if (!canJump)
            mJumpTime = cNoJump;
        else if (mJumpTime == cNoJump && isDecisionStep)
            mJumpTime = _ChooseJumpTime();

        if (mJumpTime == cNoJump || mRace.aRoom.aSyncTime < mJumpTime)
            return false;
        mRace.aPlayer.Jump();
        mJumpTime = cNoJump;
        return true;
    }

    private int _ChooseJumpTime()
    {
        int now = mRace.aRoom.aSyncTime;
        if (mRandom.Range(100) < mSkill.aBlindJumpPercent)
            return now;

        int y = mBody.aCoordY;
        int landingY = _SimulateJump();
        if (landingY > y)
            return now + mRandom.Range(mSkill.aReactionTime + 1);

        bool isSafe = landingY == y;
        return isSafe && _IsAtEdge() ? now : cNoJump;
    }

    /// <summary>Simulates a jump and returns its landing height.</summary>
    private int _SimulateJump()
    {
        mRace.aRoom.Backup();
        mRace.aPlayer.Jump();
        mLandingY = cNoLanding;
        for (int step = 0; step < cLookAheadSteps && mLandingY == cNoLanding; step++)
            mRace.Step();
        mRace.aRoom.LoadBackup();
        return mLandingY;
    }

    private bool _IsAtEdge()
    {
        mRace.aRoom.Backup();
        for (int step = 0; step < cEdgeSteps && mBody.aIsBottomLanding; step++)
            mRace.Step();
        bool isFalling = !mBody.aIsBottomLanding;
        mRace.aRoom.LoadBackup();
        return isFalling;
    }
}
