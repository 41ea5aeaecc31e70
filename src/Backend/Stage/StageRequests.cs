using System.Net;
using System.Security.Cryptography;
using Climbrace.Rules.Data;

namespace Climbrace.Backend.Stage;

/// <summary>Races by hand, without the lobby: opens rooms and tells how they ended. Only this machine may ask.</summary>
public sealed class StageRequests(StageRooms rooms, RaceRunner runner, TaskFactory owner, IPEndPoint stage)
{
    // Without a result while the race runs.
    private readonly Dictionary<string, RaceResult?> _races = [];

    public void MapTo(WebApplication web)
    {
        var requests = web.MapGroup("/stage/rooms").AddEndpointFilter(async (call, next) =>
            call.HttpContext.Connection.RemoteIpAddress is { } from && IPAddress.IsLoopback(from) ? await next(call) : Results.NotFound());

        requests.MapPost("/", async (int map, string accounts) =>
        {
            string id = RandomNumberGenerator.GetHexString(32, lowercase: true);
            try
            {
                await Open(id, map, accounts.Split(','));
                return Results.Ok(new { roomid = id, stageserver = $"{stage}" });
            }
            catch (ArgumentException mistake)
            {
                return Results.BadRequest(mistake.Message);
            }
        });

        requests.MapGet("/{id}", (string id) => owner.StartNew(() =>
            _races.ContainsKey(id) ? Results.Ok(new { roomid = id, stageserver = $"{stage}" }) : Results.NotFound()));

        requests.MapGet("/{id}/result", (string id) => owner.StartNew(() =>
            !_races.TryGetValue(id, out var result) ? Results.NotFound()
            : result is null ? Results.NoContent()
            : Results.Ok(ToResultInfo(result))));
    }

    /// <summary>A single account races a bot. Each may name its character, as <see cref="RacePlayer.Parse"/> takes it.</summary>
    /// <exception cref="ArgumentException">There is no such map or character, or not one or two accounts.</exception>
    public Task Open(string id, int map, string[] accounts) => owner.StartNew(() =>
    {
        RacePlayer[] racers = [.. accounts.Select(RacePlayer.Parse)];
        if (racers is not [_] && (racers is not [var one, var other] || one.Account == other.Account))
            throw new ArgumentException("a race needs one account or two different ones");

        // Where nobody would see a negative seed, each client would draw a course of its own.
        int seed = RandomNumberGenerator.GetInt32(int.MaxValue);
        var race = new Race(map, seed, racers);
        if (racers is [_])
            race = WithBot(race);
        runner.Validate(race);

        _races.Add(id, null);
        rooms.Open(id, race, result => _races[id] = result);
    });

    /// <summary>Any character, as well trained as the player's.</summary>
    private Race WithBot(Race race)
    {
        var characters = VuzaCharacterSpecTable.get.aSpecs;
        var bot = new RacePlayer("bot_1")
        {
            Nickname = "Bot", Platform = "BOT", Character = characters[race.Seed % characters.Count].aSpecNo, Factors = race.Players[0].Factors,
        };
        race = race with { Players = [race.Players[0], bot] };
        return race with { Players = [race.Players[0], bot with { JumpRecord = runner.MakeJumpRecord(race, seat: 1) }] };
    }

    /// <summary>As the lobby tells it.</summary>
    public static object ToResultInfo(RaceResult result) => new
    {
        endtype = result.IsDraw ? 1 : 0,
        win = new { lumoid = result.Winner.Account, height = result.Winner.Height },
        lose = new { lumoid = result.Loser.Account, height = result.Loser.Height, lose_state = 0 },
    };
}
