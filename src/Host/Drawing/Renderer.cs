namespace Climbrace.Host;

/// <summary>Something of the world, drawn once for each of its materials.</summary>
public abstract class Renderer : Visual
{
    private Material? _own;

    /// <summary>One look after the other; an empty slot draws nothing. Without any material the picture is drawn plainly.</summary>
    public Material?[] Materials { get; set; } = [];

    /// <summary>The first material, as it is shared with others.</summary>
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

    /// <summary>The first material as a copy that only this renderer has, made when it is first read.</summary>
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

    /// <summary>A higher one is drawn later, whatever the distance.</summary>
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

/// <summary>A sprite in its own size.</summary>
public sealed class SpriteRenderer : Renderer
{
    public Sprite? Sprite { get; set; }

    protected override void Draw(Painter painter, Material? material) =>
        painter.Draw(Sprite, Transform.World, Color, material, 1 / Sprite.PixelsPerUnit);
}

/// <summary>A flat rectangle that shows the textures of its material: moving belts, screens of colour, skies that blend.</summary>
public sealed class MeshRenderer : Renderer
{
    /// <summary>In units of the world, about the object's place.</summary>
    public Vector2 Size { get; set; } = Vector2.One;

    /// <summary>What one picture of a repeating texture takes. Without it one picture fills the whole rectangle.</summary>
    public Vector2? TextureSize { get; set; }

    protected override void Draw(Painter painter, Material? material)
    {
        var place = RectF.Around(default, Size);
        if (material?.GetTexture("_sky0") is { } sky)
        {
            painter.Stretch(sky, Transform.World, place, Color, material);
            painter.Stretch(material.GetTexture("_sky1"), Transform.World, place, Color.Fade(material.GetFloat("_blendPow1")), material);
        }
        else if (material?.GetTexture("_MainTex") is { } texture)
            painter.Scroll(texture, Transform.World, place, TextureSize ?? Size, material.GetOffset("_MainTex"), Color, material);
        else
            painter.Fill(Transform.World, place, Color, material);
    }
}
