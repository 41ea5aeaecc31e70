namespace Climbrace.Game.Battle;

/// <summary>An effect of a climber that is shown again and again.</summary>
public sealed class VfxRecache : Component
{
    public enum VfxPos { Origin, Center, CenterStack, Head, Foot, Trail, Chest }

    public StagePlayer? stagePlayer;

    /// <summary>What is seen.</summary>
    public SceneObject? vfxBody;

    /// <summary>It goes with the climber.</summary>
    public bool isStack;

    public VfxPos vfxPos;

    /// <summary>Seconds of game time.</summary>
    public float duration;

    /// <summary>Shows it at its place on the climber.</summary>
    public void ActiveVfx()
    {
        var manager = VfxCacheMgr.Instance;
        manager?.vfxRecacheList.Remove(this);
        if (_GetAnchor() is { } place)
        {
            Transform.Position = place.Position;
            if (isStack)
            {
                Transform.SetParent(place, keepWorld: false);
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

    /// <summary>Without a manager it stays hidden where it is.</summary>
    private IEnumerator _RecacheDelay(VfxCacheMgr? pManager)
    {
        yield return new Wait(duration);
        vfxBody?.Active = false;
        if (pManager.Alive() is null)
            yield break;
        Transform.SetParent(pManager!.Transform, keepWorld: true);
        Transform.LocalPosition = default;
        // Shown twice in a row, it comes here twice.
        if (!pManager.vfxRecacheList.Contains(this))
            pManager.vfxRecacheList.Add(this);
    }
}
