namespace Climbrace.Game.App;

/// <summary>The login platforms, by which players and their portraits are known.</summary>
public static class GamePlatform
{
    /// <summary>From the name that a profile carries. Whose platform is unknown counts as a guest.</summary>
    public static GamePlatformProtocol.PLATFORM_TYPE ConvertPlatformType(string pPlatformType) => pPlatformType switch
    {
        "facebook" => GamePlatformProtocol.PLATFORM_TYPE.FACEBOOK,
        "BOT" => GamePlatformProtocol.PLATFORM_TYPE.BOT,
        _ => GamePlatformProtocol.PLATFORM_TYPE.GUEST,
    };
}
