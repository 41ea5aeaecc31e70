namespace Climbrace.Game.Lobby;

/// <summary>The controller of the lobby scene.</summary>
public sealed class PVPLobbyMgr : Component
{
    /// <summary>The menus from left to right.</summary>
    public enum ELobbyMenuType { Shop, Ranking, MainLobby, Character, Accessory }

    private readonly ELobbyMenuType mCurrentMenuType = ELobbyMenuType.MainLobby;

    public string GetCurrentMenuName() => $"{mCurrentMenuType}";
}
