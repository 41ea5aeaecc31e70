namespace Climbrace.Game.Battle;

/// <summary>Lets scenery take part in the transitions of the scene's look.</summary>
public sealed class MaterialTransition : Component
{
    /// <summary>The one in charge, when the template names none.</summary>
    public MaterialTransitionManager? vManager;

    protected override void OnStart() => vManager ??= MaterialTransitionManager.main;

    /// <summary>To the renderers of an object and of all below it.</summary>
    public void TryApplyTransition(Transform pTransform)
    {
        foreach (var renderer in pTransform.Object.AllInChildren<Renderer>(includeInactive: true))
            vManager?.TryApplyTransition(renderer);
    }
}
