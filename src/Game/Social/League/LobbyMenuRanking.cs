using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;
using static Climbrace.Game.ServerClient.GameNetworkProtocol;
using static Climbrace.Game.ServerClient.GameUserData;

namespace Climbrace.Game.Social;

/// <summary>The lobby's league menu. It requests the standings each time it is shown.</summary>
public sealed partial class LobbyMenuRanking : LobbyMenuPanel
{
    private const double cNewLeagueBoardDelay = .3;

    public MainRankingBoard vMainRankingBoard = null!;
    public SlateCalculatingBoard vSlateCalculatingBoard = null!;
    public RankingCounsel vRankingCounsel = null!;
    public RankingFreeEnterCheckBox vCheckBox = null!;
    public UIRankingMoveControl uIRankingMoveControl = null!;

    /// <summary>The standings that the board ends on.</summary>
    public List<CompetitionUser> currentData { get; private set; } = [];

    /// <summary>The standings that the player saw last; empty for a new group.</summary>
    public List<PrevCompetitionUser> PreData { get; private set; } = [];

    private static GameManager aManager => GameManager.main;
    private static GameUserData aUser => aManager.vUserData;

    /// <summary>True from the end of a period until the standings of the next one arrive.</summary>
    private static bool aIsPeriodOver => aUser.aCompetitionTime is { } period && period.vEnded <= aUser.aServerZoneTime;

    private int mLatestRequest;

    protected override void OnCreate() => this.CheckLinks([
        vMainRankingBoard, vSlateCalculatingBoard, vRankingCounsel, vCheckBox, uIRankingMoveControl, vSelectCharacter]);

    protected override void OnEnable()
    {
        vMainRankingBoard.vRoot.Active = false;
        _ShowCalculating(false);
        _Request_CompetitionInfo();
    }

    protected override void OnUpdate()
    {
        if (!vMainRankingBoard.vRoot.Active || aUser.aCompetitionTime is not { } period)
            return;

        var now = aUser.aServerZoneTime;
        vMainRankingBoard.vTextRemainLeagueTime.WriteTime(period.vEnded - now);
        if (aIsPeriodOver)
            _ShowCalculating(true);
        bool isClosed = vSlateCalculatingBoard.vRoot.Active;
        vMainRankingBoard.SetStartCoolTime(!isClosed, aUser.aCompetitionInfo!.vNextTryTime - aUser.aServerUTCTime);
        if (isClosed)
            vSlateCalculatingBoard.vTextRemainNextLeagueTime.WriteTime(period.vRestart - now);
    }

    public override PVPLobbyMgr.ELobbyMenuType GetMenuType() => PVPLobbyMgr.ELobbyMenuType.Ranking;

    public override void MoveMenuObject(PVPLobbyMgr.ELobbyMenuType pPosX)
    {
        base.MoveMenuObject(pPosX);
        if (!aIsTarget && vRankingCounsel.Object.Active)
            vRankingCounsel.Hide();
    }

    public void Init()
    {
        // The guide locks the bottom bar, so it must not appear while the menu slides out. It is shown only once, so it
        // waits for a visit on which its button works: not before the last tutorial win or between two periods.
        if (aIsTarget && aUser.IsClearTutorial() && !aIsPeriodOver)
            vRankingCounsel.Init();
        vCheckBox.Init();
    }

    /// <summary>The zero-based position of a height on the board. Equal heights share the highest position.</summary>
    public int FetchRealCurrentRankIndex(CompetitionUser pUser) =>
        currentData.Count(user => user.vHeight > pUser.vHeight);

    public int FetchRealPreRankIndex(PrevCompetitionUser pUser) => PreData.Count(user => user.vHeight > pUser.vHeight);

    public CompetitionUser? FetchUserByID(string pId) => currentData.Find(user => user.vID == pId);

    public PrevCompetitionUser? FetchPreUserByID(string pId) => PreData.Find(user => user.vID == pId);

    /// <summary>The index of the slot that is currently at a position.</summary>
    public int ConvCurrentRankSlotIndex(int pPosition) =>
        Math.Max(0, Array.FindIndex(uIRankingMoveControl.slots, slot => slot.slotIndex == pPosition));

    /// <summary>Fills the board in the previous order, then moves the player's slot to its current position.</summary>
    public void UpdateRankingSlotInfo()
    {
        currentData = CompetitionList.CloneList(aUser.aCompetitionList!.vCompetitionUsers);
        PreData = aUser.aPrevCompetitionList;
        if (FetchPreUserByID(aManager.aAccountGuid) is { } mine)
            _FillSlots(PreData.Select(user => FetchUserByID(user.vID)), FetchRealPreRankIndex(mine));
        uIRankingMoveControl.Run(uIRankingMoveControl.CompareRankData(_ShowCurrentOrder));
    }

    public void OnClickLeagueInfo()
    {
        _CloseAccessoryTooltip();
        ObjectUtil.InstantiateComponentObject<RankingLeagueInfoPopup>(RankingLeagueInfoPopup.cPath);
    }

    public void OnClickTodayLeague()
    {
        aManager.vGameAlarm.ExecutePause(true);
        ObjectUtil.InstantiateComponentObject<RankingTodayLeaguePopup>(RankingTodayLeaguePopup.cPath);
    }

    public void OnClickLeagueResult()
    {
        aManager.vGameAlarm.ExecutePause(true);
        ObjectUtil.InstantiateComponentObject<RankingLeagueResultPopup>(RankingLeagueResultPopup.cPath)!
            .Init(pActionRefreshRankingLeague: _Request_CompetitionInfo);
    }

    private static void _CloseAccessoryTooltip() =>
        MenuCharacterAccessoryPanel.CancelGroupActiveAccPanel(MenuCharacterAccessoryPanel.GroupType.Ranking, null);

    private void _ShowCalculating(bool pIsShown)
    {
        vSlateCalculatingBoard.vRoot.Active = pIsShown;
        uIRankingMoveControl.Object.Active = !pIsShown;
    }

    private void _Request_CompetitionInfo()
    {
        int request = ++mLatestRequest;
        aManager.vHttpNetwork.Request_GetCompetition((error, reply) =>
        {
            // After a quick second visit, two replies would open the result popup twice.
            if (request != mLatestRequest)
                return;
            if (error != cERROR_SUCCESS)
            {
                Logger.LogError($"_Request_CompetitionInfo is Error! {error} - {this}");
                aManager.RestartLoading();
                return;
            }

            aUser.SetPrevCompetitionList();
            aUser.OnRecvCompetitionData(reply);
            if (IsActiveAndEnabled)
                Run(_ViewRankingInfo());
        });
    }

    private IEnumerator _ViewRankingInfo()
    {
        var league = aUser.aCompetitionInfo!;
        if (league.vLastReceivedReward < 1)
        {
            aUser.ClearPrevCompetitionList();
            OnClickLeagueResult();
            yield break;
        }

        if (aUser.aNewStart > 0)
        {
            aUser.ClearPrevCompetitionList();
            OnClickTodayLeague();
            yield return new Wait(cNewLeagueBoardDelay);
        }
        else
            Init();

        vMainRankingBoard.vRoot.Active = true;
        vMainRankingBoard.SetLeagueInfo(league.vCurrentGrade);
        vMainRankingBoard.vResultButton.Enabled = league.vLastCompetitionUsers.Count > 0;
        UpdateRankingSlotInfo();
    }

    private void _ShowCurrentOrder()
    {
        if (FetchUserByID(aManager.aAccountGuid) is { } mine)
            _FillSlots(currentData, FetchRealCurrentRankIndex(mine));
        foreach (var slot in vMainRankingBoard.vRankerInfos)
            if (slot.aCompetitionUser is { } user && FetchPreUserByID(user.vID) is { } previous)
                slot.UpdateRankUpDown(previous.vRank - user.vRank);
        uIRankingMoveControl.ActiveMyPanelVfx();
        uIRankingMoveControl.SortSlot();
    }

    /// <summary>The player takes the given position, and the others take the remaining ones in their order.</summary>
    private void _FillSlots(IEnumerable<CompetitionUser?> pUsers, int pMyPosition)
    {
        var order = pUsers.Where(user => user?.vID != aManager.aAccountGuid).ToList();
        order.Insert(pMyPosition, FetchUserByID(aManager.aAccountGuid));
        foreach (var (position, user) in order.Take(vMainRankingBoard.vRankerInfos.Length).Index())
            if (user is not null)
                vMainRankingBoard.SetRanker(ConvCurrentRankSlotIndex(position), user);
    }
}
