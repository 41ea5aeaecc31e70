/*
 * Defines the records that travel with queued requests, plus a group that describes play history.
 * Each record hands a fixed LogType to LogData, and that type is what the network log prints for
 * the packet. A request method fills the record when it is called, the packet holds it as LogData,
 * and the form builder gets it back by a cast to its own type once the packet is sent. Field names
 * here are not wire names: those are strings in the form builders, so a new field reaches the
 * server only when a builder adds it.
 */
using static Climbrace.Game.ServerClient.GameNetworkProtocol;

namespace Climbrace.Game.ServerClient;

public sealed partial class GameLogger
{
    // Requests without parameters, or whose parameters travel with the form builder

    public sealed class CheckAliveData() : LogData(LogType.CheckAlive);
    /// <summary>
    /// The class names do not follow the LogType names strictly, as here with UserInfo, so match a
    /// record to its request by the constructor argument.
    /// </summary>
    public sealed class GameUserInfoData() : LogData(LogType.UserInfo);
    public sealed class CharacterListData() : LogData(LogType.CharacterList);
    /// <summary>
    /// Serves both showmethemoney and addgift, which therefore look alike in the packet log.
    /// </summary>
    public sealed class ShowMeTheMoney() : LogData(LogType.ShowMeTheMoney);
    public sealed class FreeChargeListData() : LogData(LogType.FreeChargeList);
    public sealed class OfferWallReward() : LogData(LogType.OfferWallReward);
    /// <summary>
    /// Stands for two requests, getgiftcount and giftlist.
    /// </summary>
    public sealed class GiftList() : LogData(LogType.GiftList);
    public sealed class GetAllGift() : LogData(LogType.GetAllGift);
    public sealed class QuestListData() : LogData(LogType.QuestList);
    public sealed class AccessoryList() : LogData(LogType.AccessoryList);
    public sealed class AccGacha() : LogData(LogType.AccGacha);
    /// <summary>
    /// The character number, accessory and slot are held by the request's lambda, so inspecting
    /// this record in a queued packet does not show them.
    /// </summary>
    public sealed class CharAccessory() : LogData(LogType.CharAccessory);
    public sealed class AccDismantle() : LogData(LogType.AccDismantle);
    public sealed class AccCraft() : LogData(LogType.AccCraft);
    public sealed class GetBoxRewardList() : LogData(LogType.GetBoxRewardList);
    public sealed class ReqShopItemList() : LogData(LogType.ShopItemList);
    public sealed class ReqMaintenance() : LogData(LogType.Maintenance);
    public sealed class TutorialList() : LogData(LogType.TutorialList);
    public sealed class CompleteTutorialID() : LogData(LogType.CompleteTutorialID);
    public sealed class RefillTutorialGold() : LogData(LogType.RefillTutorialGold);
    public sealed class TutorialMatchResult() : LogData(LogType.TutorialMatchResult);
    public sealed class FreebieBoxWatchAd() : LogData(LogType.FreebieBoxWatchAd);
    public sealed class UnRegist() : LogData(LogType.UnRegist);
    public sealed class LobbyNotice() : LogData(LogType.LobbyNotice);
    public sealed class RankEnterCoolTime() : LogData(LogType.RankEnterCoolTime);
    public sealed class LastRankReward() : LogData(LogType.LastRankReward);
    public sealed class GetCompetition() : LogData(LogType.GetCompetition);

    // Requests about one line of reward boxes

    public abstract class BoxLineData(LogType pLogType) : LogData(pLogType)
    {
        /// <summary>
        /// Sent as line_id by the builder that the derived records share. A box request that needs
        /// a further field needs its own builder too.
        /// </summary>
        public int vLineID;
    }

    /// <summary>
    /// This and its siblings add nothing but a LogType, yet must remain separate classes for the
    /// log to tell the box requests apart.
    /// </summary>
    public sealed class ReqStartBoxReward() : BoxLineData(LogType.ReqStartBoxReward);
    public sealed class GetBoxReward() : BoxLineData(LogType.GetBoxReward);
    public sealed class GetImmediatelyBoxReward() : BoxLineData(LogType.GetImmediatelyBoxReward);
    public sealed class ReqOneMoreBoxReward() : BoxLineData(LogType.ReqOneMoreBoxReward);
    public sealed class TreasureBoxWatchAd() : BoxLineData(LogType.TreasureBoxWatchAd);

    // Other requests with parameters

    public sealed class ChangeNicknameData() : LogData(LogType.ChangeNickname)
    {
        /// <summary>
        /// The one field of this record that the changenickname form carries.
        /// </summary>
        public string vNickname = "";
        public DateTime vLogTime;
        public string vTag = "";
    }

    public sealed class InsuranceData() : LogData(LogType.Insurance)
    {
        /// <summary>
        /// An amount of gold, sent under the name insurance.
        /// </summary>
        public int vRewardGold;
    }

    public sealed class ChannelOpenData() : LogData(LogType.ChannelOpen)
    {
        public int vChannel;
    }

    public sealed class DailyRewardData() : LogData(LogType.DailyReward)
    {
        public int vDayCount;
        public int vType;
    }

    public sealed class CharacterUpgradeData() : LogData(LogType.CharacterUpgrade)
    {
        public int vUpgradeCharacter;
        /// <summary>
        /// Holds the number of a CharactetUpgradeType, cast by Request_CharacterUpgrade before it
        /// is stored.
        /// </summary>
        public int vUpgradeType;
        /// <summary>
        /// Local time of the call, turned into JavaScript milliseconds only when the form is built.
        /// </summary>
        public DateTime vLogLocalTime;
    }

    public sealed class CheckPrevLoginData() : LogData(LogType.CheckPrevLogin)
    {
        /// <summary>
        /// Sent as id, in the place where the base form would put the account guid.
        /// </summary>
        public string vDuduLoginId = "";
    }

    /// <summary>
    /// Holds only what is known at the call. The device id, app version, os code and login date are
    /// added by _MakeLoginForm at the send.
    /// </summary>
    public sealed class LoginData() : LogData(LogType.Login)
    {
        public string vDuduLoginId = "";
        public int vAccountType;
        public string vPlatform = "";
        public string vCountry = "";
        public string vPlatformId = "";
        public string vPlatformNickname = "";
        public string vProfileImageURL = "";
        public string vConflictId = "";
        /// <summary>
        /// The offset from UTC in whole minutes, not a TimeSpan: UTC+9 gives 540 and UTC-3:30 gives
        /// -210. It is sent as time_zone_offset.
        /// </summary>
        public long vTimeSpan;
    }

    public sealed class AccountMappingData() : LogData(LogType.AccountMapping)
    {
        public string vConflictId = "";
        public string vChoiceId = "";
    }

    public sealed class FriendListData() : LogData(LogType.FriendList)
    {
        /// <summary>
        /// The caller's list itself, serialised at the send, so it must not be edited while the
        /// request waits.
        /// </summary>
        public List<string> vPlatformFriends = [];
    }

    public sealed class RequestFriendData() : LogData(LogType.RequestFriend)
    {
        public string vOtherID = "";
        public string vRelationStatus = "";
    }

    public sealed class GetFreeChargeReward() : LogData(LogType.GetFreeChargeReward)
    {
        /// <summary>
        /// Sent as free_reward_type, unlike the vType of DailyRewardData, which is sent as type.
        /// </summary>
        public int vType;
        public int vDeltaValue;
    }

    public sealed class GetGift() : LogData(LogType.GetGift)
    {
        public int vGsn;
    }

    public sealed class GetQuestRewardData() : LogData(LogType.GetQuestReward)
    {
        /// <summary>
        /// Refers to the caller's list and becomes a JSON array in the quests field.
        /// </summary>
        public List<int> vQuestIds = [];
    }

    /// <summary>
    /// All five fields go into the buyShopItem form, in the order declared here.
    /// </summary>
    public sealed class ReqBuyShopItem() : LogData(LogType.BuyShopItem)
    {
        public int vShopCategory;
        public int vItemType;
        public int vItemIndex;
        public int vItemKind1Count;
        public int vPrice;
    }

    /// <summary>
    /// Used by the player's coupon request and by the operator coupon requests, whose ids travel as
    /// text in the form builder.
    /// </summary>
    public sealed class CouponReward() : LogData(LogType.CouponReward)
    {
        public int vCouponID;
    }

    // Play history. The backend keeps its own ledger, so no request sends these.

    public sealed class DuduLoginData() : LogData(LogType.DuduLogin)
    {
        public string vDuduLoginId = "";
        public string vTag = "";
    }

    public sealed class RecordPlayData() : LogData(LogType.RecordPlay)
    {
        /// <summary>
        /// A DateTime cannot be null, so a time left unset reads as 1 January of year 1.
        /// </summary>
        public DateTime vLogTime;
        public DateTime vStartTime;
        public int vPlayCharacterCode;
        public int vRecordHeight;
        public int vBestHeight;
        public int vSkillACount;
        public int vSkillBCount;
        public int vTotalRanking;
        public int vRewardGold;
        public int vFinalGold;
        /// <summary>
        /// Kept as an enum, whereas CharacterUpgradeData stores its enum as an int for the form.
        /// </summary>
        public PlayEndType vPlayEndType;
        public string vTag = "";
    }

    public sealed class RecordGoldData() : LogData(LogType.RecordGold)
    {
        public DateTime vLogTime;
        public int vChangeGold;
        public GoldChangeType vGoldChangeType;
        public string vTag = "";
    }

    /// <summary>
    /// Has two enum fields of different types, one for the change and one for the unlock, so
    /// neither can be assigned to the other by mistake.
    /// </summary>
    public sealed class RecordCharacterData() : LogData(LogType.RecordCharacter)
    {
        public DateTime vLogTime;
        public int vChangeCharacter;
        public CharacterChangeType vCharacterChangeType;
        public int vChangeGold;
        public int vFinalGold;
        public int vChangeCharacterSpecNo;
        public CharacterUnlockType vCharacterUnlockType;
        public string vTag = "";
    }

    /// <summary>
    /// Its LogType is RecordFaceBookFirstLogin, which is narrower than the class name suggests.
    /// </summary>
    public sealed class FaceBookLoginData() : LogData(LogType.RecordFaceBookFirstLogin)
    {
        public int vChangeGold;
        public DateTime vLogTime;
        public string vTag = "";
    }

    public sealed class FaceBookFeedShareData() : LogData(LogType.RecordFaceBookFeedShare)
    {
        public int vChangeGold;
        public int vFeedShareCount;
        /// <summary>
        /// Separate from vLogTime, and setting one does not fill in the other.
        /// </summary>
        public DateTime vFeedShareTime;
        public DateTime vLogTime;
        public string vTag = "";
    }
}
