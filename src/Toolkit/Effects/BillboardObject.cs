namespace Climbrace.Toolkit;

/// <summary>Keeps a flat object facing a camera.</summary>
public sealed class BillboardObject : Component
{
    public Camera? vCamera;

    // Looking at the camera shows it the object's back, which this half turn undoes.
    protected override void OnStart() => Transform.LocalScale = new(-1, 1, -1);

    protected override void OnUpdate()
    {
        if (vCamera.Alive() is { } camera)
            Transform.LookAt(camera.Transform.Position);
    }
}
