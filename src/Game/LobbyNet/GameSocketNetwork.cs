using Climbrace.Host;

namespace Climbrace.Game.LobbyNet;

/// <summary>The client of the lobby server: it is told of matches and their results.</summary>
public sealed class GameSocketNetwork : Component
{
    private static readonly Global<GameSocketNetwork> sMain = new();

    public static GameSocketNetwork? main => sMain.Value;

    /// <summary>Of the match that was offered last.</summary>
    public string vStageServerIP { get; private set; } = "";
    public int vStageServerPort { get; private set; }
    public string vRoomId { get; private set; } = "";

    /// <summary>How the last match ended, as the server wrote it.</summary>
    public string vResultInfo { get; private set; } = "";

    /// <summary>Called when <see cref="vResultInfo"/> is new.</summary>
    public Action? aOnResultInfoDelegate { get; set; }

    protected override void OnCreate() => sMain.Claim(this);
}
