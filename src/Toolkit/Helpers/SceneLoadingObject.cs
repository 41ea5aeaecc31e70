namespace Climbrace.Toolkit;

/// <summary>Loads another scene after a delay in game time.</summary>
public sealed class SceneLoadingObject : Component
{
    public string vLoadingSceneName = "";
    public float vLoadingDelay;

    protected override void OnStart() => Run(_Load());

    private IEnumerator _Load()
    {
        if (vLoadingDelay > 0)
            yield return new Wait(vLoadingDelay);
        Scenes.Load(vLoadingSceneName);
    }
}
