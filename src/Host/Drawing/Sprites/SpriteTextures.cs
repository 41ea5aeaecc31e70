using System.Runtime.InteropServices;
using SkiaSharp;

namespace Climbrace.Host;

/// <summary>
/// Draws sprites into textures as they are needed, at the size at which they are seen: sharp on every screen, and without
/// the rough edges of a picture that is scaled down. Workers draw, the main thread places.
/// </summary>
internal sealed class SpriteTextures : IDisposable
{
    private const int PageSize = 2048, MaxSide = 8192;
    private const int LevelCount = 16, BaseLevel = 5;      // half an octave apart; the fifth is that of the canvas
    private const int RequestsBeforeRasterizing = 12;                // frames before a picture that only passes through a size gets pixels for it
    private const long MaxBytes = 768L << 20;
    private const int PixelsPerFrame = 1 << 20;     // of what is not seen yet: more would be felt

    private static readonly float[] LevelScales = [.. Enumerable.Range(0, LevelCount).Select(size => MathF.Pow(2, (BaseLevel - size) / 2f))];
    private static readonly Global<SpriteTextures?> OfWindow = new();

    private readonly GRContext? _gpu;
    private readonly List<TexturePage> _pages = [], _large = [];
    private readonly List<RasterizedSprite> _waiting = [];
    private readonly HashSet<Sprite> _known = [];
    private readonly Dictionary<(Sprite, int), int> _requestCounts = [];
    private float _scale = 1;
    private long _bytes;
    private bool _isIncomplete;

    /// <param name="gpu">None for pictures in memory.</param>
    public SpriteTextures(GRContext? gpu)
    {
        _gpu = gpu;
        if (gpu is not null)
            OfWindow.Value = this;
    }

    /// <summary>Begins with a picture that was just loaded: before it is seen, it will be ready.</summary>
    public static void Prepare(Sprite sprite)
    {
        if (OfWindow.Value is { } textures && sprite.Rasters is null)
            textures.Request(sprite, BaseLevel);
    }

    /// <summary>Pixels to a canvas unit. A change draws everything anew.</summary>
    public float Scale
    {
        get => _scale;
        set
        {
            if (_scale == value)
                return;
            Clear();
            _scale = value;
        }
    }

    /// <summary>Asks everybody to let go of textures: one that is still held would be copied when something is added to it.</summary>
    public Action? Changing { get; set; }

    /// <summary>Whether every sprite gets the pixels of its very size, however long that takes.</summary>
    public bool IsExact { get; set; }

    /// <summary>The best pixels there are. None when they are still being made: see <see cref="Complete"/>.</summary>
    public RasterizedSprite? Find(Sprite sprite, float scale)
    {
        int size = Math.Clamp(BaseLevel + (int)MathF.Round(2 * MathF.Log2(_scale / Math.Max(scale, 1e-6f))), 0, LevelCount - 1);
        while (Math.Max(sprite.Size.X, sprite.Size.Y) * ScaleOf(size) > MaxSide && size < LevelCount - 1)
            size++;

        var renderings = sprite.Rasters;
        if (renderings?[size] is { Page: not null } fitting)
            return fitting;

        var best = renderings is null ? null : Nearest(renderings, size);
        if (best is null || IsExact)
        {
            // What grows from nothing is drawn at its full size at once.
            Request(sprite, IsExact ? size : Math.Min(size, BaseLevel)).IsNeededNow = true;
            _isIncomplete = true;
        }
        else if (++CollectionsMarshal.GetValueRefOrAddDefault(_requestCounts, (sprite, size), out _) == RequestsBeforeRasterizing)
        {
            Request(sprite, size);
        }
        return best;
    }

    /// <summary>
    /// Places what the workers have finished. True when something was missing in the frame that was just drawn; then it waits, and
    /// the frame is to be drawn again.
    /// </summary>
    public bool Complete()
    {
        bool wasLacking = _isIncomplete;
        _isIncomplete = false;
        if (wasLacking)
        {
            foreach (var rendering in _waiting)
                if (rendering.IsNeededNow)
                    rendering.Wait();
            _waiting.Sort(static (a, b) => a.Height.CompareTo(b.Height)); // rows of like heights waste the least
        }

        long room = wasLacking ? long.MaxValue : PixelsPerFrame;
        for (int i = _waiting.Count - 1; i >= 0 && room > 0; i--)
        {
            if (!_waiting[i].IsDone)
                continue;
            Changing?.Invoke();
            Upload(_waiting[i]);
            room -= _waiting[i].Width * _waiting[i].Height;
            _waiting.RemoveAt(i);
        }
        return wasLacking;
    }

    private float ScaleOf(int size) => _scale * LevelScales[size];

    /// <summary>Rather larger pixels than smaller ones.</summary>
    private static RasterizedSprite? Nearest(RasterizedSprite?[] renderings, int size)
    {
        for (int i = size; i >= 0; i--)
            if (renderings[i] is { Page: not null } larger)
                return larger;
        for (int i = size + 1; i < LevelCount; i++)
            if (renderings[i] is { Page: not null } smaller)
                return smaller;
        return null;
    }

    private RasterizedSprite Request(Sprite sprite, int size)
    {
        var renderings = sprite.Rasters ??= new RasterizedSprite?[LevelCount];
        if (renderings[size] is { } asked)
            return asked;
        _known.Add(sprite);
        var rendering = renderings[size] = new(sprite, ScaleOf(size));
        _waiting.Add(rendering);
        rendering.Start();
        return rendering;
    }

    private void Upload(RasterizedSprite rendering)
    {
        var (width, height) = (rendering.Width, rendering.Height);
        if (Math.Max(width, height) > PageSize / 2)
        {
            var own = AddPage(_large, width, height);
            own.TryReserve(width, height, out var corner);
            rendering.Upload(own, corner);
            return;
        }

        // Older pages keep their gaps: what is loaded together is drawn together.
        if (_pages.Count == 0 || !_pages[^1].TryReserve(width, height, out var at))
            AddPage(_pages, PageSize, PageSize).TryReserve(width, height, out at);
        rendering.Upload(_pages[^1], at);
    }

    private TexturePage AddPage(List<TexturePage> pages, int width, int height)
    {
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var surface = (_gpu is null ? SKSurface.Create(info) : SKSurface.Create(_gpu, false, info))
            ?? throw new InvalidOperationException($"no memory for a texture of {width} × {height}");
        surface.Canvas.Clear();
        _bytes += info.BytesSize64;
        pages.Add(new(surface, Math.Max(width, height)));
        return pages[^1];
    }

    /// <summary>Begins anew when the pictures of former screens fill the memory. Between frames only.</summary>
    public void Trim()
    {
        if (_bytes > MaxBytes)
            Clear();
    }

    private void Clear()
    {
        Changing?.Invoke();
        foreach (var rendering in _waiting)
            rendering.Wait();
        _waiting.Clear();
        foreach (var sprite in _known)
            sprite.Rasters = null;
        _known.Clear();
        _requestCounts.Clear();
        _pages.ForEach(page => page.Dispose());
        _large.ForEach(page => page.Dispose());
        _pages.Clear();
        _large.Clear();
        _bytes = 0;
    }

    public void Dispose()
    {
        Clear();
        if (OfWindow.Value == this)
            OfWindow.Value = null;
    }
}
