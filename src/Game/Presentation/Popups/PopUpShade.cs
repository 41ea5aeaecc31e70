/*
 * Keeps the enabled shades in one shared list, in opening order, so that a closing shade passes
 * its darkness to the next newer one or else fades out as a copy.
 */
namespace Climbrace.Game.Presentation;

/// <summary>Darkens the screen behind a popup.</summary>
public sealed class PopUpShade : Component
{
    public const float cFadeTime = .25f;

    private static readonly Global<List<PopUpShade>> sShown = new(() => []);

    private CanvasGroup mGroup = null!;

    protected override void OnCreate() => mGroup = Object.Add(new CanvasGroup { Alpha = 0 });

    protected override void OnEnable()
    {
        sShown.Value.Add(this);
        _FadeIn();
    }

    protected override void OnDisable()
    {
        var shown = sShown.Value;
        int index = shown.IndexOf(this);
        shown.RemoveAt(index);
        // After the removal, the index points at the next newer shade: of two, closing the first
        // gives 0 < 1, closing the second 1 < 1.
        if (index < shown.Count)
            shown[index]._TakeOverFrom(this);
        else if (mGroup.Alpha > 0)
            PopUpTransition.FadeOutCopy(Transform, pEndScale: 1);
        // Reset only after the hand-over, which reads this alpha.
        mGroup.Alpha = 0;
    }

    /// <summary>Avoids a flash when one popup replaces another.</summary>
    private void _TakeOverFrom(PopUpShade pClosed)
    {
        mGroup.Alpha = Math.Max(mGroup.Alpha, pClosed.mGroup.Alpha);
        _FadeIn();
    }

    private void _FadeIn() => UGUITweenAlpha.Begin(Object, cFadeTime, 1);
}
