namespace Climbrace.Host.Tests;

/// <summary>Writes down its own life.</summary>
internal sealed class CallbackRecorder(List<string> lines) : Component
{
    public Action? OnCreating;

    protected override void OnCreate() { Note("create"); OnCreating?.Invoke(); }
    protected override void OnEnable() => Note("enable");
    protected override void OnStart() => Note("start");
    protected override void OnUpdate() => Note("update");
    protected override void OnLateUpdate() => Note("late");
    protected override void OnDisable() => Note("disable");
    protected override void OnDestroy() => Note("destroy");
    protected override void OnAppQuit() => Note("quit");
    protected override void OnAppPause(bool paused) => Note(paused ? "pause" : "resume");
    protected override void OnAppFocus(bool focused) => Note(focused ? "focus" : "blur");

    private void Note(string what) => lines.Add($"{Object.Name} {what}");
}
