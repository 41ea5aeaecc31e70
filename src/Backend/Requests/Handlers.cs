/*
 * Connects the name of a request to the method that answers it. The dispatcher looks the name up
 * in ByName, checks the session, and passes the handler a Call with the account loaded; it then
 * saves the account and wraps the returned members in a success reply. A name that is absent is
 * refused as malformed before the session is looked at. Login, logout and the two status requests
 * are answered by the dispatcher itself, so they have no entry.
 */
namespace Climbrace.Backend.Requests;

/// <returns>The members of the reply apart from "errcode"; null if there are none.</returns>
/// <exception cref="Refusal">The request breaks a rule.</exception>
internal delegate object? Handler(Call call);

/// <summary>
/// The requests that need a session. The client's cheat and operator requests are absent, and so refused.
/// </summary>
internal static class Handlers
{
    /// <summary>
    /// The key is the request's path without its leading slash, in exact case: a POST to
    /// "/charupgrade" runs CharacterRequests.Upgrade. Methods that take a Call are entered
    /// directly, and a lambda adapts those that take only an account or need a further argument.
    /// Repeating a key raises no error; the later entry replaces the earlier one. Both "giftlist"
    /// and "getgiftcount" return the full list of gifts.
    /// </summary>
    public static readonly Dictionary<string, Handler> ByName = new()
    {
        ["userinfo"] = ProfileRequests.UserInfo,
        ["changenickname"] = ProfileRequests.ChangeNickname,
        ["lobbynotice"] = ProfileRequests.LobbyNotice,
        ["accountMapping"] = ProfileRequests.ChooseAccount,
        ["unRegist"] = ProfileRequests.DeleteAccount,

        ["friendlist"] = FriendRequests.List,
        ["requestfriend"] = FriendRequests.ChangeRelation,

        ["tutoriallist"] = call => TutorialRequests.List(call.Account),
        ["tutorialmatchresult"] = TutorialRequests.ReportMatch,
        ["tutorialrefillgold"] = TutorialRequests.RefillGold,
        ["tutorialclear"] = TutorialRequests.ClearStep,

        ["charlist"] = call => CharacterRequests.List(call.Account),
        ["charupgrade"] = CharacterRequests.Upgrade,

        ["shopItemList"] = call => ShopRequests.List(call.Account),
        ["buyShopItem"] = ShopRequests.Buy,

        ["getboxrewardlist"] = call => BoxRequests.List(call.Account),
        ["reqstartboxreward"] = BoxRequests.Start,
        ["reqonemoreopenbox"] = BoxRequests.StartAnother,
        ["getboxreward"] = BoxRequests.Open,
        ["getimmediatelyboxreward"] = BoxRequests.SkipWait,
        ["reqTreasureBoxWatchAd"] = BoxRequests.WatchAd,

        ["freerewardlist"] = call => FreeRewardRequests.List(call.Account),
        ["getfreechargereward"] = FreeRewardRequests.Claim,
        ["reqFreebieBoxWatchAd"] = FreeRewardRequests.WatchBoxAd,

        ["questlist"] = call => QuestRequests.List(call.Account, isReset: false),
        ["getquestreward"] = QuestRequests.Claim,
        ["receiveDailyReward"] = AttendanceRequests.Claim,

        ["acclist"] = call => AccessoryRequests.List(call.Account),
        ["accGacha"] = AccessoryRequests.Draw,
        ["accCraft"] = AccessoryRequests.Craft,
        ["accDismantleMulti"] = AccessoryRequests.Dismantle,
        ["charAcc"] = AccessoryRequests.Equip,

        ["getChannelOpenReward"] = ChannelRequests.ClaimOpeningReward,
        ["getInsurance"] = ChannelRequests.ClaimInsurance,

        ["giftlist"] = call => GiftRequests.List(call.Account),
        ["getgiftcount"] = call => GiftRequests.List(call.Account),
        ["getgift"] = GiftRequests.Collect,
        ["getallgift"] = GiftRequests.CollectAll,
        ["reqCouponReward"] = GiftRequests.RedeemCoupon,

        ["getCompetition"] = call => LeagueRequests.Standings(call.Account, call.Services.Accounts),
        ["updateCompetitionCoolTime"] = LeagueRequests.ReportEntry,
        ["receiveLastRankReward"] = LeagueRequests.ClaimPrize,
    };
}
