using System.Runtime.InteropServices;
using NVorbis;

namespace Climbrace.Host;

/// <summary>PCM data that a decoder fills progressively. Any thread may read the frames that are ready.</summary>
internal sealed class Samples(SoundFormat format)
{
    private volatile int _ready;

    public SoundFormat Format { get; } = format;

    /// <summary>Interleaved samples.</summary>
    public short[] Data { get; } = GC.AllocateUninitializedArray<short>(format.Frames * format.Channels);

    /// <summary>The number of frames decoded so far.</summary>
    public int Ready => _ready;

    public void Decode(string name, byte[] file)
    {
        int filled = 0;
        try
        {
            if (file.AsSpan().StartsWith("OggS"u8))
                DecodeOgg(file, ref filled);
            else
                MemoryMarshal.Cast<byte, short>(SoundFormat.WavData(file)).CopyTo(Data.AsSpan(0, filled = Data.Length));
        }
        catch (Exception ex) // the decoder throws many exception types for a corrupt file
        {
            Log.Error($"{name} is truncated or corrupt: {ex.Message}");
        }
        Data.AsSpan(filled).Clear();
        _ready = Format.Frames;
    }

    private void DecodeOgg(byte[] file, ref int filled)
    {
        using var reader = new VorbisReader(new MemoryStream(file));
        float[] buffer = new float[4096 * Format.Channels];
        while (filled < Data.Length
            && reader.ReadSamples(buffer, 0, Math.Min(buffer.Length, Data.Length - filled)) is > 0 and var count)
        {
            for (int i = 0; i < count; i++)
                Data[filled + i] = (short)(Math.Clamp(buffer[i], -1, 1) * short.MaxValue);
            _ready = (filled += count) / Format.Channels;
        }
    }
}
