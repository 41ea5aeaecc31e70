/*
 * Declares the operations on the game server that can be called without knowing the class behind
 * them: connection control, and one method for each request. The request methods return nothing,
 * so an outcome reaches the caller only through the callback, as an error code and a JSON reply.
 * Callers compare the code with cERROR_SUCCESS before they read the reply, whose keys are listed
 * in ReplyColumns. A caller that does not need the outcome may pass null as the callback.
 */
using System.Text.Json.Nodes;
using static Climbrace.Game.ServerClient.GameNetworkProtocol;

namespace Climbrace.Game.ServerClient;

/// <summary>The game server as the root object and the loading scene see it.</summary>
public interface IGameNetworkProtocol
{
    bool aIsConnected { get; }

    void InitNetwork();
    void SetServerStatus(bool pIsOnline);
    void ConnectNetwork(string pUsnText, string pTag);
    void DisconnectNetwork();

    void Request_Check_PrevLogin(string pMemberId, OnResponseDelegate? pCallback);
    /// <summary>
    /// HttpConnector leaves its reply counter unchanged for the target "alive", so such a check
    /// does not disturb the numbering of session requests.
    /// </summary>
    void Request_Check_Alive(OnResponseDelegate? pCallback);
    void Request_Login(string pMemberId, int pAccountType, string pPlatform, string pPlatformId,
        string pPlatformNickname, string pProfileImageURL, string pCountry, string pConflictId, OnResponseDelegate? pCallback);
    void Request_FriendList(List<string> pPlatformFriends, OnResponseDelegate? pCallback);
    void Request_CharacterList(OnResponseDelegate? pCallback);
    void Request_UserInfo(OnResponseDelegate? pCallback);
    void Request_FreeChargeRewardList(OnResponseDelegate? pCallback);
    void Request_GetFreeChargeReward(int pFreeRewardType, int pDeltaValue, OnResponseDelegate? pCallback);
    void Request_GetGiftCount(OnResponseDelegate? pCallback);
    void Request_GiftList(OnResponseDelegate? pCallback);
    void Request_GetGift(int pGsn, OnResponseDelegate? pCallback);
    void Request_QuestList(OnResponseDelegate? pCallback);
    void Request_Offerwall_Reward(OnResponseDelegate? pCallback);
    void Request_GetBoxRewardList(OnResponseDelegate? pCallback);
    void Request_ShowMeTheMoney(OnResponseDelegate? pCallback);
    void Request_AccessoryList(OnResponseDelegate? pCallback);
    void Request_AccGacha(int pGachaIndex, OnResponseDelegate? pCallback);
    /// <summary>
    /// An accessory is named by a text here and in Request_AccDismantle, but by a number in
    /// Request_AccCraft. AccInfo likewise has the two keys acc_sn and acc_id.
    /// </summary>
    void Request_CharAccessory(int pCharNumber, string pAccSN, int pParts, OnResponseDelegate? pCallback);
    void Request_AccDismantle(List<string> pAccSNs, OnResponseDelegate? pCallback);
    void Request_AccCraft(int pAccId, OnResponseDelegate? pCallback);
    void Request_ShopItemList(OnResponseDelegate? pCallback);
    /// <summary>
    /// The first three numbers correspond to aShopCategory, aShopItemType and aShopItemIndex of a
    /// ShopItem. The index counts within its type, so it identifies an item only together with the
    /// type. PurchaseResultData.GetInstance reads the reply.
    /// </summary>
    void Request_BuyShopItem(
        int pShopCategory, int pItemType, int pItemIndex, int pItemKind1Count, int pPrice, OnResponseDelegate? pCallback);
    void Request_TutorialList(OnResponseDelegate? pCallback);
    void Request_CompleteTutorialID(int pTutorialId, int pSelectCharId, OnResponseDelegate? pCallback);
    void Request_RefillTutorialGold(OnResponseDelegate? pCallback);
    /// <summary>
    /// The result is passed as an int, so a caller that holds a bool must convert it first.
    /// </summary>
    void Request_UpdateTutorialMatchResult(int pTutorialId, int pIsWin, OnResponseDelegate? pCallback);
    void Request_AccountMapping(string pConflictId, string pChoiceId, OnResponseDelegate? pCallback);
    void Request_SetNickname(string pNickname, OnResponseDelegate? pCallback);
    void Request_Insurance(int pRewardGold, OnResponseDelegate? pCallback);
    void Request_ChannelOpen(int pChannel, OnResponseDelegate? pCallback);
    void Request_ReceiveDailyReward(int pType, int pDayCount, OnResponseDelegate? pCallback);
    void Request_UnRegist(OnResponseDelegate? pCallback);
    /// <summary>
    /// A JsonObject can have only one parent. An entry that already sits in another JSON tree
    /// cannot be added to a second one without being cloned or removed first.
    /// </summary>
    void Request_LobbyNotice(List<JsonObject> pLatencies, OnResponseDelegate? pCallback);
    void Request_GetCompetition(OnResponseDelegate? pCallback);
    void Request_LastRankReward(OnResponseDelegate? pCallback);
    void Request_UpdateRankEnterCoolTime(OnResponseDelegate? pCallback);
}
