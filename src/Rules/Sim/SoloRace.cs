namespace Climbrace.Rules.Sim;

/// <summary>
/// One player's race without a match, used for server replays, bot generation and tests. Given the same seed, course,
/// character and jumps, it ends exactly as it would in a match.
/// </summary>
public sealed class SoloRace : IDisposable
{
    /// <summary>A platform is guaranteed within this distance below the apex of a skill jump.</summary>
    public const float cSafeSkillJumpLandingMeters = 3.8f;

    public VuzaRoom aRoom { get; } = ObjectPool<VuzaRoom>.get.Allocate();
    public VuzaPlayer aPlayer { get; }
    public bool aIsOver => aPlayer.aGameOverState != VuzaPlayer.GameOverState.None;

    public SoloRace(
        VuzaMapSpec pMapSpec,
        int pSeed,
        VuzaCharacter pCharacter,
        int pPlayerIdx = 0,
        GameMode pGameMode = GameMode.TimeAttack)
    {
        aRoom.Init(pGameMode, pMapSpec, null, pSeed);
        aRoom.aIdx = pPlayerIdx;
        aPlayer = aRoom.CreatePlayer(pPlayerIdx, new(), pCharacter, pIsNetworkUpdating: false, pIsBot: false);
        aPlayer.aVuzaObject.aIsSafeSkillJumpLanding = true;
        aPlayer.aVuzaObject.aSafeSkillJumpLandingLimit = GameConfig.get.GetMeterToCoord(cSafeSkillJumpLandingMeters);
        aRoom.aMap.Update(aPlayer);
        aPlayer.StartPlay();
        aRoom.StartPlay();
    }

    public void Step() => aRoom.RewindPlay(aPlayer, aRoom.aFixedSyncDelta);

    /// <summary>
    /// Runs to the end of the race or to a room time, jumping at the given times. The times must be sorted and fall on
    /// step boundaries.
    /// </summary>
    public void Play(IReadOnlyList<int> pJumpTimes, int pEndTime = int.MaxValue)
    {
        int next = 0;
        while (!aIsOver && aRoom.aSyncTime < pEndTime)
        {
            for (; next < pJumpTimes.Count && pJumpTimes[next] <= aRoom.aSyncTime; next++)
                if (pJumpTimes[next] == aRoom.aSyncTime)
                    aPlayer.Jump();
            Step();
        }
    }

    public void Dispose() => aRoom.Dispose();
}
