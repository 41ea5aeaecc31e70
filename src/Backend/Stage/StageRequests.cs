using System.Net;
using System.Security.Cryptography;

namespace Climbrace.Backend.Stage;

/// <summary>Opens rooms by hand, from this machine only.</summary>
internal sealed class StageRequests(StageRooms rooms, TaskFactory owner, Func<IPEndPoint> address)
{
    public void MapTo(WebApplication web)
    {
        var requests = web.MapGroup("/stage").AddEndpointFilter(async (call, next) =>
            call.HttpContext.Connection.RemoteIpAddress is { } from && IPAddress.IsLoopback(from) ? await next(call) : Results.NotFound());

        requests.MapPost("/rooms", async (int map, string accounts) =>
        {
            string id = RandomNumberGenerator.GetHexString(32, lowercase: true);
            await Open(id, map, accounts.Split(','));
            return new { roomid = id, stageserver = $"{address()}" };
        });
    }

    public Task Open(string id, int map, string[] accounts)
    {
        var race = new Race(map, RandomNumberGenerator.GetInt32(int.MaxValue), [.. accounts.Select(account => new Racer(account))]);
        return owner.StartNew(() => rooms.Open(id, race));
    }
}
