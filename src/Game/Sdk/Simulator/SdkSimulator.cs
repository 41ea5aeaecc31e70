/*
 * Dispatches SDK calls by method name and argument shape. Call first asks _Query for a direct
 * value and, when that gives null, hands the same call to _Execute, which acts on it or throws for
 * an unknown shape. Replies go through _Answer, where aAnswerFilter may alter or drop them, and
 * then to _PostLater, which sends them. Settings, login and alarm state live in Preferences under
 * one prefix.
 */
using System.Net.NetworkInformation;
using System.Text.Json.Nodes;
using static Climbrace.Game.Sdk.Constants;
using static Climbrace.Game.Sdk.Constants.Callbacks;

namespace Climbrace.Game.Sdk;

/// <summary>
/// Takes the place of the platform SDK, which does not exist on a desktop. Members live on our backend; consents and
/// switches are local. Like the real one, it answers only by text messages, and never within the call.
/// </summary>
public sealed partial class SdkSimulator : Component, ISdkFacade
{
    /// <summary>
    /// Stored flags, texts, the last member id and the alarms are found by this prefix; changing it
    /// would lose them all.
    /// </summary>
    private const string cPreferencePrefix = "SdkSimulator.";
    private const string cUnknownCountry = "00";

    private static readonly Global<SdkSimulator> sInstance = new(_Create);

    public static SdkSimulator get => sInstance.Value;

    /// <summary>Lets tests change, delay or withhold (null) each answer.</summary>
    public Func<SdkAnswer, SdkAnswer?> aAnswerFilter { get; set; } = answer => answer;

    private static string aCountry => Device.Region == "" ? cUnknownCountry : Device.Region;

    public object? Call(string pMethod, params object?[] pArguments)
    {
        // Null means that _Query has no case for this call, so its cases must not yield null
        // themselves: the call would then run on into _Execute and throw there.
        object? result = _Query(pMethod, pArguments);
        if (result is null)
            _Execute(pMethod, pArguments);
        return result;
    }

    private static SdkSimulator _Create()
    {
        var simulator = Scenes.Place(new SceneObject(nameof(SdkSimulator))).Add(new SdkSimulator());
        Scenes.Keep(simulator.Object);
        return simulator;
    }

    /// <summary>The methods that return a value; null for all others.</summary>
    private object? _Query(string pMethod, object?[] pArguments) => (pMethod, pArguments) switch
    {
        ("isAdvertiseTerm", []) => _GetFlag("AdTerms"),
        ("isAdvertiseNightTerm", []) => _GetFlag("AdNight"),
        ("isPushAllow", []) => _GetFlag("Push"),
        ("isLocalPushAllow", []) => _GetFlag("LocalPush"),
        ("getAdvertisingID", []) => _GetAdvertisingId(),
        ("hasPermission", [string]) => true, // a desktop has no permission prompts
        ("checkNetworkStatus", []) => NetworkInterface.GetIsNetworkAvailable() ? 1 : 0,
        ("loginByGamePlayIdGuestCache", [string key]) => _LoginWithCachedId(key),
        ("openCustomerCenter", [] or [string]) => _OpenCustomerCenter(),
        _ => null,
    };

    private void _Execute(string pMethod, object?[] pArguments)
    {
        // The patterns test the count and runtime types of the arguments. A null fails a typed
        // pattern such as string key, while var and _ accept it; what matches nothing ends in the
        // exception below.
        switch (pMethod, pArguments)
        {
            case ("initialize", [_]):
                _RestoreAlarms();
                break;
            case ("setProperties", [string json]):
                // Text that is no JSON object, a missing id, 0 and negative ids all lead to the
                // warning; nothing is stored.
                if (Json.ParseObject(json)?.GetInt(Properties.APP_ID, 0) is not > 0)
                    Log.Warning("SDK simulator: the properties name no app id");
                break;
            case ("LoginByProviderSNS", [string key, string provider, var serial, var token, _]):
                Run(_Login(key, provider, $"{serial}", $"{token}"));
                break;
            case ("loginByGamePlayIdGuest" or "loginByGamePlayIdGuest_Alt", [string key]):
                Run(_Login(key, cGuestProvider));
                break;
            case ("LogoutByProviderSNS", []):
                _ForgetLogin();
                break;
            case ("logoutWithGooglePlay", [string key]):
                _ForgetLogin();
                _Answer(key, onLogout, RESPONSE_SUCCESS);
                break;
            case ("checkOldMember", [string key, _, _]):
                _Answer(key, onGetMemberFail, RESPONSE_LOGIC_FAIL); // our platform has no older accounts
                break;
            case ("request", [string path, _, _, _, _, string key]):
                _AnswerRequest(key, path);
                break;
            case ("setAdvertisePolicy" or "setAdvertisePolicyLocal", [bool terms, bool night, ..]):
                _SetFlag("AdTerms", terms);
                _SetFlag("AdNight", night);
                break;
            case ("setPublisherPolicy", [bool agree]):
                _SetFlag("PublisherPolicy", agree);
                break;
            case ("checkPublisherPolicy", [string key, ..]):
                _Succeed(key, onCheckPublisherPolicy, new JsonObject { ["agree"] = _GetFlag("PublisherPolicy") });
                break;
            case ("setPushAllow", [bool allow]):
                _SetFlag("Push", allow);
                break;
            case ("setLocalPushAllow", [bool allow]):
                _SetFlag("LocalPush", allow);
                break;
            case ("setPushGroup", [string key, _, string group]):
                _SetText("PushGroup", group);
                _Succeed(key, onPushGroup, group);
                break;
            case ("getPushGroup", [string key]):
                _Succeed(key, onPushGroup, _GetText("PushGroup"));
                break;
            case ("openTermsAndPolicy", []):
                _OpenTermsAndPolicy();
                break;
            // The delay must arrive as a long: a boxed int does not match, and the call would
            // throw.
            case ("registerAlarm", [int id, long delayMs, string payload]):
                _RegisterAlarm(id, delayMs, payload);
                break;
            case ("cancelAlarm", [int id]):
                _CancelAlarm(id);
                break;
            case ("grantPermissions", [string key, string]):
                _Answer(key, onGrantPermissions, RESPONSE_SUCCESS);
                break;
            case ("logTrackingEvent" or "sendelk", [string category, _]):
                Log.Info($"SDK simulator: {pMethod} {category}");
                break;
            default:
                throw new NotSupportedException($"the SDK has no method {pMethod} with these {pArguments.Length} arguments");
        }
    }

    private void _AnswerRequest(string pKey, string pPath)
    {
        // The leading slash gives an empty first element: "/geoip/country/code/info" splits into
        // "", "geoip", "country", "code" and "info". An underscore accepts any one segment, so the
        // ids in a leaderboard path do not matter.
        JsonNode? value = pPath.Split('/') switch
        {
            ["", "geoip", "country", "code", "info"] => aCountry,
            ["", "apps", _, "leaderboards", _, "friends"] => new JsonArray(), // the platform has no friends of its own
            _ => null,
        };
        if (value is not null)
        {
            _Succeed(pKey, onRequest, value);
            return;
        }

        // The general failure text is parsed into a fresh object in which only the error code is
        // replaced; its other fields go out as they are.
        var failure = Json.ParseObject(RESPONSE_LOGIC_FAIL)!;
        failure["error_code"] = (int)ErrorCode.API_ERR_REQ_PATH;
        _Answer(pKey, onRequestFail, failure.ToJsonString());
    }

    /// <summary>
    /// pValue must not belong to another JSON tree already, as a JsonNode can have only one parent
    /// and the assignment would throw.
    /// </summary>
    private void _Succeed(string pKey, string pMethod, JsonNode pValue) =>
        _Answer(pKey, pMethod, new JsonObject { ["response_code"] = 0, ["value"] = pValue }.ToJsonString());

    /// <summary>
    /// Drops the message when the key is empty or the filter returns null. The filter sees the
    /// answer at once, before its delay begins.
    /// </summary>
    private void _Answer(string pKey, string pMethod, string pParam)
    {
        if (pKey != "" && aAnswerFilter(new(pKey, pMethod, pParam)) is { } answer)
            Run(_PostLater(answer));
    }

    private static IEnumerator _PostLater(SdkAnswer pAnswer)
    {
        // The delay comes from the filtered answer, so a filter can reorder messages by giving
        // them different delays.
        yield return new WaitReal(pAnswer.aDelay);
        pAnswer.Post();
    }

    private static string _GetAdvertisingId()
    {
        // Made on the first request and stored, so that later calls and later runs return the same
        // id.
        if (_GetText("AdvertisingId") == "")
            _SetText("AdvertisingId", $"{Guid.NewGuid()}");
        return _GetText("AdvertisingId");
    }

    /// <summary>
    /// Any number other than 0 reads as true; _SetFlag writes just 0 and 1.
    /// </summary>
    private static bool _GetFlag(string pName) => Preferences.GetInt(cPreferencePrefix + pName) != 0;

    private static void _SetFlag(string pName, bool pValue) => Preferences.SetInt(cPreferencePrefix + pName, pValue ? 1 : 0);

    private static string _GetText(string pName) => Preferences.GetText(cPreferencePrefix + pName);

    private static void _SetText(string pName, string pValue) => Preferences.SetText(cPreferencePrefix + pName, pValue);
}
