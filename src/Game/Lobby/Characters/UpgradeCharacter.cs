/*
 * Fills the pictures of an upgrade cut-scene from the character's number and the outcome. The base
 * class checks its links on creation, and Init then sets four training pictures and one result
 * picture. UpgradeSuccess extends both steps and translates the server's column name into a
 * FactorType, from which it takes the icon, title and rank or percentage. UpgradeFail adds nothing
 * to the base.
 */
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Sim;
using static Climbrace.Rules.Data.VuzaUpgradeUISpec;

namespace Climbrace.Game.Lobby;

/// <summary>The cut-scene of an upgrade: four pictures of the training, then its result.</summary>
public abstract class UpgradeCharacter : Component
{
    public const int cCutSceneCount = 4;

    public Image[] vCutScene = [];
    public Image vCutResult = null!;

    protected override void OnCreate()
    {
        this.CheckCount(vCutScene, cCutSceneCount);
        this.CheckLinks([vCutResult]);
    }

    /// <param name="pFactorName">The server's name for the stat that was raised.</param>
    public virtual void Init(VuzaCharacter pCharacter, bool pIsSuccess, string pFactorName)
    {
        foreach (var (index, cut) in vCutScene.Index())
            cut.Sprite = Spawner.sGetCharUpgradeCutScene(pCharacter.aCharNumber, index + 1);
        // The result pictures follow the training pictures in the same numbering: 1 to 4 are the
        // training, 5 is success and 6 is failure.
        vCutResult.Sprite =
            Spawner.sGetCharUpgradeCutScene(pCharacter.aCharNumber, cCutSceneCount + (pIsSuccess ? 1 : 2));
    }
}

/// <summary>Also names the stat that was raised, with its new rank or percentage.</summary>
public sealed class UpgradeSuccess : UpgradeCharacter
{
    public Image vFactorIcon = null!;
    public Text vFactorText = null!;
    public Image vRankIcon = null!;
    public Text vDelayText = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        this.CheckLinks([vFactorIcon, vFactorText, vRankIcon, vDelayText]);
    }

    public override void Init(VuzaCharacter pCharacter, bool pIsSuccess, string pFactorName)
    {
        base.Init(pCharacter, pIsSuccess, pFactorName);
        // A name that matches none of the four columns is shown as Jump, so a new stat needs its
        // own case here.
        var type = pFactorName switch
        {
            ReplyColumns.CharacterInfo.cSPRING_FACTOR => FactorType.Spring,
            ReplyColumns.CharacterInfo.cSKILLA_FACTOR => FactorType.SkillA,
            ReplyColumns.CharacterInfo.cSKILLB_FACTOR => FactorType.SkillB,
            ReplyColumns.CharacterInfo.cDELAY_FACTOR => FactorType.Delay,
            _ => FactorType.Jump,
        };
        var info = FactorInfo.NewInstance(pCharacter, type);
        vFactorIcon.Sprite = FactorInfo.GetIcon(pCharacter, type);
        vFactorText.Localize(FactorInfo.GetTitleKey(type));
        vRankIcon.Sprite = Spawner.sGetCharacterRankIcon(info.vStatRank);
        // Both widgets are filled for every stat, but only one is shown: the percentage for Delay,
        // the rank icon for the others.
        vRankIcon.Object.Active = type != FactorType.Delay;
        vDelayText.Write($"+{info.aPercent}%");
        vDelayText.Object.Active = type == FactorType.Delay;
    }
}

public sealed class UpgradeFail : UpgradeCharacter;
