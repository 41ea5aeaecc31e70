using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Tutorial;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Match;

/// <summary>
/// The help in a training match: falls and broken combos are forgiven, and what is new gets explained. How much of it there is
/// depends on the way in which the player is taught, and on the matches that he has won.
/// </summary>
public sealed class VuzaPlayerTutorial(StageLocalProtocol pProtocol, VuzaPlayer pPlayer) : IVuzaPlayerTutorial
{
    // The combo whose loss would hurt.
    private const int cPreciousCombo = 10;

    private VuzaSkillSpec? mTutorialSaveSkill;
    private SceneObject? mReviveMsg, mComboMissMsg;

    private static TutorialManager aDirector => GameManager.main.vTutorialMgr;
    private static GameUserData aUserData => GameManager.main.vUserData;
    private Stage aStage => pProtocol.aStage;

    public bool CheckRevive()
    {
        if (pProtocol.TutorialReviveCheckBotPlayer())
            return false; // he has won, so this may be the end

        if (aDirector.aVersion != TutorialVersion.Told)
        {
            _ShowHint(ref mReviveMsg, "v2_Revive_NoPause");
            mComboMissMsg?.Active = false;
        }
        else if (!aStage.aTutorialFirstDie)
        {
            if (aUserData.IsFirstTutorial())
            {
                _ExplainFall();
                return true;
            }
            // Later it is told only once, and in the second match only to whoever has to catch up with a rival who is out.
            if (aUserData.aTutorialWinCount > 1 || pProtocol.IsDeadBotPlayer())
            {
                aStage.aTutorialFirstDie = true;
                _ShowHint(ref mReviveMsg, "v2_Revive_NoPause");
            }
        }
        OnTutorialRevive();
        return true;
    }

    /// <summary>The climber hangs in the air until the player has read it. The steps of the same frame ask again.</summary>
    private void _ExplainFall()
    {
        if (!aStage.aTutorialPause)
            _Explain("v2_Revive");
    }

    private void _Explain(string pName)
    {
        aDirector.CreateTutorialPrefab(pName, pIsMatch: false);
        aStage.aTutorialPause = true;
        aStage.aTutorialTouch = true;
    }

    /// <summary>Hints hide themselves after a while.</summary>
    private static void _ShowHint(ref SceneObject? pHint, string pName)
    {
        pHint ??= TutorialManager.AddHint(pName);
        pHint.Active = true;
    }

    public bool CheckJump()
    {
        if (aDirector.aVersion == TutorialVersion.Told)
        {
            bool isPrecious = pPlayer.aComboCount + pPlayer.aVuzaObject.aBuffJumpCountAdd >= cPreciousCombo;
            if (isPrecious && aUserData.IsFirstTutorial() && !GameUserData.TutorialClear(TUTORIAL_ID.TUTORIAL_V2_BE_COMBO_10_FAIL))
                _Explain("v2_Combo10Fail");
            return true;
        }

        if (aDirector.aVersion == TutorialVersion.Guided && aDirector.aActiveTutorial is not null)
            return false; // the guide shows how a combo breaks
        if (mReviveMsg is not { Active: true })
            _ShowHint(ref mComboMissMsg, "v3_ComboMiss_NoPause");
        return true;
    }

    public bool CheckSkillUse(VuzaSkillSpec pSkillSpec)
    {
        if (aDirector.aVersion != TutorialVersion.Told || GameUserData.TutorialClear(TUTORIAL_ID.TUTORIAL_V2_BE_FIRST_USE_SKILL))
            return false;
        mTutorialSaveSkill = pSkillSpec;
        _Explain("v2_SkillInfo");
        return true;
    }

    public void OnActiveTutorialSkill()
    {
        mTutorialSaveSkill?.AffectPlayer(pPlayer);
        mTutorialSaveSkill = null;
    }

    public void OnTutorialRevive() => pPlayer.aCharacterSpec.aBarrierJumpSkillSpec?.AffectPlayer(pPlayer);

    /// <summary>The guide speaks again when the climber has done what it asked for.</summary>
    public void OnLanding(VuzaObject.JumpState pLastJumpState)
    {
        if (pLastJumpState == VuzaObject.JumpState.SkillJump)
            mReviveMsg?.Active = false;
        if (aStage.aControlTutorialEnd || !aDirector.IsFirstMatchOf(TutorialVersion.Guided) || aDirector.aActiveTutorial is not { } guide)
            return;

        var phase = (GuidedPhase)guide.aNowIdx;
        bool isDone = pLastJumpState switch
        {
            VuzaObject.JumpState.NormalJump => phase == GuidedPhase.Jump,
            VuzaObject.JumpState.None => phase == GuidedPhase.LandHigher,
            _ => phase is GuidedPhase.Skill or GuidedPhase.GreatSkill,
        };
        if (!isDone)
            return;

        if (phase == GuidedPhase.Jump)
            aStage.aControlPlayer!.aHud.vMyPlayerArrow.Active = false;
        if (pLastJumpState != VuzaObject.JumpState.SkillJump)
        {
            aStage.ChangeLayerCharacter(true);
            aStage.ChangeLayerBlock(true);
        }
        guide.PlayNextPhase();
        aStage.aTutorialPause = true;
    }

    public void OnUpdateCombo(int pComboCount) => aStage.aTutorialMission?.CheckCombo(pComboCount);
}
