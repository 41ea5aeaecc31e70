using static Climbrace.Game.Presentation.Spawner.E_FONT_COLOR;

namespace Climbrace.Game.Lobby;

/// <summary>The large button of the stage card and of the character selection that leads towards a race.</summary>
public sealed class EnterButton : Component
{
    // In seconds: long enough to see the flash, short enough not to feel like a delay.
    private const double cClickEffectTime = .12;

    // The widest label, in canvas units.
    private const float cWidthBesideIcon = 224;
    private const float cFullWidth = 298;

    public Button vButton = null!;
    public Text vButtonText = null!;

    /// <summary>The icon that shows while the button is available.</summary>
    public SceneObject vButtonEffect = null!;

    public SceneObject vButtonClickEffect = null!;

    public bool aIsAvailable
    {
        set
        {
            vButton.Enabled = value;
            vButtonEffect.Active = value;
            vButtonText.MaxWidth = value ? cWidthBesideIcon : cFullWidth;
            vButtonText.SetOutlineColor(Spawner.sGetFontColor(value ? E_OUTLINE_BLUE : E_OUTLINE_GRAY));
        }
    }

    protected override void OnCreate() => this.CheckLinks([vButton, vButtonText, vButtonEffect, vButtonClickEffect]);

    protected override void OnDisable() => vButtonClickEffect.Active = false;

    /// <summary>Flashes, then acts. Further taps are ignored meanwhile, and hiding the button cancels it.</summary>
    public void PlayClickEffect(Action pAction)
    {
        if (vButtonClickEffect.Active)
            return;
        vButtonClickEffect.Active = true;
        RunLater(() =>
        {
            vButtonClickEffect.Active = false;
            pAction();
        }, cClickEffectTime);
    }
}
