using System.Net;

namespace Climbrace.Backend.Stage;

/// <summary>The routes under /stage/rooms: races opened by hand for testing, without the lobby or any account.</summary>
public sealed class ManualRooms(StageRooms rooms, RaceRunner runner, Random random, Func<int> stagePort)
{
    public HttpReply Handle(HttpCall call) => (call.Method, call.Path.Trim('/').Split('/')) switch
    {
        ("POST", ["stage", "rooms"]) => Open(call.Query),
        ("GET", ["stage", "rooms", var id]) when rooms.TryGetResult(id, out _) => Describe(id),
        ("GET", ["stage", "rooms", var id, "result"]) when rooms.TryGetResult(id, out var result) =>
            result is null ? HttpReply.Plain(StatusCodes.Status204NoContent, "") : HttpReply.Json(ToResultInfo(result)),
        _ => HttpReply.NotFound,
    };

    /// <summary>A single account races a bot. See <see cref="RacePlayer.Parse"/> for the form of an account.</summary>
    /// <exception cref="ArgumentException">There is no such map or character, or not one or two accounts.</exception>
    public void Open(string id, int map, string[] accounts)
    {
        RacePlayer[] players = [.. accounts.Select(RacePlayer.Parse)];
        if (players is not [_] && (players is not [var one, var other] || one.Account == other.Account))
            throw new ArgumentException("a race needs one account or two different ones");

        // The seed must not be negative: each client would then draw a course of its own.
        var race = new Race(map, Seed: random.Next(), players);
        if (players is [_])
            race = WithBot(race);
        runner.Validate(race);

        rooms.Open(id, race, _ => { });
    }

    /// <summary>The result in the form of the lobby's "resultinfo".</summary>
    public static object ToResultInfo(RaceResult result) => new
    {
        endtype = result.IsDraw ? 1 : 0,
        win = new { lumoid = result.Winner.Account, height = result.Winner.Height },
        lose = new { lumoid = result.Loser.Account, height = result.Loser.Height, lose_state = 0 },
    };

    private HttpReply Open(string encodedQuery)
    {
        try
        {
            var query = new Form(encodedQuery);
            string id = Secret.Create();
            Open(id, query.Int("map"), query.Text("accounts").Split(','));
            return Describe(id);
        }
        catch (Refusal)
        {
            return HttpReply.BadRequest("the query needs a map number and accounts");
        }
        catch (ArgumentException ex)
        {
            return HttpReply.BadRequest(ex.Message);
        }
    }

    private HttpReply Describe(string id) =>
        HttpReply.Json(new { roomid = id, stageserver = $"{IPAddress.Loopback}:{stagePort()}" });

    /// <summary>Adds a bot with any character, upgraded like the player's.</summary>
    private Race WithBot(Race race)
    {
        var player = race.Players[0];
        var bot = new RacePlayer("bot_1")
        {
            Nickname = "Bot",
            Platform = "BOT",
            Character = random.Pick(VuzaCharacterSpecTable.get.aSpecs).aSpecNo,
            Factors = player.Factors,
        };
        string jumps = runner.MakeJumpRecord(race with { Players = [player, bot] }, seat: 1);
        return race with { Players = [player, bot with { JumpRecord = jumps }] };
    }
}
