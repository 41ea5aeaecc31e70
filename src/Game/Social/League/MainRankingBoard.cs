/*
 * Holds the links of the league board and writes to them for LobbyMenuRanking, which activates the
 * root, sets the league, fills the rows and calls SetStartCoolTime on each update while the root
 * is active. The last open state is remembered, so that the start button is restyled only when it
 * changes. SlateCalculatingBoard has links alone, and the menu switches and writes them.
 */
using static Climbrace.Game.Presentation.Spawner.E_FONT_COLOR;
using static Climbrace.Game.ServerClient.GameUserData;

namespace Climbrace.Game.Social;

/// <summary>The league board: the league, its six competitors and the entry buttons.</summary>
public sealed class MainRankingBoard
{
    public SceneObject vRoot = null!;
    public RankerInfo[] vRankerInfos = [];
    public Text vTextRemainLeagueTime = null!;
    public LeagueEmblem vIconLeague = null!;
    public Text vLeagueName = null!;
    public Button vResultButton = null!;
    public Button vRankingStartButton = null!;
    public Button vRankingEnterTimerButton = null!;
    public Text vTextStart = null!;
    public Text vTextTimer = null!;
    public SceneObject vFXStart = null!;

    /// <summary>
    /// Null until the first SetStartCoolTime, so that call differs from both true and false and
    /// always applies the styling.
    /// </summary>
    private bool? mIsOpen;

    public void SetLeagueInfo(int pLeague)
    {
        if (VuzaLeagueRankSpecTable.get.GetSpec(pLeague) is not { } league)
        {
            Logger.LogError($"SetLeagueIcon not found league spec - league - {pLeague}");
            return;
        }
        vIconLeague.Show(pLeague);
        Spawner.sSetRankingLeagueText(vLeagueName, league);
    }

    public void SetRanker(int pIndex, CompetitionUser pUser)
    {
        if (pIndex >= 0 && pIndex < vRankerInfos.Length)
            vRankerInfos[pIndex].Init(RankerInfo.ERANKER_TYPE.E_CURRENT, pUser);
        else
            Logger.LogError($"MainRankingBoard - invalid ranker info index - {pIndex}");
    }

    /// <param name="pIsOpen">False once the period has ended.</param>
    /// <param name="pCoolTime">The time until the next free entry.</param>
    public void SetStartCoolTime(bool pIsOpen, TimeSpan pCoolTime)
    {
        // An ended period never counts as cooling: the start button then replaces the timer, but
        // disabled and grey. On an open board, ten minutes left show the timer, and exactly zero
        // shows the start button.
        bool isCooling = pIsOpen && pCoolTime > TimeSpan.Zero;
        vRankingStartButton.Object.Active = !isCooling;
        vRankingEnterTimerButton.Object.Active = isCooling;
        if (isCooling)
            vTextTimer.WriteTime(pCoolTime);
        // The cooldown changes within an open period, so the lines above run on every call; the
        // rest depends on pIsOpen alone.
        if (pIsOpen == mIsOpen)
            return;

        mIsOpen = pIsOpen;
        vTextStart.SetOutlineColor(Spawner.sGetFontColor(pIsOpen ? E_OUTLINE_BLUE : E_OUTLINE_GRAY));
        vRankingStartButton.Enabled = pIsOpen;
        vFXStart.Active = pIsOpen;
    }
}

/// <summary>Covers the competitors from the end of a period until the next one starts.</summary>
public sealed class SlateCalculatingBoard
{
    public SceneObject vRoot = null!;
    public Text vTextRemainNextLeagueTime = null!;
}
