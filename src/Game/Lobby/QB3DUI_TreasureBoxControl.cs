/*
 * Switches the effects of a treasure box, turning them all off when the component is enabled and
 * replaying one for each FX call.
 */
namespace Climbrace.Game.Lobby;

/// <summary>Restarts the effects of a treasure box at the key moments of its clips. Every effect is optional.</summary>
public sealed class QB3DUI_TreasureBoxControl : Component
{
    public SceneObject? DropStompFX;
    public SceneObject? BoxOpenFX;
    public SceneObject? BoxCloseFX;
    public SceneObject? BoxFXIdle;
    public SceneObject? BoxClickFX;

    protected override void OnEnable() => FXReset();

    public void FXReset()
    {
        foreach (var effect in (ReadOnlySpan<SceneObject?>)[DropStompFX, BoxOpenFX, BoxCloseFX, BoxFXIdle, BoxClickFX])
            effect?.Active = false;
    }

    public void FXStomp() => _Restart(DropStompFX);

    public void FXOpen() => _Restart(BoxOpenFX);

    public void FXClose() => _Restart(BoxCloseFX);

    public void FXIdle() => _Restart(BoxFXIdle);

    public void FXClick() => _Restart(BoxClickFX);

    private static void _Restart(SceneObject? pEffect)
    {
        // Switching off first matters when the effect is still active from an earlier call:
        // setting Active to true alone would change nothing, so it would not start over.
        pEffect?.Active = false;
        pEffect?.Active = true;
    }
}
