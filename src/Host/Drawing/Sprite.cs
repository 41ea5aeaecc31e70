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
    public const float UnitsOfWorld = 400;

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

    /// <summary>The picture whose name goes on with this, if there is one: "button" has a "button-pressed".</summary>
    public Sprite? Variant(string ending) => SpriteAtlas.Find(_path + ending);

    /// <summary>Draws the picture with y downwards and its pivot at the origin. Any thread may call it.</summary>
    internal Action<SKCanvas> Paint { get; }

    /// <summary>The pixels that there are, by size.</summary>
    internal Rendering?[]? Renderings { get; set; }

    public override string ToString() => Name;
}
