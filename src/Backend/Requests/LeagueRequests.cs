/*
 * Shows the daily league and pays its prize. A player competes with a group of bots that is built
 * from the player's number, the day and the grade, and the bots' heights follow from the time
 * elapsed since the league started. The running board and the final ranking of the last result
 * therefore share one method, Ranking, and differ in the group, the player's height and the
 * elapsed time they pass to it.
 */
namespace Climbrace.Backend.Requests;

internal static class LeagueRequests
{
    public static object Standings(Account account, AccountStore accounts)
    {
        // The start belongs to the account's league day, not to the current time, and Board
        // measures the elapsed time from it.
        var started = account.Time.StartOf(account.League.Day);
        // The offset is the part of a day that the league leaves free, in minutes: a length of 22
        // hours would give 120.
        var time = new
        {
            league_end_time = League.ClosingHour,
            league_start_min_offset = (int)(TimeSpan.FromDays(1) - LeagueGroup.Length).TotalMinutes,
            started,
            ended = started + LeagueGroup.Length,
        };
        return new { info = Info(account, accounts), time, list = Board(account, accounts, started) };
    }

    /// <summary>Changes nothing: the lobby has booked the entry and its fee together with the race.</summary>
    public static object ReportEntry(Call call) =>
        WireJson.Merge(new { last_try_time = call.Account.League.LastEntry }, Replies.Balances(call.Wallet));

    /// <summary>Succeeds even if nothing is waiting, because an error would restart the client.</summary>
    public static object ClaimPrize(Call call)
    {
        int prize = call.Account.League.ClaimPrize();
        call.Wallet.Add(Currency.Diamonds, prize, Reason.LeaguePrize);
        return WireJson.Merge(new { adddiamond = prize }, Replies.Balances(call.Wallet));
    }

    private static object Info(Account account, AccountStore accounts)
    {
        var league = account.League;
        // Without a last result, the grade falls back to the present one, the rank to 0 and the
        // ranking to an empty list. The reward counts as received unless both a prize and a result
        // are there.
        return new
        {
            current_grade = league.Grade,
            current_try_count = league.Entries,
            last_try_time = league.LastEntry,
            last_grade = league.LastResult?.Grade ?? league.Grade,
            last_ranking = league.LastResult?.Rank ?? 0,
            last_received_reward = Replies.Flag(league.UnclaimedPrize is null || league.LastResult is null),
            last_ranking_list = league.LastResult is { } result ? FinalRanking(account, result, accounts) : [],
        };
    }

    /// <summary>
    /// Passing the full length as elapsed time gives the bots' heights at the close. The group is
    /// built from the result's day and grade, since the player's own may have moved on.
    /// </summary>
    private static object[] FinalRanking(Account player, LeagueResult result, AccountStore accounts) =>
        Ranking(player, result.Height, new(player.Number, result.Day, result.Grade), LeagueGroup.Length, accounts);

    private static object Board(Account account, AccountStore accounts, DateTime started)
    {
        var league = account.League;
        var group = new LeagueGroup(account.Number, league.Day, league.Grade);
        var elapsed = account.Time.Now - started;
        // This finds the nearest rise only if Rises is in order of time. With rises at 0, 2 and 5
        // hours and 3 hours elapsed, the next is at 5 and the count below is 1, as a rise at 0 is
        // left out. When none remains, the league's end is the next time.
        var next = group.Rises.FirstOrDefault(rise => rise.Time > elapsed);
        var nextTime = started + (next?.Time ?? LeagueGroup.Length);
        return new
        {
            ranking_list = Ranking(account, league.BestHeight, group, elapsed, accounts),
            current_reverse_times = group.Rises.Count(rise => rise.Time > TimeSpan.Zero && rise.Time <= elapsed),
            next_reverse_time = nextTime,
            next_push_time = nextTime,
            next_push_info = next is null ? null : new { id = $"{next.Bot}", height = next.Height },
        };
    }

    private static object[] Ranking(
        Account player, int height, LeagueGroup group, TimeSpan elapsed, AccountStore accounts)
    {
        // The server does not know which character the player has selected, so the board shows the strongest.
        var strongest = player.Characters.Owned.MaxBy(character => character.Level)!;
        // The remainder gives a bot the same character on each request while the table is
        // unchanged: with 5 specs, bot 12 gets index 2.
        var characters = VuzaCharacterSpecTable.get.aSpecs;
        // The player comes first and the bots follow in the group's order. Nothing is sorted by
        // height here.
        return
        [
            Entry(player, height, strongest),
            .. group.Bots.Select(bot =>
                Entry(accounts.Get(bot), group.HeightOf(bot, elapsed), new(characters[bot % characters.Count].aSpecNo))),
        ];
    }

    private static object Entry(Account account, int height, Character character)
    {
        // Read by position: necklace, left ring, right ring. The array needs all three places,
        // even for a character that wears nothing.
        int[] worn = account.Accessories.IdsWornBy(character);
        return new
        {
            userInfo = new
            {
                ID = account.Id,
                NickName = account.Nickname,
                Image = account.Member.PortraitUrl,
                account.Member.Country,
            },
            height,
            charInfo = new
            {
                char_no = character.Number,
                acc_necklace = worn[0],
                acc_left_ring = worn[1],
                acc_right_ring = worn[2],
            },
        };
    }
}
