namespace Climbrace.Toolkit;

/// <summary>Destroys or deactivates its object shortly after it is enabled.</summary>
public sealed class NonPlayObject : Component
{
    public enum OnPlayAction { Disable, Destroy }

    public OnPlayAction vOnPlayAction = OnPlayAction.Destroy;

    /// <summary>In seconds. If positive, it takes precedence over <see cref="vActionFrameCount"/>.</summary>
    public float vActionDelay;

    public int vActionFrameCount = 1;

    protected override void OnEnable() => Run(_WaitAndAct());

    private IEnumerator _WaitAndAct()
    {
        if (vActionDelay > 0)
            yield return new Wait(vActionDelay);
        else
            for (int frame = 0; frame < vActionFrameCount; frame++)
                yield return null;

        if (vOnPlayAction == OnPlayAction.Destroy)
            Scenes.Destroy(Object);
        else
            Object.Active = false;
    }
}

/// <summary>Hides its objects at creation and then shows them one after another.</summary>
public sealed class IntervalActive : Component
{
    public SceneObject[] vActiveObjects = [];

    /// <summary>The time between two objects, in seconds.</summary>
    public float vIntervalTime = .5f;

    protected override void OnCreate()
    {
        foreach (var item in vActiveObjects)
            item.Active = false;
    }

    protected override void OnEnable() => Run(_ShowInTurn());

    private IEnumerator _ShowInTurn()
    {
        yield return null;
        foreach (var item in vActiveObjects)
        {
            item.Active = true;
            yield return new Wait(vIntervalTime);
        }
    }
}

/// <summary>Shows one of its objects at random, and hides the others, whenever it is enabled.</summary>
public sealed class RandomEnableObject : Component
{
    public SceneObject?[] vObjects = [];

    protected override void OnEnable()
    {
        int chosen = HostRandom.Range(0, vObjects.Length);
        for (int i = 0; i < vObjects.Length; i++)
            vObjects[i].Alive()?.Active = i == chosen;
    }
}
