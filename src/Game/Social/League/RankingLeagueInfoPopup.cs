/*
 * Shows one league at a time, with its emblem, name and the prizes for ranks one to three,
 * starting at the player's current league. Creation checks the links and calls Init, which needs
 * the competition info to be loaded already. The arrow handlers pass a neighbouring grade to
 * _TurnTo, which stores it and starts the page turn; the panel is filled again halfway through.
 * aLeagueGrade is the shared state behind both the panel and the arrows.
 */
using Climbrace.Game.App;

namespace Climbrace.Game.Social;

/// <summary>Pages through the leagues and the prizes of their first three ranks.</summary>
public sealed class RankingLeagueInfoPopup : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Ranking/Popup_RankingLeagueInfo";

    private const float cTurnSeconds = .2f;

    private static readonly AssetInfo cTurnSound = new("PVP_BTN_STG", "Sounds0");
    /// <summary>
    /// The width follows |cos(πt)|: 1 at the start, 0 at t = 0.5 and 1 again at the end, so the
    /// page looks like a card turning on its vertical axis.
    /// </summary>
    private static readonly UiMovement cPageTurn =
        new(cTurnSeconds, static (pose, t) => pose.Scaled(Math.Abs(float.CosPi(t)), 1));

    public SceneObject vButtonPrev = null!;
    public SceneObject vButtonNext = null!;
    public SceneObject vPage = null!;
    public LeagueEmblem vLeagueIcon = null!;
    public Text vLeagueName = null!;
    public Text vTextRewardOne = null!;
    public Text vTextRewardTwo = null!;
    public Text vTextRewardThree = null!;
    public Text vRule = null!;

    public int aLeagueGrade { get; private set; }

    private static VuzaLeagueRankRewardSpecTable aRewards => VuzaLeagueRankRewardSpecTable.get;

    private bool mIsTurning;

    protected override void OnCreate()
    {
        this.CheckLinks([
            vButtonPrev, vButtonNext, vPage, vLeagueIcon, vLeagueName, vTextRewardOne, vTextRewardTwo, vTextRewardThree,
            vRule]);
        Init();
    }

    public void Init()
    {
        aLeagueGrade = GameManager.main.vUserData.aCompetitionInfo!.vCurrentGrade;
        vRule.Localize("Ranking_Info_Rule_Desc_1", GameConfig.get.aRankingEntranceCoolTimeHour);
        UpdatePanelInfo();
        ToggleArrowButton();
    }

    public void UpdatePanelInfo()
    {
        if (VuzaLeagueRankSpecTable.get.GetSpec(aLeagueGrade) is not { } league)
            return;
        vLeagueIcon.Show(aLeagueGrade);
        Spawner.sSetRankingLeagueText(vLeagueName, league);
        Text[] prizes = [vTextRewardOne, vTextRewardTwo, vTextRewardThree];
        // Ranks count from 1, hence index + 1. A rank or league without a reward entry is written
        // as 0.
        foreach (var (index, prize) in prizes.Index())
            prize.Write($"{aRewards.GetSpec(index + 1)?.GetReward(aLeagueGrade) ?? 0:N0}");
    }

    public void ToggleArrowButton()
    {
        vButtonPrev.Active = aLeagueGrade > aRewards.aMinimumLeague;
        vButtonNext.Active = aLeagueGrade < aRewards.aMaximumLeague;
    }

    public void OnClickPrev() => _TurnTo(aLeagueGrade - 1);

    public void OnClickNext() => _TurnTo(aLeagueGrade + 1);

    public override void OnClickDestroy()
    {
        GameManager.main.vGameAlarm.ExecutePause(false);
        base.OnClickDestroy();
    }

    private void _TurnTo(int pLeague)
    {
        // The range check repeats the limits behind the arrows' visibility, and mIsTurning drops
        // clicks until the running turn has ended.
        if (mIsTurning || pLeague < aRewards.aMinimumLeague || pLeague > aRewards.aMaximumLeague)
            return;
        SoundManager.main?.PlayUi(cTurnSound);
        // The grade and the arrows change at once, while the panel keeps showing the old league
        // until the page is edge-on.
        aLeagueGrade = pLeague;
        ToggleArrowButton();
        Run(_TurnPage());
    }

    private IEnumerator _TurnPage()
    {
        mIsTurning = true;
        vPage.PlayMovement(cPageTurn);
        // After 0.1 of the 0.2 seconds the page has no width, so the new content appears unseen.
        yield return new Wait(cTurnSeconds / 2);
        UpdatePanelInfo();
        yield return new Wait(cTurnSeconds / 2);
        mIsTurning = false;
    }
}
