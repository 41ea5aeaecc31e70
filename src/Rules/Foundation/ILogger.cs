namespace Climbrace.Rules.Foundation;

/// <summary>Takes the game's log lines in place of the host's console. Any thread may call it.</summary>
public interface ILogger
{
    void Log(string pMessage);
    void LogWarning(string pMessage);
    void LogError(string pMessage);

    void LogFormat(string pFormat, params object?[] pArgs) => Log(string.Format(pFormat, pArgs));
    void LogWarningFormat(string pFormat, params object?[] pArgs) => LogWarning(string.Format(pFormat, pArgs));
    void LogErrorFormat(string pFormat, params object?[] pArgs) => LogError(string.Format(pFormat, pArgs));
}
