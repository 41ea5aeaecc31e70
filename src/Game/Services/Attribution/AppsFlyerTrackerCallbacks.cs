/*
 * Sets up the attribution tracker when the component starts, passes game events to it and writes
 * its answers to the log. OnCreate claims the shared instance that main returns, and OnStart then
 * configures the tracker and requests the conversion data. The answers come back as messages with
 * a method name, which OnMessage maps to the static handlers. Those handlers only log, so no state
 * of the game depends on them.
 */
namespace Climbrace.Game.Services;

/// <summary>Starts the install-attribution tracker and logs its answers. Nothing in the game waits for them.</summary>
public sealed partial class AppsFlyerTrackerCallbacks : Component
{
    /// <summary>The tracker addresses its answers to the scene object of this name.</summary>
    public const string cObjectName = "AppsFlyerTrackerCallbacks";

    /// <summary>
    /// Put before every milestone name in the preferences. Changing it would orphan the flags
    /// already stored on devices.
    /// </summary>
    private const string cLogPrefix = "AppsFlyer_";

    public IAttributionTracker vTracker = null!;
    public IMobileDevice vDevice = null!;
    public string vAppsFlyerDevKey = Environment.GetEnvironmentVariable("CLIMBRACE_ATTRIBUTION_KEY") ?? "";
    public string vAndroidAppId = Environment.GetEnvironmentVariable("CLIMBRACE_PACKAGE_ID") ?? "climbrace";

    private static readonly Global<AppsFlyerTrackerCallbacks?> sMain = new();

    public static AppsFlyerTrackerCallbacks? main => sMain.Value;

    protected override void OnCreate()
    {
        this.CheckLinks([vTracker, vDevice]);
        sMain.Claim(this);
    }

    protected override void OnStart()
    {
        vDevice.aRunsInBackground = true;
        vDevice.aOrientation = DeviceOrientation.Portrait;
        vTracker.SetIsDebug(true);
        vTracker.Init(vAppsFlyerDevKey);
        vTracker.SetAppId(vAndroidAppId);
        // Requested after the key and the app id are set. The name passed here is where the answer
        // is sent, so it has to match the scene object that carries this component.
        vTracker.LoadConversionData(cObjectName);
        vTracker.SetPushProjectNumber("YOUR_GCM_PROJECT_NUMBER");
    }

    protected override void OnDestroy()
    {
        // Only the instance that main holds sends the app to the background; destroying any other
        // one leaves the app in front.
        if (main == this)
            vDevice.MoveTaskToBack();
    }

    /// <summary>
    /// All events sent this way carry the same single value, so the tracker can tell them apart
    /// only by name.
    /// </summary>
    public void TrackEvent(string pEventName) =>
        vTracker.TrackEvent(pEventName, new Dictionary<string, string> { ["af_content_id"] = "1" });

    public void TrackTestEvent()
    {
        vTracker.TrackEvent("test_purchase", new Dictionary<string, string>
        {
            ["af_revenue"] = "200",
            ["af_content_type"] = "category_a",
            ["af_content_id"] = "1234567",
            ["af_currency"] = "USD",
        });
        Logger.Log($"TrackTestEvent() - {this}");
    }

    public static void didReceiveConversionData(string pConversionData)
    {
        _Print($"got conversion data = {pConversionData}");
        // The test is case-sensitive and covers the whole text: data containing "Non" is logged as
        // non-organic, all other data as organic.
        Logger.Log(pConversionData.Contains("Non") ? "Non-Organic Install" : "Organic Install");
    }

    public static void didReceiveConversionDataWithError(string pError) => _Print($"got conversion data error = {pError}");

    public static void onAppOpenAttribution(string pValidateResult) =>
        _Print($"got onAppOpenAttribution  = {pValidateResult}");

    public static void onAppOpenAttributionFailure(string pError) =>
        _Print($"got onAppOpenAttributionFailure error = {pError}");

    protected override bool OnMessage(string method, object? argument)
    {
        // The tracker selects a handler by text, and nameof ties that text to the method names.
        // Renaming a handler therefore also changes the message it answers to.
        Action<string>? handler = method switch
        {
            nameof(didReceiveConversionData) => didReceiveConversionData,
            nameof(didReceiveConversionDataWithError) => didReceiveConversionDataWithError,
            nameof(onAppOpenAttribution) => onAppOpenAttribution,
            nameof(onAppOpenAttributionFailure) => onAppOpenAttributionFailure,
            _ => null,
        };
        // Interpolation turns a null argument into an empty string, so handlers get a non-null
        // text. The result tells the sender whether the message was known here.
        handler?.Invoke($"{argument}");
        return handler is not null;
    }

    private static void _Print(string pMessage) => Log.Info($"{cObjectName}:: {pMessage}");
}
