using SkiaSharp;

namespace Climbrace.Host;

/// <summary>The side from which a partly filled sprite grows.</summary>
public enum FillFrom { Left, Right, Bottom, Top }

/// <summary>
/// Draws sprites, rectangles and text for one camera or canvas. Each call takes a world matrix and draws on its plane,
/// with x right and y up. Later calls draw over earlier ones.
/// </summary>
public sealed class Painter : IDisposable
{
    private readonly QuadBatch _batch = new();
    private readonly SpriteTextures _textures;
    private readonly SKPaint _paint = new() { IsAntialias = true, StrokeJoin = SKStrokeJoin.Round };
    private SKCanvas _canvas = null!;
    private Matrix4x4 _view;

    internal Painter(SpriteTextures textures) => _textures = textures;

    /// <summary>Multiplies the alpha of everything drawn.</summary>
    internal float Opacity { get; set; } = 1;

    /// <summary>Multiplies the colour of every sprite that is not additive.</summary>
    internal Color Ambient { get; set; } = Color.White;

    /// <summary>Begins the pass of a camera or canvas.</summary>
    /// <param name="view">Transforms world space to canvas pixels (y down), with the perspective divisor in w.</param>
    internal void Begin(SKCanvas canvas, in Matrix4x4 view, SKRect visible)
    {
        _canvas = canvas;
        _view = view;
        Opacity = 1;
        Ambient = Color.White;
        _batch.Canvas = canvas;
        _batch.Visible = visible;
    }

    internal void End() => _batch.Flush();

    /// <summary>Draws the sprite at its native size around its pivot.</summary>
    /// <param name="scale">
    /// Local units per sprite unit: 1 on a canvas, 1 / <see cref="Sprite.PixelsPerUnit"/> in the world.
    /// </param>
    public void Draw(Sprite? sprite, in Matrix4x4 world, Color color, Material? material = null, float scale = 1)
    {
        if (sprite is null || !ResolveColor(ref color, material))
            return;
        var bounds = sprite.Bounds;
        var rect = new RectF(bounds.X * scale, bounds.Y * scale, bounds.Width * scale, bounds.Height * scale);
        var transform = world * _view;
        if (!IsInView(transform, rect))
            return;
        if (_textures.Find(sprite, PixelsPerUnit(transform, rect) * scale) is not { } raster)
            return;
        var style = material?.Style ?? default;
        _batch.Add(transform, raster.Page!.Shader, raster.Source, rect, color.ToArgb(), style, raster.Parts);
    }

    /// <summary>Stretches the sprite over a rectangle, nine-sliced if it has slices.</summary>
    /// <param name="isTile">Whether other drawings must adjoin the sprite without a seam.</param>
    public void Stretch(Sprite? sprite, in Matrix4x4 world, in RectF rect, Color color, Material? material = null,
        bool isTile = false) =>
        Stretch(sprite, world, rect, rect, color, material, isTile);

    /// <summary>Draws a fraction (0 to 1) of the stretched sprite, starting from one side.</summary>
    public void Fill(Sprite? sprite, in Matrix4x4 world, in RectF rect, FillFrom from, float amount, Color color,
        Material? material = null)
    {
        amount = Math.Clamp(amount, 0, 1);
        float width = rect.Width * amount;
        float height = rect.Height * amount;
        Stretch(sprite, world, rect, from switch
        {
            FillFrom.Left => rect with { Width = width },
            FillFrom.Right => rect with { X = rect.Right - width, Width = width },
            FillFrom.Bottom => rect with { Height = height },
            _ => rect with { Y = rect.Top - height, Height = height },
        }, color, material);
    }

    /// <summary>Tiles the sprite over a rectangle. <paramref name="offset"/> is a fraction of the tile size.</summary>
    public void Scroll(Sprite? sprite, in Matrix4x4 world, in RectF rect, Vector2 size, Vector2 offset, Color color,
        Material? material = null)
    {
        float left = rect.Left - (offset.X - MathF.Floor(offset.X)) * size.X;
        float bottom = rect.Bottom - (offset.Y - MathF.Floor(offset.Y)) * size.Y;
        for (int row = 0; bottom + row * size.Y < rect.Top; row++)
        {
            for (int column = 0; left + column * size.X < rect.Right; column++)
            {
                var tile = new RectF(left + column * size.X, bottom + row * size.Y, size.X, size.Y);
                Stretch(sprite, world, tile, rect, color, material, isTile: true);
            }
        }
    }

    /// <summary>Draws a solid rectangle.</summary>
    public void Fill(in Matrix4x4 world, in RectF rect, Color color, Material? material = null)
    {
        if (!ResolveColor(ref color, material))
            return;
        _batch.Flush();
        _paint.Color = new(color.ToArgb());
        SetCanvasMatrix(world);
        _paint.BlendMode = material is { IsAdditive: true } ? SKBlendMode.Plus : SKBlendMode.SrcOver;
        _paint.IsAntialias = false; // soft edges would show as a seam between adjacent translucent rectangles
        _canvas.DrawRect(rect.X, -rect.Top, rect.Width, rect.Height, _paint);
        _paint.IsAntialias = true;
        _paint.BlendMode = SKBlendMode.SrcOver;
        _canvas.ResetMatrix();
    }

    /// <summary>Draws text over its effects; the first effect is at the bottom.</summary>
    /// <param name="corner">The position of the layout's upper left corner.</param>
    public void Draw(
        TextLayout text, in Matrix4x4 world, Vector2 corner, Color color, ReadOnlySpan<TextEffect> effects = default)
    {
        float opacity = color.A * Opacity;
        float margin = text.Size.Y; // space for effects and tall glyphs
        var bounds = RectF.Between(corner.X + text.Extent.Left - margin, corner.Y - 2 * margin,
            corner.X + text.Extent.Right + margin, corner.Y + margin);
        if (opacity <= 0 || !IsInView(world * _view, bounds))
            return;
        _batch.Flush();
        _canvas.SetMatrix(RoundForGlyphCache(ToCanvasMatrix(world)));
        corner.Y = -corner.Y;

        // Glyphs overlap their outlines, so translucent text is composited in a layer.
        bool isTranslucent = opacity < 1;
        if (isTranslucent)
        {
            _paint.ColorF = new(0, 0, 0, opacity);
            _canvas.SaveLayer(new SKRect(bounds.Left, -bounds.Top, bounds.Right, -bounds.Bottom), _paint);
        }

        foreach (ref readonly var effect in effects)
        {
            _paint.Color = new(effect.Color.ToArgb());
            _paint.Style = effect.Width > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
            _paint.StrokeWidth = effect.Width * 2;
            text.Draw(_canvas, corner + effect.Offset * new Vector2(1, -1), _paint, withTags: false);
        }
        _paint.Style = SKPaintStyle.Fill;
        _paint.Color = new((color with { A = 1 }).ToArgb());
        text.Draw(_canvas, corner, _paint, withTags: true);

        if (isTranslucent)
            _canvas.Restore();
        _canvas.ResetMatrix();
    }

    /// <summary>
    /// Composites everything up to <see cref="EndGroup"/> in one layer, so that the parts of a translucent object do
    /// not show through each other.
    /// </summary>
    /// <param name="area">The group's bounds in local space.</param>
    /// <param name="opacity">The alpha of the material that all its parts share.</param>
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

    /// <summary>Clips drawing to the rectangle until <see cref="Unclip"/>. Clips may be nested.</summary>
    public void Clip(in Matrix4x4 world, in RectF rect)
    {
        _batch.Flush();
        _canvas.Save();
        SetCanvasMatrix(world);
        // Without antialiasing this is a scissor test. Soft edges would need shaders that stall the first slide.
        _canvas.ClipRect(SKRect.Create(rect.X, -rect.Top, rect.Width, rect.Height));
        _canvas.ResetMatrix();
        _batch.Visible = _canvas.DeviceClipBounds;
    }

    public void Unclip()
    {
        _batch.Flush();
        _canvas.Restore();
        _batch.Visible = _canvas.DeviceClipBounds;
    }

    /// <param name="isTile">Insets the source by half a texel, so that filtering leaves no seams between tiles.</param>
    private void Stretch(Sprite? sprite, in Matrix4x4 world, in RectF rect, in RectF crop, Color color,
        Material? material, bool isTile = false)
    {
        if (sprite is null || crop.Width <= 0 || crop.Height <= 0 || !ResolveColor(ref color, material))
            return;
        var transform = world * _view;
        float scale = sprite.Slices is null ? Math.Max(rect.Width / sprite.Size.X, rect.Height / sprite.Size.Y) : 1;
        if (!IsInView(transform, rect)
            || _textures.Find(sprite, PixelsPerUnit(transform, rect) * scale) is not { } raster)
            return;

        var shader = raster.Page!.Shader;
        var source = raster.Source;
        uint tint = color.ToArgb();
        var style = material?.Style ?? default;
        if (isTile)
            source.Inflate(-.5f, -.5f);
        if (sprite.Slices is not { } edges)
        {
            if (crop == rect && !isTile)
                _batch.Add(transform, shader, source, rect, tint, style, raster.Parts);
            else
                AddPart(transform, shader, source, rect, crop, tint, style);
            return;
        }

        // The borders shrink proportionally when the rectangle is too small for them.
        float scaleX = Math.Min(1, rect.Width / Math.Max(edges.Left + edges.Right, 1));
        float scaleY = Math.Min(1, rect.Height / Math.Max(edges.Top + edges.Bottom, 1));
        ReadOnlySpan<float> x =
            [rect.Left, rect.Left + edges.Left * scaleX, rect.Right - edges.Right * scaleX, rect.Right];
        ReadOnlySpan<float> y =
            [rect.Top, rect.Top - edges.Top * scaleY, rect.Bottom + edges.Bottom * scaleY, rect.Bottom];
        float texels = raster.Scale;
        ReadOnlySpan<float> u =
            [source.Left, source.Left + edges.Left * texels, source.Right - edges.Right * texels, source.Right];
        ReadOnlySpan<float> v =
            [source.Top, source.Top + edges.Top * texels, source.Bottom - edges.Bottom * texels, source.Bottom];
        for (int row = 0; row < 3; row++)
            for (int column = 0; column < 3; column++)
                AddPart(transform, shader, new(u[column], v[row], u[column + 1], v[row + 1]),
                    RectF.Between(x[column], y[row + 1], x[column + 1], y[row]), crop, tint, style);
    }

    /// <summary>Adds the portion of the quad <paramref name="rect"/> that is inside <paramref name="crop"/>.</summary>
    private void AddPart(in Matrix4x4 transform, SKShader shader, SKRect source, in RectF rect, in RectF crop,
        uint tint, QuadStyle style)
    {
        float left = Math.Max(rect.Left, crop.Left);
        float right = Math.Min(rect.Right, crop.Right);
        float bottom = Math.Max(rect.Bottom, crop.Bottom);
        float top = Math.Min(rect.Top, crop.Top);
        if (left >= right || bottom >= top)
            return;
        float texelsAcross = source.Width / rect.Width;
        float texelsDown = source.Height / rect.Height;
        var cut = new SKRect(
            source.Left + (left - rect.Left) * texelsAcross, source.Top + (rect.Top - top) * texelsDown,
            source.Right - (rect.Right - right) * texelsAcross, source.Bottom - (bottom - rect.Bottom) * texelsDown);
        _batch.Add(transform, shader, cut, RectF.Between(left, bottom, right, top), tint, style, RasterizedSprite.Whole);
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

    /// <summary>A cheap culling test: most rows of a long list are outside their clip rectangle.</summary>
    private bool IsInView(in Matrix4x4 transform, in RectF rect)
    {
        var center = Vector4.Transform(new Vector4(rect.Center, 0, 1), transform);
        if (center.W <= 0)
            return true; // the centre is behind the camera, but an edge may still be visible
        float x = center.X / center.W;
        float y = center.Y / center.W;
        float radius = rect.Size.Length() / 2 * PixelsPerUnit(transform, rect);
        var visible = _batch.Visible;
        return x + radius > visible.Left && x - radius < visible.Right
            && y + radius > visible.Top && y - radius < visible.Bottom;
    }

    /// <summary>Screen pixels per local unit at the centre of the rectangle.</summary>
    private static float PixelsPerUnit(in Matrix4x4 transform, in RectF rect)
    {
        var center = rect.Center;
        float depth = transform.M44 + center.X * transform.M14 + center.Y * transform.M24;
        float scaleX = new Vector2(transform.M11, transform.M12).LengthSquared();
        float scaleY = new Vector2(transform.M21, transform.M22).LengthSquared();
        return MathF.Sqrt(Math.Max(scaleX, scaleY)) / Math.Max(depth, 1e-3f);
    }

    /// <summary>Sets the matrix for direct Skia calls, which have y pointing down.</summary>
    private void SetCanvasMatrix(in Matrix4x4 world) => _canvas.SetMatrix(ToCanvasMatrix(world));

    private SKMatrix ToCanvasMatrix(in Matrix4x4 world)
    {
        var m = world * _view;
        return new(m.M11, -m.M21, m.M41, m.M12, -m.M22, m.M42, m.M14, -m.M24, m.M44);
    }

    /// <summary>
    /// Rounds scale and rotation by at most 0.2 %, and the position to a quarter of a pixel. Skia caches a text per
    /// exact matrix, so it would prepare a moving label again in every frame and search an ever longer list for it.
    /// </summary>
    private static SKMatrix RoundForGlyphCache(SKMatrix matrix)
    {
        const int precisionBits = 8;
        const int subpixels = 4;
        float size = Math.Max(Math.Abs(matrix.ScaleX), Math.Abs(matrix.SkewY));
        if (!float.IsNormal(size) || !float.IsNormal(matrix.Persp2))
            return matrix;

        float step = MathF.ScaleB(1, MathF.ILogB(size) - precisionBits);
        return matrix with
        {
            ScaleX = Round(matrix.ScaleX),
            ScaleY = Round(matrix.ScaleY),
            SkewX = Round(matrix.SkewX),
            SkewY = Round(matrix.SkewY),
            TransX = MathF.Round(matrix.TransX * subpixels / matrix.Persp2) * matrix.Persp2 / subpixels,
            TransY = MathF.Round(matrix.TransY * subpixels / matrix.Persp2) * matrix.Persp2 / subpixels,
        };

        float Round(float value) => MathF.Round(value / step) * step;
    }

    public void Dispose()
    {
        _batch.Dispose();
        _paint.Dispose();
    }
}
