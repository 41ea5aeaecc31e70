namespace Climbrace.Toolkit;

/// <summary>Instantiates a template at the scene's root in its first frame.</summary>
public sealed class PrefabLoader : Component
{
    public string vPrefabPath = "";

    protected override void OnStart() => ResourceUtil.InstantiateObject(vPrefabPath);
}
