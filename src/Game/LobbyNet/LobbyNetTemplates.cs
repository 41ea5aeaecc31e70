namespace Climbrace.Game.LobbyNet;

public static class LobbyNetTemplates
{
    /// <summary>The lobby-server client. It outlives the lobby scene; later copies destroy themselves.</summary>
    public static GameSocketNetwork SocketNetwork()
    {
        var holder = new SceneObject("GameSocketNetwork");
        holder.Add(new SocketIOComponent());
        return holder.Add(new GameSocketNetwork());
    }
}
