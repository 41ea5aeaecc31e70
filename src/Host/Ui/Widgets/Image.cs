namespace Climbrace.Host;

/// <summary>Draws a sprite stretched to its rectangle, nine-sliced if the sprite has slices.</summary>
public sealed class Image : Graphic
{
    private Sprite? _sprite;
    private Sprite? _shown;

    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            _sprite = value;
            SelectVariant();
        }
    }

    public Material? Material { get; set; }

    /// <summary>The side from which <see cref="FillAmount"/> reveals the sprite; null draws all of it.</summary>
    public FillFrom? Fill { get; set; }

    /// <summary>Whether other graphics must adjoin the sprite without a seam.</summary>
    public bool IsTile { get; set; }

    /// <summary>The visible fraction of the image, from 0 to 1.</summary>
    public float FillAmount { get; set; } = 1;

    /// <summary>A suffix of the sprite's name, such as "-hover". If that sprite exists, it is drawn instead.</summary>
    public string Variant
    {
        get;
        set
        {
            field = value;
            SelectVariant();
        }
    } = "";

    /// <summary>Shows the sprite at a path in "Images0" at its native size.</summary>
    public void Show(string sprite)
    {
        Sprite = Ui.SpriteAt(sprite);
        SetNativeSize();
    }

    /// <summary>Takes the size and the pivot from the sprite.</summary>
    public void SetNativeSize()
    {
        if (_sprite is null)
            return;
        var bounds = _sprite.Bounds;
        Rect.Pivot = new Vector2(-bounds.X, -bounds.Y) / bounds.Size;
        Rect.Size = bounds.Size;
    }

    private void SelectVariant() => _shown = (Variant == "" ? null : _sprite?.Variant(Variant)) ?? _sprite;

    protected internal override void Draw(Painter painter)
    {
        if (Fill is { } from)
            painter.Fill(_shown, Transform.World, Rect.Area, from, FillAmount, Color, Material);
        else
            painter.Stretch(_shown, Transform.World, Rect.Area, Color, Material, IsTile);
    }
}
