using Climbrace.Game.App;

namespace Climbrace.Game.Presentation;

/// <summary>A request to show a short notice on whichever screen is open.</summary>
public sealed class SystemNoticeAlarm : GameAlarmData
{
    private SystemNoticeAlarm(string pNotice)
        : base(GameAlarm.ALARM_TYPE.System_Message, pImmediate: false) => aNotice = pNotice;

    public string aNotice { get; }

    public static SystemNoticeAlarm NewInstance(string pNotice) => new(pNotice);
}

/// <summary>Shows notices one after another.</summary>
public sealed class SystemNotice : GameAlarmExecutor
{
    private const float cDelaySeconds = .5f;
    private const float cVisibleSeconds = 1.3f;

    /// <summary>The panel; it must contain a text.</summary>
    public SceneObject vNotice = null!;

    public override GameAlarm.ALARM_TYPE aAlarmType => GameAlarm.ALARM_TYPE.System_Message;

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
            yield return new Wait(cDelaySeconds);
            vNotice.Active = true;
            yield return new Wait(cVisibleSeconds);
        }
        finally // also runs if the screen is hidden during the notice
        {
            vNotice.Active = false;
            mCanExecute = true;
        }
    }
}
