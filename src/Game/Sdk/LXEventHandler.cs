namespace Climbrace.Game.Sdk;

/// <summary>The listeners for one SDK answer. Each receives the answer's parameter, usually JSON.</summary>
public sealed record LXEventHandler(LXEventHandler.OnListener? Success, LXEventHandler.OnListener? Fail)
{
    public delegate void OnListener(string pParam);
}
