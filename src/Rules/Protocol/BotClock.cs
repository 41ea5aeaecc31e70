namespace Climbrace.Rules.Protocol;

/// <summary>
/// How far a bot's run has got. The opponent's client shows the run and the server judges it, so both must agree.
/// </summary>
public static class BotClock
{
    /// <summary>
    /// Slow motion and short pauses leave a client's room time behind real time. Up to this lag, in ms, the bot waits.
    /// </summary>
    public const int cMaxLag = 5000;

    /// <summary>
    /// The bot's room time, from the opponent's room time and the real time since the start, both in ms. After a greater
    /// lag the bot follows real time, or one jump and a long pause would win.
    /// </summary>
    public static int GetRoomTime(int pOpponentRoomTime, int pPlayTime) =>
        pPlayTime - pOpponentRoomTime <= cMaxLag ? pOpponentRoomTime : pPlayTime;
}
