namespace Climbrace.Game.Foundation;

/// <summary>Writes numbers and remaining times as all screens show them.</summary>
public sealed class StringBuilderUtil
{
    public static StringBuilderUtil get { get; } = new();

    private StringBuilderUtil()
    {
    }

    public string GetNumberComma(long pValue) => pValue.ToString("#,##0");

    /// <summary>The flag chooses the sign, so the value comes without one; 0 has none.</summary>
    public string GetSignNumberComma(int pValue, bool pSignPlus) => (pValue == 0 ? "" : pSignPlus ? "+" : "-") + GetNumberComma(pValue);

    /// <summary>The time until a moment in UTC as hours, minutes and seconds; 00:00:00 when it has passed.</summary>
    public string GetRemainTimeString(DateTime pTargetTime) => GetRemainTimeString(pTargetTime - HostTime.UtcNow);

    /// <summary>The same, seen so many minutes later.</summary>
    public string GetRemainTimeString(long pOffset, DateTime pTargetTime) => GetRemainTimeString(pTargetTime - HostTime.UtcNow.AddMinutes(pOffset));

    public string GetRemainTimeString(TimeSpan pSpan) => _Format(pSpan < TimeSpan.Zero ? TimeSpan.Zero : pSpan);

    /// <summary>A negative number shows its negative parts.</summary>
    public string GetSecToTimeString(int pSec) => _Format(TimeSpan.FromSeconds(pSec));

    private static string _Format(TimeSpan pSpan) => $"{pSpan.Days * 24 + pSpan.Hours:D2}:{pSpan.Minutes:D2}:{pSpan.Seconds:D2}";
}
