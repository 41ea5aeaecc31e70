namespace Climbrace.Game.Match;

/// <summary>What can happen to a player.</summary>
public enum SyncEventType
{
    None,
    Start,
    Jump,
    Dead,
    Record,
    TouchInput,
    Slow,
    HackCombo,
    BotRecord,
    BotDead,
    BotComplete,
    Finish,
}
