using System.Runtime.InteropServices;
using SkiaSharp;

namespace Climbrace.Host;

/// <summary>
/// A quad's blend mode and shader effects, each 0 to 255. Consecutive quads with the same style and texture share a
/// draw call.
/// </summary>
internal readonly record struct QuadStyle(bool IsAdditive = false, byte Greyscale = 0, byte Flash = 0, byte Dissolve = 0)
{
    public bool IsPlain => (Greyscale | Flash | Dissolve) == 0;
}

/// <summary>
/// Collects quads in draw order and submits each run to Skia as one triangle list, without allocating.
/// </summary>
internal sealed unsafe class QuadBatch : IDisposable
{
    private const int Capacity = 4096;
    private const int Subdivisions = 16;
    private const float PieceSize = 1f / Subdivisions;
    private const float NearPlane = .01f;

    private static readonly SpritePart[] Pieces =
    [
        .. from row in Enumerable.Range(0, Subdivisions)
           from column in Enumerable.Range(0, Subdivisions)
           select new SpritePart(SKRect.Create(column * PieceSize, row * PieceSize, PieceSize, PieceSize)),
    ];

    private readonly SKRuntimeEffect _effect = SKRuntimeEffect.CreateShader("""
        uniform shader texture;
        uniform float3 amount; // greyscale, white flash, dissolve

        float grain(float2 cell) { return fract(sin(dot(cell, float2(12.9898, 78.233))) * 43758.5453); }

        half4 main(float2 p) {
            half4 c = texture.eval(p);
            c.rgb = mix(c.rgb, half3(dot(c.rgb, half3(.299, .587, .114))), half(amount.x));
            c.rgb = mix(c.rgb, half3(c.a), half(amount.y));
            float2 cell = floor(p / 9), at = smoothstep(0, 1, fract(p / 9));
            float cloud = mix(
                mix(grain(cell), grain(cell + float2(1, 0)), at.x),
                mix(grain(cell + float2(0, 1)), grain(cell + 1), at.x),
                at.y);
            float left = cloud * .98 + .01 - amount.z;
            // A bright rim along the dissolving edge.
            c.rgb = mix(c.rgb, half3(c.a), half(amount.z > 0 && left < .07 ? .8 : 0));
            return left < 0 ? half4(0) : c;
        }
        """, out _);
    private readonly SKPaint _paint = new() { Color = SKColors.White }; // multiplies the vertex colours
    private readonly SKPoint[] _corners = new SKPoint[Capacity * 4];
    private readonly SKPoint[] _texels = new SKPoint[Capacity * 4];
    private readonly uint[] _colors = new uint[Capacity * 4];
    private readonly ushort[] _indices = new ushort[Capacity * 6];
    private SKShader? _texture;
    private QuadStyle _style;
    private int _count;
    private bool _tinted;
    private bool _translucent;

    public SKCanvas Canvas { get; set; } = null!;

    /// <summary>Quads outside this rectangle are culled.</summary>
    public SKRect Visible { get; set; }

    public QuadBatch()
    {
        ReadOnlySpan<int> triangles = [0, 1, 2, 0, 2, 3];
        for (int i = 0; i < _indices.Length; i++)
            _indices[i] = (ushort)(i / 6 * 4 + triangles[i % 6]);
    }

    /// <param name="transform">Transforms the quad's plane to pixels, with the perspective divisor in w.</param>
    /// <param name="source">In texels; its top edge maps to the top of <paramref name="rect"/>.</param>
    public void Add(in Matrix4x4 transform, SKShader texture, SKRect source, in RectF rect, uint color,
        QuadStyle style, ReadOnlySpan<SpritePart> parts)
    {
        Vector4 right = new(transform.M11, transform.M12, 0, transform.M14);
        var down = -new Vector4(transform.M21, transform.M22, 0, transform.M24);
        var origin = new Vector4(transform.M41, transform.M42, 0, transform.M44) + right * rect.Left - down * rect.Top;
        right *= rect.Width;
        down *= rect.Height;
        float nearest = origin.W + Math.Min(right.W, 0) + Math.Min(down.W, 0);
        float farthest = origin.W + Math.Max(right.W, 0) + Math.Max(down.W, 0);
        if (farthest < NearPlane)
            return;

        // Texture mapping is affine, so a quad under strong perspective is subdivided to hide the distortion.
        bool isDistorted = farthest >= nearest * 1.1f;
        // The corners of a sprite's own parts lie on the edges of the parts above and below. Unless the rows are horizontal,
        // the rounding of these corners makes single pixels show the background, or the sprite twice. Pieces share corners.
        // Undivided, a sprite much larger than the window would be bent by software drivers.
        bool hasGaps = parts.Length > 1 && (right.Y != 0 || right.W != 0);
        if (isDistorted || hasGaps)
            parts = Pieces;
        foreach (ref readonly var part in parts)
        {
            var partTexture = part.IsGradient && style == default ? null : texture;
            if (partTexture != _texture || style != _style)
                Flush();
            _texture = partTexture;
            _style = style;
            AddPiece(origin, right, down, source, part, color);
        }
    }

    private void AddPiece(
        in Vector4 origin, in Vector4 right, in Vector4 down, in SKRect source, in SpritePart part, uint color)
    {
        if (_count == Capacity)
            Flush();
        uint upper = _texture is null ? Tint(part.Upper, color) : color;
        uint lower = _texture is null ? Tint(part.Lower, color) : color;
        float left = float.MaxValue;
        float top = float.MaxValue;
        float rightmost = float.MinValue;
        float bottom = float.MinValue;
        for (int i = 0; i < 4; i++)
        {
            float across = i is 1 or 2 ? part.Area.Right : part.Area.Left;
            float below = i >= 2 ? part.Area.Bottom : part.Area.Top;
            var point = origin + right * across + down * below;
            if (point.W < NearPlane)
                return;
            float x = point.X / point.W;
            float y = point.Y / point.W;
            left = Math.Min(left, x);
            rightmost = Math.Max(rightmost, x);
            top = Math.Min(top, y);
            bottom = Math.Max(bottom, y);
            _corners[_count * 4 + i] = new(x, y);
            _texels[_count * 4 + i] = new(source.Left + source.Width * across, source.Top + source.Height * below);
            _colors[_count * 4 + i] = i >= 2 ? lower : upper;
        }
        if (rightmost < Visible.Left || left > Visible.Right || bottom < Visible.Top || top > Visible.Bottom)
            return;
        _tinted |= color != uint.MaxValue;
        _translucent |= color >> 24 != byte.MaxValue;
        _count++;
    }

    private static uint Tint(SKColor color, uint tint)
    {
        return (uint)new SKColor(
            Scale(color.Red, tint >> 16), Scale(color.Green, tint >> 8), Scale(color.Blue, tint), (byte)(tint >> 24));

        static byte Scale(byte channel, uint factor) => (byte)((channel * (byte)factor + 127) / byte.MaxValue);
    }

    /// <summary>
    /// Draws the pending quads. Call it before any other drawing, clipping or matrix change on the canvas.
    /// </summary>
    public void Flush()
    {
        if (_count == 0)
            return;
        SetShader();
        bool isTextured = _texture is not null;
        bool hasColors = _tinted || !isTextured;
        _paint.BlendMode = _style.IsAdditive ? SKBlendMode.Plus
            : isTextured || _translucent ? SKBlendMode.SrcOver
            : SKBlendMode.Src; // an opaque gradient needs no blending
        fixed (SKPoint* corner = _corners, texel = _texels)
        fixed (uint* color = _colors)
        fixed (ushort* index = _indices)
        {
            // Software rendering is twice as fast without vertex colours.
            nint vertices = sk_vertices_make_copy(
                0, _count * 4, corner, isTextured ? texel : null, hasColors ? color : null, _count * 6, index);
            sk_canvas_draw_vertices(Canvas.Handle, vertices, SKBlendMode.Modulate, _paint.Handle);
            sk_vertices_unref(vertices);
        }
        _paint.Shader = null; // Skia copies a texture that is modified while still referenced
        _count = 0;
        _tinted = false;
        _translucent = false;
    }

    /// <summary>A dissolve changes its amount in every frame, so its shader is built for each draw call.</summary>
    private void SetShader()
    {
        if (_style.IsPlain)
        {
            _paint.Shader = _texture;
            return;
        }
        var amount = new Vector3(_style.Greyscale, _style.Flash, _style.Dissolve) / 255;
        nint uniforms = sk_data_new_with_copy(&amount, sizeof(Vector3));
        nint texture = _texture!.Handle;
        nint shader = sk_runtimeeffect_make_shader(_effect.Handle, uniforms, &texture, 1, null);
        sk_paint_set_shader(_paint.Handle, shader);
        sk_shader_unref(shader);
        sk_data_unref(uniforms);
    }

    public void Dispose()
    {
        _effect.Dispose();
        _paint.Dispose();
    }

    // Skia's C API. SKVertices only accepts whole arrays, and SKRuntimeEffect allocates for every shader.
    [DllImport("libSkiaSharp")]
    private static extern nint sk_vertices_make_copy(
        int mode, int count, SKPoint* corners, SKPoint* texels, uint* colors, int indexCount, ushort* indices);

    [DllImport("libSkiaSharp")]
    private static extern void sk_vertices_unref(nint vertices);

    [DllImport("libSkiaSharp")]
    private static extern void sk_canvas_draw_vertices(
        nint canvas, nint vertices, SKBlendMode mode, nint paint);

    [DllImport("libSkiaSharp")]
    private static extern nint sk_data_new_with_copy(void* source, nint length);

    [DllImport("libSkiaSharp")]
    private static extern void sk_data_unref(nint data);

    [DllImport("libSkiaSharp")]
    private static extern nint sk_runtimeeffect_make_shader(
        nint effect, nint uniforms, nint* children, nint childCount, SKMatrix* matrix);

    [DllImport("libSkiaSharp")]
    private static extern void sk_shader_unref(nint shader);

    [DllImport("libSkiaSharp")]
    private static extern void sk_paint_set_shader(nint paint, nint shader);
}
