namespace Climbrace.Game.Presentation;

/// <summary>Lets its object fall from above into its place, as a stamp does, whenever it is shown.</summary>
public sealed class PopOpaqueObject : Component
{
    /// <summary>Becomes solid meanwhile.</summary>
    public CanvasGroup vPopOpaquePanel = null!;

    public Vector3 vPopOpaqueScale = new(3);

    /// <summary>In seconds.</summary>
    public float vPopOpaqueDelay = .3f;

    private Vector3 mObjectLocalScale;

    protected override void OnCreate()
    {
        this.CheckLinks([vPopOpaquePanel]);
        mObjectLocalScale = Transform.LocalScale;
    }

    protected override void OnEnable() => Run(_Fall());

    private IEnumerator _Fall()
    {
        for (float timer = 0; timer < vPopOpaqueDelay; timer += HostTime.UnscaledDelta)
        {
            float way = timer / vPopOpaqueDelay;
            Transform.LocalScale = Vector3.Lerp(mObjectLocalScale * vPopOpaqueScale, mObjectLocalScale, way);
            vPopOpaquePanel.Alpha = way;
            yield return null;
        }
        Transform.LocalScale = mObjectLocalScale;
        vPopOpaquePanel.Alpha = 1;
    }
}
