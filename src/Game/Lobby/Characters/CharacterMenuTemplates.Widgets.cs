/*
 * Builds the gauges, cards, stat rows and accessory slots of the character screens. Each builder
 * stores the nodes it makes in the fields of a component while it puts the same nodes into the
 * tree, so the component can update them later. A component passed in therefore serves one widget:
 * a second call would point its links at the new nodes. FactorRow picks the component's class, and
 * _FactorTrack and _FactorValue branch on that class so that the links match what its Initialize
 * writes.
 */
using Climbrace.Game.Economy;
using static Climbrace.Rules.Data.VuzaUpgradeUISpec;

namespace Climbrace.Game.Lobby;

public static partial class CharacterMenuTemplates
{
    private const float cFillHeight = 24;
    /// <summary>
    /// The difference in width between a track and its fill. The centred fill keeps 10 free at
    /// either end.
    /// </summary>
    private const float cTrackPadding = 20;

    /// <summary>The ten-step gauge of all upgrades, with its count at the right.</summary>
    public static SceneObject UpgradeGauge(MenuCharacterInfoUpgradeGauge gauge, float width)
    {
        const int steps = MenuCharacterInfoUpgradeGauge.cSteps;
        // The marks stand between steps, not at the ends: ten steps give nine marks, at .1 to .9
        // of the fill's full width.
        gauge.vImageGauge = _Fill("Fill", "Common/slider-fill-gold", width - cTrackPadding)
            .WithChildren(Ui.Repeat(steps - 1, i =>
                Ui.Image("Mark", "Common/gauge-mark").Scaled(.8f).Tinted(Theme.White, .5f)
                    .Anchor((i + 1f) / steps, .5f)));
        return Ui.Group("Upgrades",
            gauge.vTrack = Ui.Image("Track", "Common/slider", width, height: 40, gauge.vImageGauge).At(-34, 0).Object,
            gauge.vFactor = Ui.Text("Count", size: Theme.Label).At(width / 2 + 14, 1),
            gauge.vMax = Ui.Amount("Max",
                Ui.Image("Crown", "Common/icon-crown", width: 44, height: 44),
                Ui.Label("Label", "Ui_Char_Max", Theme.Label).Tinted(Theme.Gold)).Object);
    }

    public static Image SkillCard(string name, MenuCharacterInfoSkill skill, float width) =>
        Ui.SkillCard(name, width,
            skill.vIconSkill = Ui.Icon("Icon"),
            skill.vSkillName = Ui.Text("Name", size: 22),
            skill.vTextCombo = Ui.Text("Combo", size: 22).ShrinkToFit(),
            skill.vDistance = Ui.Text("Reach", size: 26));

    /// <summary>Four stat icons in a panel, each with its rank letter.</summary>
    public static Image Ranks(MenuCharacterInfoRank ranks, float width)
    {
        const int count = MenuCharacterInfoRank.cCount;
        // Both arrays share one index, which is also the FactorType value that names the group.
        // With four entries the groups centre on .125, .375, .625 and .875, and the dividers stand
        // at .25, .5 and .75.
        ranks.vIcons = Ui.Repeat(count, _ => Ui.Icon("Icon", size: 54).At(-32, 0));
        ranks.vRanks = Ui.Repeat(count, _ => Ui.Icon("Rank", size: 68).At(30, 0));
        return Ui.Panel("Ranks", width, height: 104,
        [
            .. Ui.Repeat(count, i =>
                Ui.Group($"{(FactorType)i}", ranks.vIcons[i], ranks.vRanks[i]).Anchor((i + .5f) / count, .5f)),
            .. Ui.Repeat(count - 1, i =>
                Ui.Solid("Divider", "#544a96", width: 3, height: 74).Anchor((i + 1f) / count, .5f)),
        ]);
    }

    /// <summary>A stat's icon, name, gauge and rank in a row that is 72 high.</summary>
    public static CharacterFactor FactorRow(FactorType type, float width)
    {
        const float lift = 3;
        const float textLeft = 70;
        const float trackRight = 108;
        // The title gets what the track and the margins leave. At a width of 664 the track takes
        // about 292 and the title 194; below about 318 nothing would be left for the title.
        float trackWidth = width * .44f;
        // The delay is shown as a percentage, the other stats as a rank. In the percent class
        // vBlock stays empty and the rank icons stay null, which the base class tolerates.
        var factor = type == FactorType.Delay ? new CharacterFactorPercent() : new CharacterFactor();
        factor.vFactorType = type;

        return Ui.ListRow($"{type}", width, height: 72,
                factor.vIcon = Ui.Icon("Icon", size: 46).Anchor(0, .5f).At(38, lift),
                Ui.Label("Title", FactorInfo.GetTitleKey(type), Theme.Small)
                    .LeftAligned(width - textLeft - trackWidth - trackRight, lines: 2).Anchor(0, .5f).At(textLeft, lift),
                _FactorTrack(factor, trackWidth).Anchor(1, .5f).At(-trackRight - trackWidth / 2, lift),
                _FactorValue(factor).Anchor(1, .5f).At(-54, lift + 1))
            .With(factor);
    }

    /// <summary>Three accessory slots, 92 wide. The origin is the centre of the middle one.</summary>
    /// <param name="step">The offset from each slot to the next.</param>
    /// <param name="tooltips">If given, a tap also shows the accessory's tooltip.</param>
    /// <param name="click">Replaces the panel's own handling of a tap.</param>
    public static MenuCharacterAccessoryPanel AccessorySlots(
        Vector2 step, bool hasOpenEffect = false, AccItemTooltipController? tooltips = null,
        Action<CharAccButton>? click = null)
    {
        var parts = MenuCharacterAccessoryPanel.cSlots;
        var panel = new MenuCharacterAccessoryPanel
        {
            vResourceAccOpen = hasOpenEffect ? Templates.Of(_SlotOpenEffect) : null,
            vTooltips = tooltips,
        };
        // Locks and buttons use the same index and place, so lock i covers slot i. The menu's tab
        // clips find this group by the name "Slots".
        var slots = Ui.Group("Slots",
        [
            .. panel.vCharAccButtons = Ui.Repeat(parts.Length, i =>
                InRow(AccessoryTemplates.SlotButton(parts[i], OnClick), i)),
            panel.vPanelLock = Ui.Group("Locks", Ui.Repeat(parts.Length, i => InRow(Ui.AccessorySlot("Lock"), i)))
                .Inactive(),
            panel.vImgSelected = Ui.Image("Selected", "Common/highlight", width: 120, height: 120).Inactive()
                .Animated(UiMovement.Pulse(.6f)),
        ]);
        if (tooltips is not null)
            slots.With(tooltips);
        // The panel sits on the outer group, so hiding "Slots" leaves the panel's own object
        // active.
        return Ui.Group("Accessories", slots).With(panel);

        // Subtracting 1 centres the row on its middle slot, which holds for three slots. A step of
        // (0, -98) puts them at y 98, 0 and -98.
        T InRow<T>(T node, int index) where T : INode => node.At(step.X * (index - 1), step.Y * (index - 1));

        void OnClick(CharAccButton button)
        {
            // The tooltip comes first and does not depend on click, which replaces the panel's
            // handler alone.
            tooltips?.OnClickAccParts(button);
            (click ?? panel.OnClickAccParts)(button);
        }
    }

    private static SceneObject _SlotOpenEffect()
    {
        // The lock hops, then drops: its height peaks near 14 at t = .23 and ends at -140. Its
        // fade starts at .5 s and lasts .4 s, so it ends together with the fall at .9 s.
        var fall = new UiMovement(.9f, static (pose, t) => pose.Moved(30 * t, 120 * t - 260 * t * t).Rotated(-50 * t));
        return Ui.Group("SlotOpen",
                Ui.Image("Ring", "Fx/Fx_SlotOpen/ring").Scaled(.5f).Animated(UiMovement.FadeOut(.5f, pEndScale: 3)),
                Ui.Image("Lock", "Fx/Fx_SlotOpen/open").Scaled(.7f).Animated(fall, UiMovement.FadeOut(.4f).After(.5f)))
            .Inactive();
    }

    private static Image _Fill(string pName, string pSprite, float pWidth, FillFrom pFrom = FillFrom.Left)
    {
        var fill = Ui.Image(pName, pSprite, pWidth, cFillHeight);
        fill.Fill = pFrom;
        return fill;
    }

    private static Image _FactorTrack(CharacterFactor pFactor, float pWidth)
    {
        // Must agree with CharacterFactor.Initialize, which compares the maximum with quarter / 4.
        // A maximum of .5 turns on the covers at index 2 and 3, so the array has to run from the
        // left.
        const int quarters = 4;
        float fillWidth = pWidth - cTrackPadding;
        var covers = Ui.Group("Covers").Sized(fillWidth, cFillHeight);
        // One cover grows from the right, by the amount that CharacterFactorPercent.Initialize
        // sets. A maximum of .6 gives .396.
        if (pFactor is CharacterFactorPercent percent)
            covers.WithChildren(percent.vReverseGauge =
                _Fill("Block", "Common/gauge-block", fillWidth, FillFrom.Right));
        else
            covers.WithChildren(pFactor.vBlock = Ui.Repeat(quarters, i =>
                Ui.Image("Block", "Common/gauge-block", fillWidth / quarters, cFillHeight)
                    .Anchor((i + .5f) / quarters, .5f).Object));

        // The light has the fill's size and origin, so an equal FillAmount ends at the same point.
        // It stays hidden until _FillGauge runs it up to the new value; the tween then fades it
        // out.
        pFactor.vGaugeLight = _Fill("Light", "Common/slider-fill-light", fillWidth).Inactive();
        pFactor.vGauegeLightTweenColor = pFactor.vGaugeLight.With(new UGUITweenColor { to = Color.White.Fade(0) });
        // A child of the fill, because Initialize anchors the crown at the fill amount, measured
        // along the fill's full width.
        pFactor.vImageMax = Ui.Image("Max", "Common/icon-crown").Scaled(.42f).At(-14, 5);
        pFactor.vGauge = _Fill("Fill", "Common/slider-fill", fillWidth)
            .WithChildren(pFactor.vGaugeLight, pFactor.vImageMax);
        return Ui.Image("Track", "Common/slider", pWidth, height: 40, covers, pFactor.vGauge);
    }

    /// <summary>
    /// The flash starts inactive; CharacterFactor turns it on after a rank change, and Clear turns
    /// it off again.
    /// </summary>
    private static INode _FactorValue(CharacterFactor pFactor) => pFactor is CharacterFactorPercent percent
        ? percent.vTextPercent = Ui.Text("Percent", size: Theme.Label).Tinted(Theme.Gold)
        : Ui.Group("Value",
            pFactor.vIconRank = Ui.Icon("Rank", size: 60),
            pFactor.vIconRankAdd = Ui.Icon("Flash", size: 60).Inactive()
                .Animated(UiMovement.FadeOut(.5f, pEndScale: 2.2f)));
}
