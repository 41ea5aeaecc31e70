namespace Climbrace.Game.Services;

/// <summary>The install-attribution service.</summary>
public interface IAttributionTracker
{
    void SetIsDebug(bool pIsDebug);
    void Init(string pDevKey);
    void SetAppId(string pAppId);

    /// <summary>Asks where the install came from. The answer is a message to the scene object of this name.</summary>
    void LoadConversionData(string pReceiverName);

    void SetPushProjectNumber(string pProjectNumber);
    void TrackEvent(string pEventName, IReadOnlyDictionary<string, string> pValues);
}
