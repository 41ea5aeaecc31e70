namespace Climbrace.Rules.Sim;

/// <summary>Accumulates the fractions that integer division would lose in each simulation step.</summary>
internal static class Remainder
{
    /// <summary>
    /// Adds to the accumulator and returns the whole units in it. An accumulator of exactly one unit is not carried
    /// yet.
    /// </summary>
    public static int Carry(ref int pExtra, int pAdded, int pUnit)
    {
        pExtra += pAdded;
        if (pExtra <= pUnit)
            return 0;

        int carried = pExtra / pUnit;
        pExtra %= pUnit;
        return carried;
    }

    /// <summary>The distance covered in <paramref name="pDeltaTime"/> ms at a speed per second.</summary>
    public static int Travel(ref int pExtra1000, int pSpeed, int pDeltaTime)
    {
        int distance = pSpeed * pDeltaTime;
        return distance / 1000 + Carry(ref pExtra1000, distance % 1000, 1000);
    }
}
