namespace Climbrace.Toolkit;

/// <summary>Hides an object that only helps to lay out a scene.</summary>
public sealed class DebugObject : Component
{
    public enum Action { InactivateOnPlay, HideOnPlay, Static }

    public Action action = Action.InactivateOnPlay;

    protected override void OnStart()
    {
        if (action == Action.InactivateOnPlay)
            Object.Active = false;
        else if (action == Action.HideOnPlay)
            Object.Get<Visual>()?.Enabled = false;
    }
}
