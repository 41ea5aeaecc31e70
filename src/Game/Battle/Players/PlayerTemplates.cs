/*
 * Assembles a complete race player from a skin name: the scaled rig, the anchors for effects and
 * camera, audio sources, sounds, cutscenes, tombstone and two skill views. Register hands Player
 * to the character templates under "Stage". Player first builds the tree, filling fields of the
 * player and its event handler along the way, then adds what depends on that tree, such as tap
 * anchors and skills. The skin's style supplies the height that places the anchors and the name
 * that finds the specs and sounds.
 */
using Climbrace.Game.Characters;

namespace Climbrace.Game.Battle;

/// <summary>Builds the race template of each character and costume.</summary>
public static partial class PlayerTemplates
{
    /// <summary>Per-character settings. Sprites and sounds are found by the character's name.</summary>
    /// <param name="Height">From the feet to the tips of the ears, in art units.</param>
    private sealed record CharacterStyle(string Name, float Height);

    /// <summary>
    /// Skins are matched by prefix, so Hopper_B uses the Hopper row. No name may be the start of
    /// another, or the earlier row would take both. A new row also needs a character spec and its
    /// own set of sounds.
    /// </summary>
    private static readonly CharacterStyle[] cCharacterStyles =
    [
        new("Runner", 290),
        new("Hopper", 330),
        new("Climber", 280),
        new("Glider", 290),
        new("Spark", 290),
        new("Boulder", 280),
    ];

    // Makes the rig about twice as tall as its simulated body.
    private const float cRigScale = .5f;

    // A zoom of 1.4 relative to the scroll camera.
    private const float cSkillCameraDistance = 2;

    public static void Register() => CharacterTemplates.Add("Stage", Player);

    public static StagePlayer Player(string pSkin)
    {
        // The skin must begin with a listed name. Otherwise the search gives null and reading the
        // height below throws.
        var style = Array.Find(cCharacterStyles, one => pSkin.StartsWith(one.Name))!;
        var player = new StagePlayer();
        // Created before the tree, because the model and the camera anchors both receive it while
        // the tree is being built.
        var handler = new StagePlayerEventHandler { vPlayer = player, startVfx = [Templates.Of(EffectTemplates.Start)] };
        // Anchors sit outside the scaled rig, so the scale is applied here by hand: Runner's 290
        // art units become 145 before the conversion to world units.
        float head = style.Height * cRigScale / Sprite.PixelsPerUnit;
        // The nested assignments fill the player's fields as the tree is built. PosCenterStack,
        // Bip001 Spine1, PosHead and TrailRoot are stored in no field here, so keep their names:
        // they are the only handle this method leaves.
        var view = new SceneObject("Player",
            player.vCharacterRoot = new SceneObject("CharacterRoot", _Model(player, handler, pSkin)).Transform,
            _EventCameraAnchors(handler),
            player.vFootsFxRoot = new SceneObject("PosFoot").Transform,
            player.vCenterFxRoot = new SceneObject("PosCenter").At(0, head / 2).Transform,
            new SceneObject("PosCenterStack").At(0, head / 2),
            new SceneObject("Bip001 Spine1").At(0, head * .4f),
            new SceneObject("PosHead").At(0, head),
            new SceneObject("TrailRoot").At(0, head / 2),
            player.headPos = new SceneObject("Face").At(0, head * .62f),
            player.vHudRoot = new SceneObject("HudRoot").At(0, head + .02f).Transform,
            player.vCharacterAudioSource = new SceneObject("Voice").With(new AudioSource()),
            player.vPlatformAudioSource = new SceneObject("Ground").With(new AudioSource { Loop = true }),
            player.vItemAudioSource = new SceneObject("Items").With(new AudioSource()));
        var skills = VuzaCharacterSpecTable.get.FindSpec(style.Name)!.aComboSkillSpecs;
        // Both skills share one set of tap anchors, so the larger count decides. A missing skill,
        // or one without jump parameters, counts as 1.
        int taps = skills.Max(skill => skill?.aSkillJumpParam?.aMaxTouchCount ?? 1);
        // Adding .5 centres each anchor in its share of the arc: five taps give the fractions .1,
        // .3, .5, .7 and .9.
        player.vLinkPointRoots = Ui.Repeat(taps, i => _LinkPoint(view, (i + .5f) / taps, head));
        view.Layer = RenderLayer.cPlayer;

        _AssignSounds(player, style.Name.ToUpperInvariant());
        player.fadeScreenMat = new("CutIn");
        player.fadeScreenMat.SetColor("_TintColor", Color.Parse("#2b3478"));
        player.vEventFxNodes = [player.vCenterFxRoot, player.vFootsFxRoot];
        // Paired by index with the nodes above: the death effect plays at the centre and the
        // landing effect at the feet. Reorder both arrays together.
        player.vEventFxAssetInfos = [new("Fxs/Fx_Die", "Prefabs0"), new("Fxs/Fx_Land", "Prefabs0")];
        player.vCutscenes = [null, null, Templates.Of(BattleTemplates.TimeUpCutscene),
            Templates.Of(BattleTemplates.DeathCutscene)];
        player.tombStone = Templates.Of(TombStone);

        view.With(new StagePlayerSetup());
        view.With(player);
        // The followed player uses the scene's audio sources instead of these.
        view.With(new DistanceAttenuation(
            player, player.vCharacterAudioSource, player.vPlatformAudioSource, player.vItemAudioSource));
        // Entry 0 is the super skill and entry 1 the hyper skill; either may be null, but both
        // places must exist. This has to follow the tree, since a touch warp hangs its hands
        // beside vHudRoot.
        player.vSuperSkill = view.With(_Skill(player, skills[0], "skill"));
        player.vHyperSkill = view.With(_Skill(player, skills[1], "skillB"));
        return player;
    }

    /// <summary>The model starts invisible; its entry clip dissolves it in.</summary>
    private static SceneObject _Model(StagePlayer pPlayer, StagePlayerEventHandler pHandler, string pSkin)
    {
        var rig = CharacterRig.Build(pSkin);
        // The handler goes on the rig, the same object that carries the animator.
        rig.With(pHandler);
        pPlayer.vAnimator = rig.With(new Animator(CharacterControllers.Race));
        pPlayer.vCharacterRenderers = [rig];
        pPlayer.vRig = rig;
        rig.SharedMaterial = new("Coming");
        pPlayer.basicMaterialList = [new("Basic")];
        pPlayer.oppStartMaterials = [new("Faint")];

        // Only the rig is scaled; the Model and CharacterRoot nodes around it keep a scale of 1.
        return new SceneObject("Model", rig.Scaled(cRigScale));
    }

    /// <summary>
    /// Position lies in front of the character on the negative Z side and Direction at the origin,
    /// so the line from one to the other looks straight at the player.
    /// </summary>
    private static Transform _EventCameraAnchors(StagePlayerEventHandler pHandler) =>
        pHandler.vEventCameraParent = new SceneObject("EventCamera",
            pHandler.vEventCameraPositionRoot = new SceneObject("Position").At(0, 0, -cSkillCameraDistance).Transform,
            pHandler.vEventCameraDirectionRoot = new SceneObject("Direction").Transform).Transform;

    /// <summary>An anchor for one tap of a touch skill. The anchors form a half circle above the head.</summary>
    private static Transform _LinkPoint(SceneObject pView, float pFraction, float pHead)
    {
        // Fractions run from left to right: .1 gives 162 degrees, .5 gives 90, straight up, and .9
        // gives 18. The arc has a radius of .2 around a point at .6 of the head height.
        float angle = float.Pi * (1 - pFraction);
        var point = new SceneObject("LinkPoint").At(MathF.Cos(angle) * .2f, pHead * .6f + MathF.Sin(angle) * .2f);
        point.Transform.SetParent(pView.Transform, keepWorld: false);
        return point.Transform;
    }

    /// <summary>
    /// Expects the name in upper case, as in RUNNER_JUMP_START. Landing is the one sound here that
    /// all characters share.
    /// </summary>
    private static void _AssignSounds(StagePlayer pPlayer, string pName)
    {
        pPlayer.vJumpStartAudioClip = BattleTemplates.Sound(pName + "_JUMP_START");
        pPlayer.vNormalJumpAudioClip = BattleTemplates.Sound(pName + "_JUMP_NORMAL");
        pPlayer.vNormalBoostJumpAudioClip = BattleTemplates.Sound(pName + "_JUMP_NORMAL_BOOST");
        pPlayer.vSpringJumpAudioClip = BattleTemplates.Sound(pName + "_JUMP_SPRING");
        pPlayer.vSpringBoostJumpAudioClip = BattleTemplates.Sound(pName + "_JUMP_SPRING_BOOST");
        pPlayer.vBeltMoveAudioClip = BattleTemplates.Sound(pName + "_BELT_MOVE");
        pPlayer.vMudMoveAudioClip = BattleTemplates.Sound(pName + "_MUD_MOVE");
        pPlayer.vLandAudioClip = BattleTemplates.Sound("FX_LAND");
        pPlayer.vDieAudioClip = BattleTemplates.Sound(pName + "_DIE");
        pPlayer.vLaughAudioClip = BattleTemplates.Sound(pName + "_LAUGH");
    }

    /// <summary>The sounds that rows of the skill sheet refer to.</summary>
    public static AudioClip[] SkillSounds() =>
    [
        BattleTemplates.Sound("SKILL_CAST"), BattleTemplates.Sound("SKILL_JUMP"),
        BattleTemplates.Sound("SKILL_HYPER_CAST"), BattleTemplates.Sound("SKILL_HYPER_JUMP"),
        .. from style in cCharacterStyles
           from moment in (string[])["CAST", "JUMP"]
           select BattleTemplates.Sound($"{style.Name.ToUpperInvariant()}_SKILL_{moment}"),
    ];

    /// <summary>A tombstone that pops out of the ground while a soul floats away.</summary>
    public static StagePlayerTombStone TombStone()
    {
        var tomb = new StagePlayerTombStone();
        var tree = new SceneObject("TombStone",
            WorldArt.SpriteObject("Soul", "Item/Tombstone/soul").At(0, .2f),
            WorldArt.SpriteObject("Stone", "Item/Tombstone/stone"),
            tomb.UiPos = new SceneObject("UiPos").At(0, .4f));
        tree.With(new ClipPlayer(cTomb));
        // Returns the component rather than the tree, so that the method can serve as a typed
        // template.
        return tree.With(tomb);
    }

    /// <summary>
    /// The stone shoots up to 1.2 of its height, dips to .88 and rests from .26 seconds, while its
    /// width does the opposite to suggest squash and stretch. Only then does the soul appear; it is
    /// fully visible from .50 to 1.20 and has faded by 2.00. Each track needs one value per time in
    /// the first row.
    /// </summary>
    private static readonly Clip cTomb = new("Tomb")
    {
        { Clip.At,                   0,  .10,  .18,  .26,  .50, 1.20, 2.00 },
        { Clip.Height("Stone"),      0, 1.20,  .88,    1,    1,    1,    1 },
        { Clip.Width("Stone"),     .70,  .90, 1.08,    1,    1,    1,    1 },
        { Clip.MoveY("Soul"),        0,    0,    0,    0,  .04,  .28,  .50 },
        { Clip.Rotate("Soul"),         0,    0,    0,    0,    8,   -8,    8 },
        { Clip.Alpha("Soul"),        0,    0,    0,    0,    1,    1,    0 },
    };
}
