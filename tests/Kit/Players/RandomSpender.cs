/*
 * Plays random requests against the server and keeps the client's model in step with the replies.
 * Act picks one action, and the actions send through Send, which drops a refused reply, records
 * the granted request's name and then runs the callback that updates the model. WinRace,
 * ReceiveGift, ClaimInsurance and RaceInLeague first change the account on the server directly, so
 * they need a further request before the model shows the change. The one Random drives the choices
 * here, so adding or removing a draw shifts the later ones. Upgrade reads the first owned
 * character, so the player needs one before Act, which FinishTutorial obtains.
 */
using System.Text.Json.Nodes;
using Climbrace.Backend.Storage;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Tutorial;
using static Climbrace.Game.ServerClient.GameNetworkProtocol;
using static Climbrace.Game.ServerClient.GameUserData.GameFreeRewardData;
using static Climbrace.Rules.Data.VuzaQuestSpec;

namespace Climbrace.Kit;

/// <summary>
/// A logged-in player who makes random lobby requests, affordable or not, and applies each reply to the client's
/// model as the screens do. Call it inside <see cref="TestClient.Enter"/>.
/// </summary>
public sealed class RandomSpender(TestClient client, Random random)
{
    /// <summary>
    /// Exclusive upper bound for random.Next, so the lines used are 0 to 2.
    /// </summary>
    private const int BoxLineCount = 3;

    /// <summary>The names of the requests that the server has granted at least once.</summary>
    public HashSet<string> Granted { get; } = [];

    private GameUserData User => client.User;
    private GameShopData Shop => client.Manager.vGameShopData;

    public void Act()
    {
        // Repeating an entry raises its odds: UseBox fills 3 of the 24 places and comes up once in
        // eight calls on average, Draw once in 24.
        Action[] actions =
        [
            Buy, Buy, Upgrade, Upgrade, Draw, Craft, Equip, Dismantle, UseBox, UseBox, UseBox, TakeFreeReward,
            ClaimQuest, ClaimQuest, ClaimAttendance, ClaimOpeningReward, TakeGift, WinRace, ReceiveGift, AddFriend,
            RedeemCoupon, ClaimInsurance, RaceInLeague, VisitLeague,
        ];
        Pick(actions)();
    }

    /// <summary>Wins the tutorial matches and takes the free characters.</summary>
    public void FinishTutorial()
    {
        // The model ends the loop, not a fixed id: it runs until UpdateTutorialMatchResult has
        // made IsClearTutorial true, and it relies on the ids of the matches being consecutive.
        for (var match = TUTORIAL_ID.TUTORIAL_V2_BE_CLEAR_1; !User.IsClearTutorial(); match++)
        {
            Send((network, done) => network.Request_UpdateTutorialMatchResult((int)match, pIsWin: 1, done),
                User.UpdateTutorialMatchResult);
            User.ChangeGold(VuzaMapSpecTable.get.aSpecs[0].aBettingPrice);
        }
        // Bypasses Send, so this request is not recorded in Granted. With no continuation passed,
        // Settle is the only step between the request and the return.
        User.SendTutorialPacket(TUTORIAL_ID.SELECT_FREE_CHARACTER, pSelectCharNumber: 0, pContinuation: null);
        client.Settle();
    }

    /// <summary>Refreshes the player as after a race, which logs in again when a new day has begun.</summary>
    public void Refresh()
    {
        Send((network, done) => network.Request_UserInfo(done), reply =>
        {
            if (reply.GetBool("past_day"))
            {
                client.Manager.Login(client.Manager.vDuduPlus.aDuduLoginInfo!, pIsRelogin: true);
                client.Settle();
                // Leaves only the callback: Send still passes this reply's quest updates on after
                // the new login.
                return;
            }
            User.SetServerUserData(reply);
            User.SetRewardData(reply);
            User.OnRecvChannelData(reply.GetObject("channel"));
        });
    }

    // Races are settled by the lobby server; only their effect on the account matters here.
    private void WinRace()
    {
        var channel = User.GetLastOpenChannel()!;
        // The change goes straight to the server's account, so the model knows nothing of it until
        // the requests below.
        client.ChangeAccount(account =>
        {
            account.Wallet.Add(Currency.Gold, random.Next(4000), Reason.TestGrant);
            account.Wallet.Add(Currency.Diamonds, random.Next(80), Reason.TestGrant);
            // Takes the client's win count plus one instead of raising the server's own, so both
            // must agree beforehand.
            account.Channels.Wins[channel.vChannel] = channel.vWin + 1;
            account.Quests.Count(QuestType.Play);
            // Quests number the maps from one and channels from zero: a win in channel 0 counts
            // for map 1.
            account.Quests.Count(QuestType.Win, map: channel.vChannel + 1);
            account.Quests.Count(QuestType.AccumHeight, random.Next(900));
        });
        Refresh();
        // The quests were counted directly on the account, so the whole list is fetched again.
        Send((network, done) => network.Request_QuestList(done), User.OnRecvQuestListData);
    }

    private void ReceiveGift()
    {
        var type = Pick([GIFT_TYPE.GOLD, GIFT_TYPE.DIAMOND, GIFT_TYPE.BOX]);
        client.ChangeAccount(account => account.Mailbox.Add("Operator", "Enjoy", type, boxId: 101, count: 7));
        Refresh();
    }

    private void TakeGift()
    {
        // With no gifts the request for all of them still goes out, which covers the empty case.
        // Otherwise that happens a third of the time, and a single gift is taken in the rest.
        if (User.GetDictGiftCount() == 0 || random.Next(3) == 0)
        {
            Send((network, done) => network.Request_GetAllGift(done), reply =>
            {
                User.ChangeGold(reply.GetInt("sumgold"));
                User.ChangeCash(reply.GetInt("sumdiamond"));
                User.OnRemoveUseGift([.. reply.GetArray("list").GetValues<int>()]);
            });
            return;
        }

        var gift = Pick([.. User.GetDictGiftData().Values]);
        Send((network, done) => network.Request_GetGift(gift.gsn, done), reply =>
        {
            // The amount comes from the gift the client already holds. Credit ignores boxes, whose
            // contents come with the reply in the next step.
            Credit(gift.type, gift.count);
            User.OnRecvBoxRewardUserInfo(reply, out _, out _);
            User.OnRemoveUseGift(gift.gsn);
        });
    }

    private void Buy()
    {
        var item = Pick(Shop.aItemInfoList);
        Send((network, done) => network.Request_BuyShopItem(
            (int)item.aShopCategory, (int)item.aShopItemType, item.aShopItemIndex, item.aItemKind1Count, item.aPrice, done), reply =>
        {
            var result = GameShopData.PurchaseResultData.GetInstance(reply);
            // Updates the listed item in place, so the next purchase of it sends the values from
            // this reply.
            item.Init(result.aShopItem!);
            Shop.SetFreeGoldResetTime(result.aLastFreeGoldTime);
            // A package brings its rewards as box contents, while other purchases bring new
            // balances. A character is handled separately below, since it can come with either.
            if (result.aPackageInfo is { } package)
                User.OnRecvBoxRewardUserInfo(package, out _, out _);
            else
                Shop.RecvGoldDiaReward(result.aGold, result.aDiamond, result.aPayDiamond);
            if (result.aCharInfo is { } character)
                User.AddCharacter(character);
        });
    }

    /// <summary>
    /// The first character can also come out of the second pick. With four characters its share is
    /// 2/3 + 1/3 × 1/4 = 3/4.
    /// </summary>
    private void Upgrade()
    {
        // Mostly the first character, so that one reaches the level at which it can wear accessories.
        int number =
            random.Next(3) > 0 ? User.aPlayerCharacterDict.GetAt(0).Key : Pick([.. User.aPlayerCharacterDict.Keys]);
        var currency = Pick(Enum.GetValues<CharactetUpgradeType>());
        Send((network, done) => network.Request_CharacterUpgrade(number, currency, done), reply =>
        {
            SetBalances(reply.GetObject("user"));
            User.UpateCharFactorData(reply.GetObject("character"));
            User.UpdateQuest(reply.GetArray("quests"));
        });
    }

    private void Draw() => Send((network, done) => network.Request_AccGacha(random.Next(1, 5), done), User.OnRecvAccGacha);

    private void Craft()
    {
        int id = Pick([.. VuzaAccSpecTable.get.aAccSpecDic.Keys]);
        Send((network, done) => network.Request_AccCraft(id, done), reply => User.OnRecvAccCraft(reply.GetObject("acc")));
    }

    private void Equip()
    {
        int number = Pick([.. User.aPlayerCharacterDict.Keys.Take(2)]);
        // The added 0 keeps the list from being empty when the player owns no accessories.
        long serial = Pick([0, .. User.aAccDic.Keys.Take(12)]);
        Send((network, done) => network.Request_CharAccessory(number, $"{serial}", random.Next(1, 4), done),
            User.OnRecvCharacterAcc);
    }

    private void Dismantle()
    {
        // Each accessory has a chance of one in twelve, so the list is often empty, and the
        // request is sent even then.
        List<string> serials = [.. User.aAccDic.Keys.Where(_ => random.Next(12) == 0).Select(serial => $"{serial}")];
        Send((network, done) => network.Request_AccDismantle(serials, done), User.OnRecvAccDismantle);
    }

    private void UseBox()
    {
        int line = random.Next(BoxLineCount);
        // Each request is paired with the handler for its reply, so the two must be changed
        // together. The methods are already bound to the network, which is why Send's own argument
        // is ignored below.
        var (send, apply) = Pick<(Action<int, OnResponseDelegate>, Action<JsonObject>)>(
        [
            (client.Manager.vHttpNetwork.Request_ReqStartBoxReward, User.OnRecvStartBoxReward),
            (client.Manager.vHttpNetwork.Request_ReqOneMoreBoxReward, User.OnRecvStartBoxReward),
            (client.Manager.vHttpNetwork.Request_TreasureBoxWatchAd, User.OnRecvWatchAdFlag),
            (client.Manager.vHttpNetwork.Request_GetBoxReward, User.OnRecvGetReward),
            (client.Manager.vHttpNetwork.Request_GetImmediatelyBoxReward, User.OnRecvGetReward),
        ]);
        Send((_, done) => send(line, done), reply =>
        {
            apply(reply);
            User.OnRecvBoxRewardUserInfo(reply, out _, out _);
        });
    }

    private void TakeFreeReward()
    {
        var kind = Pick(Enum.GetValues<FREE_REWARD_TYPE>());
        Send((network, done) => network.Request_GetFreeChargeReward((int)kind, pDeltaValue: 1, done), reply =>
        {
            User.SetFreeRewardData(kind, reply.GetDate("recv_date"), reply.GetInt("today_count"));
            // FREE pays out as box contents. For the other kinds the reply itself names the
            // currency and the amount.
            if (kind == FREE_REWARD_TYPE.FREE)
                User.OnRecvBoxRewardUserInfo(reply, out _, out _);
            else
                Credit((GIFT_TYPE)reply.GetInt("free_reward_type"), reply.GetInt("addValue"));
        });
    }

    private void ClaimQuest()
    {
        // Prefers a quest that can be claimed. When there is none, a random one is sent, so claims
        // that are not yet due are tried too.
        var quest =
            User.aQuestDic.Values.FirstOrDefault(quest => quest.aCanReceiveReward) ?? Pick([.. User.aQuestDic.Values]);
        Send((network, done) => network.Request_GetQuestReward([quest.aId], done), reply =>
        {
            User.ChangeGold(reply.GetInt("rewardgold"));
            User.ChangeCash(reply.GetInt("rewarddiamond"));
            User.UpdateQuest(reply.GetArray("list"));
        });
    }

    private void ClaimAttendance() => Send(
        (network, done) => network.Request_ReceiveDailyReward(User.aAttendanceIndex, User.GetRecentDailyRewardDay(), done),
        reply =>
        {
            // The reply holds the new balance, not a gain, so it is assigned instead of added.
            User.aCash = reply.GetObject("user").GetInt("diamond");
            User.UpdateDailyRewardData(reply.GetObject("dailyReward"));
        });

    private void ClaimOpeningReward()
    {
        int channel = User.GetCanRecvRewardChannel()?.vChannel ?? random.Next(User.aChannelDict.Count);
        Send((network, done) => network.Request_ChannelOpen(channel, done), reply =>
        {
            User.ChangeGold(reply.GetInt("addgold"));
            User.UpdateChannelData(reply.GetObject("channel"));
        });
    }

    private void RedeemCoupon() =>
        Send((network, done) => network.Request_CouponReward(Pick(["WELCOME", "UNKNOWN"]), done), User.OnRecvGiftData);

    private void ClaimInsurance()
    {
        var map = User.GetLastOpenChannel()!.vVuzaMapSpec!;
        if (random.Next(3) == 0)
        {
            // Pays out the entire gold balance, so that a third of the claims come from a player
            // without gold. Refresh then brings the model level before the claim.
            client.ChangeAccount(account => account.Wallet.Pay(Currency.Gold, account.Wallet.Gold, Reason.TestGrant));
            Refresh();
        }
        Send((network, done) => network.Request_Insurance(map.aInsuranceReward, done), reply =>
        {
            User.ChangeGold(reply.GetInt("addgold"));
            User.SetLastInsurance(reply.GetDate("reset_date"));
        });
    }

    // The lobby server books the entry and its fee with the race; the client learns of both from this request.
    private void RaceInLeague()
    {
        client.ChangeAccount(account =>
        {
            var league = VuzaLeagueRankSpecTable.get.aLeagueSpecDic[account.League.Grade];
            // Returns from the account change only. The request below is sent anyway, also when no
            // race was entered.
            if (!account.League.CanEnter(VuzaMapSpecTable.get.FindSpec(league.aMapID)!, account.Wallet, account.Time))
                return;
            account.League.Enter(account.Wallet, account.Time);
            // Yields 0 up to one less than twice the bot's height: for a height of 100, 0 to 199,
            // so results fall on both sides of the bot.
            account.League.RecordHeight(random.Next(2 * league.aBotHeight));
        });
        Send((network, done) => network.Request_UpdateRankEnterCoolTime(done), reply =>
        {
            User.aCompetitionInfo!.SetTryTime(reply.GetDate("last_try_time"));
            SetDiamonds(reply);
        });
    }

    private void VisitLeague()
    {
        Send((network, done) => network.Request_GetCompetition(done), User.OnRecvCompetitionData);
        // Reads the info that the request above has just updated, so the order matters.
        if (User.aCompetitionInfo!.vLastReceivedReward < 1)
            Send((network, done) => network.Request_LastRankReward(done), SetDiamonds);
    }

    // Bots have the lowest ids and accept at once.
    private void AddFriend()
    {
        Send((network, done) => network.Request_RequestFriend($"{random.Next(1, 20)}", "request", done), _ => { });
        Send((network, done) => network.Request_FriendList([], done), User.SetFriendData);
    }

    private void Send(Action<GameHttpNetwork, OnResponseDelegate> send, Action<JsonObject> apply)
    {
        var (error, reply) = client.Ask(send);
        if (error != cERROR_SUCCESS)
            return;
        // Must come before the callback, which may make calls of its own, as the login in Refresh
        // does; the last call would then be a different one.
        Granted.Add(client.Wire.Calls[^1].Path.TrimStart('/'));
        apply(reply);
        User.UpdateQuest(reply.GetArrayOrNull("updateQuests"));
    }

    private void SetBalances(JsonObject balances) =>
        Shop.RecvGoldDiaReward(balances.GetInt("gold"), balances.GetInt("diamond"), balances.GetInt("pay_diamond"));

    /// <summary>
    /// RecvGoldDiaReward takes balances, not gains, so the current gold is passed to leave it
    /// unchanged.
    /// </summary>
    private void SetDiamonds(JsonObject balances) =>
        Shop.RecvGoldDiaReward(User.aGold, balances.GetInt("diamond"), balances.GetInt("pay_diamond"));

    private void Credit(GIFT_TYPE type, int amount)
    {
        if (type == GIFT_TYPE.GOLD)
            User.ChangeGold(amount);
        else if (type == GIFT_TYPE.DIAMOND)
            User.ChangeCash(amount);
    }

    /// <summary>
    /// The list must not be empty: for a count of zero, Next returns 0 and the indexing throws.
    /// </summary>
    private T Pick<T>(IReadOnlyList<T> choices) => choices[random.Next(choices.Count)];
}
