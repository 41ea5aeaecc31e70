/*
 * Shows the standings of the finished period and, on closing, claims the player's prize from the
 * server. The opener must call Init, which fills the rows and picks one of two RankingResultInfo
 * panels for the player's own rank. OnClickDestroy either closes at once, if a reward is already
 * recorded, or sends the claim; a successful reply goes through _OnClaimed and _ShowPrize to
 * _Close. A failed claim restarts loading instead.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Economy;
using Climbrace.Game.ServerClient;
using static Climbrace.Game.ServerClient.GameNetworkProtocol;

namespace Climbrace.Game.Social;

/// <summary>The final standings of the last period. Closing the popup claims the prize.</summary>
public sealed class RankingLeagueResultPopup : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Ranking/Popup_RankingResult";

    private const int cLastPodiumRank = 3;

    // Times in seconds.
    private const float cFanfareLength = 4.608f;
    private const double cCloseDelayWithPrize = 1;
    private const double cCloseDelay = .3;

    public Text vLeagueTitle = null!;
    public RankerInfo[] vRankerInfos = [];
    public RankingResultInfo infoHigh = null!;
    public RankingResultInfo infoLow = null!;
    public SceneObject paperFlowerVFX = null!;

    private static GameManager aManager => GameManager.main;
    private static GameUserData aUser => aManager.vUserData;

    /// <summary>
    /// Invoked only on the way through a successful claim, just before the popup closes; a result
    /// that is merely shown again leaves it uncalled.
    /// </summary>
    private Action? mActionRefreshRankingLeague;
    private bool mIsRequesting;

    protected override void OnCreate() => this.CheckLinks([vLeagueTitle, infoHigh, infoLow, paperFlowerVFX]);

    /// <param name="pActionRefreshRankingLeague">Called after the prize has been claimed.</param>
    public void Init(Action pActionRefreshRankingLeague)
    {
        mActionRefreshRankingLeague = pActionRefreshRankingLeague;
        var result = aUser.aCompetitionInfo!;
        var finalUserData = result.vLastCompetitionUsers;
        foreach (var (index, row) in vRankerInfos.Index())
        {
            // Rows beyond the number of competitors are hidden, and only visible rows are filled:
            // with 7 competitors, the rows from index 7 on are switched off.
            row.Object.Active = index < finalUserData.Count;
            if (row.Object.Active)
                row.Init(RankerInfo.ERANKER_TYPE.E_LAST, finalUserData[index]);
        }

        if (VuzaLeagueRankSpecTable.get.GetSpec(result.vLastGrade) is not { } league)
            return;
        vLeagueTitle.Localize("Ranking_Result_Title", new TextKey(league.aLocalizingKey));
        // If the player is not among the final standings, neither rank panel is switched on here
        // and no fanfare plays.
        if (finalUserData.Find(user => user.vID == aManager.aAccountGuid) is { } mine)
            _ShowMyRank(league, mine.vRank);
    }

    public override void OnClickDestroy()
    {
        if (mIsRequesting)
            return;
        // Set before anything else and not cleared again, so that repeated clicks cannot send a
        // second claim or close the popup twice.
        mIsRequesting = true;

        // The board's trophy button shows a result again after its prize has been claimed.
        if (aUser.aCompetitionInfo!.vLastReceivedReward > 0)
        {
            _Close();
            return;
        }

        aManager.vHttpNetwork.Request_LastRankReward((error, reply) =>
        {
            if (error == cERROR_SUCCESS)
            {
                _OnClaimed(reply);
                return;
            }
            Logger.LogError($"Request_LastRankReward Error {error} - {this}");
            aManager.RestartLoading();
        });
    }

    private void _ShowMyRank(VuzaLeagueSpec pLeague, int pRank)
    {
        // Ranks 1 to 3 use infoHigh and get the flowers and the fanfare below; rank 4 and lower
        // use infoLow and stop after the text.
        var info = pRank > cLastPodiumRank ? infoLow : infoHigh;
        info.Object.Active = true;
        info.UpdateInfo(pLeague, pRank);
        if (info == infoLow)
            return;

        paperFlowerVFX.Active = true;
        // The background music is paused for the length of the fanfare, so the two do not overlap.
        SoundManager.main?.PauseBgm(cFanfareLength);
        SoundManager.main?.PlayUi(new AssetInfo("RANKING_RESULT", "Sounds0"));
    }

    private void _OnClaimed(JsonObject pReply)
    {
        int prize = pReply.GetInt("adddiamond");
        // Must be read before the balances below are overwritten, because the reward effect counts
        // up from the old total. The reply's "diamond" and "pay_diamond" replace the balances,
        // while "adddiamond" is just the amount won.
        int previous = aUser.aTotalCash;
        aUser.SetNewStart(1);
        aUser.aCash = pReply.GetInt("diamond");
        aUser.aPayCash = pReply.GetInt("pay_diamond");
        if (prize > 0)
            aManager.vAnalytics.LogFreeDiamondPathRanking();
        // The balances are updated in either case; the effect, the refresh and the closing need an
        // active popup to run the routine.
        if (IsActiveAndEnabled)
            Run(_ShowPrize(previous, prize));
    }

    private IEnumerator _ShowPrize(int pPrevious, int pPrize)
    {
        if (pPrize > 0)
            RewardEffect.ShowRewardffect(pPrevious, pPrize, GIFT_TYPE.DIAMOND);
        yield return new Wait(pPrize > 0 ? cCloseDelayWithPrize : cCloseDelay);
        mActionRefreshRankingLeague?.Invoke();
        _Close();
    }

    /// <summary>
    /// Calls the base version directly: the override above returns as soon as mIsRequesting is set,
    /// as it is whenever this method is reached.
    /// </summary>
    private void _Close()
    {
        aManager.vGameAlarm.ExecutePause(false);
        base.OnClickDestroy();
    }
}

/// <summary>The player's own rank above the final standings.</summary>
public sealed class RankingResultInfo : Component
{
    public Text rankInfo = null!;
    public LeagueEmblem leagueIcon = null!;

    /// <summary>By rank, from 1; empty in the variant for ranks below the podium.</summary>
    public Image[] trophyIcons = [];

    protected override void OnCreate() => this.CheckLinks([rankInfo, leagueIcon]);

    public void UpdateInfo(VuzaLeagueSpec pLeagueSpec, int pRank)
    {
        leagueIcon.Show(pLeagueSpec.aLeague);
        // Lights the trophy whose index is the rank minus 1 and turns the others off; an empty
        // array skips the loop.
        for (int i = 0; i < trophyIcons.Length; i++)
            trophyIcons[i].Object.Active = pRank == i + 1;
        string suffix = pRank switch { 1 => "st", 2 => "nd", 3 => "rd", _ => "th" };
        rankInfo.Write($"{pRank}{suffix}");
    }
}
