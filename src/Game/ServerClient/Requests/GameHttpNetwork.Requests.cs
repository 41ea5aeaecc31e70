/*
 * Turns each game action into a named HTTP request and puts it in the queue that the sender loop
 * empties one at a time. A public method passes a record, a request name and a form builder to
 * _Request, which wraps them in an HttpPacket. The builder runs only when the loop reaches the
 * packet, so session and account ids are those of the moment of sending, and a retried packet
 * builds its form afresh. Parameters travel either in a typed record or, for the LogType overload,
 * in the lambda that adds fields to the base form. A login is accepted only after some other
 * request has been answered.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using static Climbrace.Game.ServerClient.GameLogger;
using static Climbrace.Game.ServerClient.GameNetworkProtocol;

namespace Climbrace.Game.ServerClient;

// The catalogue of requests: their names and form fields, in wire order. Lists are serialised when the request is sent.
public sealed partial class GameHttpNetwork
{
    // The server reserves 2 for development tools.
    private const int cOsCode = 0;

    /// <summary>
    /// Indexed by pTestType in Request_TestGMCoupon, so the order is part of that method's
    /// contract: 0 is gmCouponCreateRandomSrl, 4 is gmCouponDeleteRandomSrl, 8 is
    /// gmCouponFindCouponGroup. Inserting a name in the middle shifts the meaning of the numbers
    /// after it, and the first entry doubles as the fallback.
    /// </summary>
    private static readonly string[] cGMCouponRequests =
    [
        "gmCouponCreateRandomSrl", "gmCouponCreateSpecialWord",
        "gmCouponUpdateRandomSrl", "gmCouponUpdateSpecialWord",
        "gmCouponDeleteRandomSrl", "gmCouponDeleteSpecialWord",
        "gmCouponFindUserHistory", "gmCouponFindCouponAll", "gmCouponFindCouponGroup",
    ];

    // Session

    public void Request_Check_Alive(OnResponseDelegate? pCallback) =>
        _Request(NewLogDataInstance(LogType.CheckAlive), "alive", pCallback, _ => []);

    /// <summary>
    /// Builds its form from the device id and the given member id instead of the base form, so it
    /// needs no session and can be sent before a login.
    /// </summary>
    public void Request_Check_PrevLogin(string pMemberId, OnResponseDelegate? pCallback) =>
        _Request(new CheckPrevLoginData { vDuduLoginId = pMemberId }, "checkprevlogin", pCallback,
            data => new HttpForm().Add("udid", Device.Id).Add("id", data.vDuduLoginId));

    /// <summary>Does nothing, and never calls back, until another request has reached the server.</summary>
    public void Request_Login(string pMemberId, int pAccountType, string pPlatform, string pPlatformId,
        string pPlatformNickname, string pProfileImageURL, string pCountry, string pConflictId, OnResponseDelegate? pCallback)
    {
        // Tested at the call, not at the send, so a Check_Alive that is still queued does not
        // count. Calling Request_Login from that request's callback works, because _OnReply marks
        // the server online before it invokes the callback.
        if (!aIsConnected)
            return;

        // Fixes the parameters and the time zone offset now, so a retried login repeats them even
        // if the device settings change in between.
        var login = new LoginData
        {
            vDuduLoginId = pMemberId,
            vAccountType = pAccountType,
            vPlatform = pPlatform,
            vCountry = pCountry,
            vPlatformId = pPlatformId,
            vPlatformNickname = pPlatformNickname,
            vProfileImageURL = pProfileImageURL,
            vConflictId = pConflictId,
            vTimeSpan = (long)HostTime.Zone.GetUtcOffset(HostTime.UtcNow).TotalMinutes,
        };
        // The lambda runs on each attempt, so a login that is sent again after a transport error
        // also starts again from sequence 0.
        _Request(login, "login", pCallback, data =>
        {
            vHttpConnector.aHttpSeq = 0; // not earlier: requests queued before the login belong to the old session
            return _MakeLoginForm(data);
        });
    }

    public void Request_UserInfo(OnResponseDelegate? pCallback) => _Request(LogType.UserInfo, "userinfo", pCallback);

    public void Request_LobbyNotice(List<JsonObject> pLatencies, OnResponseDelegate? pCallback) =>
        _Request(LogType.LobbyNotice, "lobbynotice", pCallback, form => form
            .Add("lang", $"{LocalizingTable.get.aLanguage}".ToLowerInvariant())
            .Add("latencys", JsonSerializer.Serialize(pLatencies)));

    // Account

    public void Request_SetNickname(string pNickname, OnResponseDelegate? pCallback) =>
        _Request(new ChangeNicknameData { vNickname = pNickname }, "changenickname", pCallback,
            data => _MakeBaseForm().Add("nickname", data.vNickname));

    /// <summary>
    /// Sends the conflict id under the same field name as the login form does, together with the id
    /// that was chosen.
    /// </summary>
    public void Request_AccountMapping(string pConflictId, string pChoiceId, OnResponseDelegate? pCallback) =>
        _Request(new AccountMappingData { vConflictId = pConflictId, vChoiceId = pChoiceId }, "accountMapping", pCallback,
            data => _MakeBaseForm().Add("conflict_id", data.vConflictId).Add("choice_id", data.vChoiceId));

    /// <summary>
    /// The base form alone tells the server which account is meant. Nothing is cleared on the
    /// client here, so any local clean-up has to happen in the callback.
    /// </summary>
    public void Request_UnRegist(OnResponseDelegate? pCallback) => _Request(LogType.UnRegist, "unRegist", pCallback);

    // Tutorial

    public void Request_TutorialList(OnResponseDelegate? pCallback) =>
        _Request(LogType.TutorialList, "tutoriallist", pCallback);

    public void Request_CompleteTutorialID(int pTutorialId, int pSelectCharId, OnResponseDelegate? pCallback) =>
        _Request(LogType.CompleteTutorialID, "tutorialclear", pCallback,
            form => form.Add("tutorial_clear_id", pTutorialId).Add("select_char_id", pSelectCharId));

    public void Request_RefillTutorialGold(OnResponseDelegate? pCallback) =>
        _Request(LogType.RefillTutorialGold, "tutorialrefillgold", pCallback);

    /// <summary>
    /// The tutorial id goes under tutorial_clear_id, the same field that tutorialclear uses, so
    /// only the request name tells the server which of the two is meant. The win flag is passed on
    /// as the integer given.
    /// </summary>
    public void Request_UpdateTutorialMatchResult(int pTutorialId, int pIsWin, OnResponseDelegate? pCallback) =>
        _Request(LogType.TutorialMatchResult, "tutorialmatchresult", pCallback,
            form => form.Add("tutorial_clear_id", pTutorialId).Add("isWin", pIsWin));

    // Characters and accessories

    public void Request_CharacterList(OnResponseDelegate? pCallback) =>
        _Request(LogType.CharacterList, "charlist", pCallback);

    /// <summary>
    /// The upgrade type is cast to int for the form, which makes the numeric values of
    /// CharactetUpgradeType part of the wire format. Renumbering that enum would change what the
    /// server receives.
    /// </summary>
    public void Request_CharacterUpgrade(int pCharNumber, CharactetUpgradeType pUpgradeType, OnResponseDelegate? pCallback)
    {
        // The local time is taken here, when the upgrade is asked for. Time spent in the queue or
        // in retries therefore does not move upgrade_date_local.
        var upgrade = new CharacterUpgradeData
        {
            vUpgradeCharacter = pCharNumber,
            vUpgradeType = (int)pUpgradeType,
            vLogLocalTime = HostTime.LocalNow,
        };
        _Request(upgrade, "charupgrade", pCallback, data => _MakeBaseForm()
            .Add("char_number", data.vUpgradeCharacter)
            .Add("upgrade_type", data.vUpgradeType)
            .Add("upgrade_date_local", NodeUtil.GetLocalJavaScriptMilliseconds(data.vLogLocalTime)));
    }

    public void Request_AccessoryList(OnResponseDelegate? pCallback) =>
        _Request(LogType.AccessoryList, "acclist", pCallback);

    public void Request_AccGacha(int pGachaIndex, OnResponseDelegate? pCallback) =>
        _Request(LogType.AccGacha, "accGacha", pCallback, form => form.Add("gacha_index", pGachaIndex));

    /// <param name="pAccSN">"0" takes the accessory in that slot off.</param>
    public void Request_CharAccessory(int pCharNumber, string pAccSN, int pParts, OnResponseDelegate? pCallback) =>
        _Request(LogType.CharAccessory, "charAcc", pCallback,
            form => form.Add("char_number", pCharNumber).Add("acc_sn", pAccSN).Add("parts", pParts));

    /// <summary>
    /// The lambda keeps the caller's own list, not a copy. Changing or clearing it before the
    /// packet is sent changes which accessories are dismantled, so pass a list that nobody else
    /// edits.
    /// </summary>
    public void Request_AccDismantle(List<string> pAccSNs, OnResponseDelegate? pCallback) =>
        _Request(LogType.AccDismantle, "accDismantleMulti", pCallback,
            form => form.Add("acc_sn_list", JsonSerializer.Serialize(pAccSNs)));

    public void Request_AccCraft(int pAccId, OnResponseDelegate? pCallback) =>
        _Request(LogType.AccCraft, "accCraft", pCallback, form => form.Add("acc_id", pAccId));

    // Shop

    public void Request_ShopItemList(OnResponseDelegate? pCallback) =>
        _Request(LogType.ShopItemList, "shopItemList", pCallback);

    /// <summary>
    /// The figures are copied into the record, so a retry repeats the same purchase at the same
    /// price. A NoResponse error is not retried by _OnTransportError, since an unanswered purchase
    /// may already have been carried out.
    /// </summary>
    public void Request_BuyShopItem(
        int pShopCategory, int pItemType, int pItemIndex, int pItemKind1Count, int pPrice, OnResponseDelegate? pCallback)
    {
        var purchase = new ReqBuyShopItem
        {
            vShopCategory = pShopCategory,
            vItemType = pItemType,
            vItemIndex = pItemIndex,
            vItemKind1Count = pItemKind1Count,
            vPrice = pPrice,
        };
        _Request(purchase, "buyShopItem", pCallback, data => _MakeBaseForm()
            .Add("shop_category", data.vShopCategory)
            .Add("item_type", data.vItemType)
            .Add("item_index", data.vItemIndex)
            .Add("item_kind1_count", data.vItemKind1Count)
            .Add("price", data.vPrice));
    }

    // Reward boxes

    public void Request_GetBoxRewardList(OnResponseDelegate? pCallback) =>
        _Request(LogType.GetBoxRewardList, "getboxrewardlist", pCallback);

    /// <summary>
    /// The five requests that take a line id send identical forms and differ in request name and
    /// record type. The record type sets the log type, and the name alone tells the server what to
    /// do with the line.
    /// </summary>
    public void Request_ReqStartBoxReward(int pLineID, OnResponseDelegate? pCallback) =>
        _Request(new ReqStartBoxReward { vLineID = pLineID }, "reqstartboxreward", pCallback, _MakeBoxLineForm);

    public void Request_GetBoxReward(int pLineID, OnResponseDelegate? pCallback) =>
        _Request(new GetBoxReward { vLineID = pLineID }, "getboxreward", pCallback, _MakeBoxLineForm);

    public void Request_GetImmediatelyBoxReward(int pLineID, OnResponseDelegate? pCallback) =>
        _Request(new GetImmediatelyBoxReward { vLineID = pLineID }, "getimmediatelyboxreward", pCallback, _MakeBoxLineForm);

    public void Request_ReqOneMoreBoxReward(int pLineID, OnResponseDelegate? pCallback) =>
        _Request(new ReqOneMoreBoxReward { vLineID = pLineID }, "reqonemoreopenbox", pCallback, _MakeBoxLineForm);

    public void Request_TreasureBoxWatchAd(int pLineID, OnResponseDelegate? pCallback) =>
        _Request(new TreasureBoxWatchAd { vLineID = pLineID }, "reqTreasureBoxWatchAd", pCallback, _MakeBoxLineForm);

    // Free rewards

    public void Request_FreeChargeRewardList(OnResponseDelegate? pCallback) =>
        _Request(LogType.FreeChargeList, "freerewardlist", pCallback);

    public void Request_GetFreeChargeReward(int pFreeRewardType, int pDeltaValue, OnResponseDelegate? pCallback) =>
        _Request(new GetFreeChargeReward { vType = pFreeRewardType, vDeltaValue = pDeltaValue }, "getfreechargereward",
            pCallback, data => _MakeBaseForm().Add("free_reward_type", data.vType).Add("delta_value", data.vDeltaValue));

    public void Request_FreebieBoxWatchAd(OnResponseDelegate? pCallback) =>
        _Request(LogType.FreebieBoxWatchAd, "reqFreebieBoxWatchAd", pCallback);

    /// <summary>
    /// The name on the wire is updatediamond, while the packet log shows OfferWallReward, so search
    /// for both when tracing this call.
    /// </summary>
    public void Request_Offerwall_Reward(OnResponseDelegate? pCallback) =>
        _Request(LogType.OfferWallReward, "updatediamond", pCallback);

    public void Request_Insurance(int pRewardGold, OnResponseDelegate? pCallback) =>
        _Request(new InsuranceData { vRewardGold = pRewardGold }, "getInsurance", pCallback,
            data => _MakeBaseForm().Add("insurance", data.vRewardGold));

    public void Request_ChannelOpen(int pChannel, OnResponseDelegate? pCallback) =>
        _Request(new ChannelOpenData { vChannel = pChannel }, "getChannelOpenReward", pCallback,
            data => _MakeBaseForm().Add("channel", data.vChannel));

    // Quests and attendance

    public void Request_QuestList(OnResponseDelegate? pCallback) => _Request(LogType.QuestList, "questlist", pCallback);

    /// <summary>
    /// The ids go as JSON text in a single field, so quests 3 and 7 give "[3,7]". An empty list is
    /// still sent, as "[]". The record refers to the caller's list, which must stay unchanged until
    /// the send.
    /// </summary>
    public void Request_GetQuestReward(List<int> pQuestIds, OnResponseDelegate? pCallback) =>
        _Request(new GetQuestRewardData { vQuestIds = pQuestIds }, "getquestreward", pCallback,
            data => _MakeBaseForm().Add("quests", JsonSerializer.Serialize(data.vQuestIds)));

    /// <summary>
    /// The wire order is that of the Add calls, type before day_count, whatever order the record
    /// declares its fields in.
    /// </summary>
    public void Request_ReceiveDailyReward(int pType, int pDayCount, OnResponseDelegate? pCallback) =>
        _Request(new DailyRewardData { vType = pType, vDayCount = pDayCount }, "receiveDailyReward", pCallback,
            data => _MakeBaseForm().Add("type", data.vType).Add("day_count", data.vDayCount));

    // Gifts and coupons

    public void Request_GetGiftCount(OnResponseDelegate? pCallback) =>
        _Request(LogType.GiftList, "getgiftcount", pCallback);

    /// <summary>
    /// Shares LogType.GiftList with getgiftcount, so the packet log shows the same type for both
    /// and only the request name separates them.
    /// </summary>
    public void Request_GiftList(OnResponseDelegate? pCallback) => _Request(LogType.GiftList, "giftlist", pCallback);

    public void Request_GetGift(int pGsn, OnResponseDelegate? pCallback) =>
        _Request(new GetGift { vGsn = pGsn }, "getgift", pCallback, data => _MakeBaseForm().Add("gsn", data.vGsn));

    public void Request_GetAllGift(OnResponseDelegate? pCallback) => _Request(LogType.GetAllGift, "getallgift", pCallback);

    /// <summary>
    /// The coupon id is text and stays in the lambda; the record made for this request only
    /// supplies the log type.
    /// </summary>
    public void Request_CouponReward(string pCouponId, OnResponseDelegate? pCallback) =>
        _Request(LogType.CouponReward, "reqCouponReward", pCallback, form => form.Add("coupon_id", pCouponId));

    // Friends and leagues

    public void Request_FriendList(List<string> pPlatformFriends, OnResponseDelegate? pCallback) =>
        _Request(new FriendListData { vPlatformFriends = pPlatformFriends }, "friendlist", pCallback,
            data => _MakeBaseForm().Add("platform_friends", JsonSerializer.Serialize(data.vPlatformFriends)));

    public void Request_RequestFriend(string pOtherId, string pRelationStatus, OnResponseDelegate? pCallback) =>
        _Request(new RequestFriendData { vOtherID = pOtherId, vRelationStatus = pRelationStatus }, "requestfriend", pCallback,
            data => _MakeBaseForm().Add("other_id", data.vOtherID).Add("relation_status", data.vRelationStatus));

    public void Request_GetCompetition(OnResponseDelegate? pCallback) =>
        _Request(LogType.GetCompetition, "getCompetition", pCallback);

    public void Request_LastRankReward(OnResponseDelegate? pCallback) =>
        _Request(LogType.LastRankReward, "receiveLastRankReward", pCallback);

    public void Request_UpdateRankEnterCoolTime(OnResponseDelegate? pCallback) =>
        _Request(LogType.RankEnterCoolTime, "updateCompetitionCoolTime", pCallback);

    // Operator requests. The backend refuses them to players.

    public void Request_ShowMeTheMoney(OnResponseDelegate? pCallback) =>
        _Request(LogType.ShowMeTheMoney, "showmethemoney", pCallback);

    /// <summary>
    /// Logged as ShowMeTheMoney, like the request above it, although the server sees a different
    /// name.
    /// </summary>
    public void Request_AddGift(OnResponseDelegate? pCallback) => _Request(LogType.ShowMeTheMoney, "addgift", pCallback);

    public void Request_TestGMCoupon(int pTestType, int pGroupNumber, int pRewardGold, int pRewardDiamond,
        int pCreateCount, string pWord, OnResponseDelegate? pCallback)
    {
        // An index outside the table, negative ones included, yields null and so falls back to the
        // first name. For example 6 picks gmCouponFindUserHistory, while 9 and -1 both pick
        // gmCouponCreateRandomSrl.
        string name = cGMCouponRequests.ElementAtOrDefault(pTestType) ?? cGMCouponRequests[0];
        // The same five fields go out for whichever name was picked, including the lookups and
        // deletions, so callers must supply a value for each.
        _Request(LogType.CouponReward, name, pCallback, form => form
            .Add("group_number", pGroupNumber)
            .Add("reward_gold", pRewardGold)
            .Add("reward_diamond", pRewardDiamond)
            .Add("create_count", pCreateCount)
            .Add("coupon_id", pWord));
    }

    /// <summary>Queues a request whose form is built from its record.</summary>
    private void _Request<T>(T pData, string pName, OnResponseDelegate? pCallback, Func<T, HttpForm> pMakeForm)
        where T : LogData =>
        _EnQueue(new(pData, pCallback,
            (packet, onResponse) => Run(vHttpConnector.Request(pMakeForm((T)packet.vLogData), pName, onResponse))));

    /// <summary>Queues a request whose record has no parameters: the base form, then any further fields.</summary>
    private void _Request(
        LogType pType, string pName, OnResponseDelegate? pCallback, Func<HttpForm, HttpForm>? pAddFields = null) =>
        _Request(NewLogDataInstance(pType), pName, pCallback, _ => pAddFields?.Invoke(_MakeBaseForm()) ?? _MakeBaseForm());

    /// <summary>
    /// Both ids are read when the form is built, so a request queued behind a login goes out with
    /// the session id stored by then. Capturing them at the call would send the old session. Each
    /// call returns a new form, which lets callers append fields freely.
    /// </summary>
    private HttpForm _MakeBaseForm() =>
        new HttpForm().Add("id", vManager.aAccountGuid).Add("sessionid", vManager.vUserData.aSessionId);

    /// <summary>
    /// Takes the common base record, and because Func is contravariant in its argument this one
    /// method serves as the form builder for each record derived from BoxLineData.
    /// </summary>
    private HttpForm _MakeBoxLineForm(BoxLineData pData) => _MakeBaseForm().Add("line_id", pData.vLineID);

    /// <summary>
    /// The braces call Add once per pair, so the listing order is the wire order. The id here is
    /// the member id from the record, not the account guid of the base form, and no session id is
    /// included. The login date is read at the send, whereas the time zone offset was fixed at the
    /// call.
    /// </summary>
    private HttpForm _MakeLoginForm(LoginData pData) => new()
    {
        { "udid", Device.Id },
        { "id", pData.vDuduLoginId },
        { "account_type", pData.vAccountType },
        { "login_date_local", NodeUtil.GetLocalJavaScriptMilliseconds(HostTime.LocalNow) },
        { "country", pData.vCountry },
        { "version", vManager.aAppVersion },
        { "os", cOsCode },
        { "platform", pData.vPlatform },
        { "platform_id", pData.vPlatformId },
        { "platform_nickname", pData.vPlatformNickname },
        { "profile_image_url", pData.vProfileImageURL },
        { "conflict_id", pData.vConflictId },
        { "time_zone_offset", pData.vTimeSpan },
    };
}
