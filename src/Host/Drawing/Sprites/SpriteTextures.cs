using System.Runtime.InteropServices;
using SkiaSharp;

namespace Climbrace.Host;

/// <summary>
/// Rasterises sprites into textures on demand, at their displayed size, so they are sharp at any resolution and do not
/// alias when small. Worker threads rasterise; the main thread uploads.
/// </summary>
internal sealed class SpriteTextures : IDisposable
{
    // A software driver needs 40 ms to create a page of 2048, which is two frames. With a power of two, the rows of a page
    // compete for the same part of the processor's cache.
    private const int PageSize = 1040;
    private const int MaxSide = 8192;
    // Size levels are half an octave apart, largest first. BaseLevel matches the canvas's scale.
    private const int LevelCount = 16;
    private const int BaseLevel = 5;
    // In frames of one scene. Avoids rasterising every size that a scale animation passes through.
    private const int RequestsBeforeRasterizing = 12;
    private const long MaxBytes = 768L << 20;
    private const int PixelsPerFrame = 1 << 20; // upload budget for sprites that are not needed yet
    // Every upload leaves a second copy of the pixels in Skia's cache, which would otherwise keep up to 256 MB of them.
    private const int UnusedMilliseconds = 1000;
    // The number of scene changes from one race to the next if the player visits the lobby in between. Large textures that
    // were not used for longer are freed: those of the lobby and of the last stage stay.
    private const int KeptScenes = 6;

    private static readonly float[] LevelScales =
        [.. Enumerable.Range(0, LevelCount).Select(level => MathF.Pow(2, (BaseLevel - level) / 2f))];
    private static readonly Global<SpriteTextures?> OfWindow = new();

    private readonly GRContext? _gpu;
    private readonly List<TexturePage> _pages = [];
    private readonly List<RasterizedSprite> _large = []; // each has a page of its own
    private readonly List<RasterizedSprite> _waiting = [];
    private readonly HashSet<Sprite> _known = [];
    private readonly Dictionary<(Sprite, int), int> _requestCounts = [];
    private float _scale = 1;
    private int _scene;
    private long _bytes;
    private bool _isIncomplete;

    /// <param name="gpu">Null for software rendering.</param>
    public SpriteTextures(GRContext? gpu)
    {
        _gpu = gpu;
        if (gpu is not null)
            OfWindow.Value = this;
    }

    /// <summary>
    /// Starts rasterising a loaded sprite, so that it is ready before it is drawn. Freed textures are restored in all the
    /// sizes that the sprite had.
    /// </summary>
    public static void Prepare(Sprite sprite)
    {
        if (OfWindow.Value is not { } textures)
            return;
        sprite.LastScene = textures._scene;
        if (sprite.Rasters is not { } rasters)
        {
            textures.Request(sprite, BaseLevel);
            return;
        }
        for (int level = 0; level < LevelCount; level++)
            if (rasters[level] is { IsFreed: true })
                textures.Request(sprite, level);
    }

    /// <summary>Pixels per canvas unit. Changing it discards all textures.</summary>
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

    /// <summary>Whether frames wait for every sprite to be rasterised at its displayed size.</summary>
    public bool IsExact { get; set; }

    /// <summary>
    /// The best available raster, or null if the first is still in progress; see <see cref="Complete"/>.
    /// </summary>
    public RasterizedSprite? Find(Sprite sprite, float scale)
    {
        if (sprite.IsReleased) // a worker would crash the process in native code
            throw new InvalidOperationException($"the sprite {sprite.Name} has been released");

        int steps = (int)MathF.Round(2 * MathF.Log2(_scale / Math.Max(scale, 1e-6f)));
        int level = Math.Clamp(BaseLevel + steps, 0, LevelCount - 1);
        while (Math.Max(sprite.Size.X, sprite.Size.Y) * ScaleOf(level) > MaxSide && level < LevelCount - 1)
            level++;

        sprite.LastScene = _scene;
        var rasters = sprite.Rasters;
        if (rasters?[level] is { Page: not null } fitting)
            return fitting;

        var best = rasters is null ? null : Nearest(rasters, level);
        bool isExact = IsExact || rasters?[level] is { IsFreed: true };
        if (best is null || isExact)
        {
            // A small sprite is probably scaling up from zero, so rasterise it at full size right away.
            Request(sprite, isExact ? level : Math.Min(level, BaseLevel)).IsNeededNow = true;
            _isIncomplete = true;
        }
        else if (++CollectionsMarshal.GetValueRefOrAddDefault(_requestCounts, (sprite, level), out _)
            == RequestsBeforeRasterizing)
        {
            Request(sprite, level);
        }
        return best;
    }

    /// <summary>
    /// Uploads finished rasters. If the frame just drawn was missing any, waits for them and returns true: the caller
    /// must draw the frame again.
    /// </summary>
    public bool Complete()
    {
        bool wasIncomplete = _isIncomplete;
        _isIncomplete = false;
        if (wasIncomplete)
        {
            foreach (var raster in _waiting)
                if (raster.IsNeededNow)
                    raster.Wait();
            _waiting.Sort(static (a, b) => a.Height.CompareTo(b.Height)); // similar heights pack best
        }

        long budget = wasIncomplete ? long.MaxValue : PixelsPerFrame;
        for (int i = _waiting.Count - 1; i >= 0 && budget > 0; i--)
        {
            if (!_waiting[i].IsDone)
                continue;
            Upload(_waiting[i]);
            budget -= _waiting[i].Width * _waiting[i].Height;
            _waiting.RemoveAt(i);
        }
        _gpu?.PurgeUnusedResources(UnusedMilliseconds);
        return wasIncomplete;
    }

    private float ScaleOf(int level) => _scale * LevelScales[level];

    /// <summary>Prefers a larger raster to a smaller one.</summary>
    private static RasterizedSprite? Nearest(RasterizedSprite?[] rasters, int level)
    {
        for (int i = level; i >= 0; i--)
            if (rasters[i] is { Page: not null } larger)
                return larger;
        for (int i = level + 1; i < LevelCount; i++)
            if (rasters[i] is { Page: not null } smaller)
                return smaller;
        return null;
    }

    private RasterizedSprite Request(Sprite sprite, int level)
    {
        var rasters = sprite.Rasters ??= new RasterizedSprite?[LevelCount];
        if (rasters[level] is { IsFreed: false } existing)
            return existing;
        _known.Add(sprite);
        sprite.Owner = this;
        var raster = rasters[level] = new(sprite, ScaleOf(level));
        _waiting.Add(raster);
        raster.Start();
        return raster;
    }

    private void Upload(RasterizedSprite raster)
    {
        int width = raster.Width;
        int height = raster.Height;

        // A shared page never regains its space, so sprites that will be released get pages of their own too.
        if (Math.Max(width, height) > PageSize / 2 || raster.IsReleasable)
        {
            var page = CreatePage(width, height);
            page.TryReserve(width, height, out var corner);
            raster.Upload(page, corner);
            _large.Add(raster);
            return;
        }

        // Gaps in older pages stay unused: sprites loaded together are drawn together and should share a page.
        if (_pages.Count == 0 || !_pages[^1].TryReserve(width, height, out var at))
        {
            _pages.Add(CreatePage(PageSize, PageSize));
            _pages[^1].TryReserve(width, height, out at);
        }
        raster.Upload(_pages[^1], at);
    }

    private TexturePage CreatePage(int width, int height)
    {
        var info = new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul);
        var surface = (_gpu is null ? SKSurface.Create(info) : SKSurface.Create(_gpu, false, info))
            ?? throw new InvalidOperationException($"no memory for a texture of {width} × {height}");
        surface.Canvas.Clear();
        _bytes += info.BytesSize64;
        return new(surface, Math.Max(width, height));
    }

    /// <summary>
    /// Frees the large textures that no recent scene has used, which are mostly the scenery of other stages. Discards all
    /// textures if they still exceed the memory budget. Call it once per scene change, between frames.
    /// </summary>
    public void Trim()
    {
        _scene++;
        _requestCounts.Clear();
        for (int i = _large.Count - 1; i >= 0; i--)
            if (_large[i].LastScene < _scene - KeptScenes)
                Free(_large[i]);
        if (_bytes > MaxBytes)
            Clear();
    }

    private void Free(RasterizedSprite raster)
    {
        _large.Remove(raster);
        _bytes -= (long)raster.Width * raster.Height * SKColorType.Rgba8888.GetBytesPerPixel();
        raster.Free();
    }

    /// <summary>Frees the pages of a releasable sprite.</summary>
    public void Release(Sprite sprite)
    {
        for (int level = 0; level < LevelCount; level++)
        {
            _requestCounts.Remove((sprite, level));
            if (sprite.Rasters?[level] is not { } raster)
                continue;
            if (_waiting.Remove(raster))
                raster.Wait();
            if (raster.Page is not null)
                Free(raster);
        }
        sprite.Rasters = null;
        _known.Remove(sprite);
    }

    private void Clear()
    {
        foreach (var raster in _waiting)
            raster.Wait();
        _waiting.Clear();
        foreach (var sprite in _known)
            sprite.Rasters = null;
        _known.Clear();
        _requestCounts.Clear();
        _pages.ForEach(page => page.Dispose());
        _large.ForEach(raster => raster.Free());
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
