namespace Climbrace.Rules.Sim;

/// <summary>
/// Plays a race by trying a jump before he makes it: he goes back to a snapshot and then jumps for real, as late as his reactions are.
/// He needs the room's one snapshot, so he plays in a race of his own; his jump times work in any other room.
/// </summary>
public sealed class LookAheadPlayer
{
    /// <summary>Reacts within a time in ms, makes some of his jumps without a look, and gives a skill that asks for taps so many.</summary>
    public readonly record struct Skill(int aReactionTime, int aBlindJumpPercent, int aTapCount);

    /// <summary>As many as any skill can take, which is also what a race assumes that hears of no taps.</summary>
    public const int cAllTaps = int.MaxValue;

    public static readonly Skill cSkilled = new(80, 0, cAllTaps), cCasual = new(250, 3, 8);

    // How often he looks, how far ahead he sees a jump, and when he sees the end of his platform; in steps.
    private const int cLookInterval = 3;
    private const int cLookAheadSteps = 160;
    private const int cEdgeSteps = 10;

    private const int cNoJump = -1;
    private const int cNoLanding = int.MinValue;

    private readonly SoloRace mRace;
    private readonly VuzaObject mBody;
    private readonly Skill mSkill;
    private readonly SyncRandom mRandom = new();
    private int mLandingY;
    private int mLookCount;
    private int mJumpTime = cNoJump;

    public LookAheadPlayer(SoloRace pRace, Skill pSkill, int pSeed)
    {
        mRace = pRace;
        mSkill = pSkill;
        mBody = pRace.aPlayer.aVuzaObject;
        mBody.aOnLandingDelegate = _ => mLandingY = mBody.aCoordY;
        if (pSkill.aTapCount < cAllTaps)
            mBody.aOnSkillCastingDelegate = _ => mBody.ReceiveJumpInput(pSkill.aTapCount);

        // The generator has few beginnings, so a greater number starts further on.
        mRandom.RandomizeStatic(pSeed);
        for (int skipped = pSeed / SyncRandom.cStateCount % 1000; skipped > 0; skipped--)
            mRandom.Generate();
    }

    /// <summary>Plays to the end. The result is the room times of his jumps.</summary>
    public List<int> Play()
    {
        List<int> jumpTimes = [];
        for (; !mRace.aIsOver; mRace.Step())
            if (_TryJumpNow())
                jumpTimes.Add(mRace.aRoom.aSyncTime);
        return jumpTimes;
    }

    /// <summary>Follows a race that runs elsewhere to its room time. True when he jumps there: that race has to make the same jump.</summary>
    public bool Follow(int pSyncTime)
    {
        while (!mRace.aIsOver && mRace.aRoom.aSyncTime < pSyncTime)
            mRace.Step();
        return !mRace.aIsOver && _TryJumpNow();
    }

    /// <summary>To be called once between two steps.</summary>
    private bool _TryJumpNow()
    {
        bool canJump = mBody.aIsBottomLanding && !mBody.aIsHoldingMove;
        bool isLooking = mLookCount++ % cLookInterval == 0;
        if (!canJump)
            mJumpTime = cNoJump;
        else if (mJumpTime == cNoJump && isLooking)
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
        int landingY = _TryJump();
        if (landingY > y)
            return now + mRandom.Range(mSkill.aReactionTime + 1);

        bool isSafe = landingY == y;
        return isSafe && _IsAtEdge() ? now : cNoJump;
    }

    /// <summary>Where a jump would end.</summary>
    private int _TryJump()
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
