/*
 * Holds the member record that an SDK login returns and turns its JSON into typed fields. Init
 * reads a full record and then stores the id and nation in the preferences, from which GetPrefInfo
 * can rebuild a minimal record later. GetEditorInfo makes a similar minimal record from the
 * platform alone. The two readers at the end, _ReadDate and _ReadText, decide what becomes of
 * values that are null or of another kind.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Sdk;

namespace Climbrace.Game.Services;

public sealed partial class GameDuduPlus
{
    /// <summary>The member record of an SDK login. Dates are milliseconds since 1970 in UTC.</summary>
    public sealed class DuduLoginInfo
    {
        /// <summary>
        /// Init writes both keys and GetPrefInfo reads them, so renaming one loses the value
        /// already stored on a device.
        /// </summary>
        private const string cMemberIdPrefKey = "member_id";
        private const string cRegNationPrefKey = "reg_nation";

        /// <summary>
        /// Set by Init and by both factory methods; a record made with the bare constructor has
        /// none until Init has run.
        /// </summary>
        public IGamePlatformProtocol aGamePlatformProtocol { get; private set; } = null!;
        /// <summary>
        /// Dates are 0 when the record gives null, so 0 means no date and not the start of 1970.
        /// </summary>
        public long aAdultAuthDt { get; private set; }
        public string aRecentAppId { get; private set; } = "";
        public long aLastMsgDt { get; private set; }
        public string aProfileImageURL { get; private set; } = "";
        public string aFriendAcceptCd { get; private set; } = "";

        /// <summary>The account's id on the game server, by which other players find it.</summary>
        public string aMemberId { get; private set; } = "";

        public string aStatusCd { get; private set; } = "";
        /// <summary>
        /// Empty in records from GetPrefInfo and GetEditorInfo, which fill only the platform, the
        /// id and the nation.
        /// </summary>
        public string aNickname { get; private set; } = "";
        public bool aIsGuestLogin { get; private set; }
        public string aProviderDisplayName { get; private set; } = "";
        public long aUpdDt { get; private set; }
        public long aCrtDt { get; private set; }

        /// <summary>The device's other member when the player must choose between two; otherwise empty.</summary>
        public string aConflictMemberId { get; private set; } = "";

        public string aRegNation { get; private set; } = "";
        public string aLocale { get; private set; } = "";
        /// <summary>
        /// The fields ending in Yn keep the text as it was received; nothing here converts them to
        /// a bool.
        /// </summary>
        public string aAnonymousYn { get; private set; } = "";
        public string aFeeling { get; private set; } = "";
        public string aRegIp { get; private set; } = "";
        public string aRecentAppTitle { get; private set; } = "";
        public string aPushGroup { get; private set; } = "";
        public string aAdultAuthYn { get; private set; } = "";
        public string aSanction { get; private set; } = "";
        public string aEmail { get; private set; } = "";
        public string aNewMsgYn { get; private set; } = "";
        public string aProfileImageURLRaw { get; private set; } = "";
        public string aRegPath { get; private set; } = "";
        public long aRecentLoginDt { get; private set; }

        /// <summary>Id and nation of the last successful login.</summary>
        public static DuduLoginInfo GetPrefInfo(IGamePlatformProtocol pPlatform) => new()
        {
            aGamePlatformProtocol = pPlatform,
            aMemberId = Preferences.GetText(cMemberIdPrefKey),
            aRegNation = Preferences.GetText(cRegNationPrefKey),
        };

        /// <summary>A record made from the platform's own identity, for tools that run without the SDK.</summary>
        public static DuduLoginInfo GetEditorInfo(IGamePlatformProtocol pPlatform) =>
            new() { aGamePlatformProtocol = pPlatform, aMemberId = pPlatform.aLoginId ?? "", aRegNation = pPlatform.aLocale };

        /// <exception cref="JsonException">A key is missing or malformed.</exception>
        public void Init(IGamePlatformProtocol pPlatform, JsonObject pMember)
        {
            // Fields are assigned one by one, so an exception leaves this object half filled.
            // OnLoginSuccess therefore publishes the record only after Init has returned.
            aGamePlatformProtocol = pPlatform;
            aAdultAuthDt = _ReadDate(pMember, "adult_auth_dt");
            aRecentAppId = _ReadText(pMember, "recent_app_id");
            aLastMsgDt = _ReadDate(pMember, "last_msg_dt");
            aProfileImageURL = _ReadText(pMember, "profile_img_url");
            aFriendAcceptCd = _ReadText(pMember, "friend_accept_cd");
            // Read as text even if the JSON holds a number: 123 becomes "123".
            aMemberId = _ReadText(pMember, "member_id");
            aStatusCd = _ReadText(pMember, "status_cd");
            aNickname = _ReadText(pMember, "nickname");
            aIsGuestLogin = pMember.GetBool("is_guest_login");
            aProviderDisplayName = _ReadText(pMember, "provider_display_name");
            aUpdDt = _ReadDate(pMember, "upd_dt");
            aCrtDt = _ReadDate(pMember, "crt_dt");
            // A null here becomes the empty text, which stands for no conflict.
            aConflictMemberId = _ReadText(pMember, "conflict_member_id");
            aRegNation = _ReadText(pMember, "reg_nation");
            aLocale = _ReadText(pMember, "locale");
            aAnonymousYn = _ReadText(pMember, "anonymous_yn");
            aFeeling = _ReadText(pMember, "feeling");
            aRegIp = _ReadText(pMember, "reg_ip");
            aRecentAppTitle = _ReadText(pMember, "recent_app_title");
            aPushGroup = _ReadText(pMember, "pushgroup");
            aAdultAuthYn = _ReadText(pMember, "adult_auth_yn");
            aSanction = _ReadText(pMember, "sanction");
            aEmail = _ReadText(pMember, "email");
            aNewMsgYn = _ReadText(pMember, "new_msg_yn");
            aProfileImageURLRaw = _ReadText(pMember, "profile_img_url_raw");
            aRegPath = _ReadText(pMember, "reg_path");
            aRecentLoginDt = _ReadDate(pMember, "recent_login_dt");

            // Stored last, after all the reads: if one of them throws, the preferences still hold
            // the id and nation of the previous successful login.
            Preferences.SetText(cMemberIdPrefKey, aMemberId);
            Preferences.SetText(cRegNationPrefKey, aRegNation);
            LXUtils.Log($"[DuduPlus] aLoginId={aMemberId} aRegNation={aRegNation} aIsGuestLogin ={aIsGuestLogin}");
        }

        /// <summary>
        /// A number is read as a double first, so that a date written with a fraction or an
        /// exponent is accepted: 1500.7 gives 1500, and 1.5e12 gives 1500000000000. Millisecond
        /// dates lie far below 2^53, so the double holds them exactly. A value that is no number,
        /// such as a quoted one, is left to GetLong.
        /// </summary>
        private static long _ReadDate(JsonObject pMember, string pKey) => pMember.GetNode(pKey) switch
        {
            null => 0,
            JsonValue value when value.TryGetValue(out double milliseconds) => (long)milliseconds,
            _ => pMember.GetLong(pKey),
        };
    }

    /// <summary>Strings and numbers as they are written; the empty text for any other value.</summary>
    private static string _ReadText(JsonObject pJson, string pKey) =>
        pJson.GetNode(pKey)?.GetValueKind() is JsonValueKind.String or JsonValueKind.Number ? pJson.GetText(pKey) : "";
}
