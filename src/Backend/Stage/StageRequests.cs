using System.Net;
using System.Security.Cryptography;
using Climbrace.Rules.Data;

namespace Climbrace.Backend.Stage;

/// <summary>Opens rooms by hand, without the lobby, and reports their results. For loopback callers only.</summary>
public sealed class StageRequests(StageRooms rooms, RaceRunner runner, TaskFactory owner, IPEndPoint stage)
{
    public void MapTo(WebApplication web)
    {
        var requests = web.MapGroup("/stage/rooms").AddEndpointFilter(async (call, next) =>
            call.HttpContext.Connection.RemoteIpAddress is { } from && IPAddress.IsLoopback(from)
                ? await next(call)
                : Results.NotFound());

        requests.MapPost("/", async (int map, string accounts) =>
        {
            string id = RandomNumberGenerator.GetHexString(32, lowercase: true);
            try
            {
                await Open(id, map, accounts.Split(','));
                return Results.Ok(new { roomid = id, stageserver = $"{stage}" });
            }
            catch (ArgumentException ex)
            {
                return Results.BadRequest(ex.Message);
            }
        });

        requests.MapGet("/{id}", (string id) => owner.StartNew(() =>
            rooms.TryGetResult(id, out _)
                ? Results.Ok(new { roomid = id, stageserver = $"{stage}" })
                : Results.NotFound()));

        requests.MapGet("/{id}/result", (string id) => owner.StartNew(() =>
            !rooms.TryGetResult(id, out var result) ? Results.NotFound()
            : result is null ? Results.NoContent()
            : Results.Ok(ToResultInfo(result))));
    }

    /// <summary>A single account races a bot. Accounts have the format of <see cref="RacePlayer.Parse"/>.</summary>
    /// <exception cref="ArgumentException">The map, a character or the number of accounts is invalid.</exception>
    public Task Open(string id, int map, string[] accounts) => owner.StartNew(() =>
    {
        RacePlayer[] players = [.. accounts.Select(RacePlayer.Parse)];
        if (players is not [_] && (players is not [var one, var other] || one.Account == other.Account))
            throw new ArgumentException("a race needs one account or two different ones");

        // Never negative: for a negative seed each client would pick a course of its own.
        int seed = RandomNumberGenerator.GetInt32(int.MaxValue);
        var race = new Race(map, seed, players);
        if (players is [_])
            race = WithBot(race);
        runner.Validate(race);

        rooms.Open(id, race, _ => { });
    });

    /// <summary>Adds a bot with a random character and the player's upgrade levels.</summary>
    private Race WithBot(Race race)
    {
        var characters = VuzaCharacterSpecTable.get.aSpecs;
        var bot = new RacePlayer("bot_1")
        {
            Nickname = "Bot",
            Platform = "BOT",
            Character = characters[race.Seed % characters.Count].aSpecNo,
            Factors = race.Players[0].Factors,
        };
        race = race with { Players = [race.Players[0], bot] };
        bot = bot with { JumpRecord = runner.MakeJumpRecord(race, seat: 1) };
        return race with { Players = [race.Players[0], bot] };
    }

    /// <summary>The outcome in the format of the lobby's "resultinfo" event.</summary>
    public static object ToResultInfo(RaceResult result) => new
    {
        endtype = result.IsDraw ? 1 : 0,
        win = new { lumoid = result.Winner.Account, height = result.Winner.Height },
        lose = new { lumoid = result.Loser.Account, height = result.Loser.Height, lose_state = 0 },
    };
}
