using Climbrace.Game.Match;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>
/// Plays for the local player. It tries each jump in a private copy of the race and sends the good ones through
/// the same input path as a touch.
/// </summary>
public sealed class StageAutoPlayer : Component
{
    // Reaction time before the first tap and the interval between taps, in seconds.
    private const float cFirstTapTime = .3f;
    private const float cTapTime = .19f;

    public Stage vStage = null!;
    public LookAheadPlayer.Skill vSkill = LookAheadPlayer.cCasual;

    private SoloRace? mRace;
    private LookAheadPlayer? mPlayer;
    private float mTapTimer;

    protected override void OnCreate() => this.CheckLinks([vStage]);

    protected override void OnUpdate() => Play();

    /// <summary>Sends the input due before the next simulation steps. Call it directly while disabled.</summary>
    public void Play()
    {
        var protocol = vStage.aVuzaProtocol;
        if (protocol is not { aGameState: StageProtocol.GameState.Play, aControlVuzaRoom.aSyncTime: >= 0 })
            return;
        if (mPlayer is null)
        {
            int seed = protocol.vStageNetwork.vRandomSeed;
            var player = protocol.aControlVuzaPlayer!;
            mRace = new(protocol.aControlVuzaRoom.aMap.aMapSpec, seed, player.aCharacter, player.aPlayerIdx);
            mPlayer = new(mRace, vSkill, seed);
        }
        _Tap(vStage.vUi.vTouchInput);
        // A slow frame can drop a tap, so the private race takes its jump count from the real one.
        if (vStage.aControlPlayer is { aComboSkill: not null, aJumpUpCount: > 0 } view)
            mRace!.aPlayer.aVuzaObject.ReceiveJumpInput(view.aJumpUpCount);
        if (mPlayer.Follow(protocol.aControlVuzaRoom.aSyncTime))
            protocol.Input_Jump();
    }

    private void _Tap(StageTouchInput pPanel)
    {
        mTapTimer = pPanel.Object.ActiveInHierarchy ? mTapTimer - HostTime.Delta : cFirstTapTime;
        if (mTapTimer > 0 || pPanel.aTouchCount >= vSkill.aTapCount)
            return;
        mTapTimer += cTapTime;
        pPanel.Touch(new(HostRandom.Range(-220f, 220f), HostRandom.Range(-460f, -200f)));
    }

    /// <summary>Logs the final heights for the process that launched this client.</summary>
    protected override void OnDisable()
    {
        foreach (var view in vStage.aPlayers)
            if (view is not null)
                Logger.Log($"seen: {view.aVuzaPlayer.aDuduID} {view.aVuzaPlayer.aRecordHeight}m");
    }

    protected override void OnDestroy() => mRace?.Dispose();
}
