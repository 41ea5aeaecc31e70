namespace Climbrace.Game.Presentation;

/// <summary>Darkens what lies behind a popup, and lets it be heard when it comes and goes.</summary>
public sealed class PopUpShade : Component
{
    public const float cFadeTime = .25f;

    // Over another popup the screen is dark already.
    private const float cVeil = .4f;

    private static readonly Global<List<PopUpShade>> sShown = new(() => []);

    private CanvasGroup mLook = null!;

    protected override void OnCreate() => mLook = Object.Add(new CanvasGroup { Alpha = 0 });

    protected override void OnEnable()
    {
        SoundManager.main?.PlayUiResource("Sounds0/FX_POPUP_OPEN");
        sShown.Value.Add(this);
        _Settle();
    }

    protected override void OnDisable()
    {
        SoundManager.main?.PlayUiResource("Sounds0/FX_POPUP_CLOSE");
        var shown = sShown.Value;
        if (shown[0] == this && shown.Count > 1)
            shown[1].mLook.Alpha = mLook.Alpha; // no flash between a question and the next
        shown.Remove(this);
        mLook.Alpha = 0;
        _Settle();
    }

    private static void _Settle()
    {
        var shown = sShown.Value;
        for (int i = 0; i < shown.Count; i++)
            UGUITweenAlpha.Begin(shown[i].Object, cFadeTime, i == 0 ? 1 : cVeil);
    }
}
