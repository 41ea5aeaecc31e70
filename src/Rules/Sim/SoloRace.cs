namespace Climbrace.Rules.Sim;

/// <summary>
/// One climber's race without a match around it: what a server replays, a bot is made from and a test looks at.
/// With the same number, course, character and jumps it ends as it does in a match.
/// </summary>
public sealed class SoloRace : IDisposable
{
    /// <summary>How far below the top of a skill jump there is a platform for sure.</summary>
    public const float cSafeSkillJumpLandingMeters = 3.8f;

    public VuzaRoom aRoom { get; } = ObjectPool<VuzaRoom>.get.Allocate();
    public VuzaPlayer aPlayer { get; }
    public bool aIsOver => aPlayer.aGameOverState != VuzaPlayer.GameOverState.None;

    public SoloRace(VuzaMapSpec pMapSpec, int pSeed, VuzaCharacter pCharacter, int pPlayerIdx = 0, GameMode pGameMode = GameMode.TimeAttack)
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

    /// <summary>Runs to the end, or to a room time, and makes the jumps whose times it meets. They are in order and lie on whole steps.</summary>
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
