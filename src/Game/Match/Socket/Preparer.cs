namespace Climbrace.Game.Match;

/// <summary>Buffer sizes and buffer helpers of the stage connection.</summary>
public static class Preparer
{
    /// <summary>Initial capacity of an <see cref="OutPacket"/>, in bytes.</summary>
    public const ushort INITIAL_BUFFSIZE = 128;

    /// <summary>Size of the header of an outgoing frame.</summary>
    public const byte HEADER_SIZE = 6;

    /// <summary>Size of the header of an incoming frame.</summary>
    public const int HEADERSIZE = 6;

    /// <summary>Largest chunk of a frame that is sent in one call.</summary>
    public const int SOCKET_BUFFSIZE = 1460;

    public const int RECVDATA_MAXSIZE = 0x100000;

    /// <summary>Copies the first bytes of the source to an index of the destination.</summary>
    public static int EncodeBuffer(byte[] pSource, int pSize, byte[] pDestination, int pIndex)
    {
        Buffer.BlockCopy(pSource, 0, pDestination, pIndex, pSize);
        return pSize;
    }

    /// <summary>Doubles the array until the size fits after the index, keeping its contents.</summary>
    public static void EnlargeBuffer(ref byte[] pArray, int pIndex, int pSize)
    {
        if (pArray.Length >= pIndex + pSize)
            return;

        // An empty array stays empty however often it is doubled.
        int length = Math.Max(pArray.Length, INITIAL_BUFFSIZE);
        while (length < pIndex + pSize)
            length *= 2;
        Array.Resize(ref pArray, length);
    }
}
