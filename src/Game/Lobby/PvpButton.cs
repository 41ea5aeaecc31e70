namespace Climbrace.Game.Lobby;

/// <summary>A button of the lobby that leads to one of its menus.</summary>
public class PvpButton : Component
{
    public enum PvpButtonType { CharacterInfo, Shop, Matching, Accessory, Ranking }
}
