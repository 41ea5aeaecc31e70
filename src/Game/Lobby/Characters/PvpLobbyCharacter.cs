using Climbrace.Rules.Sim;

namespace Climbrace.Game.Lobby;

/// <summary>Records which character a lobby model stands for.</summary>
public sealed class PvpLobbyCharacter : Component
{
    public string aCharacterName { get; private set; } = "";
    public VuzaCharacter aVuzaCharacter { get; private set; } = null!;

    /// <summary>True if the player does not own the character.</summary>
    public bool aIsLock { get; private set; }

    /// <summary>The name plate in the character's colour, or the grey one.</summary>
    public static Sprite? GetNameTag(VuzaCharacter pCharacter, bool pIsUsable) =>
        Ui.SpriteAt($"Common/name-tag-{(pIsUsable ? pCharacter.aVuzaCharacterSpec.aCharacterType : 0)}");

    public void Initalize(string pCharacterName, VuzaCharacter pVuzaCharacter, bool pLock)
    {
        aCharacterName = pCharacterName;
        aVuzaCharacter = pVuzaCharacter;
        aIsLock = pLock;
    }
}
