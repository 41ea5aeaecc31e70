namespace Climbrace.Game.Sdk;

/// <summary>Builds request parameters by chained calls. Device and locale are always written.</summary>
public sealed class ParamBuilder
{
    private readonly LXParams mParams = new() { deviceCd = Constants.DeviceCd.IPHONE, locale = Constants.Locale.KR };

    // Kept apart because it is a text here and a number in LXParams.
    private string? mAppId;

    public ParamBuilder(string pAccessToken) => AccessToken(pAccessToken);

    public ParamBuilder(string pAppId, string pAppKey, string pAppSecret) =>
        AppId(pAppId).AppKey(pAppKey).AppSecret(pAppSecret);

    public ParamBuilder AppId(string pValue) => _Set(_ => mAppId = pValue);
    public ParamBuilder AppKey(string pValue) => _Set(bag => bag.appKey = pValue);
    public ParamBuilder AppSecret(string pValue) => _Set(bag => bag.appSecret = pValue);
    public ParamBuilder AppVersion(string pValue) => _Set(bag => bag.appVersion = pValue);
    public ParamBuilder Udid(string pValue) => _Set(bag => bag.udid = pValue);
    public ParamBuilder AccessToken(string pValue) => _Set(bag => bag.accessToken = pValue);
    public ParamBuilder Email(string pValue) => _Set(bag => bag.email = pValue);
    public ParamBuilder Password(string pValue) => _Set(bag => bag.password = pValue);
    public ParamBuilder OsVersion(string pValue) => _Set(bag => bag.osVersion = pValue);
    public ParamBuilder DeviceCd(Constants.DeviceCd pValue) => _Set(bag => bag.deviceCd = pValue);
    public ParamBuilder Locale(Constants.Locale pValue) => _Set(bag => bag.locale = pValue);
    public ParamBuilder ExtraInfo(string pValue) => _Set(bag => bag.extraInfo = pValue);
    public ParamBuilder DeviceToken(string pValue) => _Set(bag => bag.deviceToken = pValue);
    public ParamBuilder ExternAccessToken(string pValue) => _Set(bag => bag.externAccessToken = pValue);
    public ParamBuilder MemberId(string pValue) => _Set(bag => bag.memberId = pValue);
    public ParamBuilder MemberIds(string pValue) => _Set(bag => bag.memberIds = pValue);
    public ParamBuilder Member_Ids(string pValue) => _Set(bag => bag.member_ids = pValue);
    public ParamBuilder Allow(bool pValue) => _Set(bag => bag.allow = pValue);
    public ParamBuilder Message(string pValue) => _Set(bag => bag.message = pValue);
    public ParamBuilder Nickname(string pValue) => _Set(bag => bag.nickname = pValue);
    public ParamBuilder ProfileImgUrl(string pValue) => _Set(bag => bag.profileImgUrl = pValue);
    public ParamBuilder PhoneNumber(string pValue) => _Set(bag => bag.phoneNumber = pValue);
    public ParamBuilder Code(string pValue) => _Set(bag => bag.code = pValue);
    public ParamBuilder Use(bool pValue) => _Set(bag => bag.use = pValue);
    public ParamBuilder AppFriendOnly(bool pValue) => _Set(bag => bag.appFriendOnly = pValue);
    public ParamBuilder LXFriendOnly(bool pValue) => _Set(bag => bag.lxFriendOnly = pValue);
    public ParamBuilder Score(long pValue) => _Set(bag => bag.score = pValue);
    public ParamBuilder ItemTitle(string pValue) => _Set(bag => bag.itemTitle = pValue);
    public ParamBuilder Start(int pValue) => _Set(bag => bag.start = pValue);
    public ParamBuilder Size(int pValue) => _Set(bag => bag.size = pValue);
    public ParamBuilder NewFriend(bool pValue) => _Set(bag => bag.newFriend = pValue);
    public ParamBuilder Provider(Constants.ServiceProvider pValue) => _Set(bag => bag.provider = pValue);
    public ParamBuilder ProviderClientId(string pValue) => _Set(bag => bag.providerClientId = pValue);
    public ParamBuilder ProviderUserSrl(string pValue) => _Set(bag => bag.providerUserSrl = pValue);
    public ParamBuilder ProviderAccessToken(string pValue) => _Set(bag => bag.providerAccessToken = pValue);
    public ParamBuilder ProviderRefershToken(string pValue) => _Set(bag => bag.providerRefreshToken = pValue);
    public ParamBuilder Ci(string pValue) => _Set(bag => bag.ci = pValue);
    public ParamBuilder CiIssueDate(string pValue) => _Set(bag => bag.ciIssueDate = pValue);
    public ParamBuilder Ad(bool pValue) => _Set(bag => bag.ad = pValue);
    public ParamBuilder AdNight(bool pValue) => _Set(bag => bag.adNight = pValue);
    public ParamBuilder MemberCi(string pValue) => _Set(bag => bag.memberCi = pValue);
    public ParamBuilder ChosenMemberId(long pValue) => _Set(bag => bag.chosenMemberId = pValue);
    public ParamBuilder MobSvc(bool pValue) => _Set(bag => bag.mobSvc = pValue);
    public ParamBuilder Privacy(bool pValue) => _Set(bag => bag.privacy = pValue);
    public ParamBuilder Offline(string pValue) => _Set(bag => bag.offline = pValue);
    public ParamBuilder IsForce(bool pValue) => _Set(bag => bag.isForce = pValue);
    public ParamBuilder Gender(string pValue) => _Set(bag => bag.gender = pValue);
    public ParamBuilder DistrictSrl(long pValue) => _Set(bag => bag.districtSrl = pValue);
    public ParamBuilder CountrySrl(long pValue) => _Set(bag => bag.countrySrl = pValue);
    public ParamBuilder Depth(int pValue) => _Set(bag => bag.depth = pValue);

    public OrderedDictionary<string, string> Build()
    {
        var parameters = mParams.ToDictionary();
        if (!string.IsNullOrEmpty(mAppId))
            parameters.Insert(0, Constants.Params.APP_ID, mAppId);
        return parameters;
    }

    private ParamBuilder _Set(Action<LXParams> pChange)
    {
        pChange(mParams);
        return this;
    }
}
