using System.Buffers.Binary;
using System.Text;

namespace Climbrace.Game.Match;

/// <summary>Reads one frame of the stage server. Reading past its end throws <see cref="EndOfStreamException"/>.</summary>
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

    /// <summary>The year 0 yields <see cref="DateTime.MinValue"/>; any other invalid date, the current time.</summary>
    public DateTime DecodeDateTime()
    {
        int year = Decode2();
        int month = Decode2();
        Decode2(); // day of the week
        int day = Decode2();
        int hour = Decode2();
        int minute = Decode2();
        int second = Decode2();
        int millisecond = Decode2();

        if (year == 0)
            return DateTime.MinValue;
        bool isValid = year <= 9999 && month is >= 1 and <= 12 && day >= 1 && day <= DateTime.DaysInMonth(year, month)
            && hour < 24 && minute < 60 && second < 60 && millisecond < 1000;
        return isValid ? new(year, month, day, hour, minute, second, millisecond) : HostTime.LocalNow;
    }

    /// <summary>Unscrambles the payload in place and moves <see cref="Offset"/> to its start.</summary>
    public void unPack(uint pKey)
    {
        Decode2(); // check word
        int length = (int)Decode4();
        EncDec.Decrypt(m_Buff, Offset, m_Buff, Offset, length, pKey);
    }

    private ReadOnlySpan<byte> _Take(int pSize)
    {
        if (pSize > BytesAvalable)
            throw new EndOfStreamException($"cannot read {pSize} bytes at offset {Offset} of {Length}");
        Offset += pSize;
        return m_Buff.AsSpan(Offset - pSize, pSize);
    }
}
