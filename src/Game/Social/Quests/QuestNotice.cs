using Climbrace.Game.App;

namespace Climbrace.Game.Social;

/// <summary>
/// Announces completed achievements with a banner, one after the other. Its screen registers it on the alarm bus once
/// the start-up popups are done; until then the alarms wait.
/// </summary>
public sealed class QuestNotice : GameAlarmExecutor
{
    private const float cLeaveSeconds = .25f;

    public QuestNoticeAchievement vNotice = null!;
    public AssetInfo vAudioComplete = null!;

    public override GameAlarm.ALARM_TYPE aAlarmType => GameAlarm.ALARM_TYPE.Quest_Achievement;

    protected override void OnCreate() => this.CheckLinks([vNotice, vAudioComplete]);

    public override void RegistAlarm()
    {
        // Registering again would mark the executor as ready in the middle of a notice.
        if (!aEnabled)
            base.RegistAlarm();
    }

    public override void ExecuteAlarm(IGameAlarmData pAlarmData) =>
        Run(_Announce(((QuestNoticeAlarm)pAlarmData).aGameUserQuests));

    private IEnumerator _Announce(List<VuzaQuestSpec> pSpecs)
    {
        mCanExecute = false;
        foreach (var spec in pSpecs)
        {
            yield return new Wait(.2);
            vNotice.Object.Active = true;
            vNotice.Init(spec);
            yield return new Wait(1.5);

            SoundManager.main?.PlayFx(vAudioComplete);
            vNotice.PlayMovement(UiMovement.Bump(1.08f, pSeconds: .3f));
            yield return new Wait(2 - cLeaveSeconds);

            vNotice.PlayMovement(new(cLeaveSeconds + .1f, static (pose, t) => pose.Moved(0, 520 * t * t).Faded(1 - t)));
            yield return new Wait(cLeaveSeconds);
            vNotice.Object.Active = false;
        }
        mCanExecute = true;
    }
}

/// <summary>The banner's card. Tapping it opens the achievements.</summary>
public sealed class QuestNoticeAchievement : QuestBaseUI
{
    // The bar is full when the notice's sound plays.
    private const float cFillSeconds = 1.5f;

    public override void Init(VuzaQuestSpec pSpec)
    {
        base.Init(pSpec);
        _ColorReward(pIsOnLight: true);
        _FillBar(cFillSeconds);
    }

    public void OnClickOpenAchievementPopup()
    {
        if (Scenes.FindOfType<AchievementPopup>() is null)
            ObjectUtil.InstantiateComponentObject<AchievementPopup>(AchievementPopup.cPath);
    }
}
