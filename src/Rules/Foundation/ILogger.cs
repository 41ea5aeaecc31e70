namespace Climbrace.Rules.Foundation;

/// <summary>A log sink that replaces the console. It may be called from any thread.</summary>
public interface ILogger
{
    void Log(string pMessage);
    void LogWarning(string pMessage);
    void LogError(string pMessage);

    void LogFormat(string pFormat, params object?[] pArgs) => Log(string.Format(pFormat, pArgs));
    void LogWarningFormat(string pFormat, params object?[] pArgs) => LogWarning(string.Format(pFormat, pArgs));
    void LogErrorFormat(string pFormat, params object?[] pArgs) => LogError(string.Format(pFormat, pArgs));
}
