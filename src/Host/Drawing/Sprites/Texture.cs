using SkiaSharp;

namespace Climbrace.Host;

/// <summary>A bitmap, such as a player's downloaded portrait.</summary>
public sealed class Texture : IDisposable
{
    // A small file can declare a huge image, and each pixel takes four bytes.
    private const long MaxPixels = 4096 * 4096;

    private static readonly SKSamplingOptions Sampling = new(SKFilterMode.Linear, SKMipmapMode.Linear);

    private readonly SKBitmap _pixels;

    public Texture(int width, int height)
        : this(new SKBitmap(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Unpremul)))
    {
    }

    private Texture(SKBitmap pixels) => _pixels = pixels;

    public int Width => _pixels.Width;
    public int Height => _pixels.Height;

    /// <summary>Decodes a PNG or JPEG file. Returns null for unknown, corrupt or oversized data.</summary>
    public static Texture? Decode(byte[] file)
    {
        using var data = SKData.CreateCopy(file);
        using var codec = SKCodec.Create(data);
        if (codec is null || (long)codec.Info.Width * codec.Info.Height > MaxPixels)
            return null;
        var pixels = SKBitmap.Decode(
            codec, new(codec.Info.Width, codec.Info.Height, SKColorType.Rgba8888, SKAlphaType.Unpremul));
        return pixels is null ? null : new(pixels);
    }

    /// <summary>
    /// Decodes on a worker thread and shrinks the result to at most <paramref name="maxSide"/> pixels. Under a stepped
    /// clock it does so at once, so that the result arrives in a predictable frame.
    /// </summary>
    public static Task<Texture?> DecodeAsync(byte[] file, int maxSide)
    {
        return Worker.Run(DecodeAndShrink);

        Texture? DecodeAndShrink()
        {
            var texture = Decode(file);
            if (texture is null || Math.Max(texture.Width, texture.Height) <= maxSide)
                return texture;
            using (texture)
            {
                float scale = (float)maxSide / Math.Max(texture.Width, texture.Height);
                var size = new SKSizeI(Math.Max(1, (int)(texture.Width * scale)), Math.Max(1, (int)(texture.Height * scale)));
                return new(texture._pixels.Resize(size, Sampling));
            }
        }
    }

    /// <summary>Encodes the bitmap as PNG.</summary>
    public byte[] Encode()
    {
        using var data = _pixels.Encode(SKEncodedImageFormat.Png, 100);
        return data.ToArray();
    }

    /// <summary>Rows count from the bottom.</summary>
    public Color this[int x, int y]
    {
        get
        {
            var color = _pixels.GetPixel(x, Height - 1 - y);
            return new(color.Red / 255f, color.Green / 255f, color.Blue / 255f, color.Alpha / 255f);
        }
        set => _pixels.SetPixel(x, Height - 1 - y, new(value.ToArgb()));
    }

    /// <summary>Samples bilinearly; u and v run from 0 to 1 from the lower left corner.</summary>
    public Color Sample(float u, float v)
    {
        float x = Math.Clamp(u * Width - .5f, 0, Width - 1);
        float y = Math.Clamp(v * Height - .5f, 0, Height - 1);
        int left = (int)x;
        int low = (int)y;
        int right = Math.Min(left + 1, Width - 1);
        int high = Math.Min(low + 1, Height - 1);
        return Color.Lerp(
            Color.Lerp(this[left, low], this[right, low], x - left),
            Color.Lerp(this[left, high], this[right, high], x - left),
            y - low);
    }

    /// <summary>
    /// A sprite of the current pixels, with a centred pivot and one unit per pixel. <see cref="Sprite.Release"/> it
    /// after use.
    /// </summary>
    public Sprite ToSprite(string name = "")
    {
        var image = SKImage.FromBitmap(_pixels);
        return new(name, RectF.Around(default, new(Width, Height)), slices: null,
            canvas => canvas.DrawImage(image, -image.Width / 2f, -image.Height / 2f, Sampling))
        {
            Bitmap = image,
        };
    }

    /// <summary>Replaces the pixels with those of a surface of the same size.</summary>
    internal void CopyFrom(SKSurface surface)
    {
        surface.ReadPixels(_pixels.Info, _pixels.GetPixels(), _pixels.RowBytes, 0, 0);
        _pixels.NotifyPixelsChanged();
    }

    public void Dispose() => _pixels.Dispose();
}
