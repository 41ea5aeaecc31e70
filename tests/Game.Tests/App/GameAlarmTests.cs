/*
 * Checks how GameAlarm queues alarms and hands them to registered executors as the host steps
 * through frames. An Executor writes its name and the alarm's text to a shared list, so the tests
 * can see who received what and in which order. Alarms are posted with RecvAlarm and delivered
 * during a later Step, so nothing may be expected before the frame has run.
 */
using Climbrace.Game.App;
using static Climbrace.Game.App.GameAlarm.ALARM_TYPE;

namespace Climbrace.Game.Tests.App;

public class GameAlarmTests
{
    private sealed class Executor(GameAlarm bus, List<string> delivered, string name) : IGameAlarmExecutor
    {
        public GameAlarm.ALARM_TYPE aAlarmType => Quest_Achievement;
        public bool aEnabled { get; set; } = true;
        public bool aCanExecute { get; set; } = true;
        public void ExecuteAlarm(IGameAlarmData data) => delivered.Add($"{name} {((Alarm)data).Text}");
        public void RegistAlarm() => bus.RegistExecutor(this);
        public override string ToString() => name;
    }

    private sealed class Alarm(string text, bool immediate) : GameAlarmData(Quest_Achievement, immediate)
    {
        public string Text => text;
    }

    [Fact]
    public void OneAlarmPerFrameReachesAllExecutorsOrWaits()
    {
        using var host = TestHost.Start();
        var delivered = new List<string>();
        var bus = Scenes.Place(Ui.Group("Bus").With(new GameAlarm()));
        void Post(string text, bool immediate = false) => bus.RecvAlarm(new Alarm(text, immediate));

        Post("waits");
        Post("next");
        host.Step();
        Executor first = new(bus, delivered, "first"), second = new(bus, delivered, "second") { aCanExecute = false };
        first.RegistAlarm();
        second.RegistAlarm();
        // Second is enabled but cannot execute, which holds the alarm back from first as well.
        host.Step();
        Assert.Empty(delivered);

        second.aCanExecute = true;
        host.Step();
        Assert.Equal(["first waits", "second waits"], delivered);
        // A disabled executor neither receives alarms nor holds them up, unlike one that is
        // enabled but cannot execute.
        second.aEnabled = false;
        host.Step();
        Assert.Equal("first next", delivered[^1]);

        delivered.Clear();
        first.aCanExecute = false;
        // An immediate alarm does not wait: no executor can take it in this frame, so it is gone
        // when first becomes ready again.
        Post("too late", immediate: true);
        host.Step();
        // While the bus is paused, even an immediate alarm is kept, and it is delivered after the
        // pause.
        bus.ExecutePause(true);
        Post("held", immediate: true);
        host.Step();
        first.aCanExecute = true;
        bus.ExecutePause(false);
        host.Step();
        Assert.Equal(["first held"], delivered);

        Post("flushed");
        bus.FlushAllAlarm();
        host.Step();
        // The one entry is still "first held", so the flushed alarm was not delivered.
        Assert.Single(delivered);
    }

    [Fact]
    public void AnAlarmWithoutAQueueIsLoggedAndDropped()
    {
        using var host = TestHost.Start();
        var bus = Scenes.Place(Ui.Group("Bus").With(new GameAlarm()));

        // The type None has no queue.
        bus.RecvAlarm(new GameAlarmData(None, pImmediate: false));

        Assert.Equal(LogSeverity.Error, Assert.Single(host.Lines).Level);
    }

    [Fact]
    public void RegisteringOrUnregisteringTwiceOnlyWarns()
    {
        using var host = TestHost.Start();
        var bus = Scenes.Place(Ui.Group("Bus").With(new GameAlarm()));
        var executor = new Executor(bus, [], "one");
        executor.RegistAlarm();
        executor.RegistAlarm();
        bus.UnRegistExecutor(executor);
        bus.UnRegistExecutor(executor);

        // The list is exact, so it also shows that the first, successful removal logs nothing.
        Assert.Equal(
            [
                "RegistExecutor Succ - one : Bus (GameAlarm)",
                "Warning: RegistExecutor  Duplicate - one : Bus (GameAlarm)",
                "Warning: UnRegistExecutor  Not found - one : Bus (GameAlarm)",
            ],
            host.Lines.Select(line => $"{line}"));
    }
}
