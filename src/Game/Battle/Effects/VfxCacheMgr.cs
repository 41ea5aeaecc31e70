namespace Climbrace.Game.Battle;

/// <summary>Holds the players' reusable effects while they are not shown.</summary>
public sealed class VfxCacheMgr : Component
{
    public SceneObject? vfxRoot;

    /// <summary>The effects that can be used again.</summary>
    public List<VfxRecache> vfxRecacheList = [];

    private static readonly Global<VfxCacheMgr?> sInstance = new();

    /// <summary>The most recently created manager.</summary>
    public static VfxCacheMgr? Instance => sInstance.GetOrLogError();

    protected override void OnCreate() => sInstance.Value = this;
}
