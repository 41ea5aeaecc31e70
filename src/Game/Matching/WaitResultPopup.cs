using Climbrace.Game.App;
using Climbrace.Game.Lobby;
using Climbrace.Game.LobbyNet;

namespace Climbrace.Game.Matching;

/// <summary>
/// Holds the lobby while the player's previous match is still running, then reloads the player's data. Closing it
/// earlier quits the game.
/// </summary>
public sealed class WaitResultPopup : PopUpManagerObject
{
    public const string cPath = "Prefabs0/Popup/Popup_WaitResult";

    private const int cDefaultSeconds = 120;
    private const int cCheckIntervalSeconds = 3;
    private const float cQuitDelay = .1f;

    public Text vRemainTime = null!;

    /// <summary>Whether the match is settled or the time has run out.</summary>
    public bool aCompleted { get; private set; }

    private double mTimeOutMilliSeconds = cDefaultSeconds * 1000;
    private long mPrevSeconds = cDefaultSeconds;
    private bool mIsNext;

    protected override void OnCreate()
    {
        base.OnCreate();
        this.CheckLinks([vRemainTime]);
        GameSocketNetwork.main?.aOnMatchSessionDelegate = _OnMatchSession;
    }

    protected override void OnUpdate()
    {
        if (aCompleted)
            DoNext();
        if (mIsNext)
            return;

        mTimeOutMilliSeconds -= HostTime.Delta * 1000;
        if (mTimeOutMilliSeconds < 0)
        {
            aCompleted = true;
            return;
        }

        long seconds = (long)(mTimeOutMilliSeconds / 1000);
        if (seconds != mPrevSeconds && seconds % cCheckIntervalSeconds == 0)
            GameSocketNetwork.main?.Request_MatchSession();
        mPrevSeconds = seconds;
        vRemainTime.Write($"{TimeSpan.FromMilliseconds(mTimeOutMilliSeconds):mm\\:ss\\:ff}");
    }

    /// <summary>0 means that the match has just ended. Closing the popup then no longer quits.</summary>
    public void SetTimeout(int pSeconds)
    {
        mTimeOutMilliSeconds = pSeconds * 1000.0;
        if (pSeconds <= 0)
            DoNext();
    }

    /// <summary>Ends the countdown and reloads the player's data. Later calls do nothing.</summary>
    public void DoNext()
    {
        if (mIsNext)
            return;
        mIsNext = true;

        PVPLobbyMgr.ReloadUser(isLoaded =>
        {
            if (isLoaded)
                OnClickDestroy();
            else
                GameManager.main.RestartLoading();
        });
    }

    /// <summary>Closes the popup without quitting, for a new login that reloads the lobby.</summary>
    public void Dismiss()
    {
        mIsNext = true;
        OnClickDestroy();
    }

    public override void OnClickDestroy()
    {
        if (IsDestroyed || Object.IsPendingDestroy)
            return;
        Logger.Log("OnClickDestroy");
        base.OnClickDestroy();
        GameSocketNetwork.main?.aOnMatchSessionDelegate = null;
        if (!mIsNext)
        {
            GameManager.main.QuitApp(cQuitDelay);
            return;
        }
        LobbyPopupFlowAlarm.Resume(LobbyPopupFlowAlarm.E_FLOW_TYPE.E_ATTENDANCE_CHECK);
    }

    private void _OnMatchSession(bool pIsCompleted, int pSeconds)
    {
        aCompleted = pIsCompleted;
        SetTimeout(pSeconds);
    }
}
