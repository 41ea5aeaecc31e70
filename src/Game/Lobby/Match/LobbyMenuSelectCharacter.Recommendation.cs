/*
 * Compares the player's character with what the selected stage recommends and shows a good or bad
 * mark, with a bubble that explains the advice. _CheckStageRecommand reads the kind of advice from
 * the stage, lets _CheckUpgrade or _CheckAccessories fill the bubble and judge the character, and
 * starts _ShowRecommand if the character is too weak. A tap on the mark runs the same coroutine
 * again, and the two advice buttons lead to the menus where the player can improve.
 */
using Climbrace.Game.App;
using Climbrace.Game.Economy;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Lobby;

// The advice on how strong a character should be for the selected stage.
public sealed partial class LobbyMenuSelectCharacter
{
    /// <summary>
    /// The order matters, because the stage's number is cast to this type: 0 is no advice, 1 is
    /// upgrade and 2 is accessories.
    /// </summary>
    public enum RECOMMEND_TYPE { NONE, UPGRADE, ACC }

    /// <summary>One line of the accessory advice: a number of accessories of one grade.</summary>
    public sealed class RecommandSpecAcc
    {
        public SceneObject vRoot = null!;
        public Image vAccIcon = null!;
        public Text vAccGrade = null!;
        public Text vAccCount = null!;

        public void Show(int pGrade, int pCount)
        {
            // A stage that needs only one grade leaves the other count at 0, which hides that
            // line.
            vRoot.Active = pCount != 0;
            vAccIcon.Sprite = Ui.SpriteAt($"GradeIcons/grade_icon_{pGrade}");
            vAccGrade.Localize(VuzaAccSpec.GetGradeLocalizingKey((VuzaAccSpec.Grade)pGrade));
            vAccCount.Write($"x{pCount}");
        }
    }

    private const double cBubbleDelay = .1;
    private const double cBubbleTime = 1;
    private const float cBubbleFadeTime = .2f;

    public SceneObject vRecommandRoot = null!;
    public SceneObject vRecommandGood = null!;
    public SceneObject vRecommandBad = null!;
    public SceneObject vRecommandUpgrade = null!;
    public SceneObject vRecommandAcc = null!;
    public Text vUpgradeText = null!;
    public readonly RecommandSpecAcc[] vArrRecommandSpecAcc = [new(), new()];

    private bool mRecommandActive;
    private RECOMMEND_TYPE mNowRecommand;

    public void OnClickShowRecommandSpec()
    {
        if (mNowRecommand == RECOMMEND_TYPE.NONE)
            vRecommandGood.PlayMovement(UiMovement.Squash()); // there is no advice to show
        // Stopping first restarts the delay on repeated taps, so two runs never switch the same
        // bubble.
        Stop(_ShowRecommand);
        Run(_ShowRecommand);
    }

    public void OnClickRecommandUpgrade()
    {
        // Closes the selection first, which also releases the back key and clears its start and
        // close delegates, before another menu opens.
        aLobbyMenuMatch.ShowSelectStage();
        GameManager.main.SetLoseOffer(PvpButton.PvpButtonType.CharacterInfo);
        PVPLobbyMgr.sMain!.ShowLobbyCharacter(0, VuzaAccSpec.Parts.None);
    }

    public void OnClickRecommandAcc()
    {
        aLobbyMenuMatch.ShowSelectStage();
        PVPLobbyMgr.sMain!.ShowLobbyAccessory(LobbyMenuAccGachaCraft.Tab.Craft);
        // The search comes after the craft tab is opened. If no panel is found, the tab stays open
        // without a focused character.
        Scenes.FindOfType<AccCraftContentPanel>()?.FocusCharacter(aUser.aPlayerCharacter.aCharNumber);
    }

    private void _CheckStageRecommand()
    {
        vRecommandRoot.Active = mRecommandActive;
        if (!mRecommandActive)
            return;

        var map = aUser.aPlayerVuzaMapSpec;
        mNowRecommand = (RECOMMEND_TYPE)map.aStageRecommendType;
        bool isGood = mNowRecommand switch
        {
            RECOMMEND_TYPE.UPGRADE => _CheckUpgrade(map, aUser.aPlayerCharacter),
            RECOMMEND_TYPE.ACC => _CheckAccessories(map, aUser.aPlayerCharacter),
            _ => true,
        };
        vRecommandGood.Active = isGood;
        vRecommandBad.Active = !isGood;
        // The old run is stopped before the bubbles are hidden, or it could show the advice of the
        // previous stage or character again.
        Stop(_ShowRecommand);
        _HideBubbles();
        if (!isGood)
            Run(_ShowRecommand);
    }

    /// <summary>
    /// Writes the text even if the level is sufficient, because the player can still open the
    /// bubble by tapping. Reaching the level exactly is enough.
    /// </summary>
    private bool _CheckUpgrade(VuzaMapSpec pMap, VuzaCharacter pCharacter)
    {
        vUpgradeText.Localize("SelectCharacter_Recommand_Contents_Upgrade", pMap.aStageRecommendLevel);
        return pCharacter.aAllFactor >= pMap.aStageRecommendLevel;
    }

    /// <summary>An accessory counts its grade plus one, so several lesser ones can replace a better one.</summary>
    private bool _CheckAccessories(VuzaMapSpec pMap, VuzaCharacter pCharacter)
    {
        (int Grade, int Count)[] rows =
        [
            (pMap.aStageRecommendAccGrade0, pMap.aStageRecommendAccCount0),
            (pMap.aStageRecommendAccGrade1, pMap.aStageRecommendAccCount1),
        ];
        foreach (var (line, row) in vArrRecommandSpecAcc.Zip(rows))
            line.Show(row.Grade, row.Count);

        // An empty slot adds 0 and a grade 0 accessory adds 1. If the stage asks for two of grade
        // 3 and one of grade 2, the target is 2 × 4 + 1 × 3 = 11, which one of grade 5 and one of
        // grade 4 also reach with 6 + 5.
        int worn = MenuCharacterAccessoryPanel.cSlots.Sum(slot =>
            aUser.GetAcc(pCharacter.GetPartsAcc(slot)) is { } accessory ? (int)accessory.aSpec.aGrade + 1 : 0);
        return worn >= rows.Sum(row => row.Count * (row.Grade + 1));
    }

    /// <summary>The bubble stays while the character is too weak.</summary>
    private IEnumerator _ShowRecommand()
    {
        _HideBubbles();
        yield return new Wait(cBubbleDelay);
        if (mNowRecommand == RECOMMEND_TYPE.NONE)
            yield break;

        var bubble = mNowRecommand == RECOMMEND_TYPE.UPGRADE ? vRecommandUpgrade : vRecommandAcc;
        bubble.Active = true;
        // The good mark tells the two cases apart: if it is hidden, the run ends here and leaves
        // the bubble open. Otherwise the bubble closes by itself.
        if (!vRecommandGood.Active)
            yield break;

        yield return new Wait(cBubbleTime);
        bubble.PlayMovement(UiMovement.FadeOut(cBubbleFadeTime, pEndScale: .8f));
        // Waits as long as the fade lasts, so that the bubble is not switched off halfway through
        // it.
        yield return new Wait(cBubbleFadeTime);
        bubble.Active = false;
    }

    private void _HideBubbles()
    {
        vRecommandUpgrade.Active = false;
        vRecommandAcc.Active = false;
    }
}
