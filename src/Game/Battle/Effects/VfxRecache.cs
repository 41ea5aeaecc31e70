namespace Climbrace.Game.Battle;

/// <summary>A reusable effect of a player.</summary>
public sealed class VfxRecache : Component
{
    public enum VfxPos { Origin, Center, CenterStack, Head, Foot, Trail, Chest }

    public StagePlayer? stagePlayer;

    /// <summary>The visible part of the effect.</summary>
    public SceneObject? vfxBody;

    /// <summary>Whether the effect follows its anchor.</summary>
    public bool isStack;

    public VfxPos vfxPos;

    /// <summary>The lifetime of the effect, in seconds of game time.</summary>
    public float duration;

    /// <summary>Shows the effect at its anchor on the player.</summary>
    public void ActiveVfx()
    {
        var manager = VfxCacheMgr.Instance;
        manager?.vfxRecacheList.Remove(this);
        if (_GetAnchor() is { } anchor)
        {
            Transform.Position = anchor.Position;
            if (isStack)
            {
                Transform.SetParent(anchor, keepWorld: false);
                Transform.Place(default, Quaternion.Identity, Vector3.One);
            }
        }
        vfxBody?.Active = true;
        Run(_RecacheDelay(manager));
    }

    private Transform? _GetAnchor() => vfxPos switch
    {
        VfxPos.Origin => stagePlayer?.Transform,
        VfxPos.Center => stagePlayer?.vCenterFxRoot,
        VfxPos.CenterStack => stagePlayer?.vCenterStackFxRoot,
        VfxPos.Head => stagePlayer?.vHeadFxRoot,
        VfxPos.Foot => stagePlayer?.vFootsFxRoot,
        VfxPos.Trail => stagePlayer?.vTrailFxRoot,
        VfxPos.Chest => stagePlayer?.vChestFxRoot,
        _ => null,
    };

    public void RecacheVfx() => Run(_RecacheDelay(VfxCacheMgr.Instance));

    /// <summary>Hides the effect after its duration and hands it to the manager, if there is one.</summary>
    private IEnumerator _RecacheDelay(VfxCacheMgr? pManager)
    {
        yield return new Wait(duration);
        vfxBody?.Active = false;
        if (pManager.Alive() is null)
            yield break;
        Transform.SetParent(pManager!.Transform, keepWorld: true);
        Transform.LocalPosition = default;
        // Overlapping activations reach this point twice.
        if (!pManager.vfxRecacheList.Contains(this))
            pManager.vfxRecacheList.Add(this);
    }
}
