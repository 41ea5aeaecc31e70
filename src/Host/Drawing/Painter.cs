using SkiaSharp;

namespace Climbrace.Host;

/// <summary>The side from which a filled picture grows.</summary>
public enum FillFrom { Left, Right, Bottom, Top }

/// <summary>
/// Draws what one camera or canvas shows. Everything is placed by a world matrix: the plane of a picture is x to the right and
/// y upwards. What is drawn later covers what was drawn before.
/// </summary>
public sealed class Painter : IDisposable
{
    private readonly QuadBatch _batch = new();
    private readonly SpriteTextures _textures;
    private readonly SKPaint _paint = new() { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
    private SKCanvas _canvas = null!;
    private Matrix4x4 _view;

    internal Painter(SpriteTextures textures)
    {
        _textures = textures;
        textures.Changing = _batch.ReleaseTextures;
    }

    /// <summary>Fades all that is drawn.</summary>
    internal float Opacity { get; set; } = 1;

    /// <summary>The light on all pictures that are not light themselves.</summary>
    internal Color Ambient { get; set; } = Color.White;

    /// <summary>Begins a camera's or canvas's turn.</summary>
    /// <param name="view">From the world to pixels of the canvas, y downwards, with the perspective's depth in w.</param>
    internal void Begin(SKCanvas canvas, in Matrix4x4 view, SKRect visible)
    {
        (_canvas, _view, Opacity, Ambient) = (canvas, view, 1, Color.White);
        _batch.Canvas = canvas;
        _batch.Visible = visible;
    }

    internal void End() => _batch.Flush();

    /// <summary>The sprite in its own size about its pivot.</summary>
    /// <param name="scale">Units of the matrix to one of the sprite: 1 on a canvas, 1 / <see cref="Sprite.PixelsPerUnit"/> in the world.</param>
    public void Draw(Sprite? sprite, in Matrix4x4 world, Color color, Material? material = null, float scale = 1)
    {
        if (sprite is null || !ResolveColor(ref color, material))
            return;
        var bounds = sprite.Bounds;
        var place = new RectF(bounds.X * scale, bounds.Y * scale, bounds.Width * scale, bounds.Height * scale);
        var transform = world * _view;
        if (IsInView(transform, place) && _textures.Find(sprite, PixelsPerUnit(transform, place) * scale) is { } pixels)
            _batch.Add(transform, pixels.Page!.Shader, pixels.Source, place, color.ToArgb(), material?.Style ?? default, pixels.Parts);
    }

    /// <summary>The sprite stretched into a rectangle, by slices if it has them.</summary>
    public void Stretch(Sprite? sprite, in Matrix4x4 world, in RectF place, Color color, Material? material = null) =>
        Stretch(sprite, world, place, place, color, material);

    /// <summary>Only a part of the stretched sprite: from one side up to <paramref name="amount"/> of 1.</summary>
    public void Fill(Sprite? sprite, in Matrix4x4 world, in RectF place, FillFrom from, float amount, Color color, Material? material = null)
    {
        amount = Math.Clamp(amount, 0, 1);
        var (width, height) = (place.Width * amount, place.Height * amount);
        Stretch(sprite, world, place, from switch
        {
            FillFrom.Left => place with { Width = width },
            FillFrom.Right => place with { X = place.Right - width, Width = width },
            FillFrom.Bottom => place with { Height = height },
            _ => place with { Y = place.Top - height, Height = height },
        }, color, material);
    }

    /// <summary>The rectangle as a window on an endless pattern of the sprite, moved by parts of the size of one.</summary>
    public void Scroll(Sprite? sprite, in Matrix4x4 world, in RectF place, Vector2 size, Vector2 offset, Color color, Material? material = null)
    {
        float left = place.Left - (offset.X - MathF.Floor(offset.X)) * size.X, bottom = place.Bottom - (offset.Y - MathF.Floor(offset.Y)) * size.Y;
        for (int row = 0; bottom + row * size.Y < place.Top; row++)
            for (int column = 0; left + column * size.X < place.Right; column++)
                Stretch(sprite, world, new(left + column * size.X, bottom + row * size.Y, size.X, size.Y), place, color, material, joins: true);
    }

    /// <summary>A plain rectangle.</summary>
    public void Fill(in Matrix4x4 world, in RectF place, Color color, Material? material = null)
    {
        if (!ResolveColor(ref color, material))
            return;
        _batch.Flush();
        _paint.Color = new(color.ToArgb());
        SetCanvasMatrix(world);
        _paint.BlendMode = material is { IsAdditive: true } ? SKBlendMode.Plus : SKBlendMode.SrcOver;
        _canvas.DrawRect(place.X, -place.Top, place.Width, place.Height, _paint);
        _paint.BlendMode = SKBlendMode.SrcOver;
        _canvas.ResetMatrix();
    }

    /// <summary>A text with its effects behind it, the first one lowest.</summary>
    /// <param name="corner">Where the layout's upper left corner lies.</param>
    public void Draw(TextLayout text, in Matrix4x4 world, Vector2 corner, Color color, ReadOnlySpan<TextEffect> effects = default)
    {
        float opacity = color.A * Opacity;
        float room = text.Size.Y; // for what effects and tall letters need around the lines
        var around = RectF.Between(corner.X + text.Extent.Left - room, corner.Y - 2 * room, corner.X + text.Extent.Right + room, corner.Y + room);
        if (opacity <= 0 || !IsInView(world * _view, around))
            return;
        _batch.Flush();
        SetCanvasMatrix(world);
        corner.Y = -corner.Y;

        // Letters and outlines lie over each other, so a faint text fades as one.
        bool isFaint = opacity < 1;
        if (isFaint)
        {
            _paint.ColorF = new(0, 0, 0, opacity);
            _canvas.SaveLayer(new SKRect(around.Left, -around.Top, around.Right, -around.Bottom), _paint);
        }

        foreach (ref readonly var effect in effects)
        {
            _paint.Color = new(effect.Color.ToArgb());
            (_paint.Style, _paint.StrokeWidth) = (effect.Width > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill, effect.Width * 2);
            text.Draw(_canvas, corner + effect.Offset * new Vector2(1, -1), _paint, withTags: false);
        }
        _paint.Style = SKPaintStyle.Fill;
        _paint.Color = new((color with { A = 1 }).ToArgb());
        text.Draw(_canvas, corner, _paint, withTags: true);

        if (isFaint)
            _canvas.Restore();
        _canvas.ResetMatrix();
    }

    /// <summary>All that is drawn until <see cref="EndGroup"/> fades as one picture: its parts do not show through each other.</summary>
    /// <param name="area">Holds all of it, on the plane of the matrix.</param>
    /// <param name="opacity">That of the material of all its parts.</param>
    public void BeginGroup(in Matrix4x4 world, in RectF area, float opacity)
    {
        _batch.Flush();
        SetCanvasMatrix(world);
        _paint.ColorF = new(0, 0, 0, opacity);
        _canvas.SaveLayer(new SKRect(area.Left, -area.Top, area.Right, -area.Bottom), _paint);
        _canvas.ResetMatrix();
        Opacity /= opacity;
    }

    public void EndGroup(float opacity)
    {
        _batch.Flush();
        _canvas.Restore();
        _canvas.ResetMatrix();
        Opacity *= opacity;
    }

    /// <summary>Until <see cref="Unclip"/> only what lies in the rectangle is drawn. Clips may lie in one another.</summary>
    public void Clip(in Matrix4x4 world, in RectF place)
    {
        _batch.Flush();
        _canvas.Save();
        SetCanvasMatrix(world);
        _canvas.ClipRect(SKRect.Create(place.X, -place.Top, place.Width, place.Height), antialias: true);
        _canvas.ResetMatrix();
        _batch.Visible = _canvas.DeviceClipBounds;
    }

    public void Unclip()
    {
        _batch.Flush();
        _canvas.Restore();
        _batch.Visible = _canvas.DeviceClipBounds;
    }

    /// <param name="joins">Leaves out the outermost half texels, which are mixed with what lies beside the picture on its texture.</param>
    private void Stretch(Sprite? sprite, in Matrix4x4 world, in RectF place, in RectF part, Color color, Material? material, bool joins = false)
    {
        if (sprite is null || part.Width <= 0 || part.Height <= 0 || !ResolveColor(ref color, material))
            return;
        var transform = world * _view;
        float scale = sprite.Slices is null ? Math.Max(place.Width / sprite.Size.X, place.Height / sprite.Size.Y) : 1;
        if (!IsInView(transform, place) || _textures.Find(sprite, PixelsPerUnit(transform, place) * scale) is not { } pixels)
            return;

        var (shader, source, tint, look) = (pixels.Page!.Shader, pixels.Source, color.ToArgb(), material?.Style ?? default);
        if (joins)
            source.Inflate(-.5f, -.5f);
        if (sprite.Slices is not { } edges)
        {
            AddPart(transform, shader, source, place, part, tint, look);
            return;
        }

        // Edges that find no room shrink together.
        float across = Math.Min(1, place.Width / Math.Max(edges.Left + edges.Right, 1));
        float down = Math.Min(1, place.Height / Math.Max(edges.Top + edges.Bottom, 1));
        ReadOnlySpan<float> x = [place.Left, place.Left + edges.Left * across, place.Right - edges.Right * across, place.Right];
        ReadOnlySpan<float> y = [place.Top, place.Top - edges.Top * down, place.Bottom + edges.Bottom * down, place.Bottom];
        ReadOnlySpan<float> u = [source.Left, source.Left + edges.Left * pixels.Scale, source.Right - edges.Right * pixels.Scale, source.Right];
        ReadOnlySpan<float> v = [source.Top, source.Top + edges.Top * pixels.Scale, source.Bottom - edges.Bottom * pixels.Scale, source.Bottom];
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
                AddPart(transform, shader, new(u[column], v[row], u[column + 1], v[row + 1]),
                    RectF.Between(x[column], y[row + 1], x[column + 1], y[row]), part, tint, look);
    }

    /// <summary>What of the picture in <paramref name="place"/> lies within <paramref name="part"/>.</summary>
    private void AddPart(in Matrix4x4 transform, SKShader shader, SKRect source, in RectF place, in RectF part, uint tint, QuadStyle look)
    {
        float left = Math.Max(place.Left, part.Left), right = Math.Min(place.Right, part.Right);
        float bottom = Math.Max(place.Bottom, part.Bottom), top = Math.Min(place.Top, part.Top);
        if (left >= right || bottom >= top)
            return;
        float texelsAcross = source.Width / place.Width, texelsDown = source.Height / place.Height;
        var cut = new SKRect(
            source.Left + (left - place.Left) * texelsAcross, source.Top + (place.Top - top) * texelsDown,
            source.Right - (place.Right - right) * texelsAcross, source.Bottom - (bottom - place.Bottom) * texelsDown);
        _batch.Add(transform, shader, cut, RectF.Between(left, bottom, right, top), tint, look, RasterizedSprite.Whole);
    }

    private bool ResolveColor(ref Color color, Material? material)
    {
        if (material is not null)
            color *= material.GetColor("_TintColor").Fade(material.GetFloat("_Alpha", 1));
        if (material is not { IsAdditive: true })
            color *= Ambient;
        color = color.Fade(Opacity);
        return color.A > 0;
    }

    /// <summary>Whether any of it can be seen: most rows of a long list lie outside their clip.</summary>
    private bool IsInView(in Matrix4x4 transform, in RectF place)
    {
        var middle = Vector4.Transform(new Vector4(place.Center, 0, 1), transform);
        if (middle.W <= 0)
            return true; // it may still reach around the viewer
        float x = middle.X / middle.W, y = middle.Y / middle.W, reach = place.Size.Length() / 2 * PixelsPerUnit(transform, place);
        var visible = _batch.Visible;
        return x + reach > visible.Left && x - reach < visible.Right && y + reach > visible.Top && y - reach < visible.Bottom;
    }

    /// <summary>Pixels to a unit of the matrix, in the middle of the rectangle.</summary>
    private static float PixelsPerUnit(in Matrix4x4 transform, in RectF place)
    {
        var middle = place.Center;
        float depth = transform.M44 + middle.X * transform.M14 + middle.Y * transform.M24;
        float across = new Vector2(transform.M11, transform.M12).LengthSquared(), up = new Vector2(transform.M21, transform.M22).LengthSquared();
        return MathF.Sqrt(Math.Max(across, up)) / Math.Max(depth, 1e-3f);
    }

    /// <summary>Skia's own drawing goes with y downwards on the plane of the matrix.</summary>
    private void SetCanvasMatrix(in Matrix4x4 world)
    {
        var m = world * _view;
        _canvas.SetMatrix(new SKMatrix(m.M11, -m.M21, m.M41, m.M12, -m.M22, m.M42, m.M14, -m.M24, m.M44));
    }

    public void Dispose()
    {
        _batch.Dispose();
        _paint.Dispose();
    }
}
