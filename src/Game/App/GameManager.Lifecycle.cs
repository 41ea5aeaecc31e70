using System.Text.Json.Nodes;
using Climbrace.Game.Lobby;
using Climbrace.Game.Matching;
using Climbrace.Game.Services;
using static Climbrace.Game.ServerClient.GameNetworkProtocol;

namespace Climbrace.Game.App;

// Pausing, resuming and quitting the application.
public sealed partial class GameManager
{
    /// <summary>After a longer pause in the lobby, the session is checked again.</summary>
    private static readonly TimeSpan cMaxUncheckedPause = TimeSpan.FromMinutes(50);

    public bool aIsApplicationPaused { get; set; }

    // While the machine is suspended, the monotonic clock runs on under Windows, and stands still elsewhere.
    private static TimeSpan aTimeSinceStart => TimeSpan.FromSeconds(HostTime.RealSinceStart) + HostTime.SkippedTime;

    private DateTime mLastPauseTime;
    private TimeSpan mLastFrameTime = aTimeSinceStart;

    // A machine that is suspended sends no pause, but much time passes between two frames. The time is negative after the
    // correction of a clock that was ahead. A backend on the same machine has then stored wrong dates in the account.
    protected override void OnUpdate()
    {
        var pause = aTimeSinceStart - mLastFrameTime;
        mLastFrameTime += pause;
        if (pause.Duration() > cMaxUncheckedPause)
            _EndLongPause();
        else if (vUserData.aIsServerTimeDoubtful && Scenes.ActiveName == vBattleLobbySceneName)
            _UpdateServerTime();
    }

    protected override void OnAppPause(bool paused)
    {
        // The time is set first, because the stage socket's thread may read both in between.
        if (paused)
            mLastPauseTime = HostTime.LocalNow;
        aIsApplicationPaused = paused;

        mLastFrameTime = aTimeSinceStart; // included below
        if (!paused && (HostTime.LocalNow - mLastPauseTime).Duration() > cMaxUncheckedPause)
            _EndLongPause();
    }

    protected override void OnAppQuit() => vAnalytics.LogGameQuitScene();

    /// <summary>Whether the application has been in the background for at least this many seconds. Thread-safe.</summary>
    public bool IsAppInBackground(int pTotalSec) =>
        aIsApplicationPaused && (HostTime.LocalNow - mLastPauseTime).TotalSeconds >= pTotalSec;

    /// <param name="pDelay">Seconds of real time; 0 quits in this frame.</param>
    public void QuitApp(float pDelay) => Run(_QuitApp(pDelay));

    private static IEnumerator _QuitApp(float pDelay)
    {
        if (pDelay > 0)
            yield return new WaitReal(pDelay);
        Device.Quit();
    }

    private void _EndLongPause()
    {
        if (Scenes.ActiveName != vBattleLobbySceneName)
            return;
        Scenes.FindOfType<LobbyMenuSelectCharacter>()?.OnClickCloseButton();
        _CheckSession();
    }

    private void _CheckSession() => aNetworkProtocol.Request_Check_Alive((error, _) =>
    {
        if (error != cERROR_SUCCESS)
        {
            RestartLoading();
            return;
        }

        Scenes.FindOfType<AccountChoicePopup>()?.Postpone();
        _CheckForNewDay();
    });

    private void _CheckForNewDay() => aNetworkProtocol.Request_UserInfo((error, reply) =>
    {
        if (error != cERROR_SUCCESS || !TryApply(_ReloginOnNewDay, reply))
            RestartLoading();
    });

    private void _UpdateServerTime()
    {
        vUserData.AcceptClock(); // before the reply, or every frame until then would send a request
        aNetworkProtocol.Request_QuestList((error, reply) =>
        {
            if (error != cERROR_SUCCESS
                || !TryApply(quests => vUserData.SetServerTime(quests.GetDate("servertime")), reply))
            {
                RestartLoading();
            }
        });
    }

    private void _ReloginOnNewDay(JsonObject pUserInfo)
    {
        if (!_IsNewDay(pUserInfo))
            return;
        Scenes.FindOfType<WaitResultPopup>()?.Dismiss();
        PopUpManager.main?.ClearItem();
        _Relogin();
    }
}
