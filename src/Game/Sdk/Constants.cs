/*
 * Holds the texts that the program shares with the SDK: finished answer bodies, the method names
 * of answers, and the keys of init properties and web API parameters. The failure bodies are built
 * once, when the class is initialised, by passing a ResponseCode to _Failure. The nested classes
 * hold only compile-time constants, and LXParams imports Params to pair its keys with values. The
 * texts are the protocol, letter case included, and several do not follow from their identifiers,
 * so they must not be tidied to match.
 */
namespace Climbrace.Game.Sdk;

/// <summary>The vocabulary of the platform SDK, spelled as the SDK spells it.</summary>
public static partial class Constants
{
    /// <summary>Name of the scene object to which the SDK sends its answers.</summary>
    public const string BRIDGE_OBJECT = "DuduPlus";

    /// <summary>
    /// Carries no result_msg, unlike the texts from _Failure, so a reader has to treat that key as
    /// optional. The 0 has to stay equal to ResponseCode.SUCCESS.
    /// </summary>
    public static readonly string RESPONSE_SUCCESS = """{"response_code":0}""";
    /// <summary>
    /// Becomes {"response_code":100,"result_msg":"TIMEOUT"}. The initialiser can call _Failure this
    /// early because that method uses its argument alone and no static field that might still be
    /// unset.
    /// </summary>
    public static readonly string RESPONSE_TIMEOUT = _Failure(ResponseCode.TIMEOUT);
    public static readonly string RESPONSE_HTTP_FAIL = _Failure(ResponseCode.HTTP_STATUS_FAIL);
    public static readonly string RESPONSE_LOGIC_FAIL = _Failure(ResponseCode.LOGIC_FAIL);
    public static readonly string RESPONSE_USER_CANCEL = _Failure(ResponseCode.USER_CANCEL);
    public static readonly string RESPONSE_PERMISSION_REQUIRED = _Failure(ResponseCode.PERMISSION_REQUIRED);

    /// <summary>
    /// Two dollar signs make {{ }} the mark of an inserted value, so the single braces are plain
    /// JSON. The cast gives the number and the bare value the member name, such as 500 and
    /// USER_CANCEL. A member name cannot hold a quote or a backslash, so it goes between the quotes
    /// unescaped; free text would need escaping.
    /// </summary>
    private static string _Failure(ResponseCode pCode) => $$"""{"response_code":{{(int)pCode}},"result_msg":"{{pCode}}"}""";

    /// <summary>Method names of answers.</summary>
    public static class Callbacks
    {
        /// <summary>
        /// nameof makes each text in this class equal to its identifier, so renaming a constant
        /// also changes the message name. It reads the name and not the value, which is why a
        /// constant may refer to itself.
        /// </summary>
        public const string onLogin = nameof(onLogin);
        public const string onLoginFail = nameof(onLoginFail);
        public const string onLogout = nameof(onLogout);
        public const string onLogoutFail = nameof(onLogoutFail);
        public const string onRequest = nameof(onRequest);
        public const string onRequestFail = nameof(onRequestFail);
        public const string onCheckPublisherPolicy = nameof(onCheckPublisherPolicy);
        public const string onCheckPublisherPolicyFail = nameof(onCheckPublisherPolicyFail);
        public const string onGrantPermissions = nameof(onGrantPermissions);
        public const string onGrantPermissionsFail = nameof(onGrantPermissionsFail);
        public const string onGetMember = nameof(onGetMember);
        public const string onGetMemberFail = nameof(onGetMemberFail);
        public const string onPushGroup = nameof(onPushGroup);
        public const string onPushGroupFail = nameof(onPushGroupFail);
        /// <summary>
        /// This pair breaks the pattern of a name and the same name with Fail: the counterpart is
        /// onViewError, so a failure name cannot be had by appending Fail.
        /// </summary>
        public const string onViewClose = nameof(onViewClose);
        public const string onViewError = nameof(onViewError);
        public const string onReceiveNotification = nameof(onReceiveNotification);
    }

    /// <summary>Keys of the init properties.</summary>
    public static class Properties
    {
        /// <summary>
        /// The same text as Params.APP_ID, as with the key and secret below, yet the two sets are
        /// separate vocabularies: the nickname is external_nickname here and extern_nickname there.
        /// </summary>
        public const string APP_ID = "app_id";
        public const string APP_KEY = "app_key";
        public const string APP_SECRET = "app_secret";
        public const string DISPLAY_SDK_VERSION = "display_sdk_version";
        public const string REQUEST_TIMEOUT = "request_timeout";
        public const string REQUIRE_AGE_VERIFICATION = "require_age_verification";
        public const string ENABLE_CAMERA_GALLERY_PROFILE = "enable_camera_gallery_profile";
        /// <summary>
        /// The text lacks the ALLOW_ of the identifier. This and ANDROID_USE_IMEI are the two keys
        /// here that are not the identifier in lower case.
        /// </summary>
        public const string ALLOW_OLD_POLICY = "old_policy";
        public const string SHARE_UDID = "share_udid";
        public const string USE_ANALYTICS = "use_analytics";
        public const string LOG_LEVEL = "log_level";
        public const string TARGET_SERVER = "target_server";
        public const string EXTRA_SESSION_INFO = "extra_session_info";
        public const string EXTERNAL_PLATFORM_SESSION_ID = "external_platform_session_id";
        public const string EXTERNAL_PLATFORM_CODE = "external_platform_code";
        public const string EXTERNAL_ACCESS_TOKEN = "external_access_token";
        public const string EXTERNAL_NICKNAME = "external_nickname";
        public const string EXTERNAL_PROFILE_IMG_URL = "external_profile_img_url";
        public const string ANDROID_SCREEN_ORIENTATION = "android_screen_orientation";
        public const string ANDROID_CSBOARD_ORIENTATION = "android_csboard_orientation";
        public const string ANDROID_GCM_SENDER_ID = "android_gcm_sender_id";
        public const string ANDROID_TARGET_COUNTRY = "android_target_country";
        public const string ANDROID_TARGET_MARKET = "android_target_market";
        public const string ANDROID_DISABLE_REFERRER_RECEIVER_CHECK = "android_disable_referrer_receiver_check";
        public const string ANDROID_USE_IMEI = "use_imei";
        public const string IOS_SUPPORTED_ORIENTATIONS = "ios_supported_orientations";
        public const string IOS_CSBOARD_ORIENTATION = "ios_csboard_orientation";
        public const string WINDOWS_STORE_APP_VERSION = "windows_store_app_version";
    }

    /// <summary>Keys of the web API's request parameters.</summary>
    public static class Params
    {
        /// <summary>
        /// Not the same parameter as APP_ID, whose text is app_id. LXParams.ToDictionary writes its
        /// appId property under APP_ID.
        /// </summary>
        public const string APPID = "appId";
        public const string APP_ID = "app_id";
        public const string APP_KEY = "app_key";
        public const string APP_SECRET = "app_secret";
        /// <summary>
        /// Shortened in the text, as are PASSWORD, passwd, and OS_VERSION, os_ver; keys derived
        /// from the identifiers would miss these.
        /// </summary>
        public const string APP_VERSION = "app_ver";
        public const string UDID = "udid";
        public const string ACCESS_TOKEN = "access_token";
        public const string CHECK_TOKEN = "check_token";
        public const string EMAIL = "email";
        public const string USERNAME = "username";
        public const string PASSWORD = "passwd";
        public const string OS_VERSION = "os_ver";
        public const string DEVICE_CD = "device_cd";
        public const string LOCAL_CD = "local_cd";
        public const string SNS_CD = "sns_cd";
        public const string LOCALE = "locale";
        public const string EXTRA_INFO = "extra_info";
        public const string DEVICE_TOKEN = "device_token";
        public const string EXTERN_USER_SRL = "extern_user_srl";
        public const string EXTERN_NICKNAME = "extern_nickname";
        public const string EXTERN_PROFILE_IMG_URL = "extern_profile_img_url";
        public const string EXTERN_ACCESS_TOKEN = "extern_access_token";
        public const string EXTERN_ACCESS_TOKEN_SECRET = "extern_access_token_secret";
        public const string MEMBER_ID = "member_id";
        /// <summary>
        /// Stands beside MEMBER_IDS, member_ids. LXParams has a property for each, and setting one
        /// does not fill the other.
        /// </summary>
        public const string MEMBERIDS = "memberIds";
        public const string MEMBER_IDS = "member_ids";
        public const string ALLOW = "allow";
        public const string MESSAGE = "message";
        public const string NICKNAME = "nickname";
        public const string PROFILE_IMG_URL = "profile_img_url";
        public const string PHONE_NUMBER = "phone_number";
        public const string CODE = "code";
        public const string USE = "use";
        /// <summary>
        /// LXParams writes this flag as 1 or 0, while the similar LX_FRIEND_ONLY goes out as Y or
        /// N; the text of the key does not tell which form applies.
        /// </summary>
        public const string APP_FRIEND_ONLY = "app_friend_only";
        public const string LX_FRIEND_ONLY = "lx_friend_only";
        public const string SCORE = "score";
        public const string ITEM_TITLE = "item_title";
        public const string START = "start";
        public const string SIZE = "size";
        public const string NEW_FRIEND = "new_friend";
        public const string PROVIDER = "provider";
        public const string PROVIDER_CLIENT_ID = "provider_client_id";
        public const string PROVIDER_USER_SRL = "provider_user_srl";
        public const string PROVIDER_ACCESS_TOKEN = "provider_access_token";
        public const string PROVIDER_REFRESH_TOKEN = "provider_refresh_token";
        public const string CI = "ci";
        public const string CI_ISSUE_DATE = "ci_issue_date";
        /// <summary>
        /// ad_yn and ad_night_yn are separate from ad_terms_agree_yn and ad_night_agree_yn below.
        /// LXParams fills them from different properties, so setting one pair leaves the other
        /// unsent.
        /// </summary>
        public const string AD_YN = "ad_yn";
        public const string AD_NIGHT_YN = "ad_night_yn";
        public const string MEMBER_CI = "member_ci";
        public const string CHOSEN_MEMBER_ID = "chosen_member_id";
        public const string MOB_SVC_YN = "mob_svc_yn";
        public const string PRIVACY_YN = "privacy_yn";
        public const string OFFLINE = "offline";
        /// <summary>
        /// Goes out as Y or N although the key has no _yn ending, as do new_friend and
        /// lx_friend_only.
        /// </summary>
        public const string IS_FORCE = "is_force";
        public const string GENDER = "gender";
        public const string DISTRICT_SRL = "district_srl";
        public const string COUNTRY_SRL = "country_srl";
        public const string DEPTH = "depth";
        public const string AGREE_MARKETING_YN = "agree_marketing_yn";
        public const string AGREE_MOBILE_SERVICE_YN = "agree_mobile_service_yn";
        public const string AGREE_DUDU_YN = "agree_dudu_yn";
        public const string AGREE_PRIVACY_YN = "agree_privacy_yn";
        public const string TOKEN = "token";
        public const string PACKAGE_LIST = "package_list";
        public const string IMEI = "imei";
        public const string OPTION1 = "option1";
        public const string OPTION2 = "option2";
        public const string OPTION3 = "option3";
        public const string OPTION4 = "option4";
        public const string OPTION5 = "option5";
        public const string CAPTCHA = "captcha";
        public const string FEELING = "feeling";
        public const string ACCOUNT_SRL = "account_srl";
        public const string MERGE_YN = "merge_yn";
        public const string VERSION = "version";
        public const string PLATFORM_CD = "platform_cd";
        public const string AD_TERMS_AGREE_YN = "ad_terms_agree_yn";
        public const string AD_NIGHT_AGREE_YN = "ad_night_agree_yn";
        public const string DATA = "data";
        /// <summary>
        /// In camel case like appId and memberIds; the other keys here are lower case, with words
        /// joined by underscores.
        /// </summary>
        public const string GAMEAUTH = "gameAuth";
        public const string REFERRER = "referrer";
        public const string DEVICE_ID = "device_id";
        public const string IS_REVIEW = "is_review";
        public const string REWARD_ONLY = "reward_only";
        public const string REWARD_ID = "reward_id";
        /// <summary>
        /// Not interchangeable with extern_user_srl, provider_user_srl or account_srl: LXParams
        /// keeps a property for each, and one request may carry all four.
        /// </summary>
        public const string SNS_USER_SRL = "sns_user_srl";
        public const string BLOCK = "block";
        public const string USE_YN = "use_yn";
        public const string DELETE_LX = "delete_lx";
        public const string DELETE_CONTACT = "delete_contact";
    }
}
