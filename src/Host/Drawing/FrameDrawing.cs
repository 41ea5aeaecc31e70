using SkiaSharp;

namespace Climbrace.Host;

/// <summary>Draws one frame of the living world: into the window, or into a picture in memory.</summary>
/// <param name="gpu">That of the canvas; none for memory.</param>
public sealed class FrameDrawing(GRContext? gpu = null) : IDisposable
{
    private const float CanvasWidth = 720, CanvasHeight = 1280;

    private readonly SpriteTextures _textures = new(gpu);
    private Painter? _painter;

    /// <summary>Whether every picture is drawn from pixels of its very size: for a single picture, as it may take long.</summary>
    public bool IsExact { get => _textures.IsExact; set => _textures.IsExact = value; }

    /// <summary>Draws what <see cref="Screen"/> shows; its lower left corner lies at <paramref name="corner"/> of the canvas, in pixels from the top.</summary>
    public void Draw(SKCanvas canvas, SKPoint corner = default)
    {
        _painter ??= new(_textures);
        _textures.Scale = Math.Min(Screen.Width / CanvasWidth, Screen.Height / CanvasHeight);
        do
        {
            canvas.Clear(SKColors.Black);
            DrawOverlay(canvas, corner);
            _painter.Forget();
        }
        while (_textures.Complete());
        _textures.Trim();
    }

    private void DrawOverlay(SKCanvas canvas, SKPoint corner)
    {
        var view = Matrix4x4.CreateScale(1, -1, 1) * Matrix4x4.CreateTranslation(corner.X, corner.Y + Screen.Height, 0);
        _painter!.Begin(canvas, view, SKRect.Create(corner.X, corner.Y, Screen.Width, Screen.Height));
        foreach (var root in Scenes.World.Roots)
            DrawTree(root);
        _painter.End();
    }

    private void DrawTree(Transform at)
    {
        if (!at.Object.ActiveInHierarchy)
            return;

        var components = at.Object.Components;
        float opacity = _painter!.Opacity;
        bool isMasked = false;
        for (int i = 0; i < components.Count; i++)
            if (components[i] is CanvasGroup { IsOn: true } group)
                _painter.Opacity *= group.Alpha;

        for (int i = 0; i < components.Count; i++)
            if (components[i] is Visual { IsOn: true } visual)
                visual.Draw(_painter);
            else if (components[i] is Mask { IsOn: true })
                isMasked = true;

        if (isMasked)
            _painter.Clip(at.World, at.Rect!.Area);
        foreach (var child in at.Children)
            DrawTree(child);
        if (isMasked)
            _painter.Unclip();
        _painter.Opacity = opacity;
    }

    public void Dispose()
    {
        _painter?.Dispose();
        _textures.Dispose();
    }
}
