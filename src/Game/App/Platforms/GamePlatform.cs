using static Climbrace.Game.App.GamePlatformProtocol;

namespace Climbrace.Game.App;

/// <summary>
/// The registry of the login platforms on its object and below it. The first of each type stays for the process.
/// </summary>
public sealed class GamePlatform : Component
{
    private static readonly Global<Dictionary<PLATFORM_TYPE, IGamePlatformProtocol>> sPlatformList = new(() => []);

    protected override void OnCreate()
    {
        foreach (var platform in Object.AllInChildren<IGamePlatformProtocol>())
            sPlatformList.Value.TryAdd(platform.aPlatformType, platform);
    }

    /// <summary>Moves the platforms in use out of the root object, so that they outlive it.</summary>
    public void DetachRegisteredPlatforms()
    {
        foreach (var platform in sPlatformList.Value.Values.OfType<Component>())
        {
            platform.Transform.SetParent(null, keepWorld: false);
            Scenes.Keep(platform.Object);
        }
    }

    /// <summary>From the platform name in a profile. An unknown name counts as a guest.</summary>
    public static PLATFORM_TYPE ConvertPlatformType(string pPlatformType) => pPlatformType switch
    {
        "facebook" => PLATFORM_TYPE.FACEBOOK,
        "BOT" => PLATFORM_TYPE.BOT,
        _ => PLATFORM_TYPE.GUEST,
    };

    public IGamePlatformProtocol? GetPlatformProtocol(PLATFORM_TYPE pType)
    {
        if (!sPlatformList.Value.TryGetValue(pType, out var platform))
            Logger.LogError($"GetPlatformProtocol Not found Protocol - {pType} - {this}");
        return platform;
    }
}
