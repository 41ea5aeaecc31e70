using Climbrace.Game.App;

namespace Climbrace.Game.Presentation;

/// <summary>A line that the player is shown for a moment, on whatever screen.</summary>
public sealed class SystemNoticeAlarm : GameAlarmData
{
    private SystemNoticeAlarm(string pNotice) : base(GameAlarm.ALARM_TYPE.System_Message, pImmediate: false) => aNotice = pNotice;

    public string aNotice { get; }

    public static SystemNoticeAlarm NewInstance(string pNotice) => new(pNotice);
}

/// <summary>Shows notices one after another.</summary>
public sealed class SystemNotice : GameAlarmExecutor
{
    private const float cTimeBefore = .5f, cTimeShown = 1.3f;

    /// <summary>The panel, with a text in it.</summary>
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
            yield return new Wait(cTimeBefore);
            vNotice.Active = true;
            yield return new Wait(cTimeShown);
        }
        finally // also when the screen is hidden meanwhile
        {
            vNotice.Active = false;
            mCanExecute = true;
        }
    }
}
