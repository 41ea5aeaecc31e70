namespace Climbrace.Game.Match;

/// <summary>The kinds of race event that clients exchange.</summary>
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
