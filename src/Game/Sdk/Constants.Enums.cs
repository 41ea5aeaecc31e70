/*
 * Fixes the numbers and names by which results, servers, devices, networks and options are known
 * to the program and the platform SDK. Both can end up in data: Constants._Failure writes a
 * ResponseCode as number and name, LXParams sends the names of its enum values, and the JSON class
 * reads and writes enums as numbers. Renaming, renumbering or reordering a member can therefore
 * change data, not only code. DuduPlusSettings takes the types of its server, log, market and
 * orientation settings from here.
 */
namespace Climbrace.Game.Sdk;

public static partial class Constants
{
    /// <summary>
    /// Shares numbers with ErrorCode but not meanings: 200 is HTTP_STATUS_FAIL here and
    /// API_ERR_REQ_WRONG there, so a bare number must be read with the right enum.
    /// </summary>
    public enum ResponseCode
    {
        SUCCESS = 0,
        TIMEOUT = 100,
        HTTP_STATUS_FAIL = 200,
        LOGIC_FAIL = 300,
        USER_CANCEL = 500,
        UNKNOWN = 600,
        PERMISSION_REQUIRED = 900,
    }

    /// <summary>
    /// 2 is not defined, so Enum.IsDefined rejects it and DuduPlusSettings.GetBaseUrl returns an
    /// empty text for it. DEV is what the setting holds when the JSON names no server.
    /// </summary>
    public enum TargetServer { DEV = 0, PLATFORM_QA = 1, PARTNER_QA = 3, PARTNER_REAL = 4 }

    public enum LogLevel { DEBUG, ERROR }

    public enum HttpMethod { POST, GET }

    /// <summary>
    /// The numbers differ from those of SnsCd: KAKAO is 0 here and 8 there, so a cast between the
    /// two picks the wrong network. An uninitialised value is KAKAO, not NONE.
    /// </summary>
    public enum PlatformCode { NONE = -1, KAKAO = 0, T_GAME_CENTER = 1, DAUM = 2, NAVER = 3, BAND = 4 }

    public enum DeviceCd { IPHONE, IPAD, ANDROID, WEB, WP, WINDOWS, WINPC }

    public enum PlatformCd { IPHONE, IPAD, ANDROID, WEB, WP, WINDOWS }

    public enum SnsCd
    {
        /// <summary>
        /// Positions count from 0, and the PARTNER_ numbers repeat them: PARTNER_10 follows SHARE,
        /// 9, and BAND, 15, sits between PARTNER_14 and PARTNER_16. A member inserted in the middle
        /// would break this.
        /// </summary>
        TWT, FB, GOOGLE, WEIBO, KAIXIN, DUDU, RENREN, CONTACT, KAKAO, SHARE, PARTNER_10, DAUM, NAVER, PARTNER_13,
        PARTNER_14, BAND, PARTNER_16, PARTNER_17, PARTNER_18, PARTNER_19, PARTNER_20,
    }

    public enum LocalCd { KOR, JPN, CHN, GLOBAL }

    public enum Locale { KR, EN, JP }

    public enum ViewKind
    {
        /// <summary>
        /// An uninitialised ViewKind is 0, the dashboard, so NONE has to be set explicitly.
        /// </summary>
        NONE = -1,
        DASHBOARD_LEADERBOARD_ACHIEVEMENT = 0,
        PROMOTION_BANNER = 1,
        INSPECTION_BANNER = 2,
        CUSTOMER_CENTER = 3,
        FRIEND_BLOCK = 4,
        PROFILE_CHANGE = 5,
    }

    public enum ServiceProvider { facebook, google, naver, kakao, lumoplus, bbm, gamecenter }

    public enum YN { Y, N }

    public enum Gender { F, M }

    public enum ProfileType { nickname, gender, image, area }

    public enum Push { gcm, apns, wns }

    /// <summary>
    /// Powers of two, to be joined with |: LX_GOOGLE | LX_NAVER is 5. A new member needs the next
    /// free bit, 32.
    /// </summary>
    [Flags]
    public enum SupportService { LX_GOOGLE = 1, LX_FACEBOOK = 2, LX_NAVER = 4, LX_KAKAO = 8, LX_BAND = 16 }

    [Flags]
    public enum SupportPlatform { LX_ANDROID = 1, LX_IOS = 2, LX_WSA = 4, LX_WINDOWS = 8, LX_WEB = 16 }

    public static class Android
    {
        /// <summary>
        /// The settings JSON holds the position, so NSTORE is 4 there; a new market belongs at the
        /// end, or stored numbers change their meaning.
        /// </summary>
        public enum Market { GOOGLEPLAY, TSTORE, OLLEHMARKET, OZSTORE, NSTORE, ONESTORE }

        public enum ScreenOrientation { LANDSCAPE, PORTRAIT, SENSOR_LANDSCAPE }

        public enum Permission
        {
            READ_CALENDAR, WRITE_CALENDAR, CAMERA, READ_CONTACTS, WRITE_CONTACTS, GET_ACCOUNTS,
            ACCESS_FINE_LOCATION, ACCESS_COARSE_LOCATION, RECORD_AUDIO, READ_PHONE_STATE, CALL_PHONE, READ_CALL_LOG,
            WRITE_CALL_LOG, ADD_VOICEMAIL, USE_SIP, PROCESS_OUTGOING_CALLS, BODY_SENSORS, SEND_SMS, RECEIVE_SMS,
            READ_SMS, RECEIVE_WAP_PUSH, RECEIVE_MMS, READ_EXTERNAL_STORAGE, WRITE_EXTERNAL_STORAGE,
        }
    }

    public static class iOS
    {
        [Flags]
        public enum SupportedScreenOrientation
        {
            PORTRAIT = 1,
            PORTRAITUPSIDEDOWN = 2,
            LANDSCAPELEFT = 4,
            LANDSCAPERIGHT = 8,
            /// <summary>
            /// The four bits together, 1 + 2 + 4 + 8. It is the default of both iOS orientation
            /// settings, so a fifth bit would have to be added here too.
            /// </summary>
            ALL = 15,
        }
    }

    /// <summary>The error codes in answers of the SDK's web API.</summary>
    public enum ErrorCode
    {
        API_OK = 0,
        API_ERR_AUTH_APP = 100,
        API_ERR_AUTH_SSN_NOT_AVAILABLE = 109,
        API_ERR_AUTH_MEMBER = 110,
        API_ERR_AUTH_ADULT = 111,
        API_ERR_AUTH_NEED_PASSWORD = 112,
        API_ERR_AUTH_NOT_ADULT = 113,
        API_ERR_AUTH_REGISTER_REQUIRE = 114,
        API_ERR_AUTH_EXCEED_SSN_LIMIT = 115,
        API_ERR_AUTH_ACCOUNT_MERGE_REQUIRE = 116,
        API_ERR_AUTH_SSN_PROVIDER_FAULT = 118,
        API_ERR_AUTH_SSN_PREVENTION = 119,
        API_ERR_AUTH_ACCESS_TOKEN = 120,
        API_ERR_REQUEST_VALIDATION = 121,
        API_ERR_GAME_MERGE_SUSPEND = 123,
        API_ERR_REGISTER_DUP_ACCOUNT = 140,
        API_ERR_REGISTER_DUP_EMAIL = 141,
        API_ERR_REQ_DUP_QUEST = 181,
        API_ERR_REQ_DISABLED_QUEST = 182,
        API_ERR_REQ_DISABLED_TYPE_QUEST = 183,
        API_ERR_REQ_NOT_EXIST_QUEST = 184,
        API_ERR_REQ_WRONG = 200,
        API_ERR_REQ_DUP_EMAIL = 201,
        API_ERR_REQ_DUP_NICKNAME = 202,
        API_ERR_REQ_SNS_REGISTER = 203,
        API_ERR_REQ_SNS_MAPPING_FRIENDS = 204,
        API_ERR_REQ_ALREADY_FRIEND = 205,
        API_ERR_REQ_INVALID_NICKNAME = 206,
        API_ERR_REQ_SNS_DUP_POST = 208,
        API_ERR_REQ_DUP_ACHIEVEMENT = 211,
        API_ERR_REQ_DISABLED_ACHIEVEMENT = 212,
        API_ERR_REQ_NON_LOCK_ACHIEVEMENT = 213,
        API_ERR_PARTNER = 250,
        API_ERR_PARTNER_AUTHORITY = 251,
        API_ERR_EXEC = 300,
        API_ERR_REQ_PATH = 400,
        API_ERR_DOWN_SVC = 500,
        API_ERR_UNKNOWN = 999,
        /// <summary>
        /// From here, blocks for email, password and nickname begin at 10100, 10120 and 10140; in
        /// each, _MIN is the base plus 1 and _MAX the base plus 2.
        /// </summary>
        API_ERR_REQ_ILLEGAL_EMAIL = 10100,
        API_ERR_REQ_ILLEGAL_EMAIL_MIN = 10101,
        API_ERR_REQ_ILLEGAL_EMAIL_MAX = 10102,
        API_ERR_REQ_ILLEGAL_PASSWORD = 10120,
        API_ERR_REQ_ILLEGAL_PASSWORD_MIN = 10121,
        API_ERR_REQ_ILLEGAL_PASSWORD_MAX = 10122,
        API_ERR_REQ_ILLEGAL_PASSWORD_NSEQUENCE = 10123,
        API_ERR_REQ_ILLEGAL_PASSWORD_NREPEAT = 10124,
        API_ERR_REQ_ILLEGAL_NICKNAME = 10140,
        API_ERR_REQ_ILLEGAL_NICKNAME_MIN = 10141,
        API_ERR_REQ_ILLEGAL_NICKNAME_MAX = 10142,
        API_ERR_REQ_ILLEGAL_NICKNAME_NNUM = 10143,
        API_ERR_REQ_ILLEGAL_NICKNAME_NNUMREPEAT = 10144,
        API_ERR_REQ_ILLEGAL_NICKNAME_NCONSONANT_VOWEL = 10145,
        API_ERR_WRONG_PASSWORD_COUNT_EXCEEDED = 11114,
        API_ERR_RESTRICTED_ABUSE_ACCOUNT = 11116,
        API_ERR_SLEEP_ACCOUNT = 11124,
        API_ERR_UNREGISTER_ACCOUNT = 11125,
        API_ERR_SUSPENDED_ACCOUNT = 11126,
        API_ERR_EXTRA_PASSWORD_ACCOUNT = 11127,
        API_ERR_FRAUD_CHILD_ACCOUNT = 11132,
        API_ERR_FRAUD_ACCOUNT = 11133,
        API_ERR_BLOCK_GAME_ACCOUNT = 11136,
        API_ERR_REQ_RESTRICTED_EMAIL = 12102,
        API_ERR_NICKNAME_CHANGE_EXCEEDED = 12106,
        API_ERR_CAMPAIGN = 21000,
        API_ERR_CONDITION = 21001,
    }
}
