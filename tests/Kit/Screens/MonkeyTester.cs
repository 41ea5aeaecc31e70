namespace Climbrace.Kit.Screens;

/// <summary>
/// Sends random taps, double taps, drags and back presses to find crashes and dead ends.
/// The same seed gives the same actions.
/// </summary>
public sealed class MonkeyTester(UiDriver driver, int seed)
{
    private const double DeadEndTimeoutSeconds = 30;

    private readonly Random _random = new(seed);

    /// <exception cref="UiDriverException">The client failed, or no control accepts taps any more.</exception>
    public void Run(int actionCount)
    {
        using var scope = driver.Client.Enter();
        for (int i = 0; i < actionCount; i++)
        {
            PerformAction(PickTapPosition());
            // Cubing favours short pauses, so that most actions interrupt an animation.
            driver.Wait(seconds: Math.Pow(_random.NextDouble(), 3));
        }
    }

    private Vector2 PickTapPosition()
    {
        List<UiControl> controls = [];
        driver.WaitUntil(AnyControlAcceptsTaps, DeadEndTimeoutSeconds);
        return controls[_random.Next(controls.Count)].FindTapPosition()!.Value;

        bool AnyControlAcceptsTaps()
        {
            controls = UiControl.FindAll(UiInspector.GetElements()).FindAll(control => control.AcceptsTaps());
            return controls.Count > 0;
        }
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
                driver.Tap(tapPosition);
                break;
            default:
                driver.Tap(tapPosition);
                break;
        }
    }

    private Vector2 RandomPosition() => new Vector2(_random.NextSingle(), _random.NextSingle()) * Screen.Size;
}
