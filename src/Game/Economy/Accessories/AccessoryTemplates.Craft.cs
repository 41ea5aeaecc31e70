/*
 * Builds the popup for crafting or dismantling one accessory, its info panel, and the popup for
 * dismantling many. Each builder creates the component first, then the node tree, storing the
 * nodes that the component needs in its fields along the way. The effects on the workbench are
 * made of delayed movements whose times have to agree: the hammer, the hit flashes and the reveal
 * share the constants below, while the dismantling effect has its own delays. _Scatter and _Burst
 * supply the flying pieces for both.
 */
namespace Climbrace.Game.Economy;

// The popups for crafting and dismantling.
public static partial class AccessoryTemplates
{
    private const string cCraftPointSprite = "Craft/craft_point";

    // The times at which the hammer hits and the crafted accessory appears, in seconds.
    private const float cFirstHit = .6f;
    /// <summary>
    /// With the first hit at .6 s, the second comes at 1.35 s, which leaves .65 s before the
    /// reveal.
    /// </summary>
    private const float cHitInterval = .75f;
    private const float cRevealTime = 2;

    private static AccCraftDismantlePopup _CraftPopup()
    {
        // Created before the tree, because the buttons bind to its methods and the nodes are
        // stored in its fields.
        var popup = new AccCraftDismantlePopup { vAccIconMaterial = new("AccIconDismantle") };
        popup.vAccIconMaterial.SetFloat("_Grey", 1);
        // Kept in a variable because the text is used twice: it carries the NumberAction and is
        // also a child of the counter.
        var points = Ui.Text("Amount");
        popup.vCurCraftPointNumberAction = points.With(new NumberAction());
        return Ui.Popup("Popup_AccCraft", popup, popup.vTitle = Ui.Title(), height: 760,
            Ui.Counter("Points", width: 220, Ui.Image("Icon", cCraftPointSprite).Scaled(.8f), points).At(0, 256),
            popup.vDetails = Ui.Group("Details",
                popup.vInfoTran = Ui.Group("Info").At(0, 62).Transform,
                popup.vCraftButton = _PointButton("Craft", ButtonColor.Purple, "AccCraft", popup.OnClickCraft,
                    popup.vCraftPoint = Ui.Text("Amount", size: 26), popup.vCraftButtonFx = _PressFx()).At(-148, -156),
                popup.vDismantleButton = _PointButton("Dismantle", ButtonColor.Blue, "AccDismantle",
                    popup.OnClickDismantle, popup.vDismantlePoint = Ui.Text("Amount", size: 26),
                    popup.vDismantleButtonFx = _PressFx()).At(148, -156),
                Ui.TextButton("DismantleMany", ButtonColor.Grey, 420, 88, "AccDismantleMulti", popup.OnClickDismantleAll,
                    "Common/icon-hammer").At(0, -286)),
            popup.vWorkbench = _Workbench(popup).At(0, -60).Inactive().Object);
    }

    /// <summary>
    /// Both buttons on the craft popup share this layout: a caption above, the points with their
    /// icon below. The caller keeps the amount text and the press effect in the popup's fields so
    /// that they can be changed later.
    /// </summary>
    private static Button _PointButton(
        string name, ButtonColor color, string key, Action click, Text amount, SceneObject pressFx) =>
        Ui.ColorButton(name, color, Theme.ButtonWidth, height: 112, click,
            Ui.Label("Label", key).Boxed(250).At(0, 26),
            Ui.Amount("Price", Ui.Image("Icon", cCraftPointSprite, 44, 44), amount).At(0, -14),
            pressFx);

    private static SceneObject _PressFx() =>
        Ui.Image("PressFx", "Fx/Fx_CraftSuccess/hit").Animated(UiMovement.FadeOut(.5f, pEndScale: 2)).Inactive().Object;

    private static Image _Workbench(AccCraftDismantlePopup popup)
    {
        // The accessory, the rays and both effects share this height, so they stay centred on each
        // other when it changes.
        const float itemY = 104;
        // Both legend rays, the two effects and the workbench itself start inactive, so the popup
        // has to activate what a result calls for. The craft rays wait for the reveal at 2 s; the
        // dismantle rays start to fade at .9 s, together with the first shards.
        var bench = Ui.Panel("Workbench", width: 550, height: 560,
            Ui.Rays("Rays", scale: 1, alpha: .8f).At(0, 30),
            popup.vCraftSuccessLegendFx = LegendRays(UiMovement.PopIn().After(cRevealTime)),
            popup.vDismantleSuccessLegendFx = LegendRays(UiMovement.FadeOut(pSeconds: .5f, pEndScale: 1.4f).After(.9f)),
            Ui.Image("Anvil", "Craft/anvil").Scaled(1.15f).At(6, -82),
            popup.vWorkbenchItem = Ui.Group("Item").Scaled(1.25f).At(0, itemY).Transform,
            popup.vWorkbenchName = Ui.Text("Name", size: Theme.Heading).ShrinkToFit().Boxed(500).At(0, -236),
            popup.vCraftSuccessFx = _CraftFx().At(0, itemY).Inactive(),
            popup.vDismantleSuccessFx = _DismantleFx().At(0, itemY).Inactive());
        return bench.Animated(UiMovement.FadeIn(.15f));

        static SceneObject LegendRays(UiMovement movement) =>
            Ui.Rays("LegendRays", scale: 1.2f, alpha: 1, "Fx/Fx_CraftSuccess/legend").At(0, itemY).Animated(movement)
                .Inactive().Object;
    }

    /// <summary>The hammer strikes twice, and sparks fly when the accessory is finished.</summary>
    private static SceneObject _CraftFx()
    {
        // The share of a strike that passes before the blow lands. The delay given to the strikes
        // below is .6 - .75 * .8, about 0, so cFirstHit cannot be made smaller without making that
        // delay negative.
        const float windUp = .8f;
        // Two strikes of .75 s each, run as one movement of 1.5 s.
        var strikes = new UiMovement(2 * cHitInterval, static (pose, t) =>
        {
            // Splits the whole run into two strikes, each with a phase from 0 to 1. At .6 s, t is
            // .4 and the phase is .8, which is the moment of the first hit.
            float phase = t * 2 % 1;
            // The sixth power holds the hammer back and then whips it down: at phase .4 the swing
            // is about .016, or 1.3 degrees, and at .8 it is the full 85. It then returns evenly,
            // with 42.5 degrees left at .9.
            float swing = phase < windUp ? MathF.Pow(phase / windUp, 6) : (1 - phase) / (1 - windUp);
            return pose.Rotated(85 * swing);
        });
        // The flashes stay in place, since their offset is zero, and they start at .6 and 1.35 s
        // to meet the blows. The second is larger, with a scale of 1.9 against 1.4.
        return Ui.Group("CraftFx",
        [
            Ui.Image("Hammer", "Craft/hammer").Scaled(1.1f).Rotated(-28).At(170, -20)
                .Animated(strikes.After(cFirstHit - cHitInterval * windUp)),
            .. Ui.Repeat(2, hit => Ui.Image("Hit", "Fx/Fx_CraftSuccess/hit").Scaled(1.4f + hit * .5f).At(20, 40)
                .Animated(_Burst(default, .3f).After(cFirstHit + hit * cHitInterval))),
            .. _Scatter("Craft/bits/spark", count: 8, distance: 200, delay: cRevealTime),
        ]);
    }

    /// <summary>A vortex swallows the accessory, which bursts into shards. Its points fly to the counter.</summary>
    private static SceneObject _DismantleFx() =>
        Ui.Group("DismantleFx",
        [
            Ui.Image("Vortex", "Fx/Fx_DismantleSuccess/vortex").Scaled(1.8f)
                .Animated(UiMovement.Spin(.85f), UiMovement.FadeOut(1, pEndScale: .2f)),
            .. _Scatter("Craft/bits/shard-1", count: 5, distance: 190, delay: .9f),
            .. _Scatter("Craft/bits/shard-2", count: 7, distance: 150, delay: .95f),
            .. Ui.Repeat(5, i => Ui.Image("Point", cCraftPointSprite).Scaled(.7f)
                .Animated(_Burst(new(-96, 212), .45f).After(1.1f + i * .07f))),
        ]);

    /// <summary>
    /// Spreads the pieces evenly around a circle and sends them outwards.
    /// </summary>
    private static Image[] _Scatter(string sprite, int count, float distance, float delay) =>
        Ui.Repeat(count, i =>
        {
            // SinCosPi takes multiples of pi, so the 2 turns the fraction into full turns. With 8
            // pieces they are 45 degrees apart, and the .25 starts the first at 11.25 degrees
            // instead of straight along the axis.
            var (sin, cos) = float.SinCosPi(2 * (i + .25f) / count);
            // The 47 degrees per piece only vary how each is turned; they do not affect where it
            // flies.
            return Ui.Image("Bit", sprite).Rotated(47 * i)
                .Animated(_Burst(new(cos * distance, sin * distance), .8f).After(delay));
        });

    /// <summary>Appears, flies this far while it slows down, and fades. It is invisible before and after.</summary>
    private static UiMovement _Burst(Vector2 offset, float seconds) => new(seconds, (pose, t) =>
    {
        // Fast at first and slowing to a stop: half of the time covers three quarters of the way.
        var flown = offset * (1 - (1 - t) * (1 - t));
        // The piece grows from half size to full size in the first sixth. The opacity value stays
        // at 1 or more until two thirds of the time have passed, then drops to 0 at the end. The
        // case for t == 0 is needed because the formula would give 3 there and show the piece
        // while it waits for its delay.
        return pose.Moved(flown.X, flown.Y).Scaled(Math.Min(1, .5f + t * 3)).Faded(t == 0 ? 0 : (1 - t) * 3);
    });

    /// <summary>
    /// The icon is on the left, with a text column of 340 beside it. The condition sits below the
    /// icon, so it can use 510 of the panel's 550.
    /// </summary>
    private static AccInfoPanel _Info()
    {
        const float x = 90;
        const float width = 340;
        var panel = new AccInfoPanel();
        return Ui.Panel("AccInfo", width: 550, height: 300,
                panel.innerTran = Ui.Group("Icon").Scaled(.94f).At(-176, 18).Transform,
                panel.vName = Ui.Text("Name").ShrinkToFit().Boxed(width).At(x, 118),
                panel.vGrade = Ui.Text("Grade", size: Theme.Label).ShrinkToFit().Boxed(width).At(x, 84),
                panel.vCharacter = Ui.Text("Character", size: 22).ShrinkToFit().Boxed(width).Tinted(Theme.Secondary)
                    .At(x, 54),
                Ui.Image("Line", "Common/line", 320, 8).Tinted(Theme.White, .7f).At(x, 32),
                panel.vEffect = Ui.Text("Effect", size: Theme.Small).Boxed(width, lines: 4).At(x, -28),
                panel.vCondition = Ui.Text("Condition", size: Theme.Small).Boxed(510, lines: 2).Tinted(Theme.Secondary)
                    .At(0, -112))
            .With(panel);
    }

    private static AccDismantleMultiPopup _DismantleMultiPopup()
    {
        // Created first because the tick boxes capture it. Each change of a tick makes it recount
        // the selection through UpdateSelectedAcc.
        var popup = new AccDismantleMultiPopup();
        Ui.Popup("Popup_AccDismantleMulti", popup, Ui.Title("AccDismantleMulti"), height: 690,
            Ui.Panel("Grades", width: 550, height: 306,
                    GradeOption(0, popup.vNormal = Tick()),
                    GradeOption(1, popup.vEnchanted = Tick()),
                    GradeOption(2, popup.vRare = Tick()))
                .At(0, 98),
            Row("Count", "AccDismantleMultiCount", "Common/icon-accessory", popup.vSelectedCount = Ui.Text("Amount"))
                .At(0, -82),
            Row("Current", "AccCraftPoint_Current", cCraftPointSprite, popup.vCurrentPoint = Ui.Text("Amount"))
                .At(0, -126),
            Row("Gain", "AccCraftPoint_Acquisition", cCraftPointSprite,
                popup.vAcquirePoint = Ui.Text("Amount", size: 30).Tinted(Theme.Gold)).At(0, -170),
            popup.vActionBtn = Ui.TextButton("Dismantle", ButtonColor.Blue, 346, 104, "AccDismantle",
                popup.OnClickDismantleAll, "Common/icon-hammer").At(0, -249));
        popup.With(new CanvasGroup());
        return popup;

        Toggle Tick() => Ui.CheckBox("Tick", _ => popup.UpdateSelectedAcc());

        // Rows for grades 0, 1 and 2 lie at 98, 0 and -98. At a height of 88 they leave gaps of 10
        // and fit into the panel's 306.
        static Image GradeOption(int grade, Toggle tick) =>
            _GradeRow(grade, height: 88, tick.At(206, 3)).At(0, 98 - 98 * grade);

        static SceneObject Row(string name, string key, string icon, Text amount) =>
            Ui.Group(name,
                Ui.Label("Label", key, Theme.Label).LeftAligned(330).Tinted(Theme.Secondary).At(-248, 0),
                Ui.Image("Icon", icon, width: 40, height: 40).At(114, 0),
                amount.ShrinkToFit().RightAligned(110).At(252, 0));
    }

    /// <summary>A row with the emblem and the name of a grade.</summary>
    private static Image _GradeRow(int grade, float height, INode value)
    {
        // The number serves as the enum value, the index of the colour and part of the sprite's
        // name, so it must be valid for all three.
        var label = Ui.Label("Label", VuzaAccSpec.GetGradeLocalizingKey((VuzaAccSpec.Grade)grade)).LeftAligned(280);
        // The emblem scales with the row: about .65 at a height of 88 and .49 at 66.
        return Ui.ListRow($"Grade{grade}", width: 510, height,
            Ui.Image("Emblem", $"GradeIcons/grade_icon_{grade}").Scaled(height * .0074f).At(-210, 3),
            label.Tinted($"#{SpecTexts.cGradeColors[grade]}").At(-166, 3),
            value);
    }
}
