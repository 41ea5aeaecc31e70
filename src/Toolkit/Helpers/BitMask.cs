namespace Climbrace.Toolkit;

/// <summary>Operations on single bits of a 32-bit mask. Bit indices wrap around at 32.</summary>
public static class BitMask
{
    public static void SetBit(ref uint rBitMask, int pBitIndex) => rBitMask |= 1u << pBitIndex;
    public static void ResetBit(ref uint rBitMask, int pBitIndex) => rBitMask &= ~(1u << pBitIndex);
    public static bool CheckBit(uint pBitMask, int pBitIndex) => (pBitMask & 1u << pBitIndex) != 0;
}
