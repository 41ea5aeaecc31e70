namespace Climbrace.Game.Presentation;

/// <summary>
/// Plays a popup frame's sounds and its closing animation. The animation runs on a snapshot, so the popup itself is
/// gone at once, however it was closed, and cannot be answered twice.
/// </summary>
public sealed class PopUpTransition : Component
{
    private const float cCloseSeconds = .12f;
    private const float cClosedScale = .85f;

    protected override void OnEnable() => SoundManager.main?.PlayUiResource("Sounds0/FX_POPUP_OPEN");

    protected override void OnDisable()
    {
        if (FadeOutCopy(Transform, cClosedScale))
            SoundManager.main?.PlayUiResource("Sounds0/FX_POPUP_CLOSE");
    }

    /// <summary>Fades out a copy of a popup's direct child. Returns false if the whole screen is going away.</summary>
    internal static bool FadeOutCopy(Transform pPart, float pEndScale)
    {
        if (pPart.Parent is not { Parent: { Object: { ActiveInHierarchy: true, IsPendingDestroy: false } } layer } popup)
            return false;

        var copy = UiSnapshot.Of(pPart.Rect!).Animated(UiMovement.FadeOut(cCloseSeconds, pEndScale));
        Scenes.Place(copy, layer).Transform.SiblingIndex = popup.SiblingIndex;
        copy.Run(DestroyWhenFaded());
        return true;

        IEnumerator DestroyWhenFaded()
        {
            for (float seconds = 0; seconds < cCloseSeconds; seconds += HostTime.UnscaledDelta)
                yield return null;
            Scenes.Destroy(copy.Object);
        }
    }
}
