/*
 * Holds the key texts under which values are looked up in parsed replies, grouped in one nested
 * class for each kind of object. Readers pass a constant to a JSON helper, as ShopItem.Init does
 * with GetInt, GetDate and GetText, and that helper decides the type of the value. Each text has
 * to match what the server sends, so a constant may be renamed freely while its value may not. The
 * groups repeat names such as cGSN and cREWARD, so readers qualify a constant with its class. The
 * constants are compiled into the code that uses them, so an assembly that refers to them must be
 * rebuilt after a change.
 */
namespace Climbrace.Game.ServerClient;

/// <summary>The keys of the objects in the game server's replies.</summary>
public static class ReplyColumns
{
    /// <summary>
    /// Some of these keys also occur outside a full user object: PurchaseResultData reads the three
    /// balances from the "updated" part of a purchase reply.
    /// </summary>
    public static class UserInfo
    {
        public const string cGSN = "gsn";
        public const string cUDID = "udid";
        public const string cID = "id";
        /// <summary>
        /// The constant's name has no K, but the key is the ordinary "nickname", the same text as
        /// FriendInfo.cNICKNAME.
        /// </summary>
        public const string cNICNAME = "nickname";
        public const string cACCOUNT_TYPE = "account_type";
        public const string cCOUNTRY = "country";
        /// <summary>
        /// Balances are read with GetLong in PurchaseResultData, whereas the amounts added by a
        /// purchase are read with GetInt under keys of their own, such as "add_gold".
        /// </summary>
        public const string cGOLD = "gold";
        public const string cDIAMOND = "diamond";
        /// <summary>
        /// A separate balance from "diamond": a purchase reply carries both, and they are kept in
        /// two properties.
        /// </summary>
        public const string cPAY_DIAMOND = "pay_diamond";
        public const string cCRAFT_POINT = "craft_point";
        public const string cTUTORIAL_WIN_COUNT = "tutorial_win_count";
        public const string cWIN = "win";
        public const string cLOSE = "lose";
        public const string cDRAW = "draw";
        public const string cWINNING_STREAK = "winning_streak";
        public const string cLOSING_STREAK = "losing_streak";
        public const string cVERSION = "version";
        public const string cOS = "os";
        public const string cINSURANCE = "insurance";
        public const string cSTARTPACKAGE = "start_package";
        public const string cPLATFORM = "platform";
        public const string cPLATFORM_ID = "platform_id";
        public const string cPROFILE_IMAGE_URL = "profile_image_url";
        public const string cUNREGIST = "unregist";
        public const string cJOIN_DATE = "join_date";
        public const string cJOIN_DATE_LOCAL = "join_date_local";
        public const string cLOGIN_DATE = "login_date";
        public const string cLOGIN_DATE_LOCAL = "login_date_local";
        public const string cSLEEP_USER_FLAG = "sleep_user_flag";
        public const string cFREEBIEBOX_WATCH_AD_FLAG = "freebiebox_watchad_flag";
    }

    public static class CharacterInfo
    {
        public const string cGSN = "gsn";
        /// <summary>
        /// The user is under "user_id" here and in QuestInfo, whereas UserInfo has the key "id".
        /// </summary>
        public const string cUSER_ID = "user_id";
        public const string cCHAR_NUMBER = "char_number";
        public const string cJUMP_FACTOR = "jump_factor";
        public const string cSPRING_FACTOR = "spring_factor";
        /// <summary>
        /// This key and the next contain a capital letter, unlike their neighbours, and have to
        /// keep it.
        /// </summary>
        public const string cSKILLA_FACTOR = "skillA_factor";
        public const string cSKILLB_FACTOR = "skillB_factor";
        public const string cDELAY_FACTOR = "delay_factor";
        public const string cACC_NECKLACE = "acc_necklace";
        public const string cACC_LEFT_RING = "acc_left_ring";
        public const string cACC_RIGHT_RING = "acc_right_ring";
        public const string cCREATE_DATE = "create_date";
        public const string cCREATE_DATE_LOCAL = "create_date_local";
    }

    public static class FriendInfo
    {
        public const string cOWNER_ID = "owner_id";
        public const string cFOLLOWER_ID = "follower_id";
        public const string cWIN = "win";
        public const string cLOSE = "lose";
        public const string cDRAW = "draw";
        public const string cRELATION_STATUS = "relation_status";
        public const string cFOLLOWING_DATE = "following_date";
        /// <summary>
        /// The name starts with a capital C, as do CPLATFORM_FRIEND and QuestInfo.CCOMPLETE. C#
        /// names are case-sensitive, so callers must write it this way.
        /// </summary>
        public const string CLOGIN_DATE = "login_date";
        public const string cPLATFORM_ID = "platform_id";
        public const string cPLATFORM = "platform";
        public const string CPLATFORM_FRIEND = "platform_friend";
        public const string cCOUNTRY = "country";
        public const string cNICKNAME = "nickname";
        public const string cPROFILE_IMAGE_URL = "profile_image_url";
    }

    public static class FreeRewardInfo
    {
        public const string cID = "id";
        public const string cGOLD = "gold";
        public const string cDIAMOND = "diamond";
        /// <summary>
        /// Name and key differ: this is "free_reward_type", while the constant of the same name in
        /// DailyRewardInfo is "reward_type". The two cannot stand in for each other.
        /// </summary>
        public const string cREWARD_TYPE = "free_reward_type";
        public const string cREWARD_DATE = "recv_date";
        public const string cTODAY_COUNT = "today_count";
        /// <summary>
        /// This key and the next are in camel case, not in the underscore style of the rest of the
        /// group.
        /// </summary>
        public const string cRESULT_VALUE = "resultValue";
        public const string cADD_VALUE = "addValue";
    }

    public static class GiftInfo
    {
        public const string cGSN = "gsn";
        public const string cSENDER_NICKNAME = "sender_nickname";
        public const string cGIFT_MSG = "gift_msg";
        public const string cGIFT_TYPE = "gift_type";
        public const string cGIFT_VAR = "gift_var";
        public const string cGIFT_COUNT = "gift_count";
    }

    public static class QuestInfo
    {
        public const string cUSER_ID = "user_id";
        public const string cQUEST_ID = "quest_id";
        public const string cQUEST_TYPE = "quest_type";
        public const string cQUEST_GROUP = "quest_group";
        public const string cCURRENT_COUNT = "current_count";
        /// <summary>
        /// Three keys of this group begin with "complete", so a lookup needs the full text:
        /// "complete", "complete_count" or "complete_goal".
        /// </summary>
        public const string CCOMPLETE = "complete";
        public const string cCOMPLETE_COUNT = "complete_count";
        public const string cQUEST_CATEGORY = "quest_category";
        public const string cOPTIONAL_DATA = "optional_data";
        public const string cCOMPLETE_GOAL = "complete_goal";
        public const string cREWARD = "reward";
    }

    public static class StatInfo
    {
        public const string cCHANNEL = "channel";
        public const string cWIN = "win";
        public const string cOPEN = "open";
        /// <summary>
        /// The key is "recv_reward", not the plain "reward" that cREWARD stands for in QuestInfo
        /// and DailyRewardInfo.
        /// </summary>
        public const string cREWARD = "recv_reward";
    }

    public static class AccInfo
    {
        public const string cACC_SN = "acc_sn";
        public const string cACC_ID = "acc_id";
        public const string cCREATE_DATE = "create_date";
        public const string cACC_LIST = "acc_list";
    }

    public static class BoxRewardInfo
    {
        /// <summary>
        /// Ends in a capital "ID", while the next key ends in a lower-case "idx".
        /// </summary>
        public const string cLINE_ID = "line_ID";
        public const string cLINE_IDX = "line_idx";
        public const string cRECEIVED_IDX = "received_idx";
        public const string cCOOLTIME = "box_cooltime";
        /// <summary>
        /// The words are in a different order in the name and in the key, which is "ad_watch_flag".
        /// </summary>
        public const string cWATCH_AD_FLAG = "ad_watch_flag";
    }

    /// <summary>
    /// ShopItem.Init reads all of these keys except cGSN, and reads them again from the "shop_item"
    /// object after a purchase. A key added here has no effect on a ShopItem until Init reads it
    /// too.
    /// </summary>
    public static class ShopItemInfo
    {
        public const string cGSN = "gsn";
        public const string cSHOP_CATEGORY = "shop_category";
        /// <summary>
        /// Cast to E_SHOP_ITEM_TYPE. For a Package, the item index also serves as the id that finds
        /// the contents in VuzaBoxRewardSpecTable.
        /// </summary>
        public const string cITEM_TYPE = "item_type";
        public const string cITEM_INDEX = "item_index";
        /// <summary>
        /// Works as a switch for the next key: the expiry date applies only when this is 1 or more.
        /// </summary>
        public const string cTIME_LIMIT = "time_limit";
        public const string cEXPIRE_DATE = "expire_date";
        /// <summary>
        /// A position of 0 hides the item, so visible items need another value.
        /// </summary>
        public const string cSORT_ORDER = "sort_order";
        /// <summary>
        /// A limit, not the number bought so far, which is under "current_buy_count".
        /// ShopItem.aMaxBuyCount takes the larger of this and "day_limit_count": 0 and 3 give a
        /// limit of 3, while 0 and 0 mean no limit.
        /// </summary>
        public const string cBUY_COUNT = "buy_count";
        public const string cDAY_LIMIT_COUNT = "day_limit_count";
        public const string cCURRENT_BUY_COUNT = "current_buy_count";
        public const string cITEM_NAME_TEXT_CODE = "item_name_text_code";
        public const string cITEM_TEXT_SHORT_CODE = "item_text_short_code";
        public const string cITEM_TEXT_LONG_CODE = "item_text_long_code";
        public const string cITEM_KIND1_COUNT = "item_kind1_count";
        public const string cPRICE = "price";
        /// <summary>
        /// Read as text, unlike the price, so it is not ready for arithmetic.
        /// </summary>
        public const string cDISPLAY_DISCOUNT = "display_discount";
    }

    public static class DailyRewardInfo
    {
        public const string cDAY_COUNT = "day_count";
        public const string cREWARD = "reward";
        public const string cRECEIVED = "received";
        /// <summary>
        /// Shares its text with FreeRewardInfo.cREWARD_DATE, although the names differ.
        /// </summary>
        public const string cRECV_DATE = "recv_date";
        public const string cREWARD_TYPE = "reward_type";
        public const string cHIGHLIGHT = "highlight";
    }

    public static class CompetitionInfo
    {
        public const string cCURRENT_GRADE = "current_grade";
        public const string cTRY_COUNT = "try_count";
        public const string cCURRENT_TRY_COUNT = "current_try_count";
        public const string cLAST_TRY_TIME = "last_try_time";
        public const string cLAST_GRADE = "last_grade";
        public const string cLAST_RANKING = "last_ranking";
        /// <summary>
        /// Extends the previous key by "_list", and is also distinct from "ranking_list" in
        /// CompetitionList.
        /// </summary>
        public const string cLAST_RANKING_LIST = "last_ranking_list";
        public const string cLAST_RECEIVED_REWARD = "last_received_reward";
        public const string cCREATED = "created";
    }

    /// <summary>
    /// Despite its name, this class is a set of constants like the others and holds no list. Its
    /// "reverse" and "push" entries each come as a pair of keys, one ending in "_info" and one in
    /// "_time".
    /// </summary>
    public static class CompetitionList
    {
        public const string cRANKING_LIST = "ranking_list";
        public const string cCURRENT_REVERSE_TIMES = "current_reverse_times";
        public const string cNEXT_REVERSE_INFO = "next_reverse_info";
        public const string cNEXT_REVERSE_TIME = "next_reverse_time";
        public const string cNEXT_PUSH_INFO = "next_push_info";
        public const string cNEXT_PUSH_TIME = "next_push_time";
    }
}
