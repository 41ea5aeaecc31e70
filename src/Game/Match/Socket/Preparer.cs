namespace Climbrace.Game.Match;

/// <summary>Sizes of the stage connection and the growing of its buffers.</summary>
public static class Preparer
{
    /// <summary>First capacity of a packet writer.</summary>
    public const ushort INITIAL_BUFFSIZE = 128;

    /// <summary>Frame header as the writer counts it.</summary>
    public const byte HEADER_SIZE = 6;

    /// <summary>Frame header as the reader counts it.</summary>
    public const int HEADERSIZE = 6;

    /// <summary>Largest piece of a frame that is sent in one call.</summary>
    public const int SOCKET_BUFFSIZE = 1460;

    public const int RECVDATA_MAXSIZE = 0x100000;

    /// <summary>Copies the first bytes of the source to a place in the destination.</summary>
    public static int EncodeBuffer(byte[] pSource, int pSize, byte[] pDestination, int pIndex)
    {
        Buffer.BlockCopy(pSource, 0, pDestination, pIndex, pSize);
        return pSize;
    }

    /// <summary>Doubles the array until the size fits behind the index; the contents stay.</summary>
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
