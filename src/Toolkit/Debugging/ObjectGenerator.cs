namespace Climbrace.Toolkit;

/// <summary>Drops a copy of a template wherever a touch panel is clicked, for load tests.</summary>
public sealed class ObjectGenerator : Component
{
    /// <summary>Defaults to the object's own text.</summary>
    public Text? vInfoLabel;
    public TouchPanel? vTouchPanel;
    public SceneObject? vObjectTemplate;

    /// <summary>Euler angles in degrees.</summary>
    public Vector3 vObjectRotation;

    private int mObjectCount = 1; // the scene is expected to show one object already

    protected override void OnStart()
    {
        vInfoLabel ??= this.FindOwnText(nameof(vInfoLabel));
        this.CheckLinks([vTouchPanel, vObjectTemplate]);
        vTouchPanel?.aOnClickDelegate = _OnClick;
    }

    private void _OnClick(Plane pClickPlane, Vector2 pClickPoint, bool pIsHolded)
    {
        if (vObjectTemplate is null
            || Camera.Main is not { } camera
            || !CameraUtil.GetTouchPosition(camera, pClickPlane, pClickPoint, out var position))
            return;

        var copy = Scenes.Instantiate(vObjectTemplate).Transform;
        copy.Position = position;
        copy.Euler = vObjectRotation;
        mObjectCount++;
        vInfoLabel?.Write($"Object Count : {mObjectCount}");
    }
}
