/*
 * Builds a ribbon that starts inactive and shows itself once per call to Show. Show fills in the
 * name and icon and then activates the object, which plays the clip; the clip's last entry
 * deactivates it again.
 */
using static Climbrace.Host.Clip;

namespace Climbrace.Game.Battle;

/// <summary>The ribbon that briefly names the local player's combo skill.</summary>
public sealed class SkillBanner : Component
{
    /// <summary>
    /// The ribbon grows from .4 to 1.08 of its size by .12, settles at 1 by .18, then loses its
    /// height between .85 and 1, where the callback hides the banner.
    /// </summary>
    private static readonly Clip cShow = new("Show")
    {
        { At,                0,  .12,  .18,  .85,   1 },
        { Width("Ribbon"),  .4, 1.08,    1,    1,   1 },
        { Height("Ribbon"), .4, 1.08,    1,    1,   0 },
        { 1, (SkillBanner banner) => banner.Object.Active = false },
    };

    public Text vNameLabel = null!;
    public Image vIcon = null!;

    public static SkillBanner Template()
    {
        var banner = new SkillBanner
        {
            vNameLabel = Ui.Text("Name", size: 32).ShrinkToFit(),
            vIcon = Ui.Image("Icon", "SkillIcons/skill_2", 64, 64).At(-164, 6),
        };
        var root = Ui.Group("SkillBanner", Ui.Ribbon("Ribbon", 400, banner.vNameLabel, banner.vIcon));
        root.With(new ClipPlayer(cShow));
        return root.Anchor(.5f, 1).At(16, -224).Inactive().With(banner);
    }

    protected override void OnCreate() => this.CheckLinks([vNameLabel, vIcon]);

    public void Show(VuzaSkillSpec pSkillSpec)
    {
        vNameLabel.Write(LocalizingTable.get.GetLocalizingText(pSkillSpec.aLabelKey));
        // A skill without an icon name leaves the previous sprite in place.
        if (pSkillSpec.aIconName is { } icon)
            vIcon.Sprite = Spawner.sGetSkillIcon(icon);
        Object.Active = false; // restarts the clip
        Object.Active = true;
    }
}
