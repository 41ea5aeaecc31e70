using Climbrace.Host;

namespace Climbrace.Game.Presentation;

/// <summary>Darkens what lies behind a popup, and lets it be heard when it comes and goes.</summary>
public sealed class PopUpEntrance : Component
{
    public const float cTime = .25f;

    protected override void OnEnable()
    {
        SoundManager.main?.PlayUiResource("Sounds0/FX_POPUP_OPEN");
        var fade = UGUITweenAlpha.Begin(Object, cTime, 1);
        fade.from = 0;
        fade.Sample(0, pIsFinished: false);
    }

    protected override void OnDisable() => SoundManager.main?.PlayUiResource("Sounds0/FX_POPUP_CLOSE");
}
