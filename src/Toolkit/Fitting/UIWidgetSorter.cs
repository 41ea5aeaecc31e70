namespace Climbrace.Toolkit;

/// <summary>
/// Periodically orders graphics among their siblings by this object's distance to the main camera, nearest on top.
/// </summary>
public sealed class UIWidgetSorter : Component
{
    public sealed record SortingItem(Graphic vUIWidget, int vDepthOffset = 0);

    // Lets the sorters of sibling graphics compare their depths. A sibling without one has depth 0.
    private sealed class WidgetDepth : Component
    {
        public int mDepth;
    }

    public SortingItem[] vSortingItems = [];

    // In seconds. The random interval spreads the work of many sorters over different frames.
    public float vUpdateDelayMin = 1.2f;
    public float vUpdateDelayMax = 1.3f;

    protected override void OnEnable()
    {
        Stop(_SortPeriodically);
        Run(_SortPeriodically);
    }

    public void SetUIDepth(int pDepth)
    {
        foreach (var (widget, offset) in vSortingItems)
        {
            (widget.Object.Get<WidgetDepth>() ?? widget.Object.Add<WidgetDepth>()).mDepth = pDepth + offset;
            var parent = widget.Transform.Parent!;
            int index = 0;
            for (int i = 0; i < parent.ChildCount; i++)
                if (parent.Child(i) != widget.Transform && _DepthOf(parent.Child(i)) <= pDepth + offset)
                    index++;
            widget.Transform.SiblingIndex = index;
        }
    }

    private IEnumerator _SortPeriodically()
    {
        yield return null;
        while (true)
        {
            if (Camera.Main is { } camera)
                SetUIDepth((int)-Vector3.DistanceSquared(Transform.Position, camera.Transform.Position));
            yield return new Wait(HostRandom.Range(vUpdateDelayMin, vUpdateDelayMax));
        }
    }

    private static int _DepthOf(Transform pItem) => pItem.Object.Get<WidgetDepth>()?.mDepth ?? 0;
}
