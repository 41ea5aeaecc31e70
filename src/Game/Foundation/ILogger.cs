namespace Climbrace.Game.Foundation;

/// <summary>Takes the game's log lines in place of the host's console. Any thread may call it.</summary>
public interface ILogger
{
    void Log(string pMessage);
    void LogFormat(string pFormat, params object?[] pArgs);
    void LogWarning(string pMessage);
    void LogWarningFormat(string pFormat, params object?[] pArgs);
    void LogError(string pMessage);
    void LogErrorFormat(string pFormat, params object?[] pArgs);
}
