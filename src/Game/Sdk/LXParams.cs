/*
 * Collects typed, optional parameters and turns them into the key and value texts of a web API
 * request. A caller sets the properties it needs, which are null at first, and then calls
 * ToDictionary, which pairs them with their Params keys, drops the unset ones and formats the
 * rest. Flags take one of three forms: _YesNo gives Y or N, _OneZero gives 1 or 0, and a bool that
 * passes through neither becomes True or False. A new property has no effect until it gets a row
 * in that table.
 */
using static Climbrace.Game.Sdk.Constants.Params;

namespace Climbrace.Game.Sdk;

/// <summary>The optional parameters of a request to the SDK's web API.</summary>
public sealed class LXParams
{
    /// <summary>
    /// Goes out under app_id, not under the separate key appId. Neither this nor the key and secret
    /// is taken from DuduPlusSettings here, so the caller has to supply them.
    /// </summary>
    public int? appId { get; set; }
    public string? appKey { get; set; }
    public string? appSecret { get; set; }
    public string? appVersion { get; set; }
    public string? udid { get; set; }
    public string? accessToken { get; set; }
    public string? checkToken { get; set; }
    public string? email { get; set; }
    public string? username { get; set; }
    public string? password { get; set; }
    public string? osVersion { get; set; }
    /// <summary>
    /// An enum is sent by its member name, so ANDROID goes out as that word and not as 2; the same
    /// holds for the other enum properties.
    /// </summary>
    public Constants.DeviceCd? deviceCd { get; set; }
    public Constants.LocalCd? localCd { get; set; }
    public Constants.SnsCd? snsCd { get; set; }
    public Constants.Locale? locale { get; set; }
    public string? extraInfo { get; set; }
    public string? deviceToken { get; set; }
    public string? externUserSrl { get; set; }
    public string? externNickname { get; set; }
    public string? externProfileImgUrl { get; set; }
    public string? externAccessToken { get; set; }
    public string? externAccessTokenSecret { get; set; }
    public string? memberId { get; set; }
    /// <summary>
    /// Text in whatever form the caller gives; no list is joined here. It fills the key memberIds,
    /// while member_ids fills the key of its own name.
    /// </summary>
    public string? memberIds { get; set; }
    public string? member_ids { get; set; }
    /// <summary>
    /// Passes through no helper, so true becomes the text True, with a capital.
    /// </summary>
    public bool? allow { get; set; }
    public string? message { get; set; }
    public string? nickname { get; set; }
    public string? profileImgUrl { get; set; }
    public string? phoneNumber { get; set; }
    public string? code { get; set; }
    public bool? use { get; set; }
    /// <summary>
    /// The only flag sent as 1 or 0; lxFriendOnly below uses Y or N.
    /// </summary>
    public bool? appFriendOnly { get; set; }
    public bool? lxFriendOnly { get; set; }
    public long? score { get; set; }
    public string? itemTitle { get; set; }
    /// <summary>
    /// 0 is a value like any other and is sent as 0; leave the property null to omit the parameter.
    /// </summary>
    public int? start { get; set; }
    public int? size { get; set; }
    public bool? newFriend { get; set; }
    public Constants.ServiceProvider? provider { get; set; }
    public string? providerClientId { get; set; }
    public string? providerUserSrl { get; set; }
    public string? providerAccessToken { get; set; }
    public string? providerRefreshToken { get; set; }
    public string? ci { get; set; }
    /// <summary>
    /// Sent unchanged, so the caller has to format the date as the API expects.
    /// </summary>
    public string? ciIssueDate { get; set; }
    public bool? ad { get; set; }
    public bool? adNight { get; set; }
    public string? memberCi { get; set; }
    public long? chosenMemberId { get; set; }
    public bool? mobSvc { get; set; }
    public bool? privacy { get; set; }
    /// <summary>
    /// A text and not a flag: no helper maps it, so the caller picks the exact wording.
    /// </summary>
    public string? offline { get; set; }
    public bool? isForce { get; set; }
    /// <summary>
    /// Text rather than the Gender enum, so the compiler does not hold callers to F and M.
    /// </summary>
    public string? gender { get; set; }
    public long? districtSrl { get; set; }
    public long? countrySrl { get; set; }
    public int? depth { get; set; }
    public bool? agreeMarketing { get; set; }
    public bool? agreeMobileService { get; set; }
    public bool? agreeDudu { get; set; }
    /// <summary>
    /// Sent as agree_privacy_yn, while privacy above is sent as privacy_yn; each has to be set on
    /// its own.
    /// </summary>
    public bool? agreePrivary { get; set; }
    public string? token { get; set; }
    public string? packageList { get; set; }
    public string? imei { get; set; }
    public string? option1 { get; set; }
    public string? option2 { get; set; }
    public string? option3 { get; set; }
    public string? option4 { get; set; }
    public string? option5 { get; set; }
    public string? captcha { get; set; }
    public string? feeling { get; set; }
    public string? accountSrl { get; set; }
    public bool? merge { get; set; }
    public string? version { get; set; }
    /// <summary>
    /// Separate from deviceCd, whose enum also has WINPC; neither is derived from the other.
    /// </summary>
    public Constants.PlatformCd? platformCd { get; set; }
    public bool? adTermsAgree { get; set; }
    public bool? adNightAgree { get; set; }
    public string? data { get; set; }
    public string? gameAuth { get; set; }
    public string? referrer { get; set; }
    public string? deviceId { get; set; }
    public bool? isReview { get; set; }
    public bool? rewardOnly { get; set; }
    public string? rewardId { get; set; }
    public string? snsUserSrl { get; set; }
    public bool? block { get; set; }
    public bool? useYn { get; set; }
    public bool? deleteLx { get; set; }
    public bool? deleteContact { get; set; }

    /// <summary>The parameters that are set, as texts. The API has no use for <see cref="itemTitle"/>.</summary>
    public OrderedDictionary<string, string> ToDictionary()
    {
        (string Key, object? Value)[] parameters =
        [
            (APP_ID, appId),
            (APP_KEY, appKey),
            (APP_SECRET, appSecret),
            (APP_VERSION, appVersion),
            (UDID, udid),
            (ACCESS_TOKEN, accessToken),
            (CHECK_TOKEN, checkToken),
            (EMAIL, email),
            (USERNAME, username),
            (PASSWORD, password),
            (OS_VERSION, osVersion),
            (DEVICE_CD, deviceCd),
            (LOCAL_CD, localCd),
            (SNS_CD, snsCd),
            (LOCALE, locale),
            (EXTRA_INFO, extraInfo),
            (DEVICE_TOKEN, deviceToken),
            (EXTERN_USER_SRL, externUserSrl),
            (EXTERN_NICKNAME, externNickname),
            (EXTERN_PROFILE_IMG_URL, externProfileImgUrl),
            (EXTERN_ACCESS_TOKEN, externAccessToken),
            (EXTERN_ACCESS_TOKEN_SECRET, externAccessTokenSecret),
            (MEMBER_ID, memberId),
            (MEMBERIDS, memberIds),
            (MEMBER_IDS, member_ids),
            (ALLOW, allow),
            (MESSAGE, message),
            (NICKNAME, nickname),
            (PROFILE_IMG_URL, profileImgUrl),
            (PHONE_NUMBER, phoneNumber),
            (CODE, code),
            (USE, use),
            (APP_FRIEND_ONLY, _OneZero(appFriendOnly)),
            (LX_FRIEND_ONLY, _YesNo(lxFriendOnly)),
            (SCORE, score),
            (START, start),
            (SIZE, size),
            (NEW_FRIEND, _YesNo(newFriend)),
            (PROVIDER, provider),
            (PROVIDER_CLIENT_ID, providerClientId),
            (PROVIDER_USER_SRL, providerUserSrl),
            (PROVIDER_ACCESS_TOKEN, providerAccessToken),
            (PROVIDER_REFRESH_TOKEN, providerRefreshToken),
            (CI, ci),
            (CI_ISSUE_DATE, ciIssueDate),
            (AD_YN, _YesNo(ad)),
            (AD_NIGHT_YN, _YesNo(adNight)),
            (MEMBER_CI, memberCi),
            (CHOSEN_MEMBER_ID, chosenMemberId),
            (MOB_SVC_YN, _YesNo(mobSvc)),
            (PRIVACY_YN, _YesNo(privacy)),
            (OFFLINE, offline),
            (IS_FORCE, _YesNo(isForce)),
            (GENDER, gender),
            (DISTRICT_SRL, districtSrl),
            (COUNTRY_SRL, countrySrl),
            (DEPTH, depth),
            (AGREE_MARKETING_YN, _YesNo(agreeMarketing)),
            (AGREE_MOBILE_SERVICE_YN, _YesNo(agreeMobileService)),
            (AGREE_DUDU_YN, _YesNo(agreeDudu)),
            (AGREE_PRIVACY_YN, _YesNo(agreePrivary)),
            (TOKEN, token),
            (PACKAGE_LIST, packageList),
            (IMEI, imei),
            (OPTION1, option1),
            (OPTION2, option2),
            (OPTION3, option3),
            (OPTION4, option4),
            (OPTION5, option5),
            (CAPTCHA, captcha),
            (FEELING, feeling),
            (ACCOUNT_SRL, accountSrl),
            (MERGE_YN, _YesNo(merge)),
            (VERSION, version),
            (PLATFORM_CD, platformCd),
            (AD_TERMS_AGREE_YN, _YesNo(adTermsAgree)),
            (AD_NIGHT_AGREE_YN, _YesNo(adNightAgree)),
            (DATA, data),
            (GAMEAUTH, gameAuth),
            (REFERRER, referrer),
            (DEVICE_ID, deviceId),
            (IS_REVIEW, isReview),
            (REWARD_ONLY, rewardOnly),
            (REWARD_ID, rewardId),
            (SNS_USER_SRL, snsUserSrl),
            (BLOCK, block),
            (USE_YN, useYn),
            (DELETE_LX, deleteLx),
            (DELETE_CONTACT, deleteContact),
        ];
        // The table boxes its values as objects, so an unset int, bool or enum is a plain null
        // here, while 0 and false remain and are sent. Row order is kept, and a key listed twice
        // would make the constructor throw. With appId 7, nickname empty, start 0 and newFriend
        // true, the result is app_id=7, start=0, new_friend=Y.
        return new(parameters
            .Where(parameter => parameter.Value is not (null or ""))
            .Select(parameter => KeyValuePair.Create(parameter.Key, $"{parameter.Value}")));
    }

    /// <summary>
    /// Passing null on keeps an unset flag out of the request; mapping it to N would send a refusal
    /// that no caller chose.
    /// </summary>
    private static string? _YesNo(bool? pFlag) => pFlag switch { true => "Y", false => "N", null => null };

    /// <summary>
    /// An unset flag stays null here too and is dropped. False becomes the text 0, which is not
    /// empty and so is sent.
    /// </summary>
    private static string? _OneZero(bool? pFlag) => pFlag switch { true => "1", false => "0", null => null };
}
