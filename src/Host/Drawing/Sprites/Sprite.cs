using SkiaSharp;

namespace Climbrace.Host;

/// <summary>Widths of the edges of a nine-slice that keep their size when the picture is stretched.</summary>
public readonly record struct Edges(float Left, float Top, float Right, float Bottom);

/// <summary>
/// A picture to draw. Its size is known without drawing it; its pixels are made when it is first seen, at the size at which
/// it is seen.
/// </summary>
public sealed class Sprite
{
    /// <summary>Units of the drawings, which are those of the 720 × 1280 canvas, to one unit of the game's world.</summary>
    public const float PixelsPerUnit = 400;

    private readonly string _path;

    internal Sprite(string path, RectF bounds, Edges? slices, Action<SKCanvas> draw)
    {
        (_path, Name, Bounds, Slices, Paint) = (path, path[(path.LastIndexOf('/') + 1)..], bounds, slices, draw);
    }

    /// <summary>Without its folder.</summary>
    public string Name { get; }

    /// <summary>The picture's place about its pivot, in canvas units.</summary>
    public RectF Bounds { get; }

    /// <summary>Set when the picture is to be stretched by slices.</summary>
    public Edges? Slices { get; }

    public Vector2 Size => Bounds.Size;

    /// <summary>Draws the picture with y downwards and its pivot at the origin. Any thread may call it.</summary>
    internal Action<SKCanvas> Paint { get; }

    /// <summary>The pixels that there are, by size.</summary>
    internal RasterizedSprite?[]? Rasters { get; set; }

    /// <summary>The picture whose name goes on with this, if there is one: "button" has a "button-pressed".</summary>
    public Sprite? Variant(string ending) => SpriteAtlas.Find(_path + ending);

    /// <summary>The picture as pixels, with so many to a unit. Any thread may call it.</summary>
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
        catch (Exception fault)
        {
            Log.Error($"picture {_path} cannot be drawn: {fault.Message}");
        }
        pixels.SetImmutable(); // else an image of it copies the pixels
        return pixels;
    }

    internal SKImageInfo ImageInfoAt(float scale) =>
        new(Math.Max(1, (int)MathF.Ceiling(Size.X * scale)), Math.Max(1, (int)MathF.Ceiling(Size.Y * scale)), SKColorType.Rgba8888, SKAlphaType.Premul);

    public override string ToString() => Name;
}
