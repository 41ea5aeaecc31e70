using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.LobbyNet;

namespace Climbrace.Game.Matching;

/// <summary>Counts down to the server's estimate of the wait, plus a random margin so that it promises nothing.</summary>
public sealed class MatchingFindTimer : Component
{
    // The "delay" of a server that has no estimate. The display then stays as it is.
    private const int cNoEstimate = 1;

    public MatchingMgr vMatchingMgr = null!;
    public Text vTextTime = null!;

    /// <summary>Replaces the time when it has run out.</summary>
    public Text vTextMore = null!;

    private DateTime mFindingLimitTime;

    protected override void OnCreate()
    {
        this.CheckLinks([vMatchingMgr, vTextTime, vTextMore]);
        Object.Active = false;
        GameSocketNetwork.main?.aOnWaitMatchDelegate += ShowFindingTime;
    }

    protected override void OnDestroy() => GameSocketNetwork.main?.aOnWaitMatchDelegate -= ShowFindingTime;

    /// <param name="pData">Its "delay" is the estimate in milliseconds.</param>
    public void ShowFindingTime(JsonObject? pData)
    {
        if (GameManager.main.aFriendMatch || !vMatchingMgr.findIcon.Active)
            return;
        Stop(_CountDown);
        int delay = pData?.GetInt("delay", defaultValue: 0) ?? 0;
        if (delay == cNoEstimate)
            return;

        float seconds = delay == 0 ? 7 + HostRandom.Range(0, 6) : delay / 1000f + HostRandom.Range(1, 8);
        mFindingLimitTime = HostTime.SteadyUtcNow.AddSeconds(seconds);
        Object.Active = true;
        Run(_CountDown);
    }

    private IEnumerator _CountDown()
    {
        _ShowTime(true);
        while (mFindingLimitTime - HostTime.SteadyUtcNow is { TotalSeconds: >= 1 } remaining)
        {
            vTextTime.Write($"{remaining:ss\\:ff}");
            yield return null;
        }
        _ShowTime(false);
    }

    private void _ShowTime(bool pIsShown)
    {
        vTextTime.Object.Active = pIsShown;
        vTextMore.Object.Active = !pIsShown;
    }
}
