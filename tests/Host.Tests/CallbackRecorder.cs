/*
 * Appends the object's name and the callback, as in "Coin create", to a list that the creator
 * passes in. Recorders that share a list thus show the order of callbacks across objects.
 */
namespace Climbrace.Host.Tests;

/// <summary>Records its life-cycle callbacks.</summary>
internal sealed class CallbackRecorder(List<string> lines) : Component
{
    public Action? OnCreating;

    /// <summary>
    /// The action runs inside the callback but after its line is recorded, so the callbacks it
    /// causes appear after "create".
    /// </summary>
    protected override void OnCreate() { Record("create"); OnCreating?.Invoke(); }
    protected override void OnEnable() => Record("enable");
    protected override void OnStart() => Record("start");
    protected override void OnUpdate() => Record("update");
    protected override void OnLateUpdate() => Record("late");
    protected override void OnDisable() => Record("disable");
    protected override void OnDestroy() => Record("destroy");
    protected override void OnAppQuit() => Record("quit");
    protected override void OnAppPause(bool paused) => Record(paused ? "pause" : "resume");
    protected override void OnAppFocus(bool focused) => Record(focused ? "focus" : "blur");

    private void Record(string callback) => lines.Add($"{Object.Name} {callback}");
}
