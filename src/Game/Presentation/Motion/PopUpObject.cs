namespace Climbrace.Game.Presentation;

/// <summary>Lets its object spring up to its size whenever it is shown.</summary>
public sealed class PopUpObject : Component
{
    public Vector3 vMinScale = new(.05f), vPopUpScale = new(.4f);

    /// <summary>In seconds.</summary>
    public float vPopUpDelay = .3f, vLoopDelay = 1;

    public bool vIsPopUpOnEnable = true, vIsLoop;

    private Vector3 mObjectLocalScale;

    protected override void OnCreate() => mObjectLocalScale = Transform.LocalScale;

    protected override void OnEnable()
    {
        if (vIsPopUpOnEnable)
            PopUp();
    }

    public void PopUp()
    {
        Stop(_PopUp);
        Run(_PopUp);
    }

    private IEnumerator _PopUp()
    {
        Transform.LocalScale = vMinScale;
        yield return null;
        while (true)
        {
            for (float timer = 0; timer < vPopUpDelay; timer += HostTime.UnscaledDelta)
            {
                float time = timer / vPopUpDelay, side = 2 * time - 1;
                Transform.LocalScale = Vector3.Max(mObjectLocalScale * (new Vector3(time) + vPopUpScale * (1 - side * side)), vMinScale);
                yield return null;
            }
            Transform.LocalScale = mObjectLocalScale;
            if (!vIsLoop)
                yield break;
            yield return new Wait(vLoopDelay);
        }
    }
}
