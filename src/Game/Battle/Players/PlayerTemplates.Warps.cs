/*
 * Turns a skill's row into the component that plays it, and builds the props that two of the kinds
 * need. _Skill chooses the kind; a gate warp receives Gate as a template for entrance and exit,
 * while a touch warp gets a pair of hands attached to the player at once. Both props are scene
 * trees whose controllers find nodes by name, so the names in the trees and in the clips must stay
 * equal.
 */
using static Climbrace.Host.Clip;

namespace Climbrace.Game.Battle;

// Skill views. The skill's row selects the kind: a jump, a gate warp or a touch warp.
public static partial class PlayerTemplates
{
    /// <summary>
    /// The caller still has to attach the returned component. For a touch warp, vHudRoot must
    /// already have its parent, because the hands are hung there.
    /// </summary>
    private static StagePlayerSkill _Skill(StagePlayer pPlayer, VuzaSkillSpec? pSpec, string pTrigger)
    {
        // The first match wins, so a tapped skill that also lands becomes a touch warp. A null
        // row, or one without jump parameters that does not land, reaches the last arm, the only
        // one that uses pTrigger.
        StagePlayerSkill skill = pSpec switch
        {
            { aSkillJumpParam.aIsTapped: true } => new StagePlayerTouchWarpSkill
            {
                vAnimatorTrigger = "skillWarp",
                vWarpAudioClip = BattleTemplates.Sound("SKILL_WARP"),
                vNightHandControll = _AddNightHand(pPlayer),
                vIsShakeOnTouch = true,
                vIsStopAnimationInWarpScroll = false, // ten hides in a row would flicker
            },
            // The skill ends with a rest on a platform, which leaves time to step out of a gate.
            { aIsLandingMovement: true } => new StagePlayerGateWarpSkill
            {
                vAnimatorTrigger = "skillGate",
                vEntranceGateAnimatorPrefab = Templates.Of(Gate),
                vExitGateAnimatorPrefab = Templates.Of(Gate),
                vGateShowDelay = .3f,
                vGatePassDelay = .26f,
                vGateCloseDelay = .1f,
                vGateHideDelay = .4f,
            },
            _ => new StagePlayerSuperJumpSkill { vAnimatorTrigger = pTrigger },
        };
        skill.vPlayer = pPlayer;
        skill.vEndingAudioClip = BattleTemplates.Sound("SKILL_END");
        return skill;
    }

    /// <summary>
    /// A lasting flag, not a trigger: setting it opens the gate and clearing it starts the closing.
    /// </summary>
    private static readonly Parameter cDoorOpen = new("DoorOpen");
    /// <summary>
    /// Tested only in Closing, so a gate has to be shut before it can fade out.
    /// </summary>
    private static readonly Parameter cFinish = new("Finish");

    /// <summary>
    /// The leaves narrow to .08, then settle at .14, and Closing starts from that same .14 so that
    /// they do not jump.
    /// </summary>
    private static readonly Controller cGate = new(cDoorOpen, cFinish)
    {
        {
            "Coming", new("Coming") { { At, .3 }, { 0, (VFX_ObjDissolveController one) => one.ObjFadeIn() } },
            Controller.To("Opening", cDoorOpen)
        },
        {
            "Opening", new("Opening")
            {
                { At,                               0,  .12,  .16 },
                { Width("LeafLeft", Ease.In),       1,  .08,  .14 },
                { Width("LeafRight", Ease.In),      1,  .08,  .14 },
                { Rotate("Swirl", Ease.Linear),       0,  -90, -120 },
            },
            Controller.To("Closing", !cDoorOpen)
        },
        {
            "Closing", new("Closing")
            {
                { At,                               0,  .10 },
                { Width("LeafLeft", Ease.In),     .14,    1 },
                { Width("LeafRight", Ease.In),    .14,    1 },
            },
            Controller.To("Gone", cFinish)
        },
        { "Gone",       new("Gone") { { At, .3 }, { 0, (VFX_ObjDissolveController one) => one.ObjFadeOut() } } },
    };

    /// <summary>A warp gate, drawn behind the character. Its inside appears once the frame has faded in.</summary>
    public static Animator Gate()
    {
        const float depth = .005f;

        var dissolve = new VFX_ObjDissolveController();
        var gate = new SceneObject("Gate",
            dissolve.VFXObj = new SceneObject("Inside",
                WorldArt.SpriteObject("Back", "Item/Gate/back"),
                WorldArt.SpriteObject("Swirl", "Item/Gate/swirl").At(0, .19f),
                WorldArt.SpriteObject("LeafLeft", "Item/Gate/leaf-left").At(-.1175f, 0),
                WorldArt.SpriteObject("LeafRight", "Item/Gate/leaf-right").At(.1175f, 0)).At(0, 0, depth),
            dissolve.TargetObj = WorldArt.SpriteObject("Frame", "Item/Gate/frame").At(0, 0, depth).Object);
        // The Coming and Gone clips call methods of this component, so it shares the animator's
        // object.
        gate.With(dissolve);
        return gate.With(new Animator(cGate));
    }

    // Pivot and rest angle of each finger, thumb first.
    private static readonly (float X, float Y, float Turn)[] cFingers = [(-52, 8, 52), (-42, 56, 14), (-14, 64, 4),
        (15, 63, -5), (42, 54, -15)];

    /// <summary>
    /// Ten triggers, Finger1 to Finger10. Static fields initialise in textual order, so cFingers
    /// must stay above this array and cNightHand below it.
    /// </summary>
    private static readonly Parameter[] cFingerTaps = Ui.Repeat(
        2 * cFingers.Length, i => new Parameter($"Finger{i + 1}", isTrigger: true));

    /// <summary>
    /// Layer i listens to trigger i and moves the finger and spark numbered i + 1. A tap squeezes
    /// the finger to .45 of its height at .06 seconds, when the spark is brightest, and ends at
    /// .16. Separate layers let taps on different fingers overlap.
    /// </summary>
    private static readonly Controller cNightHand = new Controller(cFingerTaps) { { "Open", new Clip("Open") } }
        .WithLayers(Ui.Repeat(cFingerTaps.Length, i => new Controller
        {
            { "Up", new("Up"), Controller.To("Tap", cFingerTaps[i]) },
            {
                "Tap", new("Tap")
                {
                    { At,                        0,  .06,  .16 },
                    { Height($"Finger{i + 1}"),  1,  .45,    1 },
                    { Alpha($"Spark{i + 1}"),    0,    1,    0 },
                },
                Controller.To("Up")
            },
        }));

    private static NightHandControll _AddNightHand(StagePlayer pPlayer)
    {
        var hand = NightHand();
        // The parent is the one that holds the HUD root, not the HUD root itself, so the hands are
        // placed from the player's origin.
        hand.Object.Transform.SetParent(pPlayer.vHudRoot.Parent, keepWorld: false);
        // Negative depth puts the hands in front of the character; the gate uses a positive one to
        // stay behind.
        return hand.At(0, 0, -.01f);
    }

    /// <summary>A hand on each side of the character. Every finger has its own animator layer.</summary>
    public static NightHandControll NightHand()
    {
        const float offsetX = .3f, size = .5f;

        var left = _Glove(cFingers.Length).At(-offsetX, 0);
        // The negative X scale mirrors the glove, so both thumbs point towards the character.
        left.Transform.LocalScale = new(-size, size, size);
        var hands = new SceneObject("NightHand", _Glove(0).Scaled(size).At(offsetX, 0), left);
        hands.With(new Animator(cNightHand));
        return hands.With(new NightHandControll());
    }

    private static SceneObject _Glove(int pFirstFinger)
    {
        var fingers = Ui.Repeat<INode>(cFingers.Length, i =>
        {
            var (x, y, turn) = cFingers[i];
            // Numbers run across both hands: the right glove has 1 to 5 and the left, starting
            // from 5, has 6 to 10. Sprites use i + 1 instead, so the hands share five images.
            int number = pFirstFinger + i + 1;
            var finger = new SceneObject("Knuckle",
                WorldArt.SpriteObject($"Finger{number}", $"Item/NightHand/finger{i + 1}"),
                WorldArt.SpriteObject($"Spark{number}", "Item/NightHand/spark").Tinted("#ffffff", 0)
                    .At(0, 80 / Sprite.PixelsPerUnit));
            // The turn belongs to the knuckle, so a tap shortens the finger along its own length.
            // The spark is a sibling of the finger and is not squeezed with it.
            finger.Transform.LocalEuler = new(0, 0, turn);
            return finger.At(x / Sprite.PixelsPerUnit, y / Sprite.PixelsPerUnit);
        });
        return new("Glove", [.. fingers, WorldArt.SpriteObject("Palm", "Item/NightHand/palm")]);
    }
}
