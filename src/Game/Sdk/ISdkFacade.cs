namespace Climbrace.Game.Sdk;

/// <summary>
/// The platform SDK, called by method name. Its answers arrive later, as text messages to the bridge object.
/// </summary>
public interface ISdkFacade
{
    object? Call(string pMethod, params object?[] pArguments);
}
