/*
 * Tracks an account's progress through the tutorial and pays its rewards. ReportMatch records the
 * wins of the matches, RefillGold keeps the player able to enter the next one, and ClearStep
 * handles the later steps in the lobby. All of them work on account.Tutorial, whose win count
 * decides which lobby steps Reward accepts. Status gives the state of a step in the form that List
 * and both reports share.
 */
using static Climbrace.Rules.Data.VuzaAccSpec;

namespace Climbrace.Backend.Requests;

internal static class TutorialRequests
{
    private const int BoxId = 0;
    private const int GachaIndex = 4;
    private const int WinsBeforeBox = 1;
    private const int RefillInEntrances = 2;

    /// <summary>
    /// The tutorial takes its prices from the first map in the table, so the order of that table
    /// matters here.
    /// </summary>
    private static VuzaMapSpec Map => VuzaMapSpecTable.get.aSpecs[0];

    public static object List(Account account) =>
        new { tutorial_list = Enum.GetValues<TutorialStep>().Select(step => Status(account, step)) };

    /// <summary>Never refuses a report: an error would keep the client on the stage.</summary>
    public static object ReportMatch(Call call)
    {
        var match = (TutorialStep)call.Int("tutorial_clear_id");
        // Gold is paid only if TryWin accepts the match, so a reported win alone is not enough.
        if (call.Int("isWin") == 1 && call.Account.Tutorial.TryWin(match))
            call.Wallet.Add(Currency.Gold, Map.aBettingPrice, Reason.Tutorial);

        // The client adds the winnings by itself, so the reply must not name them again.
        return new
        {
            tutorial = Status(call.Account, match),
            tutorial_match_reward = new { gold = 0, tutorial_win_count = call.Account.Tutorial.Wins },
        };
    }

    public static object RefillGold(Call call)
    {
        // Tops the wallet up to two entrances, but only if it cannot pay one. With an entrance of
        // 100, a player with 30 gold gets 2 * 100 - 30 = 170 and ends at 200, while one with 100
        // gets 0.
        bool isNeeded = !call.Account.Tutorial.IsFinished && call.Wallet.Gold < Map.aMinBettingEntrance;
        int gold = isNeeded ? RefillInEntrances * Map.aMinBettingEntrance - call.Wallet.Gold : 0;
        call.Wallet.Add(Currency.Gold, gold, Reason.Tutorial);
        return new { gold };
    }

    /// <summary>
    /// A repeated or unknown step succeeds without a reward: an error would leave the client's screen locked.
    /// </summary>
    public static object ClearStep(Call call)
    {
        var step = (TutorialStep)call.Int("tutorial_clear_id");
        int selection = call.Int("select_char_id");
        // The matches, up to ThirdMatch, are excluded because they are won through ReportMatch.
        // Add returns false for a step that is already cleared, so Reward runs at most once for
        // each step in the set.
        bool isLobbyStep = Enum.IsDefined(step) && step > TutorialStep.ThirdMatch;
        object? reward = isLobbyStep && call.Account.Tutorial.Cleared.Add(step) ? Reward(call, step, selection) : null;
        return WireJson.Merge(Status(call.Account, step), reward);
    }

    private static object Status(Account account, TutorialStep step) =>
        new { tutorial_clear_id = step, clear_status = Replies.Flag(account.Tutorial.Cleared.Contains(step)) };

    /// <summary>
    /// The box steps need exactly one win, since the constant pattern tests equality: with two wins
    /// they fall through to the refusal. StartBox is valid but brings nothing, hence null. The
    /// characters need a finished tutorial, while the last two steps set no condition here.
    /// </summary>
    private static object? Reward(Call call, TutorialStep step, int selection) => (step, call.Account.Tutorial) switch
    {
        (TutorialStep.StartBox, { Wins: WinsBeforeBox }) => null,
        (TutorialStep.OpenBox, { Wins: WinsBeforeBox }) => new { tutorial_box_reward = OpenBox(call) },
        (TutorialStep.FreeCharacters, { IsFinished: true }) =>
            new { tutorial_freechar_reward = GiveCharacters(call.Account) },
        (TutorialStep.FreeGacha, _) => new { tutorial_gacha_reward = DrawOutfit(call, selection) },
        (TutorialStep.Craft, _) => new { tutorial_craft_reward = AccessoryRequests.Craft(call.Account, selection) },
        _ => throw new Refusal(CANNOT_UPDATE_PVP_USER_PLAY_STATS),
    };

    private static object OpenBox(Call call) => Replies.Payout(
        call.Services.Loot.OpenBox(call.Account, VuzaBoxRewardSpecTable.get.GetSpec(BoxId)!, Reason.Tutorial));

    /// <summary>
    /// Gives just the tutorial characters that the account lacks. Building an array makes the Add
    /// calls happen now, not during serialization.
    /// </summary>
    private static object[] GiveCharacters(Account account) =>
    [
        .. VuzaCharacterSpecTable.get.aSpecs
            .Select(spec => spec.aSpecNo)
            .Where(number => VuzaTutorialCharacterSpecTable.get.GetSpec(number) is not null)
            .Where(number => account.Characters.Find(number) is null)
            .Select(number => Replies.Character(account.Characters.Add(number))),
    ];

    // The next tutorial steps equip a necklace and two rings, so the draw must contain them.
    private static object DrawOutfit(Call call, int character)
    {
        if (!call.Account.Characters.Get(character).IsFullyUpgraded)
            throw new Refusal(CANNOT_EQUIP_LOW_CHAR_UPGRADE);

        var loot = call.Services.Loot;
        var gacha = VuzaAccGachaSpecTable.get.GetSpec(GachaIndex)!;
        // Each listed part is drawn separately among the items that suit the character, and Ring
        // appears twice for the two fingers. The rest of the gacha's count is drawn without a
        // filter: a count of 10 gives 3 fixed and 7 free draws.
        Parts[] parts = [Parts.Necklace, Parts.Ring, Parts.Ring];
        VuzaAccSpec[] drawn =
        [
            .. parts.Select(part => loot.DrawOne(gacha, spec => spec.aPart == part && spec.Suits(character))),
            .. loot.Draw(gacha, gacha.aGachaCount - parts.Length),
        ];
        return Replies.AccessoryList(call.Account.Accessories.AddRange(drawn, call.Now));
    }
}
