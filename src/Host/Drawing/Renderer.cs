namespace Climbrace.Host;

/// <summary>A world-space visual, drawn once per material.</summary>
public abstract class Renderer : Visual
{
    private Material? _own;

    /// <summary>
    /// Drawn in order; a null entry draws nothing. With no entries the renderer is drawn once, unmodified.
    /// </summary>
    public Material?[] Materials { get; set; } = [];

    /// <summary>The first material. Changing its properties affects every renderer that shares it.</summary>
    public Material? SharedMaterial
    {
        get => Materials.Length > 0 ? Materials[0] : null;
        set
        {
            if (Materials.Length > 0)
                Materials[0] = value;
            else if (value is not null)
                Materials = [value];
            _own = null;
        }
    }

    /// <summary>The first material, copied on first access so that changes affect only this renderer.</summary>
    public Material OwnMaterial
    {
        get
        {
            if (_own is null || _own != SharedMaterial)
            {
                var copy = SharedMaterial?.Copy() ?? new Material();
                SharedMaterial = copy;
                _own = copy;
            }
            return _own;
        }
    }

    /// <summary>Sorting order: higher values are drawn on top, regardless of distance.</summary>
    public int Order { get; set; }

    protected internal sealed override void Draw(Painter painter)
    {
        if (Materials.Length == 0)
            Draw(painter, null);
        foreach (var material in Materials)
            if (material is not null)
                Draw(painter, material);
    }

    protected abstract void Draw(Painter painter, Material? material);
}

/// <summary>Draws a sprite at its native size.</summary>
public sealed class SpriteRenderer : Renderer
{
    public Sprite? Sprite { get; set; }

    protected override void Draw(Painter painter, Material? material) =>
        painter.Draw(Sprite, Transform.World, Color, material, 1 / Sprite.PixelsPerUnit);
}

/// <summary>A quad that shows its material's textures: conveyor belts, colour overlays and blended skies.</summary>
public sealed class MeshRenderer : Renderer
{
    /// <summary>The size of the drawn rectangle, centred on the object, in world units.</summary>
    public Vector2 Size { get; set; } = Vector2.One;

    /// <summary>The size of one tile of a repeating texture. If null, one tile fills the quad.</summary>
    public Vector2? TextureSize { get; set; }

    protected override void Draw(Painter painter, Material? material)
    {
        var rect = RectF.Around(default, Size);
        if (material?.GetTexture("_sky0") is { } sky)
        {
            painter.Stretch(sky, Transform.World, rect, Color, material);
            painter.Stretch(material.GetTexture("_sky1"), Transform.World, rect,
                Color.Fade(material.GetFloat("_blendPow1")), material);
        }
        else if (material?.GetTexture("_MainTex") is { } texture)
            painter.Scroll(texture, Transform.World, rect, TextureSize ?? Size,
                material.GetOffset("_MainTex"), Color, material);
        else
            painter.Fill(Transform.World, rect, Color, material);
    }
}
