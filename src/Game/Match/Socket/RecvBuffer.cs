/*
 * Holds a byte stream in one fixed array: Add appends at Length and reclaims consumed space, while
 * ReadBytes copies from Position and advances it.
 */
namespace Climbrace.Game.Match;

/// <summary>Collects received bytes until they make a whole frame.</summary>
public sealed class RecvBuffer(int pCapacity)
{
    /// <summary>Index of the first unread byte.</summary>
    public int Position { get; set; }

    /// <summary>End of the stored bytes.</summary>
    public int Length { get; private set; }

    public int BytesAvalable => Length - Position;

    private readonly byte[] m_Buff = new byte[pCapacity];

    public byte[] GetBuffer() => m_Buff;

    public void Add(byte[] pBytes, int pCount)
    {
        if (Position == Length)
            Clear();
        else if (Length + pCount > m_Buff.Length)
        {
            Buffer.BlockCopy(m_Buff, Position, m_Buff, 0, BytesAvalable);
            // Must precede the reset of Position, which BytesAvalable subtracts: with Position 90
            // and Length 100, Length becomes 10.
            Length = BytesAvalable;
            Position = 0;
        }

        // Throws, leaving Length unchanged, if unread bytes plus pCount exceed the capacity.
        Buffer.BlockCopy(pBytes, 0, m_Buff, Length, pCount);
        Length += pCount;
    }

    public void ReadBytes(byte[] pInto, int pCount)
    {
        Buffer.BlockCopy(m_Buff, Position, pInto, 0, pCount);
        Position += pCount;
    }

    public void Clear()
    {
        Position = 0;
        Length = 0;
    }
}
