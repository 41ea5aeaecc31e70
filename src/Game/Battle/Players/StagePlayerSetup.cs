/*
 * Completes a player view from its model's hierarchy: the animator and renderers are found by
 * type, the effect anchors by node name. It runs on creation, before StagePlayer checks its links
 * and uses them. Links that are already set are kept, so calling Setup again only fills what is
 * still empty. A name that is not found leaves its link null.
 */
namespace Climbrace.Game.Battle;

/// <summary>
/// Finds the anchors of a player's model by name. Must precede <see cref="StagePlayer"/> on their object, so that it is
/// created first.
/// </summary>
public sealed class StagePlayerSetup : Component
{
    public StagePlayer? vPlayer;

    // Node names, compared without regard to case.
    public string vCenterFxNodeName = "PosCenter";
    public string vCenterStackFxNodeName = "PosCenterStack";
    public string vHeadFxNodeName = "PosHead";
    public string vFootsFxNodeName = "PosFoot";
    public string vTrailFxNodeName = "TrailRoot";
    public string vChestFxNodeName = "Bip001 Spine1";

    protected override void OnCreate() => Setup();

    /// <summary>Fills the links that the template left empty.</summary>
    public void Setup()
    {
        vPlayer = Object.Get<StagePlayer>();
        if (vPlayer is null)
        {
            Logger.LogError($"can't find vPlayer - {this}");
            return;
        }

        vPlayer.vAnimator ??= ObjectUtil.FindChild<Animator>(Transform, pIsRecursive: true)!;
        List<Renderer> renderers = [];
        for (int i = 0; i < Transform.ChildCount; i++)
            renderers.AddRange(Transform.Child(i).Object.AllInChildren<Renderer>(includeInactive: true));
        // Only the number is compared: a template list of 3 is kept if 3 renderers are found, and
        // replaced if 4 are. Renderers on this object itself are not counted, as the search starts
        // at its children.
        if (renderers.Count != vPlayer.vCharacterRenderers.Length)
            vPlayer.vCharacterRenderers = [.. renderers];

        vPlayer.vCenterFxRoot ??= _FindChild(Transform, vCenterFxNodeName)!;
        vPlayer.vCenterStackFxRoot ??= _FindChild(Transform, vCenterStackFxNodeName)!;
        vPlayer.vHeadFxRoot ??= _FindChild(Transform, vHeadFxNodeName)!;
        vPlayer.vFootsFxRoot ??= _FindChild(Transform, vFootsFxNodeName)!;
        vPlayer.vTrailFxRoot ??= _FindChild(Transform, vTrailFxNodeName)!;
        vPlayer.vChestFxRoot ??= _FindChild(Transform, vChestFxNodeName)!;
    }

    /// <summary>
    /// Searches depth first, so a match deep below the first child wins over a direct second child.
    /// The starting node itself is not tested.
    /// </summary>
    private static Transform? _FindChild(Transform pTransform, string pName)
    {
        for (int i = 0; i < pTransform.ChildCount; i++)
        {
            var child = pTransform.Child(i);
            if (child.Object.Name.Equals(pName, StringComparison.OrdinalIgnoreCase))
                return child;
            if (_FindChild(child, pName) is { } found)
                return found;
        }
        return null;
    }
}
