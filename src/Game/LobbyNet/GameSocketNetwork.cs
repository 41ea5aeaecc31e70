using System.Net;
using System.Text.Json;
using Climbrace.Game.App;

namespace Climbrace.Game.LobbyNet;

/// <summary>
/// The client of the lobby server: it is told of matches and their results. Until there is such a server, it asks the stage
/// server of this machine for both.
/// </summary>
public sealed class GameSocketNetwork : Component
{
    private static readonly Global<GameSocketNetwork?> sMain = new();

    public static GameSocketNetwork? main => sMain.Value;

    /// <summary>Of the match that was offered last.</summary>
    public string vStageServerIP { get; private set; } = "";
    public int vStageServerPort { get; private set; }
    public string vRoomId { get; private set; } = "";

    /// <summary>How the last match ended, as the server wrote it.</summary>
    public string vResultInfo { get; internal set; } = "";

    public bool aIsSocketConnected => LaunchOptions.main.aServer is { IsCompletedSuccessfully: true };

    /// <summary>Called when a match is offered.</summary>
    public Action? aOnMatchInfoDelegate { get; set; }

    /// <summary>Called when <see cref="vResultInfo"/> is new.</summary>
    public Action? aOnResultInfoDelegate { get; set; }

    private readonly HttpClient mHttp = new();

    protected override void OnCreate() => sMain.Claim(this);

    protected override void OnDestroy() => mHttp.Dispose();

    /// <summary>A match against a bot, with the player's character as it is.</summary>
    public void Request_Match(int pMapNo)
    {
        var character = GameManager.main.vUserData.aPlayerCharacter;
        string racer = $"{GameManager.main.aAccountGuid}:{character.aCharNumber}:{character.aJumpFactor}";
        _Request(HttpMethod.Post, $"/stage/rooms?map={pMapNo}&accounts={Uri.EscapeDataString(racer)}", OnMatchInfo);
    }

    /// <summary>A match that was arranged elsewhere.</summary>
    public void Request_Room(string pRoomId) => _Request(HttpMethod.Get, $"/stage/rooms/{Uri.EscapeDataString(pRoomId)}", OnMatchInfo);

    /// <summary>The result of a match that is over. While it runs there is no answer.</summary>
    public void Request_MatchResultCache(string pRoomId) =>
        _Request(HttpMethod.Get, $"/stage/rooms/{Uri.EscapeDataString(pRoomId)}/result", OnResultInfo);

    /// <summary>The server offers a match.</summary>
    public void OnMatchInfo(string pMatchInfo)
    {
        using var json = JsonDocument.Parse(pMatchInfo);
        var address = IPEndPoint.Parse(json.RootElement.GetProperty("stageserver").GetString()!);
        (vStageServerIP, vStageServerPort) = ($"{address.Address}", address.Port);
        vRoomId = json.RootElement.GetProperty("roomid").GetString()!;
        aOnMatchInfoDelegate?.Invoke();
    }

    /// <summary>The server tells how the last match ended. It may do so twice.</summary>
    public void OnResultInfo(string pResultInfo)
    {
        vResultInfo = pResultInfo;
        aOnResultInfoDelegate?.Invoke();
    }

    private void _Request(HttpMethod pMethod, string pPath, Action<string> pOnAnswer)
    {
        Run(Steps());

        IEnumerator Steps()
        {
            var asking = _Ask(pMethod, pPath);
            yield return asking;
            if (!asking.IsCompletedSuccessfully)
                Logger.LogError($"no answer to {pPath}: {asking.Exception?.GetBaseException().Message}");
            else if (asking.Result.Code == HttpStatusCode.OK)
                pOnAnswer(asking.Result.Text);
            else if (asking.Result.Code != HttpStatusCode.NoContent)
                Logger.LogError($"{pPath} is refused: {asking.Result.Code} {asking.Result.Text}");
        }
    }

    private async Task<(HttpStatusCode Code, string Text)> _Ask(HttpMethod pMethod, string pPath)
    {
        var server = await (LaunchOptions.main.aServer ?? throw new InvalidOperationException("there is no server")).ConfigureAwait(false);
        using var request = new HttpRequestMessage(pMethod, new Uri(server, pPath));
        using var answer = await mHttp.SendAsync(request).ConfigureAwait(false);
        return (answer.StatusCode, await answer.Content.ReadAsStringAsync().ConfigureAwait(false));
    }
}
