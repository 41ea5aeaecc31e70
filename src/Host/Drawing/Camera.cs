namespace Climbrace.Host;

/// <summary>
/// Shows the world from its object's place, looking along +z. Cameras draw by ascending <see cref="Depth"/>, each over the
/// ones before it. Points on the screen are pixels from the lower left corner; their z is the distance from the camera.
/// </summary>
public sealed class Camera : Component
{
    /// <summary>The object tag of <see cref="Main"/>.</summary>
    public const string MainTag = "MainCamera";

    private static readonly Global<List<Camera>> Active = new(() => []);

    public bool IsOrthographic { get; set; }

    /// <summary>Half the height that an orthographic camera sees.</summary>
    public float OrthographicSize { get; set; } = 5;

    /// <summary>Degrees from the lower to the upper edge.</summary>
    public float FieldOfView { get; set; } = 60;

    /// <summary>Things whose place is nearer than this, or farther than <see cref="Far"/>, are not drawn.</summary>
    public float Near { get; set; } = .01f;

    public float Far { get; set; } = 1000;
    public float Depth { get; set; }

    /// <summary>A bit for each layer that it sees.</summary>
    public int CullingMask { get; set; } = -1;

    /// <summary>The part of the screen that it fills.</summary>
    public RectF Viewport { get; set; } = RectF.Unit;

    /// <summary>Painted first; none leaves what other cameras drew.</summary>
    public Color? Background { get; set; }

    /// <summary>The first one that is tagged so.</summary>
    public static Camera? Main => Active.Value.Find(static camera => camera.Object.Tag == MainTag);

    /// <summary>All that draw, in their order.</summary>
    internal static List<Camera> InOrder
    {
        get
        {
            var shown = Active.Value;
            for (int i = 1; i < shown.Count; i++) // depths change seldom: the list is nearly always sorted
                for (int at = i; at > 0 && shown[at - 1].Depth > shown[at].Depth; at--)
                    (shown[at - 1], shown[at]) = (shown[at], shown[at - 1]);
            return shown;
        }
    }

    /// <summary>In pixels.</summary>
    public RectF PixelRect => new(Viewport.X * Screen.Width, Viewport.Y * Screen.Height, Viewport.Width * Screen.Width, Viewport.Height * Screen.Height);

    /// <summary>From the world to pixels with y upwards, and the distance in w.</summary>
    internal Matrix4x4 Projection
    {
        get
        {
            var middle = PixelRect.Center;
            float scale = PixelsPerUnitAt(1);
            var projection = IsOrthographic
                ? new Matrix4x4(scale, 0, 0, 0, 0, scale, 0, 0, 0, 0, 1, 0, middle.X, middle.Y, 0, 1)
                : new Matrix4x4(scale, 0, 0, 0, 0, scale, 0, 0, middle.X, middle.Y, 1, 1, 0, 0, 0, 0);
            return Matrix4x4.CreateTranslation(-Transform.Position) * Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Transform.Rotation)) * projection;
        }
    }

    public bool Sees(SceneObject item) => (CullingMask >> item.Layer & 1) != 0;

    /// <summary>Everything but the object's tag and layer: what it sees, how, and from where.</summary>
    public void CopyFrom(Camera other)
    {
        (IsOrthographic, OrthographicSize, FieldOfView) = (other.IsOrthographic, other.OrthographicSize, other.FieldOfView);
        (Near, Far, Depth, CullingMask, Viewport, Background) = (other.Near, other.Far, other.Depth, other.CullingMask, other.Viewport, other.Background);
        (Transform.Position, Transform.Rotation) = (other.Transform.Position, other.Transform.Rotation);
    }

    public Ray ScreenRay(Vector2 pixel)
    {
        var rotation = Transform.Rotation;
        var forward = Vector3.Transform(Vector3.UnitZ, rotation);
        var point = ScreenToWorld(new(pixel, 1));
        return IsOrthographic ? new(point - forward, forward) : new(Transform.Position, Vector3.Normalize(point - Transform.Position));
    }

    public Vector3 WorldToScreen(Vector3 point)
    {
        var (seen, middle) = (ToView(point), PixelRect.Center);
        float scale = PixelsPerUnitAt(seen.Z);
        return new(middle.X + seen.X * scale, middle.Y + seen.Y * scale, seen.Z);
    }

    public Vector3 ScreenToWorld(Vector3 pixel)
    {
        var (middle, scale) = (PixelRect.Center, PixelsPerUnitAt(pixel.Z));
        var seen = new Vector3((pixel.X - middle.X) / scale, (pixel.Y - middle.Y) / scale, pixel.Z);
        return Vector3.Transform(seen, Transform.Rotation) + Transform.Position;
    }

    /// <summary>In parts of the viewport.</summary>
    public Vector3 WorldToViewport(Vector3 point)
    {
        var (pixel, area) = (WorldToScreen(point), PixelRect);
        return new((pixel.X - area.X) / area.Width, (pixel.Y - area.Y) / area.Height, pixel.Z);
    }

    public Vector3 ViewportToWorld(Vector3 point)
    {
        var area = PixelRect;
        return ScreenToWorld(new(area.X + point.X * area.Width, area.Y + point.Y * area.Height, point.Z));
    }

    /// <summary>How many pixels a unit of the world takes at a distance.</summary>
    public float PixelsPerUnitAt(float distance) => IsOrthographic
        ? PixelRect.Height / 2 / OrthographicSize
        : PixelRect.Height / 2 / MathF.Tan(float.DegreesToRadians(FieldOfView / 2)) / distance;

    /// <summary>From the world to the camera: x to the right, y up, z away from it.</summary>
    private Vector3 ToView(Vector3 point) => Vector3.Transform(point - Transform.Position, Quaternion.Inverse(Transform.Rotation));

    protected override void OnEnable() => Active.Value.Add(this);

    protected override void OnDisable() => Active.Value.Remove(this);
}
