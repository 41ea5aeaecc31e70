namespace Climbrace.Game.App;

/// <summary>What all login platforms share.</summary>
public static class GamePlatformProtocol
{
    public enum PLATFORM_TYPE { GUEST, FACEBOOK, BOT }
}
