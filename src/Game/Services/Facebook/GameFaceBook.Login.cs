using System.Text.Json.Nodes;
using Climbrace.Game.App;
using static Climbrace.Game.App.GamePlatformProtocol;

namespace Climbrace.Game.Services;

// The login: the SDK's dialog unless a user is logged in, then the user's profile, then the friends.
public sealed partial class GameFaceBook
{
    private const string cUserInfoQuery = "/me?fields=id,short_name,locale";
    private const string cFriendlistQuery = "/me/friends?field=id,short_name,locale";

    // In game time, which stands still while the SDK's dialog is open.
    private const double cLoginTimeout = 10;

    private static readonly string[] cReadPermissions = ["public_profile", "email", "user_friends"];

    // The user's id at the social network; null until the first successful query.
    public string? aFaceBookID { get; private set; }
    public string? aFaceBookName { get; private set; }
    public string? aFaceBookLocale { get; private set; }

    public string? aLoginId => aFaceBookID;
    public string aNickname => aFaceBookName ?? "";

    /// <summary>The country of the user's locale, such as "US"; empty if it names none.</summary>
    public string aLocale => aFaceBookLocale?.Split('_') is [_, var country, ..] ? country : "";

    public List<string> aFriends => [.. mFriends.Keys];

    private OnResponseDelegate? OnResponsePlatformLoginDelegate { get; set; }

    private readonly OrderedDictionary<string, string> mFriends = [];
    private Routine? mLoginTimer;

    /// <summary>Answers exactly once, also if the SDK stays silent.</summary>
    public void OnLogin(OnResponseDelegate pCallback)
    {
        OnResponsePlatformLoginDelegate = pCallback;
        mLoginTimer?.Stop();
        mLoginTimer = RunLater(_FailLogin, cLoginTimeout);

        if (aIsLoggedIn)
            _RequestUserInfo();
        else if (aIsInitialized)
            vSdk.LogInWithReadPermissions(cReadPermissions, _OnLoginComplete);
        else
            _FailLogin();
    }

    private void _OnLoginComplete(FacebookResult pResult)
    {
        if (pResult.aIsSuccess)
            _RequestUserInfo();
        else
            _FailLogin();
    }

    private void _RequestUserInfo() => vSdk.Query(cUserInfoQuery, result =>
    {
        if (result.aIsSuccess && GameManager.TryApply(_ReadUserInfo, result.aData))
            _RequestFriendList();
        else
            _FailLogin("OnGetUserInfoComplete | 현재는 유저정보를 가져올수 없습니다.");
    });

    private void _ReadUserInfo(JsonObject pUser)
    {
        string id = pUser.GetText("id");
        string name = pUser.GetText("short_name");
        string locale = pUser.GetText("locale");

        // A user who signs in after a logout must not inherit the previous user's friends.
        if (id != aFaceBookID)
            mFriends.Clear();
        aFaceBookID = id;
        aFaceBookName = name;
        aFaceBookLocale = locale;
        Logger.Log($"FaceBook Nickname - {name} - {this}");
    }

    private void _RequestFriendList()
    {
        if (!aIsLoggedIn)
        {
            _FailLogin($"RequestFriendList | {GetCurrentStatus()} | 현재는 친구목록을 조회 할 수 없습니다.");
            return;
        }

        vSdk.Query(cFriendlistQuery, result =>
        {
            if (result.aIsSuccess && GameManager.TryApply(_ReadFriends, result.aData))
                _AnswerLogin(pIsSuccess: true);
            else
                _FailLogin("OnFriendListComplete | 친구목록 조회가 취소되었습니다.");
        });
    }

    private void _ReadFriends(JsonObject pList)
    {
        foreach (var friend in pList.GetArrayOrNull("data")?.Objects() ?? [])
        {
            string name = friend.GetText("name");
            string id = friend.GetText("id");
            Logger.Log($"list : {name} : {id}");
            mFriends.TryAdd(id, name);
        }
    }

    private void _FailLogin() => _FailLogin("OnLoginComplete | 현재는 로그인 할 수 없습니다.");

    private void _FailLogin(string pReason)
    {
        Logger.Log($"{this} {pReason}");
        _AnswerLogin(pIsSuccess: false);
    }

    private void _AnswerLogin(bool pIsSuccess)
    {
        mLoginTimer?.Stop();
        var callback = OnResponsePlatformLoginDelegate;
        OnResponsePlatformLoginDelegate = null;
        callback?.Invoke(new(pIsSuccess, vData: null));
    }
}
