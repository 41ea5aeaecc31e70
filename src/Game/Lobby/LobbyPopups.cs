namespace Climbrace.Game.Lobby;

/// <summary>Opens the popups of other subsystems by their resource names.</summary>
public static class LobbyPopups
{
    public const string cFolder = "Prefabs0/Popup/";

    /// <summary>Returns null if no template is registered under the name.</summary>
    public static SceneObject? TryOpen(string pName) =>
        Templates.Load(cFolder + pName) is { } template ? Scenes.Instantiate(template) : null;
}
