namespace Climbrace.Game.Battle;

/// <summary>Keeps the reusable effects of all climbers while nobody shows them.</summary>
public sealed class VfxCacheMgr : Component
{
    public SceneObject? vfxRoot;

    /// <summary>Those that wait.</summary>
    public List<VfxRecache> vfxRecacheList = [];

    private static readonly Global<VfxCacheMgr?> sInstance = new();

    /// <summary>The scene's own; the newest one counts.</summary>
    public static VfxCacheMgr? Instance
    {
        get
        {
            if (!sInstance.Exists)
                Logger.LogError("cSingleton == null");
            return sInstance.Value;
        }
    }

    protected override void OnCreate() => sInstance.Value = this;
}
