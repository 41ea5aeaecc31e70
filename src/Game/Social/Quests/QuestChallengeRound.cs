using static Climbrace.Game.Presentation.Spawner.E_FONT_COLOR;

namespace Climbrace.Game.Social;

/// <summary>The marker of one round of the daily quests.</summary>
public sealed class QuestChallengeRound : Component
{
    public enum CHALLENGE_ROUND_STATUS { CLEAR, NOW, NOT_CLEAR }

    /// <summary>Seconds until a tick or a stamp has landed and its sound plays.</summary>
    public const float cMarkDelay = 1.2f;

    public Image vIcon = null!;

    /// <summary>The round's number; null for the completion round, which has none.</summary>
    public Image? vRoundNum;

    /// <summary>Highlights the current round.</summary>
    public SceneObject vActiveObj = null!;

    public SceneObject vCompleteObj = null!;

    protected override void OnCreate() => this.CheckLinks([vIcon, vActiveObj, vCompleteObj]);

    public void Init(Sprite? pQuestTypeImg, Sprite? pRoundImg)
    {
        if (pQuestTypeImg is not null)
            vIcon.Sprite = pQuestTypeImg;
        vRoundNum?.Sprite = pRoundImg;
    }

    public void SetNowRoundActive(CHALLENGE_ROUND_STATUS pStatus)
    {
        bool isCurrent = pStatus == CHALLENGE_ROUND_STATUS.NOW;
        vActiveObj.Active = isCurrent;
        vCompleteObj.Active = false;
        vRoundNum?.Color = Spawner.sGetFontColor(isCurrent ? E_CHALLENGE_YELLOW : E_WHITE);
        vIcon.Alpha = pStatus == CHALLENGE_ROUND_STATUS.CLEAR ? .5f : 1;
        if (isCurrent)
            _PlayLater("Sounds0/QUEST_NEXT_EFX01", pSeconds: .5f);
    }

    public void StartCompleteEffect()
    {
        vCompleteObj.Active = true;
        vIcon.PlayMovement(UiMovement.Hop(pHeight: 30, pSeconds: .6f));
        vCompleteObj.PlayMovement(UiMovement.DropIn(pFromScale: 3, pSeconds: .3f).After(cMarkDelay - .3f));
        _PlayLater("Sounds0/QUEST_NEXT_EFX02", cMarkDelay);
    }

    public void StartCompleteEffectNoAnim() => vCompleteObj.Active = true;

    private void _PlayLater(string pSound, float pSeconds) =>
        RunLater(() => SoundManager.main?.PlayFxResource(pSound), pSeconds);
}
