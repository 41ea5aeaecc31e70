namespace Climbrace.Host;

/// <summary>Shows a picture, stretched into its rectangle; its edges keep their size if the picture says so.</summary>
public sealed class Image : Graphic
{
    private Sprite? _sprite, _shown;

    public Sprite? Sprite
    {
        get => _sprite;
        set
        {
            _sprite = value;
            Choose();
        }
    }

    public Material? Material { get; set; }

    /// <summary>The side from which <see cref="FillAmount"/> uncovers the picture, or none to show all of it.</summary>
    public FillFrom? Fill { get; set; }

    /// <summary>0 to 1.</summary>
    public float FillAmount { get; set; } = 1;

    /// <summary>The ending of the picture's name with which a widget shows its state, whichever picture that is.</summary>
    internal string Variant
    {
        get;
        set
        {
            field = value;
            Choose();
        }
    } = "";

    /// <summary>Takes the picture's own size, and its pivot.</summary>
    public void SetNativeSize()
    {
        if (_sprite is null)
            return;
        var bounds = _sprite.Bounds;
        Rect.Pivot = new Vector2(-bounds.X, -bounds.Y) / bounds.Size;
        Rect.Size = bounds.Size;
    }

    private void Choose() => _shown = (Variant == "" ? null : _sprite?.Variant(Variant)) ?? _sprite;

    protected internal override void Draw(Painter painter)
    {
        if (Fill is { } from)
            painter.Fill(_shown, Transform.World, Rect.Area, from, FillAmount, Color, Material);
        else
            painter.Stretch(_shown, Transform.World, Rect.Area, Color, Material);
    }
}
