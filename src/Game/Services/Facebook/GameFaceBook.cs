/*
 * Wraps the Facebook SDK as one of the game's login platforms. OnCreate starts the SDK or, if it
 * already runs, only activates the app. The other operations first check GetCurrentStatus, which
 * is worked out from the SDK's own flags and never stored here. Invite and logout always answer
 * their callback when the SDK isn't ready, whereas feed share and token refresh report through
 * callback properties that stay silent if the request was not made.
 */
using Climbrace.Game.App;
using static Climbrace.Game.App.GamePlatformProtocol;

namespace Climbrace.Game.Services;

/// <summary>The login platform of players who sign in with their social account. It also shares and invites.</summary>
public sealed partial class GameFaceBook : Component, IGamePlatformProtocol
{
    /// <summary>
    /// The stages build on each other: LoggedIn implies that the SDK is initialized.
    /// </summary>
    public enum FaceBookStatus { None, Init, LoggedIn }

    private const string cAppRequestMessage = "test message";
    private const string cAppRequestData = "test data";
    private const string cAppRequestTitle = "test title";

    /// <summary>Only checked at creation: this platform outlives the root when the client restarts.</summary>
    public GameManager vManager = null!;

    public IFacebookSdk vSdk = null!;

    /// <summary>The base address of the profile pictures.</summary>
    public string vGraphURL = null!;

    public string vFaceBookAppURL = null!;
    public string vLinkURL = null!;
    public string vLinkPrevImageURL = "";

    // Text keys of the shared post.
    public string vLinkName = "";
    public string vLinkCaption = "";
    public string vLinkDescription = "";

    public readonly PPFFaceBook vPPFFaceBook = new();

    public PLATFORM_TYPE aPlatformType => PLATFORM_TYPE.FACEBOOK;
    public string aProvider => "FB";
    /// <summary>
    /// Null without a login. The secret follows the same rule but is empty when logged in, so null
    /// alone means that there is no session.
    /// </summary>
    public string? aAccessToken => aIsLoggedIn ? vSdk.aAccessToken : null;
    public string? aAccessTokenSecret => aIsLoggedIn ? "" : null;

    public Action<FacebookResult>? OnFeedShareCallback { get; set; }
    public Action<FacebookResult>? OnAccessTokenRefreshCallback { get; set; }

    /// <summary>
    /// True for Init and for LoggedIn, so it asks whether the SDK is usable, not whether a user is
    /// present.
    /// </summary>
    private bool aIsInitialized => GetCurrentStatus() != FaceBookStatus.None;
    private bool aIsLoggedIn => GetCurrentStatus() == FaceBookStatus.LoggedIn;

    protected override void OnCreate()
    {
        this.CheckLinks([vManager, vSdk, vGraphURL, vLinkURL, vFaceBookAppURL]);
        // The SDK can already be initialized when this component is created, and then Init is
        // skipped. Otherwise activation waits for _OnInitComplete. The second callback sets the
        // time scale to 0 while the SDK hides the game and back to 1 afterwards, which also halts
        // timers that run in game time.
        if (aIsInitialized)
            vSdk.ActivateApp();
        else
            vSdk.Init(_OnInitComplete, isGameShown => HostTime.Scale = isGameShown ? 1 : 0);
    }

    /// <summary>
    /// Initialization is tested first, so the login flag is read only from an initialized SDK.
    /// </summary>
    public FaceBookStatus GetCurrentStatus() =>
        !vSdk.aIsInitialized ? FaceBookStatus.None : vSdk.aIsLoggedIn ? FaceBookStatus.LoggedIn : FaceBookStatus.Init;

    public void OnInvite(OnResponseDelegate pCallback)
    {
        if (aIsInitialized)
            vSdk.AppInvite(vFaceBookAppURL, vLinkPrevImageURL, result => End(result.aIsSuccess));
        else
            End(isSuccess: false);

        // Both paths end here, so the caller gets an answer whether the SDK was ready, refused or
        // succeeded.
        void End(bool isSuccess)
        {
            if (!isSuccess)
                Logger.Log($"{this} OnInviteComplete | 현재는 친구초대 할 수 없습니다.");
            pCallback(new(isSuccess, vData: null));
        }
    }

    public void OnLogout(OnResponseDelegate pCallback)
    {
        if (aIsInitialized)
            vSdk.LogOut();
        else
            Logger.Log($"{this} RequestLogout | {GetCurrentStatus()} | 현재는 로그아웃할 수 없습니다.");
        // Success means that the SDK was initialized, so a logout with nobody logged in also
        // answers true.
        pCallback(new(aIsInitialized, vData: null));
    }

    public string GetProfileImageURL(string pUserId, string pProfileUrl)
    {
        string url = _GetProfileImageURL(vGraphURL, pUserId);
        Logger.Log($"GetProfileImageURL - {url}");
        return url;
    }

    /// <summary>Plain HTTP is used only for a host on this machine.</summary>
    public static string _GetProfileImageURL(string pGraphURL, string pFaceBookID)
    {
        string root = new Uri(pGraphURL).IsLoopback ? pGraphURL : pGraphURL.Replace("http://", "https://");
        // Escaping keeps the id within one path segment: "a/b" becomes "a%2Fb".
        return $"{root}/{Uri.EscapeDataString(pFaceBookID)}/picture?type=square";
    }

    /// <summary>The result goes to <see cref="OnFeedShareCallback"/>.</summary>
    public void RequestFeedShare(OfferWallPopup pOfferwallMgr)
    {
        // Without a login no post is made and OnFeedShareCallback is not called. The offer wall's
        // click status is reset here instead, since no result will follow.
        if (!aIsLoggedIn)
        {
            pOfferwallMgr.SetFacebookClickStatus(false);
            Logger.Log($"{this} RequestFeedShare | {GetCurrentStatus()} | 현재는 피드를 쉐어할 수 없습니다.");
            return;
        }

        var post = new FacebookPost(
            vLinkURL, Localize(vLinkName), Localize(vLinkCaption), Localize(vLinkDescription), vLinkPrevImageURL);
        // The callback property is read when the result arrives, so a handler set or replaced
        // while the dialog is open is the one that gets it.
        vSdk.FeedShare(post, result => OnFeedShareCallback?.Invoke(result));

        // An empty key means that the post has no such text, and the table is not asked for it.
        static string Localize(string key) => key == "" ? "" : LocalizingTable.get.GetLocalizingText(key);
    }

    public void RequestAppRequest(List<string> pFriendsID)
    {
        if (!aIsLoggedIn)
        {
            Logger.Log($"{this} RequestAppRequest | {GetCurrentStatus()} | 현재는 게임요청을 할 수 없습니다.");
            return;
        }

        // The outcome goes only to the log; the caller learns neither of success nor of a
        // cancelled request.
        vSdk.SendAppRequest(cAppRequestMessage, pFriendsID, cAppRequestData, cAppRequestTitle, result =>
        {
            if (!result.aIsSuccess)
                Logger.Log($"{this} OnAppRequestComplete | 게임요청이 취소되었습니다.");
        });
    }

    /// <summary>The result goes to <see cref="OnAccessTokenRefreshCallback"/>.</summary>
    public void RequestRefreshAccessToken()
    {
        // Before initialization the request is dropped silently, so a caller must not wait for the
        // callback without a limit.
        if (aIsInitialized)
            vSdk.RefreshAccessToken(result => OnAccessTokenRefreshCallback?.Invoke(result));
    }

    /// <summary>
    /// Log messages here interpolate the component itself, so this text is the tag that marks their
    /// lines.
    /// </summary>
    public override string ToString() => "facebook";

    private void _OnInitComplete()
    {
        // The SDK's callback carries no result, so success is read from the status. After a
        // failure the status stays None and the operations keep refusing.
        Logger.Log(aIsInitialized ? "FaceBook SDK 초기화" : "FaceBook SDK 초기화를 실패했습니다.");
        if (aIsInitialized)
            vSdk.ActivateApp();
    }
}
