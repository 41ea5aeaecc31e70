/*
 * Opens stage rooms through the HTTP route and checks the reported result. The main test runs a
 * real backend, enters the room with a `Client`, and plays the same race locally as a `SoloRace`
 * to obtain the jumps it sends. Since map, seed and character agree on both sides, the server's
 * replay has to reach the local height. The other test passes faulty queries straight to
 * `Servers`, without a network.
 */
using System.Net;
using System.Net.Http.Json;
using System.Text.Json;
using Climbrace.Backend.Storage;
using Climbrace.Backend.Transport;
using Climbrace.Game.Match;
using Climbrace.Host;
using Climbrace.Rules.Data;
using Climbrace.Rules.Sim;

namespace Climbrace.Backend.Tests.Stage;

public class ManualRoomsTests
{
    [Fact]
    public async Task ARoomOpenedByHandReportsTheReplayedHeights()
    {
        using var host = TestHost.Start();
        var stop = TestContext.Current.CancellationToken;
        // With cheats the server accepts a whole race faster than real time.
        using var store = Store.InMemory();
        var core = new Servers(store, TimeProvider.System, new(1), new() { AllowsCheats = true });
        await using var servers = await BackendHost.Start(core, new());
        using var http = new HttpClient { BaseAddress = servers.Address };
        var opened = await http.PostAsync("/stage/rooms?map=1&accounts=ann:5001:2", null, stop);
        var room = await opened.Content.ReadFromJsonAsync<JsonElement>(stop);
        string result = $"/stage/rooms/{room.GetProperty("roomid")}/result";

        int? seed = null;
        bool isStarted = false;
        using var ann = new Client(IPEndPoint.Parse($"{room.GetProperty("stageserver")}"));
        ann.Socket.AddPacketHandler(EINTERCLIENT.IC_GameLibraryRes, packet =>
        {
            var type = (StageVozerProtocol.GamePacketType)packet.Decode2();
            // Later packets must not replace the seed, and `??=` does not even read their value.
            seed ??= (int)packet.Decode4(); // the first packet is the reply to entering
            isStarted |= type == StageVozerProtocol.GamePacketType.StartGame;
        });
        ann.Connect();
        ann.Send(ECLIENTINTER.CI_EnterRoom, "ann", $"{room.GetProperty("roomid")}");
        ann.Send(ECLIENTINTER.CI_ReadyToPlay, new byte[] { 1 });
        ann.WaitUntil(() => isStarted);

        // Has to match the `5001:2` with which the room was opened, or the two races would drift
        // apart.
        var character = VuzaCharacter.NewIntance(5001);
        character.Bind(2, 2, 2, 2, 2, 0, 0, 0);
        using var race = new SoloRace(VuzaMapSpecTable.get.FindSpec(1)!, seed!.Value, character);
        // Playing yields the jump times and also takes `race` to its end, which is why its record
        // height can be compared below.
        var jumps = new LookAheadPlayer(race, LookAheadPlayer.cSkilled, seed.Value).Play();
        // The room has no result before the race has been played, so a later answer comes from the
        // events sent next.
        Assert.Equal(HttpStatusCode.NoContent, (await http.GetAsync(result, stop)).StatusCode);
        ann.Send(ECLIENTINTER.CI_SyncEvent, SyncEventType.Start, 0);
        foreach (int time in jumps)
            ann.Send(ECLIENTINTER.CI_SyncEvent, SyncEventType.Jump, time, new byte[16]);
        ann.Send(ECLIENTINTER.CI_SyncEvent, SyncEventType.Finish, 60_000, new byte[12]);

        HttpResponseMessage response;
        // The result appears some time after the last event, so the test asks every 10 ms until
        // the answer is no longer empty.
        while ((response = await http.GetAsync(result, stop)).StatusCode == HttpStatusCode.NoContent)
            await Task.Delay(10, stop);
        var info = await response.Content.ReadFromJsonAsync<JsonElement>(stop);
        var heights = new[] { "win", "lose" }.Select(info.GetProperty)
            .ToDictionary(side => $"{side.GetProperty("lumoid")}", side => side.GetProperty("height").GetInt32());
        Assert.Equal(race.aPlayer.aRecordHeight, heights["ann"]);
        // Only Ann was named when the room was opened, so a bot takes the other place.
        Assert.True(heights["bot_1"] > 10);
    }

    /// <summary>
    /// Among the cases are an unknown map, a map that is no number, the same account twice and
    /// three accounts for a race of two.
    /// </summary>
    [Theory]
    [InlineData("map=99&accounts=ann")]
    [InlineData("map=1&accounts=ann,ann")]
    [InlineData("map=1&accounts=a,b,c")]
    [InlineData("map=1&accounts=a:7,b")]
    [InlineData("map=1&accounts=a:1001,b:1001:3")]
    [InlineData("map=one&accounts=ann")]
    public void AnInvalidRaceIsABadRequest(string query)
    {
        using var host = TestHost.Start();
        using var store = Store.InMemory();
        // The call has to count as loopback, since from elsewhere this route answers 404 and the
        // query would not matter.
        var servers = new Servers(store, TimeProvider.System, new(1));

        var reply = servers.Handle(new("POST", $"/stage/rooms?{query}") { IsLoopback = true });

        Assert.Equal(400, reply.Status);
    }
}
