namespace Climbrace.Game.Services;

/// <summary>An attribution tracker that only records its calls. Without campaigns, every install is organic.</summary>
public sealed class AttributionSimulator : Component, IAttributionTracker
{
    private const double cAnswerDelay = 1;

    /// <summary>One line for each call. The developer key is never recorded.</summary>
    public List<string> aCalls { get; } = [];

    private bool mIsDebug;

    public void SetIsDebug(bool pIsDebug) => mIsDebug = pIsDebug;

    public void Init(string pDevKey) => _Record("init");

    public void SetAppId(string pAppId) => _Record($"app id {pAppId}");

    public void LoadConversionData(string pReceiverName)
    {
        _Record("conversion data");
        RunLater(() => Scenes.Post(pReceiverName, "didReceiveConversionData", """{"af_status":"Organic"}"""), cAnswerDelay);
    }

    public void SetPushProjectNumber(string pProjectNumber) => _Record($"push project {pProjectNumber}");

    public void TrackEvent(string pEventName, IReadOnlyDictionary<string, string> pValues) =>
        _Record($"event {pEventName} {string.Join(' ', pValues.Select(value => $"{value.Key}={value.Value}"))}");

    private void _Record(string pCall)
    {
        aCalls.Add(pCall);
        if (mIsDebug)
            Logger.Log($"Attribution simulator: {pCall}");
    }
}
