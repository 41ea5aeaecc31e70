namespace Climbrace.Host;

/// <summary>
/// Renders the world from its object's position, looking along +z. Cameras render in ascending <see cref="Depth"/>
/// order. Screen points are in pixels from the lower left corner, with z as the distance from the camera.
/// </summary>
public sealed class Camera : Component
{
    /// <summary>The object tag of <see cref="Main"/>.</summary>
    public const string MainTag = "MainCamera";

    private static readonly Global<List<Camera>> Active = new(() => []);

    public bool IsOrthographic { get; set; }

    /// <summary>Half the height of an orthographic view, in world units.</summary>
    public float OrthographicSize { get; set; } = 5;

    /// <summary>The vertical field of view, in degrees.</summary>
    public float FieldOfView { get; set; } = 60;

    /// <summary>Objects whose origin is nearer than this, or farther than <see cref="Far"/>, are not drawn.</summary>
    public float Near { get; set; } = .01f;

    public float Far { get; set; } = 1000;
    public float Depth { get; set; }

    /// <summary>A bit mask of the layers to render.</summary>
    public int CullingMask { get; set; } = -1;

    /// <summary>The area of the screen to render to, as fractions of its size.</summary>
    public RectF Viewport { get; set; } = RectF.Unit;

    /// <summary>The clear colour; null keeps what earlier cameras drew.</summary>
    public Color? Background { get; set; }

    /// <summary>
    /// If set, the camera renders into this texture instead of the window, with the screen scaled to the texture's
    /// size. The pixels change only when a frame is drawn, and reading them back is slow.
    /// </summary>
    public Texture? Target { get; set; }

    /// <summary>The first enabled camera tagged <see cref="MainTag"/>.</summary>
    public static Camera? Main => Active.Value.Find(static camera => camera.Object.Tag == MainTag);

    /// <summary>The enabled cameras, in render order.</summary>
    internal static List<Camera> InOrder
    {
        get
        {
            var cameras = Active.Value;
            for (int i = 1; i < cameras.Count; i++) // insertion sort: the list is almost always sorted already
                for (int at = i; at > 0 && cameras[at - 1].Depth > cameras[at].Depth; at--)
                    (cameras[at - 1], cameras[at]) = (cameras[at], cameras[at - 1]);
            return cameras;
        }
    }

    /// <summary>The viewport in pixels.</summary>
    public RectF PixelRect => new(
        Viewport.X * Screen.Width, Viewport.Y * Screen.Height,
        Viewport.Width * Screen.Width, Viewport.Height * Screen.Height);

    /// <summary>Transforms world space to pixels (y up), with the perspective divisor in w.</summary>
    internal Matrix4x4 Projection
    {
        get
        {
            var center = PixelRect.Center;
            float scale = PixelsPerUnitAt(1);
            var projection = IsOrthographic
                ? new Matrix4x4(scale, 0, 0, 0, 0, scale, 0, 0, 0, 0, 1, 0, center.X, center.Y, 0, 1)
                : new Matrix4x4(scale, 0, 0, 0, 0, scale, 0, 0, center.X, center.Y, 1, 1, 0, 0, 0, 0);
            return Matrix4x4.CreateTranslation(-Transform.Position)
                * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Transform.Rotation))
                * projection;
        }
    }

    public bool Sees(SceneObject item) => (CullingMask >> item.Layer & 1) != 0;

    public Ray ScreenRay(Vector2 pixel)
    {
        var rotation = Transform.Rotation;
        var forward = Vector3.Transform(Vector3.UnitZ, rotation);
        var point = ScreenToWorld(new(pixel, 1));
        return IsOrthographic
            ? new(point - forward, forward)
            : new(Transform.Position, Vector3.Normalize(point - Transform.Position));
    }

    public Vector3 WorldToScreen(Vector3 point)
    {
        var viewPoint = ToView(point);
        var center = PixelRect.Center;
        float scale = PixelsPerUnitAt(viewPoint.Z);
        return new(center.X + viewPoint.X * scale, center.Y + viewPoint.Y * scale, viewPoint.Z);
    }

    public Vector3 ScreenToWorld(Vector3 pixel)
    {
        var center = PixelRect.Center;
        float scale = PixelsPerUnitAt(pixel.Z);
        var viewPoint = new Vector3((pixel.X - center.X) / scale, (pixel.Y - center.Y) / scale, pixel.Z);
        return Vector3.Transform(viewPoint, Transform.Rotation) + Transform.Position;
    }

    /// <summary>Converts a world point to viewport coordinates, 0 to 1.</summary>
    public Vector3 WorldToViewport(Vector3 point)
    {
        var pixel = WorldToScreen(point);
        var area = PixelRect;
        return new((pixel.X - area.X) / area.Width, (pixel.Y - area.Y) / area.Height, pixel.Z);
    }

    public Vector3 ViewportToWorld(Vector3 point)
    {
        var area = PixelRect;
        return ScreenToWorld(new(area.X + point.X * area.Width, area.Y + point.Y * area.Height, point.Z));
    }

    /// <summary>The size of one world unit on screen at the given distance.</summary>
    public float PixelsPerUnitAt(float distance) => IsOrthographic
        ? PixelRect.Height / 2 / OrthographicSize
        : PixelRect.Height / 2 / MathF.Tan(float.DegreesToRadians(FieldOfView / 2)) / distance;

    /// <summary>Converts a world point to view space: x right, y up, z forward.</summary>
    private Vector3 ToView(Vector3 point) =>
        Vector3.Transform(point - Transform.Position, Quaternion.Inverse(Transform.Rotation));

    protected override void OnEnable() => Active.Value.Add(this);

    protected override void OnDisable() => Active.Value.Remove(this);
}
