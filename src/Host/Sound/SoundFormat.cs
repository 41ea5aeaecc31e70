/*
 * Derives channels, sample rate and frame count from header bytes alone, so a clip's length is
 * known before any decoding. Read picks the Ogg or wav path by the leading bytes and validates the
 * result; both wav reads and WavData share one chunk search.
 */
using System.Buffers.Binary;

namespace Climbrace.Host;

/// <summary>The format and length read from a sound file's header.</summary>
internal readonly record struct SoundFormat(int Channels, int Rate, int Frames)
{
    public static SoundFormat Read(ReadOnlySpan<byte> file)
    {
        var format = file.StartsWith("OggS"u8) ? ReadOgg(file) : ReadWav(file);
        // AudioClip.Length divides by Rate, and Samples sizes its buffer from Frames and Channels,
        // so zero or negative values must stop here; AudioClip.Read turns the exception into null.
        return format is { Channels: 1 or 2, Rate: > 0, Frames: > 0 }
            ? format
            : throw new InvalidDataException("the sound is empty or has more than two channels");
    }

    /// <summary>The first Ogg page holds the channel count and sample rate, the last one the length.</summary>
    private static SoundFormat ReadOgg(ReadOnlySpan<byte> file)
    {
        int last = file.LastIndexOf("OggS"u8);
        // 44 bytes reach the end of the rate field at 40 to 43; last + 14 covers the 8-byte
        // position at offset 6 of the last page.
        if (file.Length < 44 || !file[28..].StartsWith("\x01vorbis"u8) || file.Length < last + 14)
            throw new InvalidDataException("not an Ogg Vorbis file");
        return new(file[39], BinaryPrimitives.ReadInt32LittleEndian(file[40..]),
            (int)BinaryPrimitives.ReadInt64LittleEndian(file[(last + 6)..]));
    }

    private static SoundFormat ReadWav(ReadOnlySpan<byte> file)
    {
        var header = WavChunk(file, "fmt "u8);
        if (header.Length < 16 || BinaryPrimitives.ReadInt16LittleEndian(header) != 1
            || BinaryPrimitives.ReadInt16LittleEndian(header[14..]) != 16)
            throw new InvalidDataException("a wav file must hold plain 16-bit samples");
        int channels = BinaryPrimitives.ReadInt16LittleEndian(header[2..]);
        // 1000 data bytes in stereo give 1000 / 2 / 2 = 250 frames. Max avoids dividing by zero
        // channels, which Read then rejects.
        return new(channels, BinaryPrimitives.ReadInt32LittleEndian(header[4..]),
            WavChunk(file, "data"u8).Length / 2 / Math.Max(1, channels));
    }

    public static ReadOnlySpan<byte> WavData(ReadOnlySpan<byte> file) => WavChunk(file, "data"u8);

    private static ReadOnlySpan<byte> WavChunk(ReadOnlySpan<byte> file, ReadOnlySpan<byte> name)
    {
        if (!file.StartsWith("RIFF"u8))
            throw new InvalidDataException("neither a wav nor an ogg file");
        for (var rest = file[12..]; rest.Length >= 8;)
        {
            // As uint, a negative length becomes huge and is clamped to the bytes left.
            int length = BinaryPrimitives.ReadInt32LittleEndian(rest[4..]);
            // A truncated file declares a longer chunk than it has.
            var chunk = rest[8..][..(int)Math.Min((uint)length, (uint)(rest.Length - 8))];
            if (rest.StartsWith(name))
                return chunk;
            // Chunks are padded to even size: a 5-byte chunk advances 8 + 5 + 1 = 14. Min covers a
            // missing final pad byte.
            rest = rest[Math.Min(rest.Length, 8 + chunk.Length + (chunk.Length & 1))..];
        }
        // An absent chunk looks empty, so it fails the header length check or yields zero frames.
        return [];
    }
}
