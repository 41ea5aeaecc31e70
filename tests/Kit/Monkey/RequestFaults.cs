using Climbrace.Backend;
using Climbrace.Rules.Protocol;

namespace Climbrace.Kit.Monkey;

/// <summary>Makes some of a player's requests fail, each in a random way.</summary>
internal sealed class RequestFaults
{
    /// <summary>Errors that report a failed request. They are accepted once a request has been made to fail.</summary>
    private static readonly string[] RequestErrors =
    [
        "can't download ",
        "promotion request failed",
        "_Request_UpdateRankEnterCoolTime is Error!",
        "_Request_CompetitionInfo is Error!",
        "Request_LastRankReward Error",
    ];

    private readonly MonkeyPlayer _player;
    private readonly HashSet<string> _unansweredPaths = [];
    private int _requestsToSpare;
    private int _requestsToFail;

    public RequestFaults(MonkeyPlayer player)
    {
        _player = player;
        player.Client.Wire.Faults = ChooseFault;
    }

    /// <param name="count">How many requests fail.</param>
    /// <param name="after">How many requests succeed before them.</param>
    public void Fail(int count, int after = 0) => (_requestsToFail, _requestsToSpare) = (count, after);

    public void Stop() => Fail(0);

    private Fault? ChooseFault(HttpCall call)
    {
        var driver = _player.Client.Driver;
        driver.Record($"request {call.Path}");
        _player.OnRequest();
        bool isRetry = _unansweredPaths.Remove(call.Path);
        if (_requestsToFail == 0 || _requestsToSpare-- > 0)
            return null;
        _requestsToFail--;
        driver.ExpectedErrors.AddRange(RequestErrors.Except(driver.ExpectedErrors));

        var (name, fault) = _player.Pick(
            ("drop", Fault.Drop),
            ("lose the reply to", Fault.LoseReply),
            ("lose the reply to", Fault.LoseReply),
            ("delay", Fault.Delay(seconds: 2)),
            ("delay", Fault.Delay(seconds: 2)),
            ("time out", Fault.Delay(seconds: 60)),
            ("answer 503 to", Fault.Status(503)),
            ("refuse", Refuse(ERRCODE.CANNOT_FIND_PVP_USER)),
            ("expire the session at", Refuse(ERRCODE.SESSION_EXPIRED)));
        driver.Record($"{name} {call.Path}");
        _unansweredPaths.Add(call.Path);
        return fault;

        // The game server never refuses a retry of work that it has done, and the outside services, whose paths have a
        // prefix, have no error codes.
        Fault Refuse(ERRCODE code) =>
            !isRetry && call.Path.LastIndexOf('/') == 0 ? Fault.Refuse((int)code) : Fault.Status(403);
    }
}
