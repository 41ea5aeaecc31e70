namespace Climbrace.Game.Lobby;

/// <summary>Keeps the size of a world unit on the canvas the same at every aspect ratio.</summary>
public sealed class LobbyCamera : Component
{
    public const float cCanvasUnitsPerWorldUnit = 200;

    public Camera vCamera = null!;

    protected override void OnCreate() => OnUpdate();

    protected override void OnUpdate() =>
        vCamera.OrthographicSize = Theme.ScreenWidth * Screen.Height / Screen.Width / 2 / cCanvasUnitsPerWorldUnit;
}
