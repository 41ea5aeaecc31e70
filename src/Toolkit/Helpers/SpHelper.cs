namespace Climbrace.Toolkit;

public static class SpHelper
{
    /// <summary>Returns 0 for a divisor of 0.</summary>
    public static float Divide(float pDividend, float pDivisor) => pDivisor == 0 ? 0 : pDividend / pDivisor;
}
