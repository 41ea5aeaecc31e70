using System.Buffers.Binary;
using System.Text;

namespace Climbrace.Game.Match;

/// <summary>Writes one packet for the stage server: its id, then its body.</summary>
public sealed class OutPacket
{
    /// <summary>A flag for the caller; it is not sent.</summary>
    public bool IsLoopBack;

    /// <summary>Bytes written so far, the id included.</summary>
    public uint Offset => m_uOffset;

    private uint m_uOffset;
    private byte[] m_abOutBuff;

    /// <summary>Creates a packet without an id; call <see cref="Init"/> before writing.</summary>
    public OutPacket() => m_abOutBuff = [];

    public OutPacket(ECLIENTINTER pID)
    {
        m_abOutBuff = new byte[Preparer.INITIAL_BUFFSIZE];
        Encode2((ushort)pID);
    }

    /// <summary>Starts another packet in the same array.</summary>
    public void Init(ECLIENTINTER pID)
    {
        Reset();
        Encode2((ushort)pID);
    }

    public void Reset() => m_uOffset = 0;

    /// <summary>The underlying array; only the first <see cref="Offset"/> bytes are valid.</summary>
    public byte[] GetBuffer() => m_abOutBuff;

    public ushort GetID() => BinaryPrimitives.ReadUInt16LittleEndian(m_abOutBuff);

    public void Encode1(byte pValue) => _Append(1)[0] = pValue;
    public void EncodeBoolean(bool pValue) => Encode1(pValue ? (byte)1 : (byte)0);
    public void Encode2(ushort pValue) => BinaryPrimitives.WriteUInt16LittleEndian(_Append(2), pValue);
    public void Encode2(short pValue) => BinaryPrimitives.WriteInt16LittleEndian(_Append(2), pValue);
    public void Encode4(uint pValue) => BinaryPrimitives.WriteUInt32LittleEndian(_Append(4), pValue);
    public void Encode4(int pValue) => BinaryPrimitives.WriteInt32LittleEndian(_Append(4), pValue);
    public void Encode8(ulong pValue) => BinaryPrimitives.WriteUInt64LittleEndian(_Append(8), pValue);
    public void Encode8(long pValue) => BinaryPrimitives.WriteInt64LittleEndian(_Append(8), pValue);
    public void EncodeFloat(float pValue) => BinaryPrimitives.WriteSingleLittleEndian(_Append(4), pValue);

    /// <summary>Null is written as an empty string. The maximum length is 65,535 characters.</summary>
    public void EncodeStr(string? pValue)
    {
        pValue ??= "";
        Encode2(checked((ushort)pValue.Length));
        Encoding.Unicode.GetBytes(pValue, _Append(2 * pValue.Length));
    }

    public void EncodeDateTime(DateTime pValue)
    {
        Encode2((ushort)pValue.Year);
        Encode2((ushort)pValue.Month);
        Encode2((ushort)pValue.DayOfWeek);
        Encode2((ushort)pValue.Day);
        Encode2((ushort)pValue.Hour);
        Encode2((ushort)pValue.Minute);
        Encode2((ushort)pValue.Second);
        Encode2((ushort)pValue.Millisecond);
    }

    public void EncodeBuffer(byte[] pBytes, int pCount) => pBytes.AsSpan(0, pCount).CopyTo(_Append(pCount));

    // These overwrite earlier bytes; the array does not grow.
    public void EncodeAt1(byte pValue, int pOffset) => m_abOutBuff[pOffset] = pValue;
    public void EncodeAt1(sbyte pValue, int pOffset) => m_abOutBuff[pOffset] = (byte)pValue;
    public void EncodeAt2(ushort pValue, int pOffset) =>
        BinaryPrimitives.WriteUInt16LittleEndian(m_abOutBuff.AsSpan(pOffset), pValue);
    public void EncodeAt2(short pValue, int pOffset) =>
        BinaryPrimitives.WriteInt16LittleEndian(m_abOutBuff.AsSpan(pOffset), pValue);
    public void EncodeAt4(uint pValue, int pOffset) =>
        BinaryPrimitives.WriteUInt32LittleEndian(m_abOutBuff.AsSpan(pOffset), pValue);
    public void EncodeAt4(int pValue, int pOffset) =>
        BinaryPrimitives.WriteInt32LittleEndian(m_abOutBuff.AsSpan(pOffset), pValue);
    public void EncodeAt8(ulong pValue, int pOffset) =>
        BinaryPrimitives.WriteUInt64LittleEndian(m_abOutBuff.AsSpan(pOffset), pValue);
    public void EncodeAt8(long pValue, int pOffset) =>
        BinaryPrimitives.WriteInt64LittleEndian(m_abOutBuff.AsSpan(pOffset), pValue);

    /// <summary>Appends the second packet, its id included, to the first and returns the first.</summary>
    public static OutPacket operator +(OutPacket pFirst, OutPacket pSecond)
    {
        pFirst.EncodeBuffer(pSecond.m_abOutBuff, (int)pSecond.m_uOffset);
        return pFirst;
    }

    /// <summary>Appends this packet's frame in chunks, one for each send call. The packet can be packed again.</summary>
    public void Pack(List<byte[]> pChunks, ushort pBase, uint pKey)
    {
        byte[] payload = new byte[4 + m_uOffset]; // begins with a reserved word
        Preparer.EncodeBuffer(m_abOutBuff, (int)m_uOffset, payload, 4);

        byte[] chunk = new byte[Math.Min(Preparer.HEADER_SIZE + payload.Length, Preparer.SOCKET_BUFFSIZE)];
        BinaryPrimitives.WriteUInt16LittleEndian(chunk, (ushort)(pBase ^ pKey >> 16));
        BinaryPrimitives.WriteInt32LittleEndian(chunk.AsSpan(2), payload.Length);
        int done = chunk.Length - Preparer.HEADER_SIZE;
        pKey = EncDec.Encrypt(chunk, Preparer.HEADER_SIZE, payload, 0, done, pKey);
        pChunks.Add(chunk);

        while (done < payload.Length)
        {
            chunk = new byte[Math.Min(payload.Length - done, Preparer.SOCKET_BUFFSIZE)];
            pKey = EncDec.Encrypt(chunk, 0, payload, done, chunk.Length, pKey);
            pChunks.Add(chunk);
            done += chunk.Length;
        }
    }

    private Span<byte> _Append(int pSize)
    {
        Preparer.EnlargeBuffer(ref m_abOutBuff, (int)m_uOffset, pSize);
        var span = m_abOutBuff.AsSpan((int)m_uOffset, pSize);
        m_uOffset += (uint)pSize;
        return span;
    }
}
