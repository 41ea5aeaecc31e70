/*
 * Reuses accessory views instead of instantiating one for each request. Allocate takes a view from
 * the queue or clones the template, and Deallocate hides a view and parks it under the pool. A
 * reused view still shows its last accessory, so the borrower has to set a new one.
 */
namespace Climbrace.Game.Economy;

/// <summary>Lends out accessory views. It is created on first use and ends with its scene.</summary>
public sealed class AccItemPool : Component
{
    public const string cPath = "Prefabs0/Accessory/AccItemPool";
    public const string cItemPath = "Prefabs0/Accessory/AccItem";

    private static readonly Global<AccItemPool?> sInst = new();

    private readonly AccItem mTemplate = Resources.Load<AccItem>(cItemPath)!;
    private readonly Queue<AccItem> mAccItemPool = [];

    /// <summary>Returns an active view under the parent, with the template's local transform.</summary>
    public static AccItem Allocate(Transform pParent)
    {
        var pool = sInst.Value ??= ObjectUtil.InstantiateComponentObject<AccItemPool>(cPath)!;
        if (pool.mAccItemPool.TryDequeue(out var item))
        {
            var origin = pool.mTemplate.Transform;
            item.Transform.SetParent(pParent, keepWorld: false);
            // The last borrower may have changed the anchors and the placement, so both are
            // restored from the template.
            item.Transform.Rect!.SetAnchors(origin.Rect!.AnchorMin, origin.Rect.AnchorMax);
            item.Transform.Place(origin.LocalPosition, origin.LocalRotation, origin.LocalScale);
        }
        else
            item = Scenes.Instantiate(pool.mTemplate, pParent);
        item.Object.Layer = pParent.Object.Layer;
        item.Object.Active = true;
        return item;
    }

    public static void Deallocate(AccItem pItem)
    {
        // Without a pool there is nowhere to put the view, and it is left untouched.
        if (sInst.Value is not { } pool)
            return;
        pItem.Object.Active = false;
        pItem.Transform.SetParent(pool.Transform, keepWorld: false);
        // Return a view once per loan: a view queued twice would be lent to two borrowers.
        pool.mAccItemPool.Enqueue(pItem);
    }
}
