using System.Buffers.Binary;
using System.Text;

namespace Climbrace.Game.Match;

/// <summary>Reads one frame of the stage server. Reading past its end raises an <see cref="EndOfStreamException"/>.</summary>
public sealed class InPacket(byte[] pBytes)
{
    public int Offset { get; set; }
    public int Length { get; } = pBytes.Length;
    public int BytesAvalable => Length - Offset;

    private readonly byte[] m_Buff = pBytes;

    public byte Decode1() => _Take(1)[0];
    public bool DecodeBoolean() => Decode1() != 0;
    public ushort Decode2() => BinaryPrimitives.ReadUInt16LittleEndian(_Take(2));
    public uint Decode4() => BinaryPrimitives.ReadUInt32LittleEndian(_Take(4));
    public ulong Decode8() => BinaryPrimitives.ReadUInt64LittleEndian(_Take(8));
    public float DecodeFloat() => BinaryPrimitives.ReadSingleLittleEndian(_Take(4));
    public string DecodeStr() => Encoding.Unicode.GetString(_Take(2 * Decode2()));

    /// <summary>An invalid time of the year 0 is the earliest one, any other invalid time is now.</summary>
    public DateTime DecodeDateTime()
    {
        var (year, month) = (Decode2(), Decode2());
        Decode2(); // day of the week
        var (day, hour, minute, second, millisecond) = (Decode2(), Decode2(), Decode2(), Decode2(), Decode2());

        if (year == 0)
            return DateTime.MinValue;
        bool isValid = year <= 9999 && month is >= 1 and <= 12 && day >= 1 && day <= DateTime.DaysInMonth(year, month)
            && hour < 24 && minute < 60 && second < 60 && millisecond < 1000;
        return isValid ? new(year, month, day, hour, minute, second, millisecond) : HostTime.LocalNow;
    }

    /// <summary>Makes the scrambled part of the frame readable and stands at its beginning.</summary>
    public void unPack(uint pKey)
    {
        Decode2(); // check word
        int length = (int)Decode4();
        EncDec.Decrypt(m_Buff, Offset, m_Buff, Offset, length, pKey);
    }

    private ReadOnlySpan<byte> _Take(int pSize)
    {
        if (pSize > BytesAvalable)
            throw new EndOfStreamException($"{pSize} bytes are wanted at {Offset} of a packet of {Length}");
        Offset += pSize;
        return m_Buff.AsSpan(Offset - pSize, pSize);
    }
}
