/*
 * Shows one achievement with its progress, its reward and a claim button. The popup hands itself
 * over through SetAchievementPopup and then calls Init, which sets each visual from the quest's
 * completed and rewarded state. A click goes through the base class's _Claim, and on success
 * StartQuestCompleteEffect locks the popup, plays the stamp and passes the payout back to it.
 */
using Climbrace.Game.App;

namespace Climbrace.Game.Social;

/// <summary>The row of one achievement.</summary>
public sealed class QuestAchivementItem : QuestBaseUI
{
    private const float cFillSeconds = .5f;

    public Button vButtonGetReward = null!;

    /// <summary>Highlights a reward that can be claimed.</summary>
    public SceneObject vSlideEffectPrev = null!;

    /// <summary>The sparkle of a claim.</summary>
    public SceneObject vSlideEffectPost = null!;

    // Stamp and dim a rewarded row.
    public SceneObject vCompleteEffect = null!;
    public SceneObject vCompleteBG = null!;

    /// <summary>The duration of the stamp's animation, in seconds.</summary>
    public float fTestTime = .3f;

    public AchievementPopup aAchievementPopup { get; private set; } = null!;
    /// <summary>
    /// False while no quest is loaded, so such a row offers nothing to claim.
    /// </summary>
    public bool aIsCompleted => aMyQuest is { aCompleted: > 0 };
    public bool aIsRewarded => aMyQuest is { aRewarded: > 0 };

    protected override void OnCreate()
    {
        base.OnCreate();
        this.CheckLinks([vButtonGetReward, vSlideEffectPrev, vSlideEffectPost, vCompleteEffect, vCompleteBG]);
    }

    public override void Init(VuzaQuestSpec pSpec)
    {
        // Must come first: it loads aMyQuest, on which the states below depend, and sets the
        // slider value that _FillBar grows to. It also colours the reward for a dark card, which
        // _HighlightReward then corrects.
        base.Init(pSpec);
        bool canClaim = aIsCompleted && !aIsRewarded;
        vButtonGetReward.Enabled = canClaim;
        vButtonGetReward.Object.Active = !aIsRewarded;
        _HighlightReward(canClaim);
        vSlideEffectPost.Active = false;
        vCompleteEffect.Active = aIsRewarded;
        vCompleteBG.Active = aIsRewarded;
        vProgressSlider!.Fill!.Sprite = Ui.SpriteAt(aIsCompleted ? "Common/slider-fill-gold" : "Common/slider-fill");
        _FillBar(cFillSeconds);
    }

    public void SetAchievementPopup(AchievementPopup pPopup) => aAchievementPopup = pPopup;

    public void SetLockRewardButton() => vButtonGetReward.Enabled = false;

    public void StartQuestCompleteEffect(Payout pPayout)
    {
        // Locks the other rows and the closing of the popup until PayOut runs. The claim buttons
        // come back when the list is refreshed and each row goes through Init again.
        aAchievementPopup.SetLockButton();
        _HighlightReward(false);
        vSlideEffectPost.Active = true;
        vButtonGetReward.Object.Active = false;
        vCompleteEffect.Active = true;
        vCompleteEffect.PlayMovement(UiMovement.DropIn(pFromScale: 2, fTestTime));
        // Uses the stamp's own duration, so the reward starts to fly when the stamp has landed.
        RunLater(() => aAchievementPopup.PayOut(pPayout), fTestTime);
    }

    public void OnClickGetReward() => _Claim(GameManager.main.vAnalytics.LogAchievementClear, StartQuestCompleteEffect);

    private void _HighlightReward(bool pIsHighlighted)
    {
        vSlideEffectPrev.Active = pIsHighlighted;
        _ColorReward(pIsOnLight: pIsHighlighted);
    }
}
