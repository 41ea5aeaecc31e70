using Climbrace.Game.Match;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Battle;

/// <summary>
/// Plays in the player's place. It runs the same race once more by itself, where it can try each jump, and makes the good ones here
/// through the same door as a finger.
/// </summary>
public sealed class StageAutoPlayer : Component
{
    // Seconds until he has seen that he should tap, and from one tap to the next.
    private const float cFirstTapTime = .3f, cTapTime = .19f;

    public Stage vStage = null!;

    private SoloRace? mRace;
    private LookAheadPlayer? mPlayer;
    private float mTapTimer;

    protected override void OnCreate() => this.CheckLinks([vStage]);

    protected override void OnUpdate() => Play();

    /// <summary>Does what he has to do before the next steps of the race. Switched off, he waits for this call.</summary>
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
            mPlayer = new(mRace, LookAheadPlayer.cCasual, seed);
        }
        _Tap(vStage.vUi.vTouchInput);
        // Frames may have swallowed a tap: the other race rises as often as this one.
        if (vStage.aControlPlayer is { aComboSkill: not null, aJumpUpCount: > 0 } view)
            mRace!.aPlayer.aVuzaObject.ReceiveJumpInput(view.aJumpUpCount);
        if (mPlayer.Follow(protocol.aControlVuzaRoom.aSyncTime))
            protocol.Input_Jump();
    }

    private void _Tap(StageTouchInput pPanel)
    {
        mTapTimer = pPanel.Object.ActiveInHierarchy ? mTapTimer - HostTime.Delta : cFirstTapTime;
        if (mTapTimer > 0 || pPanel.aTouchCount >= LookAheadPlayer.cCasual.aTapCount)
            return;
        mTapTimer += cTapTime;
        pPanel.Touch(new(HostRandom.Range(-220f, 220f), HostRandom.Range(-460f, -200f)));
    }

    /// <summary>The race leaves the screen: whoever has started this client wants to know what it has seen.</summary>
    protected override void OnDisable()
    {
        foreach (var view in vStage.aPlayers)
            if (view is not null)
                Logger.Log($"seen: {view.aVuzaPlayer.aDuduID} {view.aVuzaPlayer.aRecordHeight}m");
    }

    protected override void OnDestroy() => mRace?.Dispose();
}
