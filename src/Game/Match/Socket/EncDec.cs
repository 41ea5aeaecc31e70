namespace Climbrace.Game.Match;

/// <summary>The byte scrambler of the stage connection. It is obfuscation, not encryption.</summary>
public static class EncDec
{
    /// <summary>Returns the key after the last byte. Source and destination may be the same range.</summary>
    public static uint Encrypt(byte[] pDest, int pDestIndex, byte[] pSrc, int pSrcIndex, int pCount, uint pKey)
    {
        for (int i = 0; i < pCount; i++)
        {
            pDest[pDestIndex + i] = (byte)(_SwapBitPairs(pSrc[pSrcIndex + i]) ^ pKey);
            CrtRand(ref pKey);
        }
        return pKey;
    }

    /// <summary>The inverse of <see cref="Encrypt"/>; the key advances identically.</summary>
    public static uint Decrypt(byte[] pDest, int pDestIndex, byte[] pSrc, int pSrcIndex, int pCount, uint pKey)
    {
        for (int i = 0; i < pCount; i++)
        {
            pDest[pDestIndex + i] = _SwapBitPairs((byte)(pSrc[pSrcIndex + i] ^ pKey));
            CrtRand(ref pKey);
        }
        return pKey;
    }

    public static void CrtRand(ref uint pKey) => pKey = unchecked(pKey * 214013 + 2531011);

    /// <summary>Swaps bits 0 and 1, 2 and 3, and so on.</summary>
    private static byte _SwapBitPairs(byte pByte) => (byte)((pByte & 0x55) << 1 | (pByte & 0xAA) >> 1);
}
