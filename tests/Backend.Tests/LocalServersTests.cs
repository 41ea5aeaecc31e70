/*
 * Runs the local servers inside the test process and plays the client: HTTP opens a room and asks
 * for its result, a socket takes part in the race. The option tests need no server and only parse
 * command lines. In the server tests TestHost starts first, and because using locals are disposed
 * in reverse, it also ends last.
 */
using System.Net;
using System.Text.Json;
using Climbrace.Game.Match.Net;
using Climbrace.Host;

namespace Climbrace.Backend.Tests;

public class LocalServersTests
{
    [Fact]
    public async Task ARoomIsOpenedAndItsResultToldOnRequest()
    {
        using var host = TestHost.Start();
        var stop = TestContext.Current.CancellationToken;
        await using var servers = await LocalServers.Start(new());
        using var http = new HttpClient { BaseAddress = servers.Address };

        var opened = await http.PostAsync("/stage/rooms?map=1&accounts=ann", null, stop);
        var room = JsonDocument.Parse(await opened.Content.ReadAsStringAsync(stop)).RootElement;
        string result = $"/stage/rooms/{room.GetProperty("roomid")}/result";
        // 204 means that there is no result yet; the loop below waits for this status to change.
        Assert.Equal(HttpStatusCode.NoContent, (await http.GetAsync(result, stop)).StatusCode);

        var address = IPEndPoint.Parse(room.GetProperty("stageserver").GetString()!);
        var socket = new BlockingSocket();
        socket.SetAddressInfo($"{address.Address}", address.Port);
        socket.TryConnectSocket();
        var entry = new OutPacket(ECLIENTINTER.CI_EnterRoom);
        entry.EncodeStr("ann");
        entry.EncodeStr(room.GetProperty("roomid").GetString());
        socket.SendPacket(entry, EINTERCLIENT.NUM_IC);
        // Ann leaves before the event below is sent, and the pattern at the end expects her to be
        // the loser.
        socket.SendPacket(new(ECLIENTINTER.CI_ExitRoom), EINTERCLIENT.NUM_IC);
        var finish = new OutPacket(ECLIENTINTER.CI_SyncEvent);
        finish.Encode2((ushort)11);
        finish.Encode4(16_000);
        finish.EncodeBuffer(new byte[12], 12);
        socket.SendPacket(finish, EINTERCLIENT.NUM_IC);

        HttpResponseMessage answer;
        // No count limits this loop: if the result never comes, only the run's cancellation token
        // ends it.
        while ((answer = await http.GetAsync(result, stop)).StatusCode == HttpStatusCode.NoContent)
            await Task.Delay(10, stop);
        socket.TryDestorySocket();
        string told = await answer.Content.ReadAsStringAsync(stop);
        // Heights are matched by shape: two or more digits for the winner, exactly one for ann.
        Assert.Matches("""^{"endtype":0,"win":{"lumoid":"bot_1","height":[1-9]\d+},"lose":{"lumoid":"ann","height":\d,"lose_state":0}}$""", told);
    }

    /// <summary>
    /// Each query spoils one thing: the map's number, a repeated account, a third account, or a map
    /// that is not a number.
    /// </summary>
    [Theory]
    [InlineData("map=99&accounts=ann")]
    [InlineData("map=1&accounts=ann,ann")]
    [InlineData("map=1&accounts=a,b,c")]
    [InlineData("map=one&accounts=ann")]
    public async Task AnImpossibleRaceIsABadRequest(string query)
    {
        using var host = TestHost.Start();
        await using var servers = await LocalServers.Start(new());
        using var http = new HttpClient { BaseAddress = servers.Address };
        var answer = await http.PostAsync($"/stage/rooms?{query}", null, TestContext.Current.CancellationToken);
        Assert.Equal(HttpStatusCode.BadRequest, answer.StatusCode);
    }

    /// <summary>
    /// In order: a missing value, a value that is not a number, a range that runs backwards, and an
    /// unknown name.
    /// </summary>
    [Theory]
    [InlineData("--port")]
    [InlineData("--port x")]
    [InlineData("--latency 20-10")]
    [InlineData("--nothing 1")]
    public void WrongOptionsAreNamed(string line) => Assert.Throws<FormatException>(() => Options.Read(line.Split(' ')));

    [Fact]
    public void OptionsAreRead()
    {
        var options = Options.Read("--port 4000 --room r1 --map 2 --accounts A,B --latency 0-1500 --cut-after 20 --cut-for .5 --cheats".Split(' '));
        Assert.Equal((4000, "r1", 2, "A B", true), (options.Port, options.Room, options.Map, string.Join(' ', options.Accounts), options.AllowsCheats));
        // Latency is read in milliseconds but cuts in seconds, so 0-1500 ends at 1.5 seconds and
        // .5 is half a second.
        Assert.Equal(
            new() { Latency = (TimeSpan.Zero, TimeSpan.FromSeconds(1.5)), CutAfter = TimeSpan.FromSeconds(20), CutFor = TimeSpan.FromSeconds(.5) },
            options.Trouble);
    }
}
