/*
 * Turns the lobby server's JSON text into a result seen from the local player's side: Read parses
 * it, and the properties compare the winner's account with the local one at each access, testing
 * for a draw first.
 */
using System.Text.Json;
using Climbrace.Game.App;
using Climbrace.Game.Battle;

namespace Climbrace.Game.LobbyNet;

/// <summary>How a match ended, as the lobby server judges it. After a draw the places mean nothing.</summary>
public sealed record MatchResult(bool aIsDraw, MatchResult.Place aWinner, MatchResult.Place aLoser)
{
    /// <param name="aHeight">In meters.</param>
    public readonly record struct Place(string aAccountGuid, int aHeight);

    private const int cDraw = 1;

    public Place aOwn => aIsWon ? aWinner : aLoser;
    public Place aOther => aIsWon ? aLoser : aWinner;
    public MatchVerdict aVerdict => aIsDraw ? MatchVerdict.Draw : aIsWon ? MatchVerdict.Win : MatchVerdict.Lose;
    public string aVerdictKey => aIsDraw ? "Ui_Match_Draw" : aIsWon ? "Ui_Match_Win" : "Ui_Match_Lose";

    /// <summary>
    /// Not being the winner is enough to count as the loser; the loser's account is not compared.
    /// </summary>
    private bool aIsWon => aWinner.aAccountGuid == GameManager.main.aAccountGuid;

    /// <summary>None, with an error line, when it makes no sense.</summary>
    public static MatchResult? Read(string? pResultInfo)
    {
        try
        {
            using var json = JsonDocument.Parse(pResultInfo ?? "");
            var result = json.RootElement;
            // An endtype of 1 is a draw and any other number leaves the decision to the places.
            // Both places must be present even then, since a missing property throws and Read
            // returns null.
            return new(result.GetProperty("endtype").GetInt32() == cDraw, _ReadPlace(result.GetProperty("win")), _ReadPlace(result.GetProperty("lose")));
        }
        catch (Exception fault) when (fault is JsonException or KeyNotFoundException or InvalidOperationException or FormatException)
        {
            Logger.LogError($"the result cannot be read: {fault.Message}");
            return null;
        }
    }

    private static Place _ReadPlace(JsonElement pPlace) => new(pPlace.GetProperty("lumoid").GetString() ?? "", pPlace.GetProperty("height").GetInt32());
}
