namespace Climbrace.Toolkit;

/// <summary>A world-space line that faces the main camera and lasts for its duration, at least one frame.</summary>
public sealed class DebugLine : Renderer
{
    private const float cWidthPixels = 4;

    public Vector3 aFrom { get; private init; }
    public Vector3 aTo { get; private init; }

    private readonly int mFirstFrame = HostTime.Frame;
    private double mEndTime;

    /// <param name="pDepthTest">If false, the line is drawn above everything else in the world.</param>
    public static void Show(Vector3 pFrom, Vector3 pTo, Color pColor, float pDuration, bool pDepthTest)
    {
        var line = new SceneObject(nameof(DebugLine)).With(new DebugLine
        {
            aFrom = pFrom,
            aTo = pTo,
            Color = pColor,
            Order = pDepthTest ? 0 : int.MaxValue,
            mEndTime = HostTime.Now + pDuration,
        });
        line.Transform.LocalPosition = (pFrom + pTo) / 2; // renderers are sorted by their position
        Scenes.Place(line);
    }

    protected override void OnLateUpdate()
    {
        if (HostTime.Frame > mFirstFrame && HostTime.Now >= mEndTime)
            Scenes.Destroy(Object);
    }

    protected override void Draw(Painter painter, Material? material)
    {
        if (Camera.Main is not { } camera)
            return;
        var center = camera.WorldToScreen(Transform.Position);
        var across = Vector3.Cross(aTo - aFrom, camera.ScreenRay(center.AsVector2()).Direction);
        if (across == default)
            return; // seen end-on

        var world = Transform.World;
        world.X = new(aTo - aFrom, 0);
        world.Y = new(Vector3.Normalize(across) * cWidthPixels / camera.PixelsPerUnitAt(center.Z), 0);
        painter.Fill(world, RectF.Around(default, Vector2.One), Color);
    }
}

/// <summary>A sphere one unit across, drawn as a disc that faces the main camera.</summary>
public sealed class DebugSphere : Renderer
{
    private readonly Sprite? mDisc = Ui.SpriteAt("Common/dot-on");

    protected override void Draw(Painter painter, Material? material)
    {
        var world = Matrix4x4.CreateScale(Transform.Scale)
            * Matrix4x4.CreateFromQuaternion(Camera.Main?.Transform.Rotation ?? Quaternion.Identity)
            * Matrix4x4.CreateTranslation(Transform.Position);
        painter.Stretch(mDisc, world, RectF.Around(default, Vector2.One), Color, material);
    }
}
