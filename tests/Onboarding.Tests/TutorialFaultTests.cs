using Climbrace.Backend;
using Climbrace.Backend.Accounts;
using Climbrace.Game.Matching;
using Climbrace.Game.Tutorial;
using static Climbrace.Backend.Accounts.TutorialStep;

namespace Climbrace.Onboarding.Tests;

/// <summary>
/// Plays each part of a new player's way to the first real match, and the accessory tutorials: once undisturbed, then
/// again and again with one fault at a step or a request. Every time it must end with the same rewards.
/// </summary>
/// <remarks>
/// A normal run tries a selection of the faults. <c>FAULTS=all ./test TutorialFaultTests</c> tries each of them at every
/// step and at every request; <c>FAULTS="lose the reply"</c> tries those whose descriptions contain that text.
/// </remarks>
public sealed class TutorialFaultTests
{
    public enum Part { GuidedMatch, ExplainedMatch, MatchWithPages, Training, GoldRefill, Accessories }

    /// <summary>Takes one step of the player, or does something else instead.</summary>
    private delegate void StepFault(TestClient client, Action tap);

    /// <summary>The fault of one run. Its functions get the index of each step or request; most return null.</summary>
    private sealed record Disturbance(
        string Name, Func<int, StepFault?> ChooseStepFault, Func<int, HttpCall, Fault?> ChooseRequestFault);

    private sealed record Road(List<string> Steps, List<string> Requests, string Outcome);

    // Shares no factor with the number of faults for a step or for a request, so that the selection has all kinds.
    private const int SelectionStride = 23;

    private const int ServerError = 100001;
    private const int SessionExpired = 3;

    private static readonly (string Name, StepFault Fault)[] StepFaults =
    [
        ("quit before", (_, _) => Device.Quit()),
        ("crash after", (_, tap) => { tap(); Crash(); }),
        ("crash 2 s after", (client, tap) => { tap(); client.Driver.Wait(2); Crash(); }),
        ("cut the lobby connection after", (client, tap) => { tap(); client.Lobby.Cut(seconds: 3); }),
        ("restart the server after", (client, tap) => { tap(); client.World.RestartServers(); }),
    ];

    private static readonly (string Name, Func<HttpCall, Fault> Create)[] RequestFaults =
    [
        ("lose", _ => Fault.Drop),
        ("lose the reply to", _ => Fault.LoseReply),
        ("refuse", call => Refuse(call, ServerError)),
        ("expire the session at", call => Refuse(call, SessionExpired)),
        ("answer 503 to", _ => Fault.Status(503)),
        ("delay the reply to", _ => Fault.Delay(seconds: 3)),
        ("time out at", _ => Fault.Delay(seconds: 15)),
        ("crash before", _ => { Crash(); return Fault.Silence; }),
        ("crash before the reply to", _ => { Crash(); return Fault.Delay(seconds: 60); }),
    ];

    [Theory]
    [InlineData(Part.GuidedMatch), InlineData(Part.ExplainedMatch), InlineData(Part.MatchWithPages)]
    [InlineData(Part.Training), InlineData(Part.GoldRefill), InlineData(Part.Accessories)]
    public void ANewPlayerFinishesDespiteAnyFault(Part part)
    {
        var road = Play(part, new("", _ => null, (_, _) => null));
        var failures = new List<string>();

        foreach (var disturbance in Select(ListDisturbances(road)))
        {
            try
            {
                string outcome = Play(part, disturbance).Outcome;
                if (outcome != road.Outcome)
                    failures.Add($"{disturbance.Name}: {outcome}");
            }
            catch (Exception ex) when (ex is UiDriverException or InvalidOperationException or TimeoutException)
            {
                failures.Add($"{disturbance.Name}: {ex.Message}");
            }
        }

        Assert.True(failures.Count == 0, $"Expected {road.Outcome}\n{string.Join('\n', failures)}");
    }

    private static IEnumerable<Disturbance> ListDisturbances(Road road) =>
    [
        .. from step in road.Steps.Index()
           from kind in StepFaults
           select new Disturbance(
               $"{kind.Name} step {step.Index}, {step.Item}",
               index => index == step.Index ? kind.Fault : null,
               (_, _) => null),
        .. from request in road.Requests.Index()
           from kind in RequestFaults
           select new Disturbance(
               $"{kind.Name} request {request.Index}, {request.Item}",
               _ => null,
               (index, call) => index == request.Index ? kind.Create(call) : null),
    ];

    private static IEnumerable<Disturbance> Select(IEnumerable<Disturbance> disturbances) =>
        Environment.GetEnvironmentVariable("FAULTS") switch
        {
            null or "" => disturbances.Where((_, index) => index % SelectionStride == 0),
            "all" => disturbances,
            var text => disturbances.Where(disturbance => disturbance.Name.Contains(text)),
        };

    private static Road Play(Part part, Disturbance disturbance)
    {
        using var world = TestWorld.Start();
        var client = world.Client;
        var steps = new List<string>();
        var requests = new List<string>();
        var player = new NewPlayer(client)
        {
            OnStep = (name, tap) =>
            {
                if (name == "Tuto_1_0") // the message after a lost match
                    client.RaceStyle = RaceStyle.Skilled;
                steps.Add(name);
                if (disturbance.ChooseStepFault(steps.Count - 1) is { } fault)
                    fault(client, tap);
                else
                    tap();
            },
        };

        Start(client, part);
        client.Driver.ExpectedErrors.Add("can't download ");
        client.Wire.Faults = call =>
        {
            requests.Add(call.Path);
            return disturbance.ChooseRequestFault(requests.Count - 1, call);
        };
        player.PlayUntil(() => IsFinished(client, part));
        return new(steps, requests, DescribeRewards(client));
    }

    private static void Start(TestClient client, Part part)
    {
        TutorialStep[] box = [StartBox, OpenBox];
        client.RaceStyle = part == Part.Training ? RaceStyle.Idle : RaceStyle.Skilled;
        switch (part)
        {
            case Part.Training:
                client.StartInTutorial(wins: 1, cleared: []);
                break;
            case Part.GoldRefill:
                client.StartInTutorial(wins: 2, box, account => account.WithGold(0));
                break;
            case Part.Accessories:
                client.StartInTutorial(wins: 3, [.. box, FreeCharacters],
                    account => account.WithCharacter(1001, 2, 2, 2, 2, 2));
                break;
            default:
                Sheets.ForceTutorial((TutorialVersion)part);
                client.Launch();
                break;
        }
    }

    private static bool IsFinished(TestClient client, Part part) => part switch
    {
        Part.GuidedMatch or Part.ExplainedMatch or Part.MatchWithPages => client.TutorialStepName == "Tuto_40_0",
        Part.Training => client.MatchingState == MatchingMgr.MatchingState.Find && client.User.IsClearTutorial(),
        _ => client.MatchingState == MatchingMgr.MatchingState.Find,
    };

    /// <summary>
    /// Counts the ledger's entries, because the contents of the first box are random. The daily reward is left out: it
    /// can be claimed at any time.
    /// </summary>
    private static string DescribeRewards(TestClient client)
    {
        var (number, progress, wallet) = client.ReadAccount(
            account => (account.Number, account.Progress, account.Wallet));
        var entries = client.World.Store.Query(
            "SELECT count(*), reason, currency FROM ledger WHERE account = $1 AND reason <> 'Attendance' "
            + "GROUP BY reason, currency ORDER BY reason, currency",
            row => $"{row.GetInt32(0)} x {row.GetString(1)} {row.GetString(2)}",
            number);

        var user = client.User;
        var shown = (user.aGold, user.aTotalCash, user.aCraftPoint, user.aAccDic.Count);
        var owned = (
            wallet.Gold, wallet.Diamonds + wallet.PaidDiamonds, wallet.CraftPoints, progress.Accessories.Owned.Count);
        return $"{string.Join(", ", entries)}; cleared {string.Join(", ", progress.Tutorial.Cleared.Order())}; "
            + $"characters {string.Join(", ", user.aPlayerCharacterDict.Keys.Order())}; {user.aAccDic.Count} accessories"
            + (shown == owned ? "" : $"; the client shows {shown} instead of {owned}");
    }

    /// <summary>Ends the game's process without notice. The player launches it again.</summary>
    private static void Crash() => Device.Process.Kill();

    // The outside services, whose paths have a prefix, have no error codes.
    private static Fault Refuse(HttpCall call, int code) =>
        call.Path.LastIndexOf('/') == 0 ? Fault.Refuse(code) : Fault.Status(403);
}
