using System.Text.RegularExpressions;
using Climbrace.Kit.Screens;

namespace Climbrace.Kit.Monkey;

/// <summary>
/// Sends random taps, double taps, drags and back presses to find crashes and dead ends, and launches the game again
/// when it quits. The same seed gives the same actions.
/// </summary>
public sealed partial class MonkeyTester(UiDriver driver, int seed)
{
    private const double DeadEndTimeoutSeconds = 30;
    private const double PollSeconds = .5;
    private const int KindsToCompare = 3;

    /// <summary>What to type into a field: a coupon, a player's id and names that need care.</summary>
    private static readonly string[] Texts = ["WELCOME", "7", "<color=red>%s{0}", "Zoë 山田 😀", new('W', 100)];

    private readonly Random _random = new(seed);
    private readonly Dictionary<string, int> _choices = [];

    private TestClient Client => driver.Client;

    private bool HasQuit => Client.Host.ProcessCalls.Any(call => call is "quit" or "kill");

    /// <exception cref="UiDriverException">The client failed, or no control accepts taps any more.</exception>
    public void Run(int actionCount)
    {
        using var scope = Client.Enter();
        for (int i = 0; i < actionCount; i++)
        {
            PerformAction(PickTapPosition());
            if (Input.Keyboard is not null)
                driver.Type(_random.GetItems(Texts, 1)[0]);
            // Cubing favours short pauses, so that most actions interrupt an animation.
            Wait(seconds: Math.Pow(_random.NextDouble(), 3));
        }
    }

    /// <summary>Lets game time pass. A game that quits meanwhile runs no further frame and is launched again.</summary>
    public void Wait(double seconds)
    {
        var end = Client.World.Clock.Elapsed + TimeSpan.FromSeconds(seconds);
        driver.WaitUntil(() => HasQuit || Client.World.Clock.Elapsed >= end, timeoutSeconds: seconds + 1);
        if (!HasQuit)
            return;
        driver.Record("relaunch");
        Client.Kill();
        Client.Launch();
    }

    /// <summary>Taps the first selected control that accepts taps now, if there is one.</summary>
    public void TryTap(string selector)
    {
        var elements = UiInspector.GetElements();
        var handlers = elements.Matching(selector).Select(element => UiControl.FindHandler(element.Object)).ToHashSet();
        var controls = UiControl.FindAll(elements);
        if (controls.Find(item => handlers.Contains(item.Handler) && item.AcceptsTaps()) is { } control)
            driver.Tap(control.FindTapPosition()!.Value);
    }

    private Vector2 PickTapPosition()
    {
        for (double waited = 0; waited <= DeadEndTimeoutSeconds; waited += PollSeconds)
        {
            var controls = UiControl.FindAll(UiInspector.GetElements()).FindAll(control => control.AcceptsTaps());
            if (controls.Count > 0)
                return Choose(controls).FindTapPosition()!.Value;

            driver.Tap(RandomPosition()); // some sequences have no control and continue on any tap
            Wait(PollSeconds);
        }
        throw driver.CreateFailure($"No control has accepted taps for {DeadEndTimeoutSeconds} s");
    }

    /// <summary>Favours the kinds of control that were chosen least often, which lead to rarely visited screens.</summary>
    internal UiControl Choose(List<UiControl> controls)
    {
        // Rows and tiles of one list differ only in their numbers.
        var kinds = controls.GroupBy(control => Digits().Replace(control.Object.Path, "")).ToArray();
        var kind = _random.GetItems(kinds, KindsToCompare).MinBy(kind => _choices.GetValueOrDefault(kind.Key))!;
        _choices[kind.Key] = _choices.GetValueOrDefault(kind.Key) + 1;
        return _random.GetItems(kind.ToArray(), 1)[0];
    }

    /// <summary>Seven in ten actions are single taps.</summary>
    private void PerformAction(Vector2 tapPosition)
    {
        switch (_random.Next(10))
        {
            case 0:
                driver.PressBack();
                break;
            case 1:
                driver.Drag(RandomPosition(), RandomPosition());
                break;
            case 2:
                driver.Tap(tapPosition);
                if (!HasQuit)
                    driver.Tap(tapPosition);
                break;
            default:
                driver.Tap(tapPosition);
                break;
        }
    }

    [GeneratedRegex(@"\d+")]
    private static partial Regex Digits();

    private Vector2 RandomPosition() => new Vector2(_random.NextSingle(), _random.NextSingle()) * Screen.Size;
}
