/*
 * Defines the base type of the request records, the list of kinds and a factory that makes an
 * empty record for a kind. A kind passed to NewLogDataInstance selects one arm of a switch, and
 * each arm creates a new object, so records from two calls share no instance. A kind that has no
 * arm goes through _ReportUnknown, which logs it and still returns a record, so the factory itself
 * never returns null. A new kind therefore needs both an enum member and an arm in the switch.
 * Records compare by kind alone, which matters wherever they are searched for or used as keys.
 */
namespace Climbrace.Game.ServerClient;

/// <summary>The request records: each names a queued request and holds its parameters until the form is built.</summary>
public sealed partial class GameLogger : Component
{
    /// <summary>The kinds of requests. They appear in log lines only and are never sent.</summary>
    public enum LogType
    {
        /// <summary>
        /// Numbering starts at 0 and runs on by one up to BuyShopItem, which is 40. TutorialList is
        /// then set to 43, so 41 and 42 have no name, and RankEnterCoolTime ends at 55. Inserting a
        /// member in the middle shifts the numbers after it as far as the next explicit value. None
        /// and Maintenance have no arm in NewLogDataInstance, so asking for either one logs an
        /// error.
        /// </summary>
        None, DuduLogin, RecordPlay, RecordGold, RecordCharacter, ChangeNickname, RecordFaceBookFirstLogin,
        RecordFaceBookFeedShare, CheckAlive, CheckPrevLogin, Login, UserInfo, AccountMapping, Insurance, ChannelOpen,
        DailyReward, CharacterList, CharacterUpgrade, FreeChargeList, GetFreeChargeReward, ShowMeTheMoney, FriendList,
        RequestFriend, GiftList, GetGift, GetAllGift, OfferWallReward, QuestList, GetQuestReward, AccessoryList,
        AccGacha, CharAccessory, AccDismantle, AccCraft, GetBoxRewardList, ReqStartBoxReward, GetBoxReward,
        GetImmediatelyBoxReward, ReqOneMoreBoxReward, ShopItemList, BuyShopItem, TutorialList = 43, CompleteTutorialID,
        Maintenance, RefillTutorialGold, TutorialMatchResult, TreasureBoxWatchAd, FreebieBoxWatchAd, UnRegist,
        LobbyNotice, GetCompetition, CouponReward, LastRankReward, RankEnterCoolTime,
    }

    /// <summary>The base of all records. Two records are equal when they name the same kind of request.</summary>
    public abstract class LogData(LogType pLogType)
    {
        /// <summary>
        /// Reads the constructor argument and has no setter, so the kind stays fixed for the life
        /// of the record. Equals and GetHashCode both rest on it.
        /// </summary>
        public LogType vLogType => pLogType;

        /// <summary>
        /// Parameters take no part here: two RecordGold records with different amounts are equal,
        /// so a search by equality finds the first of that kind. Null and objects of other classes
        /// fail the pattern and give false. The == operator is not overloaded in this class and
        /// still compares references.
        /// </summary>
        public override bool Equals(object? pOther) => pOther is LogData other && other.vLogType == vLogType;

        /// <summary>
        /// Must use the same value as Equals, because equal records need equal hashes. Login, for
        /// example, hashes to 10 whatever the record holds.
        /// </summary>
        public override int GetHashCode() => (int)vLogType;
    }

    /// <summary>An empty record of the type. A type without a record is logged and yields a login record.</summary>
    public static LogData NewLogDataInstance(LogType pLogType) => pLogType switch
    {
        LogType.DuduLogin => new DuduLoginData(),
        LogType.RecordPlay => new RecordPlayData(),
        LogType.RecordGold => new RecordGoldData(),
        LogType.RecordCharacter => new RecordCharacterData(),
        LogType.ChangeNickname => new ChangeNicknameData(),
        LogType.RecordFaceBookFirstLogin => new FaceBookLoginData(),
        LogType.RecordFaceBookFeedShare => new FaceBookFeedShareData(),
        LogType.CheckAlive => new CheckAliveData(),
        LogType.CheckPrevLogin => new CheckPrevLoginData(),
        LogType.Login => new LoginData(),
        LogType.UserInfo => new GameUserInfoData(),
        LogType.AccountMapping => new AccountMappingData(),
        LogType.Insurance => new InsuranceData(),
        LogType.ChannelOpen => new ChannelOpenData(),
        LogType.DailyReward => new DailyRewardData(),
        LogType.CharacterList => new CharacterListData(),
        LogType.CharacterUpgrade => new CharacterUpgradeData(),
        LogType.FreeChargeList => new FreeChargeListData(),
        LogType.GetFreeChargeReward => new GetFreeChargeReward(),
        LogType.ShowMeTheMoney => new ShowMeTheMoney(),
        LogType.FriendList => new FriendListData(),
        LogType.RequestFriend => new RequestFriendData(),
        LogType.GiftList => new GiftList(),
        LogType.GetGift => new GetGift(),
        LogType.GetAllGift => new GetAllGift(),
        LogType.OfferWallReward => new OfferWallReward(),
        LogType.QuestList => new QuestListData(),
        LogType.GetQuestReward => new GetQuestRewardData(),
        LogType.AccessoryList => new AccessoryList(),
        LogType.AccGacha => new AccGacha(),
        LogType.CharAccessory => new CharAccessory(),
        LogType.AccDismantle => new AccDismantle(),
        LogType.AccCraft => new AccCraft(),
        LogType.GetBoxRewardList => new GetBoxRewardList(),
        LogType.ReqStartBoxReward => new ReqStartBoxReward(),
        LogType.GetBoxReward => new GetBoxReward(),
        LogType.GetImmediatelyBoxReward => new GetImmediatelyBoxReward(),
        LogType.ReqOneMoreBoxReward => new ReqOneMoreBoxReward(),
        LogType.ShopItemList => new ReqShopItemList(),
        LogType.BuyShopItem => new ReqBuyShopItem(),
        LogType.TutorialList => new TutorialList(),
        LogType.CompleteTutorialID => new CompleteTutorialID(),
        LogType.RefillTutorialGold => new RefillTutorialGold(),
        LogType.TutorialMatchResult => new TutorialMatchResult(),
        LogType.TreasureBoxWatchAd => new TreasureBoxWatchAd(),
        LogType.FreebieBoxWatchAd => new FreebieBoxWatchAd(),
        LogType.UnRegist => new UnRegist(),
        LogType.LobbyNotice => new LobbyNotice(),
        LogType.GetCompetition => new GetCompetition(),
        LogType.CouponReward => new CouponReward(),
        LogType.LastRankReward => new LastRankReward(),
        LogType.RankEnterCoolTime => new RankEnterCoolTime(),
        _ => _ReportUnknown(pLogType),
    };

    /// <summary>
    /// Serves as the default arm of the switch, which needs a value there. Returning a record
    /// instead of throwing lets the caller carry on, so the log line is the only sign that the kind
    /// had no arm.
    /// </summary>
    private static LoginData _ReportUnknown(LogType pLogType)
    {
        // The message shows the member's name, or the bare number when the value has none, such as
        // 41.
        Logger.LogError($"LogData NewInstance - not found log type - {pLogType}");
        // The return type makes this a new LoginData with nothing filled in.
        return new();
    }
}
