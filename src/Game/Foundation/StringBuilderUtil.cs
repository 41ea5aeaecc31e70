using Climbrace.Game.App;

namespace Climbrace.Game.Foundation;

/// <summary>Formats numbers and remaining times for the UI.</summary>
public sealed class StringBuilderUtil
{
    public static StringBuilderUtil get { get; } = new();

    private static DateTime aNow => GameManager.main?.vUserData.aServerUTCTime ?? HostTime.UtcNow;

    private StringBuilderUtil()
    {
    }

    public string GetNumberComma(long pValue) => pValue.ToString("#,##0");

    /// <summary>Prefixes an unsigned value with the sign that the flag selects. Zero gets no sign.</summary>
    public string GetSignNumberComma(int pValue, bool pSignPlus) =>
        (pValue == 0 ? "" : pSignPlus ? "+" : "-") + GetNumberComma(pValue);

    /// <summary>The time until a UTC target as hh:mm:ss, or 00:00:00 once it has passed.</summary>
    public string GetRemainTimeString(DateTime pTargetTime) => GetRemainTimeString(pTargetTime - aNow);

    /// <summary>The time that will remain <paramref name="pOffset"/> minutes from now.</summary>
    public string GetRemainTimeString(long pOffset, DateTime pTargetTime) =>
        GetRemainTimeString(pTargetTime - aNow.AddMinutes(pOffset));

    public string GetRemainTimeString(TimeSpan pSpan) => _Format(pSpan < TimeSpan.Zero ? TimeSpan.Zero : pSpan);

    /// <summary>Formats seconds as hh:mm:ss. A negative value is not clamped and gives negative fields.</summary>
    public string GetSecToTimeString(int pSec) => _Format(TimeSpan.FromSeconds(pSec));

    private static string _Format(TimeSpan pSpan) =>
        $"{pSpan.Days * 24 + pSpan.Hours:D2}:{pSpan.Minutes:D2}:{pSpan.Seconds:D2}";
}
