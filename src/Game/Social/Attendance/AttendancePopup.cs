using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Social;

/// <summary>The attendance calendar, with a fixed set of cells. One day can be claimed per server day.</summary>
public class AttendancePopup : PopUpManagerObject
{
    /// <summary>Cell i shows day i + 1.</summary>
    public AttendanceItem[] vArrAttendanceItems = [];

    public Button vButtonOK = null!;
    public Button vButtonReceive = null!;

    private static GameUserData aUser => GameManager.main.vUserData;

    // The first day that has not been received.
    private GameUserData.GameUserDailyReward? mDailyReward;

    // Closing with a claimable day claims it first.
    private bool mAutoClose;
    private bool mIsRequesting;

    protected override void OnCreate()
    {
        this.CheckLinks([vButtonOK, vButtonReceive]);
        Init();
    }

    // Covers a scene change, which does not go through the close handler.
    protected override void OnDestroy() => GameManager.main?.vGameAlarm.ExecutePause(false);

    /// <summary>Shows the calendar as the player model has it.</summary>
    public virtual void Init()
    {
        foreach (var (index, cell) in vArrAttendanceItems.Index())
            cell.Init(index + 1);
        mDailyReward = aUser.GetRecentDailyRewardData();
        vButtonReceive.Object.Active = aUser.CanReceiveDailyReward();
        vButtonOK.Object.Active = !vButtonReceive.Object.Active;
        SetRewardButton(true);
        if (mAutoClose)
            _AutoClose();
    }

    public virtual void SetRewardButton(bool pIsEnabled) => vButtonReceive.Enabled = pIsEnabled;

    public void OnClickRewardRecvButton()
    {
        if (mIsRequesting || mDailyReward is not { } day)
            return;
        mIsRequesting = true;
        GameManager.main.vHttpNetwork.Request_ReceiveDailyReward(aUser.aAttendanceIndex, day.vDayCount, (error, reply) =>
        {
            mIsRequesting = false;
            if (error == GameNetworkProtocol.cERROR_SUCCESS)
            {
                _OnClaimed(day, reply);
                return;
            }

            // With a device clock ahead of the server's, every attempt to close would claim again and be refused.
            Logger.Log("eee");
            if (mAutoClose && IsActiveAndEnabled)
                _Close();
        });
    }

    public void OnClickOKButton() => OnClickDestroy();

    public override void OnClickDestroy()
    {
        if (vButtonReceive is not { Object.Active: true, Enabled: true })
        {
            _Close();
            return;
        }

        mAutoClose = true;
        OnClickRewardRecvButton();
    }

    /// <summary>Closes the popup after a claim that was started by closing it.</summary>
    protected virtual void _AutoClose() => _Close();

    protected void _Close()
    {
        if (Object.IsPendingDestroy)
            return;

        // The back key can interrupt the claim's effect before it has updated the top bar.
        if (!vButtonReceive.Enabled)
            TopUserInfo.UpdateUserInfo();
        PVPLobbyMgr.sMain?.vContents.SetActiveAttendance(true);
        base.OnClickDestroy();
        LobbyPopupFlowAlarm.Resume(LobbyPopupFlowAlarm.E_FLOW_TYPE.E_SLEEP_USER);
    }

    private void _OnClaimed(GameUserData.GameUserDailyReward pDay, JsonObject pReply)
    {
        int previous = GetBalance();
        var balances = pReply.GetObject("user");
        aUser.ChangeCash(balances.GetInt("diamond") - aUser.aCash);
        aUser.ChangeGold(balances.GetInt("gold", aUser.aGold) - aUser.aGold);
        aUser.UpdateDailyRewardData(pReply.GetObject("dailyReward"));
        if (!IsActiveAndEnabled)
            return;

        SetRewardButton(false);
        vArrAttendanceItems[pDay.vDayCount - 1].StartCompleteEffect(this, previous, GetBalance() - previous);

        int GetBalance() => pDay.aCurrency == GIFT_TYPE.DIAMOND ? aUser.aTotalCash : aUser.aGold;
    }
}

/// <summary>The lobby's attendance calendar. It creates one cell for each day that the server lists.</summary>
public sealed class AttendancePopupExtend : AttendancePopup
{
    public const string cPath = "Prefabs0/Popup/Popup_AttendanceExtend";

    private const float cAutoCloseDelay = 1.5f;
    private const int cDaysPerRow = 4;

    /// <summary>Stacks the rows of cells.</summary>
    public VerticalLayout vItemRoot = null!;

    public HorizontalLayout vRowPrefab = null!;
    public AttendanceItemExtend vItemPrefab = null!;
    public Button vPopupCloseButton = null!;

    protected override void OnCreate()
    {
        this.CheckLinks([vItemRoot, vRowPrefab, vItemPrefab, vPopupCloseButton]);
        vArrAttendanceItems = new AttendanceItem[GameManager.main.vUserData.GetDailyRewardCount()];
        foreach (int[] days in Enumerable.Range(0, vArrAttendanceItems.Length).Chunk(cDaysPerRow))
        {
            var row = Scenes.Instantiate(vRowPrefab, vItemRoot.Transform);
            foreach (int i in days)
            {
                vArrAttendanceItems[i] = Scenes.Instantiate(vItemPrefab, row.Transform);
                vArrAttendanceItems[i].Object.Name = $"Test_{i}";
            }
        }
        base.OnCreate();
    }

    public override void SetRewardButton(bool pIsEnabled)
    {
        base.SetRewardButton(pIsEnabled);
        vPopupCloseButton.Enabled = pIsEnabled;
    }

    protected override void _AutoClose() => RunLater(_Close, cAutoCloseDelay);
}
