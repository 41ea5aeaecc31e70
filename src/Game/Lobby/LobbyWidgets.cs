namespace Climbrace.Game.Lobby;

/// <summary>Lets an animation clip hide its effect after a delay.</summary>
public sealed class LobbyVfxCtr : Component
{
    public void RemoveVfx(float pDuration) => RunLater(() => Object.Active = false, pDuration);
}

/// <summary>Hides its button unless the configuration enables free test play.</summary>
public sealed class LobbyButtonTestPlay : Component
{
    protected override void OnCreate() => Object.Active = GameConfig.get.aIsTestFreePlay;
}
