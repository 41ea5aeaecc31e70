namespace Climbrace.Rules.Sim;

/// <summary>What is too small to count in one step of the race adds up until it counts.</summary>
internal static class Remainder
{
    /// <summary>The whole units that have come together. Exactly one unit still waits for more.</summary>
    public static int Carry(ref int pExtra, int pAdded, int pUnit)
    {
        pExtra += pAdded;
        if (pExtra <= pUnit)
            return 0;

        int carried = pExtra / pUnit;
        pExtra %= pUnit;
        return carried;
    }

    /// <summary>The distance covered in milliseconds at a speed per second.</summary>
    public static int Travel(ref int pExtra1000, int pSpeed, int pDeltaTime)
    {
        int distance = pSpeed * pDeltaTime;
        return distance / 1000 + Carry(ref pExtra1000, distance % 1000, 1000);
    }
}
