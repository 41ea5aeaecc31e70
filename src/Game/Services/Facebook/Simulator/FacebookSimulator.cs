/*
 * Answers each SDK call with a coroutine that sends HTTP requests to the backend or opens a
 * simulated dialog. Every operation except Init and LogOut goes through _Start, which begins it a
 * frame later, keeps the last result it reported and hands that to aResultFilter before
 * completing. The chosen user is stored in Preferences and so outlives the session, while the
 * access token is held in memory and fetched when a query first needs it. Init stores the callback
 * through which the dialogs announce that they cover the game, so it belongs before them.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Services;

public sealed record SimulatedUser(string aId, string aName);

/// <summary>
/// Takes the place of the social network's SDK. Its users and their friendships live on our backend. The device
/// remembers who is logged in, but not the token. Nothing is ever posted or sent to anybody.
/// </summary>
public sealed class FacebookSimulator : Component, IFacebookSdk
{
    public const string cBaseUrl = ServerAddress.cDefault + "facebook";

    private const string cUserIdKey = "FacebookSimulator.UserId";
    private const string cUserNameKey = "FacebookSimulator.UserName";
    private const double cRequestTimeout = 5;

    public bool aIsInitialized { get; private set; }
    /// <summary>
    /// Derived from the stored id at each read, so a login or ForgetUser takes effect at once with
    /// no flag to keep in step.
    /// </summary>
    public bool aIsLoggedIn => aUser.aId != "";
    public string? aAccessToken { get; private set; }

    /// <summary>Lets tests change or withhold (null) each result.</summary>
    public Func<FacebookResult, FacebookResult?> aResultFilter { get; set; } = result => result;

    private static SimulatedUser aUser => new(Preferences.GetText(cUserIdKey), Preferences.GetText(cUserNameKey));

    private Action<bool>? mOnGameShown;

    /// <summary>The next login shows the dialog again.</summary>
    public static void ForgetUser()
    {
        Preferences.Delete(cUserIdKey);
        Preferences.Delete(cUserNameKey);
    }

    public void Init(Action pOnComplete, Action<bool> pOnGameShown)
    {
        mOnGameShown = pOnGameShown;
        Run(_Init(pOnComplete));
    }

    public void ActivateApp() => Log.Info("social network simulator: the app is activated");

    /// <summary>
    /// The permissions play no part: logging in only means picking one of the backend's users.
    /// </summary>
    public void LogInWithReadPermissions(IReadOnlyList<string> pPermissions, Action<FacebookResult> pOnComplete) =>
        _Start(_LogIn, pOnComplete);

    public void Query(string pPath, Action<FacebookResult> pOnComplete) => _Start(end => _Query(pPath, end), pOnComplete);

    public void LogOut() => ForgetUser();

    public void AppInvite(string pAppLink, string pPreviewImageUrl, Action<FacebookResult> pOnComplete) =>
        _Start(end => _Share(LocalizingTable.get.GetLocalizingText("GameTitle"), pAppLink, end), pOnComplete);

    public void FeedShare(FacebookPost pPost, Action<FacebookResult> pOnComplete) =>
        _Start(end => _Share(pPost.aName, pPost.aDescription, end), pOnComplete);

    public void SendAppRequest(
        string pMessage, IReadOnlyList<string> pRecipients, string pData, string pTitle,
        Action<FacebookResult> pOnComplete) =>
        _Start(end => _Share(pTitle, pMessage, end), pOnComplete);

    public void RefreshAccessToken(Action<FacebookResult> pOnComplete) => _Start(_RenewToken, pOnComplete);

    private IEnumerator _Init(Action pOnComplete)
    {
        // The interface promises completion in a later frame. The flag is set before the callback
        // so that the caller already sees an initialized SDK there.
        yield return null;
        aIsInitialized = true;
        pOnComplete();
    }

    /// <summary>Runs an operation from the next frame on, and passes on the last result that it reported.</summary>
    private void _Start(Func<Action<FacebookResult>, IEnumerator> pOperation, Action<FacebookResult> pOnComplete)
    {
        Run(Steps());

        IEnumerator Steps()
        {
            // Keeps the completion out of the caller's own frame, even for an operation that ends
            // immediately.
            yield return null;
            // An empty result counts as success, so an operation has to report whenever it fails
            // or is cancelled.
            FacebookResult result = new();
            yield return pOperation(reported => result = reported);
            if (aResultFilter(result) is { } filtered)
                pOnComplete(filtered);
        }
    }

    private IEnumerator _LogIn(Action<FacebookResult> pReport)
    {
        FacebookResult list = new();
        yield return _Send(Http.Get(_Url("/users")), result => list = result);
        SimulatedUser[] users = [];
        // A failed request skips the parsing. If the request succeeded but the parsing did not,
        // aError is null and the fallback text below is reported.
        if (!list.aIsSuccess || !GameManager.TryApply(reply => users = _ReadUsers(reply), list.aData))
        {
            pReport(new() { aError = list.aError ?? "the list of users is malformed" });
            yield break;
        }

        SimulatedUser? chosen = null;
        yield return _Show(FacebookSimulatorTemplates.Login(users, user => chosen = user));
        // Reporting before the user is stored does no harm, because _Start completes only when
        // this whole routine has ended.
        pReport(new() { aIsCancelled = chosen is null });
        if (chosen is null)
            yield break;

        Preferences.SetText(cUserIdKey, chosen.aId);
        Preferences.SetText(cUserNameKey, chosen.aName);
        // The old token belongs to the previous user. Without it, the next query logs in as the
        // chosen one first.
        aAccessToken = null;
    }

    private IEnumerator _Query(string pPath, Action<FacebookResult> pReport)
    {
        FacebookResult result = new();
        if (aAccessToken is not null)
            yield return Send();

        // The backend forgets its tokens when it restarts.
        if (aAccessToken is null || !result.aIsSuccess)
        {
            // Any failure leads here, not just a rejected token. With a token that the backend has
            // forgotten, three requests are sent: the query, the login and the query again. There
            // is no further retry, and if the login fails, its error replaces that of the query.
            yield return _RenewToken(renewal => result = renewal);
            if (result.aIsSuccess)
                yield return Send();
        }
        pReport(result);

        IEnumerator Send() =>
            _Send(Http.Post(_Url(pPath), new() { { "access_token", aAccessToken! } }), reply => result = reply);
    }

    private IEnumerator _RenewToken(Action<FacebookResult> pReport) =>
        _Send(Http.Post(_Url("/login"), new() { { "user", aUser.aId } }), result =>
        {
            // A failed request has empty data, so it clears the token too, and the next query
            // starts with a login. A reply without a token is reported as an error although the
            // request itself succeeded.
            aAccessToken = result.aData["access_token"]?.ToString();
            pReport(aAccessToken is null ? new() { aError = result.aError ?? "the reply has no token" } : result);
        });

    private IEnumerator _Share(string pTitle, string pText, Action<FacebookResult> pReport)
    {
        bool isShared = false;
        yield return _Show(FacebookSimulatorTemplates.Share(aUser, pTitle, pText, () => isShared = true));
        pReport(new() { aIsCancelled = !isShared });
    }

    private IEnumerator _Show(SimulatedPanel pDialog)
    {
        // The null check lets a dialog open even if Init has not stored a callback.
        mOnGameShown?.Invoke(false);
        yield return SimulatedPanel.Open(pDialog).UntilClosed();
        mOnGameShown?.Invoke(true);
    }

    private static IEnumerator _Send(HttpRequest pRequest, Action<FacebookResult> pReport)
    {
        // The request is disposed when the routine ends, so its text must be parsed before that.
        using var request = pRequest;
        yield return request.UntilDone(cRequestTimeout);

        // A request that is still not done after the wait may have no error of its own, hence the
        // timeout text. Each branch reports exactly once.
        if (!request.IsDone || request.Error is not null)
            pReport(new() { aError = request.Error ?? "the request has timed out" });
        else if (Json.ParseObject(request.Text) is { } data)
            pReport(new() { aData = data });
        else
            pReport(new() { aError = "the reply is not a JSON object" });
    }

    private static SimulatedUser[] _ReadUsers(JsonObject pList) =>
        [.. pList.GetObjects("data").Select(user => new SimulatedUser(user.GetText("id"), user.GetText("name")))];

    /// <summary>
    /// The path is appended as it is, so it needs its leading slash, as in "/users".
    /// </summary>
    private static string _Url(string pPath) => ServerAddress.Resolve(cBaseUrl + pPath);
}
