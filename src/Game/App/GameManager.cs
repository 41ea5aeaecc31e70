using Climbrace.Game.Data;
using Climbrace.Game.Server;
using Climbrace.Game.Social;
using Climbrace.Host;

namespace Climbrace.Game.App;

/// <summary>The root of the client.</summary>
public sealed class GameManager : Component
{
    private static readonly Global<GameManager> sMain = new();

    public GamePatchManager vPatchMgr = null!;
    public GameUserData vUserData = null!;
    public GameAlarm vGameAlarm = null!;
    public TutorialManager? vTutorialMgr;

    private DateTime mLastPauseTime;

    public static GameManager main => sMain.Value!;

    /// <summary>Which variant of the course and the characters is in force; 0 until a stage asks for another.</summary>
    public int aBalanceNo { get; private set; }

    public bool aIsApplicationPaused { get; set; }

    protected override void OnCreate() => sMain.Claim(this);

    protected override void OnAppPause(bool paused)
    {
        // The time first: the stage socket's thread may ask in between.
        if (paused)
            mLastPauseTime = HostTime.LocalNow;
        aIsApplicationPaused = paused;
    }

    /// <summary>Whether the application has been in the background for at least so long. Any thread may ask.</summary>
    public bool IsAppInBackground(int pTotalSec) => aIsApplicationPaused && (HostTime.LocalNow - mLastPauseTime).TotalSeconds >= pTotalSec;

    /// <summary>Reads the tables that depend on the balance again. Characters link to skills, so they come last.</summary>
    public void LoadBalance(int pBalanceNo)
    {
        if (pBalanceNo == aBalanceNo)
            return;

        aBalanceNo = pBalanceNo;
        VuzaMapSpecTable.get.Load();
        VuzaSkillSpecTable.get.LoadBalance(pBalanceNo);
        VuzaCharacterSpecTable.get.LoadBalance(pBalanceNo);
    }
}
