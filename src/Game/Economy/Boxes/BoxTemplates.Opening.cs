/*
 * Builds the scene objects for opening a box or drawing an accessory. Opening makes the hidden
 * stage and fills the manager's fields while the tree is put together. _RegisterOpening, which
 * Register calls, adds the builders of the reward item and the numbered boxes under paths taken
 * from BoxRewardOpenMgr. _RewardItem gets its light effects from _GradeBurst, and ArrangeOpening
 * moves the parts of a manager and an item into place for a draw or a box. The scale of the item
 * root ties these together, because the info panel has to undo it in both size and position.
 */
using Climbrace.Game.Battle;
using Climbrace.Game.Lobby;

namespace Climbrace.Game.Economy;

// The opening sequence.
public static partial class BoxTemplates
{
    /// <summary>
    /// Sets how many box paths _RegisterOpening adds, counted from 1. Each number needs its own art
    /// folder, and _Box writes a fixed 0 before the number, so 10 would look for treasurebox_010.
    /// </summary>
    private const int cBoxKinds = 6;
    /// <summary>
    /// Enlarges the item root. _RewardItem and ArrangeOpening divide by the same value, so the info
    /// panel keeps its size and place on the stage when this changes.
    /// </summary>
    private const float cRevealScale = 1.6f;
    /// <summary>
    /// Shared by the summary lines and the root of a reward item, so that both have the same
    /// height.
    /// </summary>
    private const float cItemHeight = 190;

    /// <summary>The lobby's box opening. It belongs in the popup layer and moves to its front to start.</summary>
    public static BoxRewardOpenMgr Opening()
    {
        // Has to exist before the tree, because the arguments below assign its fields as they are
        // evaluated and the Next button binds its click method.
        var opening = new BoxRewardOpenMgr();
        // Grade, name, title, summary and prompt start inactive, so that the sequence can bring
        // them in one by one. The Next area reaches 40 beyond each edge, so taps at the border
        // count too.
        var stage = Ui.Group("Stage",
            _Cover("Backdrop", "#1f1846", pAlpha: .96f),
            opening.vDrawSky = Ui.Image("DrawSky", "Block/Sky_Night", width: 728, height: 1288)
                .With(new CoverCanvas()).Object,
            Ui.TouchArea("Next", 0, 0).Stretch(-40, -40, -40, -40).With(new Button(opening.OnClickNextReward)),
            opening.vBoxRoot = Ui.Group("BoxRoot").At(0, -488),
            opening.vItemObjRoot = Ui.Group("ItemRoot").Scaled(cRevealScale).Transform,
            opening.vItemGrade = Ui.Text("Grade", size: 30).Animated(UiMovement.PopIn()).Inactive(),
            opening.vItemName = Ui.Text("Name", size: 44).ShrinkToFit().Boxed(Theme.ContentWidth)
                .Animated(UiMovement.PopIn().After(.1f)).Inactive(),
            opening.vCompleteTitle = Ui.Group("Complete",
                    Ui.Rays("Rays", scale: 1.5f, alpha: .4f).At(0, -20).Animated(UiMovement.FadeIn()),
                    Ui.Ribbon("Ribbon", width: 460, Ui.Title("Ui_Box_Complete")).At(0, 390)
                        .Animated(UiMovement.SlideIn(0, 120, pSeconds: .35f)))
                .Inactive(),
            opening.vLineRoot = Ui.Column("Summary", spacing: 0,
                    opening.vLinePos = Ui.Repeat(4, i => Ui.Row($"Line{i}", spacing: 0).Sized(0, cItemHeight)))
                .At(0, -20).Inactive(),
            opening.vTouch = Ui.Label("Prompt", "Tuto_Touch", Theme.Title).Tinted("#fff0d6").At(0, -548)
                .WithChildren(Ui.Hand().Scaled(.6f).At(150, 0))
                .Animated(UiMovement.FadeIn().After(.3f), UiMovement.Breathe(1.08f, pSeconds: 1)).Inactive());

        // On the popup stack, so that the back key cannot close the screens behind the sequence.
        stage.With(new PopUpManagerObject { vIgnoreBackBtn = true, vSetTransformActive = false });
        // The stage itself is hidden and handed over in this list. The BoxOpening group around it
        // stays active and carries the tween and the manager.
        opening.vActiveObjects = [stage.Stretch().Inactive()];
        opening.vTweenAlphaBG = Ui.Group("BoxOpening", stage).Stretch()
            .With(new UGUITweenAlpha { from = 0, duration = .25f });
        // With returns the component that it attaches, so this puts the manager on the same object
        // as the tween and returns the manager.
        return opening.vTweenAlphaBG.With(opening);
    }

    /// <summary>A draw has its own sky and names its accessory above the card; a box names its reward below.</summary>
    internal static void ArrangeOpening(BoxRewardOpenMgr pOpening, BoxRewardOpenItem pItem, bool pIsDraw)
    {
        // These heights are all in stage units, infoY included, although the info panel is a part
        // of the item and not of the stage.
        var (cardY, nameY, gradeY, infoY) = pIsDraw ? (130, 440, 384, -140) : (250, -24, 26, -138);
        pOpening.vDrawSky.Active = pIsDraw;
        pOpening.vItemObjRoot.At(0, cardY);
        pOpening.vItemName.At(0, nameY);
        pOpening.vItemGrade.At(0, gradeY);
        // The panel sits inside the scaled item root, so its stage height is converted to the
        // root's own units. For a draw, (-140 - 130) / 1.6 gives -168.75, and 130 - 168.75 * 1.6
        // is -140 again. For a box the result is -242.5. This holds while the item is at the
        // root's origin.
        pItem.vItemInfo.At(0, (infoY - cardY) / cRevealScale);
    }

    private static void _RegisterOpening()
    {
        Templates.Add(BoxRewardOpenMgr.cItemPath, _RewardItem);
        // foreach gives each lambda its own number. The single counter of a for loop would be
        // shared, and a box built after the loop would get 7.
        foreach (int number in Enumerable.Range(1, cBoxKinds))
            Templates.Add($"{BoxRewardOpenMgr.cBoxPathPrefix}{number}", () => _Box(number));
    }

    /// <summary>An open box. The origin is the centre of its base, so that it squashes against the ground.</summary>
    private static TreasureBoxAnimController _Box(int pNumber)
    {
        // Height of the lid's joint above the base. Halo, light, sparks and puff are placed
        // relative to it and move along when it changes; the dust has its own height near the
        // ground.
        const float hinge = 118;
        string parts = $"TreasureBox/treasurebox_0{pNumber}/";
        var effects = new QB3DUI_TreasureBoxControl();
        // The box starts open because OpenLid is active and the closed Lid is not. Dust, Sparks
        // and Puff start inactive as one-time bursts, while the idle motes have a steady rate and
        // are left on.
        var box = Ui.Group($"TreasureBox{pNumber}",
            Ui.Group("Halo", Ui.Rays("Rays", scale: 1.2f, alpha: 1, parts + "glow")).At(0, hinge - 10),
            Ui.Group("Light",
                    Ui.Image("Beam", "Fx/Fx_BoxOpen/beam").Scaled(1.9f),
                    effects.BoxFXIdle = FxBuilder.Emitter("BoxOpen/mote", new()
                    {
                        Rate = 9,
                        Lifetime = 2,
                        Area = new(260, 120),
                        Drift = new(0, 240),
                        EndSize = .4f,
                        Variance = .5f,
                        IsPopping = true,
                    }).Object)
                .At(0, hinge + 20).With(new CanvasGroup()),
            Ui.Group("Box",
                Ui.Group("Hinge",
                        Ui.Group("OpenLid", Ui.Image("Back", parts + "lid-open"), Ui.Image("Inside", parts + "inside")),
                        Ui.Image("Body", parts + "body"),
                        Ui.Image("Lid", parts + "lid").Inactive())
                    .Scaled(.95f).At(0, hinge)),
            effects.DropStompFX = Ui.Group("Dust", FxBuilder.Emitter("Shapes/smoke0", new()
            {
                Burst = 10,
                Lifetime = .5f,
                Area = new(240, 10),
                FlyDistance = 170,
                Spread = 240,
                StartSize = 1.2f,
                EndSize = 1.8f,
                Fade = .8f,
            })).At(0, 105).Inactive(),
            effects.BoxOpenFX = Ui.Group("Sparks", FxBuilder.Emitter("Shapes/star", new()
            {
                Burst = 14,
                Lifetime = .9f,
                FlyDistance = 300,
                Spread = 130,
                ThrowHeight = 90,
                Spin = 300,
                StartSize = 1.4f,
                EndSize = .6f,
                Tints = [Color.Parse(Theme.Gold), Color.White],
            })).At(0, hinge + 60).Inactive(),
            effects.BoxCloseFX = Ui.Group("Puff", FxBuilder.Emitter("Shapes/smoke0", new()
            {
                Burst = 8,
                Lifetime = .35f,
                Area = new(260, 10),
                FlyDistance = 90,
                Spread = 260,
                StartSize = .7f,
                EndSize = 1.2f,
                Fade = .8f,
            })).At(0, hinge).Inactive());
        // Clicking shares the sparks of opening. Both fields refer to one object, so switching it
        // for one use switches it for the other.
        effects.BoxClickFX = effects.BoxOpenFX;
        box.With(effects);
        // The inner With runs first, so the Animator is already on the box when the controller
        // that refers to it is attached.
        return box.With(new TreasureBoxAnimController { vAnim = box.With(new Animator(BoxOpeningClips.Box())) });
    }

    private static BoxRewardOpenItem _RewardItem()
    {
        // Width in stage units. The Info group is scaled by 1 / 1.6, so inside the enlarged card
        // the panel takes up 375 and appears 600 wide again.
        const float infoWidth = 600;
        var item = new BoxRewardOpenItem();
        // The + 1 makes room for grade 0, so that a grade is also the index of its burst in this
        // list.
        item.vGachaGradeEffectList = Ui.Repeat(BoxRewardOpenItem.cLegendGrade + 1, _GradeBurst);
        var root = Ui.Group("RewardItem",
            item.blindScreen = _Cover("Blind", "#140f30", pAlpha: .7f)
                .Animated(UiMovement.FadeIn(.5f)).Inactive().With(new CanvasGroup()),
            item.vGachaEffectRoot = Ui.Group("GradeBursts", item.vGachaGradeEffectList).Inactive(),
            Ui.Group("Card",
                AccessoryTemplates.ItemFace("Face", item).Scaled(1.11f),
                item.vValue = Ui.Text("Value", size: 30).At(0, -52).Animated(UiMovement.PopIn()).Inactive()),
            item.vGradeCaption = Ui.Text("GradeCaption", size: 29).Boxed(250).At(0, -124).Inactive(),
            item.vReceiveEffect = FxBuilder.Emitter("BoxOpen/mote", new()
            {
                Rate = 2,
                Lifetime = .9f,
                Area = new(200),
                Spin = 90,
                EndSize = .3f,
                IsPopping = true,
            }).Inactive().Object,
            item.vItemInfo = Ui.Group("Info",
                    Ui.Image("Panel", "Common/toast", infoWidth, height: 152,
                            item.vShortEffect = Detail("Effect").At(0, 40),
                            item.vShortCondition = Detail("Condition").Tinted(Theme.Secondary).At(0, 2),
                            item.vCharacter = Detail("Character").Tinted(Theme.Secondary).At(0, -36))
                        .Animated(UiMovement.SlideIn(0, -30).After(.2f)))
                .Scaled(1 / cRevealScale).Inactive());
        // This method does not assign vAccIcon or vGradeEffect itself. They have to be filled once
        // ItemFace has received the item, so these adjustments must stay after the tree.
        item.vAccIcon.Sized(124, 124);
        item.vGradeEffect.Scaled(1.25f);
        item.vItemAni = root.With(new Animator(BoxOpeningClips.Item()));
        return root.Sized(130, cItemHeight).With(item);

        static Text Detail(string name) => Ui.Text(name, size: Theme.Label).ShrinkToFit().Boxed(infoWidth - 40);
    }

    /// <summary>Light that gathers while an accessory is a silhouette and bursts when it is revealed.</summary>
    private static SceneObject _GradeBurst(int pGrade)
    {
        // Each burst starts inactive. Grades below rare return this empty group instead of null,
        // which keeps the list free of gaps.
        var burst = Ui.Group($"Grade{pGrade}").Inactive();
        if (pGrade < BoxRewardOpenItem.cRareGrade)
            return burst;

        // One row per grade drives all the parts below. A legend has ray scale 1.3, so its shock
        // grows to 10.4, its sparks fly 312 and its motes come at a rate of 9; a rare item gets
        // 6.4, 192 and 3. The last arm takes whatever passed the check above and is neither hero
        // nor legend.
        var (delay, rayScale, sparkCount) = pGrade switch
        {
            BoxRewardOpenItem.cLegendGrade => (BoxOpeningClips.cLegendReveal, 1.3f, 36),
            BoxRewardOpenItem.cHeroGrade => (BoxOpeningClips.cHeroReveal, 1.1f, 22),
            _ => (BoxRewardOpenItem.cRareDelay, .8f, 12),
        };
        // Takes the first six characters of the grade's entry and adds the # itself. An entry
        // shorter than six characters would throw here.
        string tint = "#" + BoxRewardOpenItem.sGradeColorForBox[pGrade][..6];
        // Shrinks slowly at first and then faster: the scale is .825 halfway and .3 at the end.
        // The fade value reaches 1 halfway and drops to 0 at the end, so the gathered light is
        // gone when the burst takes over.
        var gather = new UiMovement(delay, static (pose, t) => pose.Scaled(1 - .7f * t * t).Faded(t < 1 ? t * 2 : 0));
        // Rays, shock, sparks and motes wait for the same delay that the gathering light fills.
        // Changing one of them alone would separate the burst from the reveal.
        return burst.WithChildren(
            Ui.Image("Gather", "Fx/Fx_Shapes/shock", 520, 520).Tinted(tint, .6f).Animated(gather),
            Ui.Rays("Rays", rayScale, alpha: .9f).Tinted(tint, .9f).Animated(UiMovement.PopIn(.35f).After(delay)),
            FxBuilder.Emitter("Shapes/shock", new()
            {
                Burst = 1,
                Delay = delay,
                Lifetime = .55f,
                StartSize = 2,
                EndSize = 8 * rayScale,
                Fade = .8f,
                Variance = 0,
                Tints = [Color.Parse(tint)],
            }),
            FxBuilder.Emitter("Shapes/spark", new()
            {
                Burst = sparkCount,
                Delay = delay,
                Lifetime = 1.2f,
                FlyDistance = 240 * rayScale,
                Spin = 200,
                EndSize = .3f,
                Variance = .45f,
                Tints = [Color.Parse(tint), Color.White],
            }),
            FxBuilder.Emitter("BoxOpen/mote", new()
            {
                Rate = sparkCount / 4f,
                Delay = delay,
                Area = new(400, 340),
                EndSize = .3f,
                Variance = .5f,
                IsPopping = true,
            }));
    }

    /// <summary>A colour that is large enough to cover any screen from any position on it.</summary>
    private static SolidGraphic _Cover(string pName, string pColor, float pAlpha) =>
        Ui.Solid(pName, pColor, width: 4000, height: 4000).Tinted(pColor, pAlpha);
}
