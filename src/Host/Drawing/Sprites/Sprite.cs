using SkiaSharp;

namespace Climbrace.Host;

/// <summary>The border widths of a nine-slice sprite, which keep their size when it is stretched.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom);

/// <summary>
/// A drawable image. Its size is known at once; it is rasterised on demand, at the size it is displayed.
/// </summary>
public sealed class Sprite
{
    /// <summary>Sprite units per world unit. A sprite unit is one pixel of the 720 × 1280 canvas.</summary>
    public const float PixelsPerUnit = 400;

    private readonly string _path;
    private int _holders = 1;

    internal Sprite(string path, RectF bounds, Edges? slices, Action<SKCanvas> draw)
    {
        _path = path;
        Name = path[(path.LastIndexOf('/') + 1)..];
        Bounds = bounds;
        Slices = slices;
        Paint = draw;
    }

    /// <summary>The file or symbol name, without its folder.</summary>
    public string Name { get; }

    /// <summary>The bounds relative to the pivot, in canvas units.</summary>
    public RectF Bounds { get; }

    /// <summary>The nine-slice borders, or null for a plain sprite.</summary>
    public Edges? Slices { get; }

    public Vector2 Size => Bounds.Size;

    /// <summary>Draws the sprite with y down and the pivot at the origin. Thread-safe.</summary>
    internal Action<SKCanvas> Paint { get; }

    /// <summary>The rasterised versions, indexed by size level.</summary>
    internal RasterizedSprite?[]? Rasters { get; set; }

    /// <summary>The number of the last scene in which it was loaded or drawn.</summary>
    internal int LastScene { get; set; }

    /// <summary>The cache that holds <see cref="Rasters"/>.</summary>
    internal SpriteTextures? Owner { get; set; }

    /// <summary>The pixels of a sprite that was made from a <see cref="Texture"/>.</summary>
    internal SKImage? Bitmap { get; init; }

    /// <summary>Whether the pixels are gone, so that it must not be drawn.</summary>
    internal bool IsReleased => _holders == 0;

    /// <summary>Postpones the release of a sprite made from a <see cref="Texture"/> until one more call.</summary>
    internal void Retain() => _holders++;

    /// <summary>
    /// Frees the pixels and texture space of a sprite made from a <see cref="Texture"/>. Do not draw it again.
    /// </summary>
    public void Release()
    {
        if (Bitmap is null)
            throw new InvalidOperationException($"the sprite {Name} is shared content and cannot be released");
        if (IsReleased || --_holders > 0)
            return;
        Owner?.Release(this);
        Bitmap.Dispose();
    }

    /// <summary>
    /// The sprite with a suffix added to its name, such as "-pressed"; null if there is no such sprite.
    /// </summary>
    public Sprite? Variant(string suffix) => SpriteAtlas.Find(_path + suffix);

    /// <summary>Rasterises the sprite at <paramref name="scale"/> pixels per unit. Thread-safe.</summary>
    public SKBitmap ToBitmap(float scale)
    {
        var pixels = new SKBitmap(ImageInfoAt(scale));
        using var canvas = new SKCanvas(pixels);
        canvas.Clear();
        canvas.Scale(scale);
        canvas.Translate(-Bounds.Left, Bounds.Top);
        try
        {
            Paint(canvas);
        }
        catch (Exception ex)
        {
            Log.Error($"sprite {_path} cannot be drawn: {ex.Message}");
        }
        pixels.SetImmutable(); // lets SKImage share the pixels instead of copying them
        return pixels;
    }

    internal SKImageInfo ImageInfoAt(float scale) =>
        new(Math.Max(1, (int)MathF.Ceiling(Size.X * scale)), Math.Max(1, (int)MathF.Ceiling(Size.Y * scale)),
            SKColorType.Rgba8888, SKAlphaType.Premul);

    public override string ToString() => Name;
}
