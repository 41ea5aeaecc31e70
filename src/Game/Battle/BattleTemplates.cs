/*
 * Builds the object tree of the battle scene in code and registers it under the name
 * "BattleStage". BattleStage creates a single Stage and passes it to the builders, and links to
 * the new objects are written into it, so the stage is the state that they share. A link must be
 * set before another builder reads it, which makes the order of the steps significant.
 */
using Climbrace.Game.App;
using Climbrace.Game.Match;

namespace Climbrace.Game.Battle;

/// <summary>The battle scene and the templates that it instantiates.</summary>
public static partial class BattleTemplates
{
    public static void Register()
    {
        Scenes.Add("BattleStage", BattleStage);
        PlayerTemplates.Register();
        _RegisterCourse();
        EffectTemplates.Register();
    }

    /// <summary>The stage is created before the network object, because it may override the protocol type.</summary>
    public static INode[] BattleStage()
    {
        var stage = new Stage { vPlayMode = Stage.PlayMode.Pvp };
        // The map must exist before the list below is evaluated, because Cameras passes stage.vMap
        // to the sky template.
        stage.vMap = new() { vStage = stage };
        return
        [
            Root(stage),
            Cameras(stage),
            Map(stage),
            stage.vFxManager = Effects(stage),
            stage.vUi = HudTemplates.Hud(stage),
            stage.vNetwork = Network(stage),
            .. LaunchOptions.main.aIsAutoplay ? [_AutoPlayer(stage)] : (INode[])[],
            .. GameConfig.get.aIsTestCheatMenu ? [TestMenu(stage)] : (INode[])[],
        ];
    }

    private static StageAutoPlayer _AutoPlayer(Stage pStage) =>
        new SceneObject("AutoPlayer").With(new StageAutoPlayer { vStage = pStage });

    public static SceneObject Root(Stage pStage)
    {
        var root = new SceneObject("Stage",
            pStage.vStagePlayerTran = new SceneObject("Players").Transform,
            pStage.vPrefabCacheTran = new SceneObject("PrefabCache").Transform,
            Sounds(pStage));
        // The stage joins the root only now, when its player and cache transforms and its audio
        // links are filled in.
        root.Add(pStage);
        return root;
    }

    public static StagePlay Sounds(Stage pStage)
    {
        pStage.vDefaultItemCaptureAudioClip = Sound("ITEM_GET");
        pStage.vSpringItemCaptureAudioClip = Sound("ITEM_SPRING");
        pStage.vComboUpItemCaptureAudioClip = Sound("ITEM_COMBO_UP");
        pStage.vBarrierItemCaptureAudioClip = Sound("ITEM_BARRIER");
        pStage.vJumpBoostItemCaptureAudioClip = Sound("ITEM_JUMP_BOOST");
        pStage.vCount321AudioClip = Sound("COUNT_321");
        pStage.vCountGoAudioClip = Sound("COUNT_GO");
        pStage.vMyDeadAudioClip = Sound("MY_DEAD");
        pStage.vOppDeadAudioClip = Sound("OPP_DEAD");
        // The skill sounds start at index 2, after the two accessory clips.
        pStage.vAudioClips =
            [Sound("ACCESSORY_EFX"), Sound("ACCESSORY_OBJECT_EFX"), .. PlayerTemplates.SkillSounds()];

        var music = pStage.vBgmAudioSource = new SceneObject("Bgm").Add(new AudioSource { Loop = true });
        // The children are built before the argument of Add is evaluated, so StagePlay can copy
        // the item source assigned just above it.
        return pStage.vPlay = new SceneObject("Sounds",
                pStage.vCharacterAudioSource = new SceneObject("Character").Add(new AudioSource()),
                pStage.vPlatformAudioSource = new SceneObject("Platform").Add(new AudioSource { Loop = true }),
                pStage.vItemAudioSource = new SceneObject("Item").Add(new AudioSource()),
                music.With(new BgmSound { vAudioSource = music }))
            .Add(new StagePlay
            {
                vStage = pStage,
                vItemAudioSource = pStage.vItemAudioSource,
                vBgmAudioSource = pStage.vBgmAudioSource,
            });
    }

    /// <summary>
    /// The name is relative to one resource folder: "ITEM_GET" loads "Sounds0/ITEM_GET". The ! has
    /// no effect at run time.
    /// </summary>
    internal static AudioClip Sound(string pName) => Resources.Load<AudioClip>("Sounds0/" + pName)!;

    public static StageNetwork Network(Stage pStage)
    {
        // Created first, because both protocols refer back to it, and attached last, when it links
        // to both. The protocol objects start inactive.
        var network = new StageNetwork { vStage = pStage, vProtocolType = StageNetwork.ProtocolType.Vozer };
        return new SceneObject("Network",
                network.vLocalProtocol = new SceneObject("Local").Inactive()
                    .Add(new StageLocalProtocol { vStageNetwork = network }),
                network.vVozerProtocol = new SceneObject("Vozer").Inactive()
                    .Add(new StageVozerProtocol { vStageNetwork = network }))
            .Add(network);
    }
}
