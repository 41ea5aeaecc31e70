/*
 * Sends player actions to an analytics sink, and drops them while no sink is set.
 */
using Climbrace.Game.App;
using Climbrace.Game.Data;
using Climbrace.Host;

namespace Climbrace.Game.Services;

/// <summary>Where reports on what players do go to.</summary>
public interface IAnalyticsSink
{
    void Event(string category, string action, string label, long value);
}

/// <summary>Reports what the player does.</summary>
public sealed class GameAnalytics : Component
{
    public IAnalyticsSink? vSink;

    public void LogEvalPopupClick() => _LogEvent("RatePopup", "RatePopupClick:", 1);

    private void _LogEvent(string pEventCategory, string pEventName, long pValue)
    {
        // With a seed of 1 and balance number 2 the action becomes "RatePopupClick:_Balance2",
        // while the label keeps the bare name. A seed below 1 adds nothing.
        string variant = GameConfig.get.aBalanceVariationSeed >= 1 ? $"_Balance{GameManager.main.aBalanceNo}" : "";
        vSink?.Event(pEventCategory, pEventName + variant, pEventName, pValue);
    }
}
