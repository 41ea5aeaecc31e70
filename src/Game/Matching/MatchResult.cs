using System.Text.Json;
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Battle;

namespace Climbrace.Game.Matching;

/// <summary>How a match ended, as the lobby server judges it. A draw still names a winning and a losing side.</summary>
public sealed record MatchResult(bool aIsDraw, MatchResult.Side aWinner, MatchResult.Side aLoser)
{
    /// <param name="aHeight">In metres.</param>
    public readonly record struct Side(string aAccountGuid, int aHeight);

    public bool aIsWinningSide => aWinner.aAccountGuid == GameManager.main.aAccountGuid;
    public Side aOwn => aIsWinningSide ? aWinner : aLoser;
    public Side aOther => aIsWinningSide ? aLoser : aWinner;
    public MatchVerdict aVerdict => aIsDraw ? MatchVerdict.Draw : aIsWinningSide ? MatchVerdict.Win : MatchVerdict.Lose;

    /// <exception cref="JsonException">A key is missing or malformed.</exception>
    public static MatchResult From(JsonObject pResultInfo) => new(
        pResultInfo.GetInt("endtype") == (int)MatchingControl.GameEndType.Draw,
        _ReadSide(pResultInfo.GetObject("win")),
        _ReadSide(pResultInfo.GetObject("lose")));

    /// <summary>Logs an error and returns null if the text is malformed.</summary>
    public static MatchResult? Read(string? pResultInfo)
    {
        try
        {
            return From(Json.ParseObject(pResultInfo ?? "") ?? []);
        }
        catch (JsonException ex)
        {
            Logger.LogError($"the result cannot be read: {ex.Message}");
            return null;
        }
    }

    private static Side _ReadSide(JsonObject pSide) => new(pSide.GetText("lumoid"), pSide.GetInt("height"));
}
