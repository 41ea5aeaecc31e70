using Climbrace.Game.Match;

namespace Climbrace.Game.Tests.Battle;

/// <summary>A match protocol that records the calls it receives.</summary>
internal sealed class RecordingProtocol : StageProtocol
{
    /// <summary>The events that would be sent to the other clients.</summary>
    public List<(SyncEventType Type, int Value)> Events { get; } = [];

    public List<int> Emoticons { get; } = [];
    public int Jumps { get; private set; }
    public int Exits { get; private set; }

    public override bool aIsNetworkOK => true;

    public void Begin() => aGameState = GameState.Play;

    public override bool Input_Jump()
    {
        Jumps++;
        return true;
    }

    public override void Input_Emoticon(int pEmoticonIdx) => Emoticons.Add(pEmoticonIdx);

    public override void SyncEvent(SyncEventType pEventType, int pParam1, int pParam2) =>
        Events.Add((pEventType, pParam1));

    public override void ExitRoom() => Exits++;
}
