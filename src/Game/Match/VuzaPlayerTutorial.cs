using Climbrace.Game.App;
using Climbrace.Game.Battle;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Tutorial;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Match;

/// <summary>
/// Assists the player in a tutorial match: forgives falls and broken combos and explains new things. The amount of
/// help depends on the tutorial version and on the number of tutorial wins.
/// </summary>
public sealed class VuzaPlayerTutorial(StageLocalProtocol pProtocol, VuzaPlayer pPlayer) : IVuzaPlayerTutorial
{
    // Missing a jump from this combo count on gets its own explanation.
    private const int cHighCombo = 10;

    private VuzaSkillSpec? mTutorialSaveSkill;
    private SceneObject? mReviveMsg;
    private SceneObject? mComboMissMsg;

    private static TutorialManager aTutorials => GameManager.main.vTutorialMgr;
    private static GameUserData aUserData => GameManager.main.vUserData;
    private Stage aStage => pProtocol.aStage;

    public bool CheckRevive()
    {
        if (pProtocol.TutorialReviveCheckBotPlayer())
            return false; // the player has already won, so the run may end

        if (aTutorials.aVersion != TutorialVersion.Explained)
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
            // Later matches show the hint once; the second match only if the opponent is already out.
            if (aUserData.aTutorialWinCount > 1 || pProtocol.IsDeadBotPlayer())
            {
                aStage.aTutorialFirstDie = true;
                _ShowHint(ref mReviveMsg, "v2_Revive_NoPause");
            }
        }
        OnTutorialRevive();
        return true;
    }

    /// <summary>Pauses in mid-air for the explanation. Further steps of the same frame call this again.</summary>
    private void _ExplainFall()
    {
        if (!aStage.aTutorialPause)
            _Explain("v2_Revive");
    }

    private void _Explain(string pName)
    {
        aTutorials.CreateTutorialPrefab(pName, pIsMatch: false);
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
        if (aTutorials.aVersion == TutorialVersion.Explained)
        {
            bool isHighCombo = pPlayer.aComboCount + pPlayer.aVuzaObject.aBuffJumpCountAdd >= cHighCombo;
            if (isHighCombo && aUserData.IsFirstTutorial()
                && !GameUserData.TutorialClear(TUTORIAL_ID.TUTORIAL_V2_BE_COMBO_10_FAIL))
                _Explain("v2_Combo10Fail");
            return true;
        }

        if (aTutorials.aVersion == TutorialVersion.Guided && aTutorials.aActiveTutorial is not null)
            return false; // the guide shows how a combo breaks
        if (mReviveMsg is not { Active: true })
            _ShowHint(ref mComboMissMsg, "v3_ComboMiss_NoPause");
        return true;
    }

    public bool CheckSkillUse(VuzaSkillSpec pSkillSpec)
    {
        if (aTutorials.aVersion != TutorialVersion.Explained
            || GameUserData.TutorialClear(TUTORIAL_ID.TUTORIAL_V2_BE_FIRST_USE_SKILL))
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

    /// <summary>Advances the guided tutorial when the player has done what the current phase asks for.</summary>
    public void OnLanding(VuzaObject.JumpState pLastJumpState)
    {
        if (pLastJumpState == VuzaObject.JumpState.SkillJump)
            mReviveMsg?.Active = false;
        if (aStage.aControlTutorialEnd || !aTutorials.IsFirstMatchOf(TutorialVersion.Guided)
            || aTutorials.aActiveTutorial is not { } guide)
            return;

        var phase = (GuidedPhase)guide.aNowIdx;
        bool isDone = pLastJumpState switch
        {
            VuzaObject.JumpState.NormalJump => phase == GuidedPhase.Jump,
            VuzaObject.JumpState.None => phase == GuidedPhase.LandHigher,
            _ => phase is GuidedPhase.Skill or GuidedPhase.HyperSkill,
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
