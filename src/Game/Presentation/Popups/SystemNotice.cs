using Climbrace.Game.App;
using Climbrace.Game.Lobby;

namespace Climbrace.Game.Presentation;

/// <summary>A request to show a short notice on whichever screen is open.</summary>
public sealed class SystemNoticeAlarm : GameAlarmData
{
    private SystemNoticeAlarm(string pNotice)
        : base(GameAlarm.ALARM_TYPE.System_Message, pImmediate: false) => aNotice = pNotice;

    public string aNotice { get; }

    public static SystemNoticeAlarm NewInstance(string pNotice) => new(pNotice);
}

/// <summary>Shows notices one after another, but never over a popup, whose content they would cover.</summary>
public sealed class SystemNotice : GameAlarmExecutor
{
    /// <summary>How long the screen must have been free of popups, which may follow each other.</summary>
    private const float cDelaySeconds = .5f;

    private const float cVisibleSeconds = 1.3f;
    private const float cFadeSeconds = .2f;

    /// <summary>The panel; it must contain a text.</summary>
    public SceneObject vNotice = null!;

    public override GameAlarm.ALARM_TYPE aAlarmType => GameAlarm.ALARM_TYPE.System_Message;

    private static bool aIsPopupOpen => PopUpManager.main?.PeekItem() is not null;

    /// <summary>
    /// Whether the lobby may still open start-up popups. Notices do not wait for a pending tutorial, which holds these
    /// popups back, perhaps until after the next race.
    /// </summary>
    private static bool aIsPopupPending =>
        PVPLobbyMgr.sMain is { aIsPopupFlow: true } && !GameManager.main.vTutorialMgr.aIsExcuteTutorial;

    protected override void OnCreate()
    {
        this.CheckLinks([vNotice]);
        vNotice.Active = false;
        base.OnCreate();
    }

    public override void ExecuteAlarm(IGameAlarmData pAlarmData)
    {
        Logger.Log($"ExecuteAlarm - {Object.Name}");
        Run(_Show(((SystemNoticeAlarm)pAlarmData).aNotice));
    }

    private IEnumerator _Show(string pNotice)
    {
        mCanExecute = false;
        try
        {
            vNotice.InChildren<Text>(includeInactive: true)?.Write(pNotice);
            for (float delay = 0; delay < cDelaySeconds; delay += HostTime.Delta)
            {
                if (aIsPopupOpen || aIsPopupPending)
                    delay = 0;
                yield return null;
            }

            vNotice.Active = true;
            double fadeStart = HostTime.Now + cVisibleSeconds - cFadeSeconds;
            yield return new WaitUntil(() => HostTime.Now >= fadeStart || aIsPopupOpen);
            // The movement lasts longer than the panel is shown, which would reappear at the end of it.
            vNotice.PlayMovement(UiMovement.FadeOut(cFadeSeconds + .05f));
            yield return new Wait(cFadeSeconds);
        }
        finally // also runs if the screen is hidden during the notice
        {
            vNotice.Active = false;
            mCanExecute = true;
        }
    }
}
