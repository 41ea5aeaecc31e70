namespace Climbrace.Game.Battle;

/// <summary>Connects scenery to the scene's material transitions.</summary>
public sealed class MaterialTransition : Component
{
    /// <summary>Defaults to <see cref="MaterialTransitionManager.main"/>.</summary>
    public MaterialTransitionManager? vManager;

    protected override void OnStart() => vManager ??= MaterialTransitionManager.main;

    /// <summary>Applies the transition materials to all renderers in a hierarchy.</summary>
    public void TryApplyTransition(Transform pTransform)
    {
        foreach (var renderer in pTransform.Object.AllInChildren<Renderer>(includeInactive: true))
            vManager?.TryApplyTransition(renderer);
    }
}
