namespace Climbrace.Game.Presentation;

/// <summary>Darkens the screen behind a popup.</summary>
public sealed class PopUpShade : Component
{
    public const float cFadeTime = .25f;

    // The opacity of a shade above another popup, where the screen is dark already.
    private const float cStackedAlpha = .4f;

    private static readonly Global<List<PopUpShade>> sShown = new(() => []);

    private CanvasGroup mGroup = null!;

    protected override void OnCreate() => mGroup = Object.Add(new CanvasGroup { Alpha = 0 });

    protected override void OnEnable()
    {
        sShown.Value.Add(this);
        _FadeAll();
    }

    protected override void OnDisable()
    {
        var shown = sShown.Value;
        if (shown[0] == this && shown.Count > 1)
            shown[1].mGroup.Alpha = mGroup.Alpha; // avoids a flash when one popup replaces another
        else if (mGroup.Alpha > 0)
            PopUpTransition.FadeOutCopy(Transform, pEndScale: 1);
        shown.Remove(this);
        mGroup.Alpha = 0;
        _FadeAll();
    }

    private static void _FadeAll()
    {
        var shown = sShown.Value;
        for (int i = 0; i < shown.Count; i++)
            UGUITweenAlpha.Begin(shown[i].Object, cFadeTime, i == 0 ? 1 : cStackedAlpha);
    }
}
