using Climbrace.Game.Foundation;
using Climbrace.Game.Match.Net;
using Climbrace.Game.Match.Sim;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>
/// Plays in the player's place. It runs the same race once more by itself, where it can try each jump, and makes the good ones here
/// through the same door as a finger.
/// </summary>
public sealed class StageAutoPlayer : Component
{
    public Stage vStage = null!;

    private SoloRace? mRace;
    private LookAheadPlayer? mPlayer;

    protected override void OnCreate() => this.CheckLinks([vStage]);

    protected override void OnUpdate()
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
        if (mPlayer.Follow(protocol.aControlVuzaRoom.aSyncTime))
            protocol.Input_Jump();
    }

    /// <summary>The race leaves the screen: whoever has started this client wants to know what it has seen.</summary>
    protected override void OnDisable()
    {
        foreach (var view in vStage.aPlayers)
            if (view is not null)
                Logger.Log($"seen: {view.aVuzaPlayer.aDuduID} {view.aVuzaPlayer.aRecordHeight}m");
        mRace?.Dispose();
    }
}
