/*
 * Draws a whole frame in layers: the backdrop, what the cameras see, the canvases without a
 * camera, and finally the cross-fade. Draw repeats the pass for as long as SpriteTextures asks for
 * another. Each pass gathers the world's visuals once, and every camera then filters and sorts
 * that list for itself. All drawing goes through one shared Painter, whose Begin and End must
 * enclose each camera's or canvas group's share. The constructor hooks the renderer into the world
 * and Screen, so it stays reachable until Dispose.
 */
using System.Runtime.InteropServices;
using SkiaSharp;

namespace Climbrace.Host;

/// <summary>Renders the scene to the window or to an offscreen surface.</summary>
public sealed class FrameRenderer : IDisposable
{
    /// <summary>
    /// The number of consecutive frames at an unchanged scale after which the sprites are
    /// rasterised for it.
    /// </summary>
    private const int SettledFrames = 10;

    private readonly GRContext? _gpu;
    private readonly SpriteTextures _textures;
    private readonly List<Visual> _visuals = [];
    private readonly List<(Visual Visual, int Order, float Distance, int TreeIndex)> _sorted = [];
    /// <summary>
    /// Reads the painter only when called, so it can be made before the painter exists, and one
    /// delegate serves all visuals.
    /// </summary>
    private readonly Action<Visual> _draw;
    private readonly SceneCrossFade _crossFade;
    /// <summary>
    /// Kept so that Dispose unsubscribes from the same world that the constructor subscribed to.
    /// </summary>
    private readonly World _world = Scenes.World;
    /// <summary>
    /// Null until the first Draw, which StartCrossFade takes to mean that there is no old picture
    /// to fade from.
    /// </summary>
    private Painter? _painter;
    private string _scene = "";
    private float _scale = ScreenScale;
    private int _framesAtScale;

    /// <param name="gpu">The canvas's GPU context; null for software rendering.</param>
    public FrameRenderer(GRContext? gpu = null)
    {
        _gpu = gpu;
        _textures = new(gpu) { Scale = ScreenScale };
        _draw = visual => visual.Draw(_painter!);
        _crossFade = new(gpu);
        _world.SceneRemoving += StartCrossFade;
        Screen.SaveFrame = Save;
    }

    /// <summary>
    /// The smaller ratio, so that the reference size fits the screen in both directions.
    /// </summary>
    private static float ScreenScale => Math.Min(Screen.Width / Ui.ReferenceSize.X, Screen.Height / Ui.ReferenceSize.Y);

    /// <summary>
    /// Whether to wait until every sprite is rasterised at its displayed size. Slow; meant for screenshots.
    /// </summary>
    public bool IsExact { get => _textures.IsExact; set => _textures.IsExact = value; }

    /// <summary>
    /// Renders a frame, with the upper left corner of <see cref="Screen"/> at <paramref name="corner"/>.
    /// </summary>
    public void Draw(SKCanvas canvas, SKPoint corner = default)
    {
        _painter ??= new(_textures);
        SyncWithScreen();
        do
        {
            // A repeated pass must start afresh, or translucent parts would be blended over
            // themselves.
            canvas.Clear(SKColors.Black);
            WindowBackdrop.Draw(_painter, canvas, corner);
            int saved = canvas.Save();
            canvas.ClipRect(SKRect.Create(corner.X, corner.Y, Screen.Width, Screen.Height));
            // Canvas y becomes corner.Y + Screen.Height - y: on a screen 1280 high with the corner
            // at 0, y = 0 lands at 1280 and y = 1280 at 0.
            var offset = Matrix4x4.CreateTranslation(corner.X, corner.Y + Screen.Height, 0);
            DrawAll(canvas, Matrix4x4.CreateScale(1, -1, 1) * offset);
            canvas.RestoreToCount(saved); // also undoes the saves of a visual that threw
        }
        while (_textures.Complete());
        _crossFade.Draw(canvas, corner);
    }

    /// <summary>Screenshots show the new scene at once, and so does the first frame.</summary>
    private void StartCrossFade()
    {
        if (!IsExact && _painter is not null)
            _crossFade.Capture(this);
    }

    /// <summary>Renders a frame to a PNG file.</summary>
    public void Save(string file)
    {
        using var surface = CreateSurface(Screen.Width, Screen.Height);
        Draw(surface.Canvas);
        using var image = surface.Snapshot();
        using var pixels = _gpu is null ? null : image.ToRasterImage(true); // an image on the GPU cannot be encoded
        ImageFile.Write(pixels ?? image, file);
    }

    /// <summary>
    /// Rasterises the sprites again once a resize has settled, and trims the textures after a scene change.
    /// </summary>
    private void SyncWithScreen()
    {
        float scale = ScreenScale;
        // The frame that notices a resize sets the count to 0, and the tenth unchanged frame after
        // it applies the scale. Testing for equality applies it once rather than in every later
        // frame; until then the sprites keep their old resolution.
        _framesAtScale = scale == _scale ? _framesAtScale + 1 : 0;
        if (IsExact || _framesAtScale == SettledFrames)
            _textures.Scale = scale;
        _scale = scale;

        if (_scene == Scenes.ActiveName)
            return;
        _scene = Scenes.ActiveName;
        _textures.Trim();
    }

    /// <param name="flip">Transforms screen pixels (y up) to canvas pixels (y down).</param>
    private void DrawAll(SKCanvas canvas, in Matrix4x4 flip)
    {
        _visuals.Clear();
        foreach (var root in Scenes.World.Roots)
            Gather(root);

        // Cameras sharing a texture are all drawn when the first of them comes up, because
        // DrawInto starts from a cleared surface and replaces the texture's content.
        var cameras = Camera.InOrder;
        for (int i = 0; i < cameras.Count; i++)
            if (cameras[i].Target is not { } target)
                DrawCamera(cameras[i], canvas, flip);
            else if (IsFirstWithItsTarget(cameras, i))
                DrawInto(target, cameras);

        // These canvases come after all cameras and so lie on top. A mask of -1 has every bit set,
        // so no layer is left out.
        _painter!.Begin(canvas, flip, canvas.DeviceClipBounds);
        foreach (var uiCanvas in Canvas.InOrder)
            if (uiCanvas.Camera.Alive() is null)
                DrawTree(uiCanvas.Transform, layers: -1);
        _painter.End();
    }

    private static bool IsFirstWithItsTarget(List<Camera> cameras, int index)
    {
        for (int i = 0; i < index; i++)
            if (cameras[i].Target == cameras[index].Target)
                return false;
        return true;
    }

    /// <summary>Renders all cameras that share the target, so that they overlay each other as in the window.</summary>
    private void DrawInto(Texture target, List<Camera> cameras)
    {
        using var surface = CreateSurface(target.Width, target.Height);
        surface.Canvas.Clear(SKColors.Black);
        // Scales the full screen to the texture and flips y: from a 720 x 1280 screen to a 360 x
        // 640 texture, (720, 1280) goes to (360, 0) and (0, 0) to (0, 640).
        var flip = Matrix4x4.CreateScale((float)target.Width / Screen.Width, -(float)target.Height / Screen.Height, 1)
            * Matrix4x4.CreateTranslation(0, target.Height, 0);
        foreach (var camera in cameras)
            if (camera.Target == target)
                DrawCamera(camera, surface.Canvas, flip);
        target.CopyFrom(surface);
    }

    private SKSurface CreateSurface(int width, int height)
    {
        var info = new SKImageInfo(width, height);
        // Skia reports failure by returning null, which becomes an exception below.
        var surface = _gpu is null
            ? SKSurface.Create(info)
            : SKSurface.Create(_gpu, false, info.WithColorType(SKColorType.Rgba8888));
        return surface ?? throw new InvalidOperationException($"cannot create a surface of {width} x {height} pixels");
    }

    private void DrawCamera(Camera camera, SKCanvas canvas, in Matrix4x4 flip)
    {
        var area = camera.PixelRect;
        // With y up, Top is the upper edge, so this is the upper left corner on the canvas too.
        // M22 is negative because of the flip, hence the minus sign for the height.
        var corner = Vector3.Transform(new(area.Left, area.Top, 0), flip);
        var visible = SKRect.Create(corner.X, corner.Y, area.Width * flip.M11, area.Height * -flip.M22);
        canvas.Save();
        canvas.ClipRect(visible);
        if (camera.Background is { } background)
            canvas.DrawColor(new(background.ToArgb()));

        _painter!.Begin(canvas, camera.Projection * flip, visible);
        // Must follow Begin, which resets the ambient colour to white. Alpha is forced to 1
        // because the painter multiplies it in as well, and ambient light must not make sprites
        // translucent.
        _painter.Ambient = RenderSettings.Ambient with { A = 1 };
        DrawWorld(camera);
        // The camera's canvases are not tinted by the ambient light.
        _painter.Ambient = Color.White;
        foreach (var uiCanvas in Canvas.InOrder)
            if (uiCanvas.Camera.Alive() == camera)
                DrawTree(uiCanvas.Transform, camera.CullingMask);
        // Flushes the batched quads, which has to happen before Restore removes the viewport's
        // clip.
        _painter.End();
        canvas.Restore();
    }

    /// <summary>Collects the world's visuals in tree order, skipping canvases, which are drawn separately.</summary>
    private void Gather(Transform node)
    {
        // Returning here skips the whole subtree, not just this object.
        if (!node.Object.ActiveInHierarchy || node.Object.Get<Canvas>() is not null)
            return;
        foreach (var component in node.Object.Components)
            if (component is Visual { IsActiveAndEnabled: true } visual)
                _visuals.Add(visual);
        foreach (var child in node.Children)
            Gather(child);
    }

    private void DrawWorld(Camera camera)
    {
        _sorted.Clear();
        var eye = camera.Transform.Position;
        var forward = Vector3.Transform(Vector3.UnitZ, camera.Transform.Rotation);
        for (int i = 0; i < _visuals.Count; i++)
        {
            // Depth along the viewing direction, not the straight-line distance; it is negative
            // behind the camera.
            float distance = Vector3.Dot(_visuals[i].Transform.Position - eye, forward);
            if (camera.Sees(_visuals[i].Object) && distance >= camera.Near && distance <= camera.Far)
                _sorted.Add(new(_visuals[i], (_visuals[i] as Renderer)?.Order ?? 0, distance, i));
        }
        // Lower orders come first, then farther objects, so that nearer ones cover them: (order 0,
        // distance 5), (0, 10) and (1, 20) are drawn as 10, 5, 20. The sort is unstable, so the
        // tree index settles ties; otherwise equal sprites could swap places between frames.
        CollectionsMarshal.AsSpan(_sorted).Sort(static (a, b) =>
            a.Order != b.Order ? a.Order.CompareTo(b.Order)
            : a.Distance != b.Distance ? b.Distance.CompareTo(a.Distance)
            : a.TreeIndex.CompareTo(b.TreeIndex));
        foreach (ref readonly var item in CollectionsMarshal.AsSpan(_sorted))
            World.Guard(item.Visual, _draw);
    }

    private void DrawTree(Transform node, int layers)
    {
        if (!node.Object.ActiveInHierarchy)
            return;

        var components = node.Object.Components;
        float opacity = _painter!.Opacity;
        bool isMasked = false;
        // Groups come first in a loop of their own, so that they fade this object's visuals
        // whatever the component order. Nested groups multiply: .5 inside .5 gives .25.
        for (int i = 0; i < components.Count; i++)
            if (components[i] is CanvasGroup { IsActiveAndEnabled: true } group)
                _painter.Opacity *= group.Alpha;

        // The layer test applies to this object's visuals only; its children are still visited and
        // tested by their own layers.
        for (int i = 0; i < components.Count; i++)
            if (components[i] is Mask { IsActiveAndEnabled: true })
                isMasked = true;
            else if (components[i] is Visual { IsActiveAndEnabled: true } visual
                && (layers >> node.Object.Layer & 1) != 0)
                World.Guard(visual, _draw);

        // Clipping starts after the object's own visuals, so a mask cuts off only its descendants.
        if (isMasked)
            _painter.Clip(node.World, node.Rect!.Area);
        foreach (var child in node.Children)
            DrawTree(child, layers);
        if (isMasked)
            _painter.Unclip();
        // Siblings must not inherit this object's fading.
        _painter.Opacity = opacity;
    }

    /// <summary>
    /// The GPU context is left alone, as it belongs to the caller.
    /// </summary>
    public void Dispose()
    {
        _world.SceneRemoving -= StartCrossFade;
        // Another renderer may have taken over the hook since, and its registration must survive.
        if (Screen.SaveFrame?.Target == this)
            Screen.SaveFrame = null;
        _crossFade.Dispose();
        _textures.Dispose();
        _painter?.Dispose();
    }
}
