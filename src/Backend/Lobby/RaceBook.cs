using Climbrace.Backend.Requests;
using Climbrace.Backend.Stage;
using static Climbrace.Rules.Data.VuzaQuestSpec;

namespace Climbrace.Backend.Lobby;

/// <summary>The database stores these values.</summary>
internal enum RaceMode { Staked, Friend, League }

/// <summary>The persistent side of races: takes stakes and entry fees, and settles each race exactly once.</summary>
internal sealed class RaceBook(Services services)
{
    private const int NormalEnd = 0;
    private const int DrawEnd = 1;

    // The "lose_state" of a rejected run. In a draw it marks a void race.
    private const int Rejected = 5;

    // A client asks for a missed result within seconds, or else loads its account again.
    private static readonly TimeSpan ResultLifetime = TimeSpan.FromDays(7);

    private readonly Store _store = services.Store;
    private readonly AccountStore _accounts = services.Accounts;

    public static bool CanEnter(Account account, RaceMode mode, VuzaMapSpec map) => mode switch
    {
        // During the tutorial, gold is refilled for free and could be lost to another account on purpose.
        RaceMode.Staked => account.Tutorial.IsFinished
            && account.Channels.IsOpen(map)
            && account.Wallet.Gold >= Math.Max(map.aMinBettingEntrance, map.aBettingPrice),
        RaceMode.League => account.League.CanEnter(map, account.Wallet, account.Time),
        _ => true,
    };

    /// <summary>Stores the open race and takes what its human players owe for it.</summary>
    /// <returns>The id of the race.</returns>
    /// <exception cref="Refusal">A player cannot pay; nothing is stored.</exception>
    public long Open(RaceMode mode, VuzaMapSpec map, Race race, IReadOnlyList<string?> tickets) => _store.Transaction(() =>
    {
        int stake = mode == RaceMode.Staked ? map.aBettingPrice : 0;
        long id = _store.QueryNumber(
            "INSERT INTO race (mode, map, seed, stake) VALUES ($1, $2, $3, $4) RETURNING id",
            (int)mode, race.Map, race.Seed, stake)!.Value;

        foreach (var (player, ticket) in race.Players.Zip(tickets))
        {
            var account = _accounts.Find(player.Account) ?? throw new Refusal(INVALID_LUMOID);
            _store.Execute(
                "INSERT INTO seat (race, account, ticket_hash) VALUES ($1, $2, $3)",
                id, account.Number, ticket is null ? null : Secret.Hash(ticket));
            if (account.IsBot)
                continue;

            account.Wallet.Pay(Currency.Gold, stake, Reason.Stake);
            if (mode == RaceMode.League)
                account.League.Enter(account.Wallet, account.Time);
            _accounts.Save(account, race: id);
        }
        return id;
    });

    /// <summary>Pays, counts wins and quests, and stores the result.</summary>
    /// <returns>The JSON of "resultinfo"; null if the race was already closed.</returns>
    public string? Settle(long race, RaceResult result) => _store.Transaction(() =>
    {
        var closed = _store.Query(
            "UPDATE race SET state = $2 WHERE id = $1 AND state = 'open' RETURNING mode, map, stake",
            row => (Mode: (RaceMode)row.GetInt32(0), Map: row.GetInt32(1), Stake: row.GetInt32(2)),
            race, result.IsVoid ? "void" : "settled");
        if (closed is not [var (mode, mapNumber, stake)])
            return null;

        // A void race needs no map, so it can be refunded even if the sheets have changed since it opened.
        var map = result.IsVoid ? null : VuzaMapSpecTable.get.FindSpec(mapNumber)!;
        bool isPaidOut = mode == RaceMode.Staked && !result.IsDraw;
        var settlement = new Settlement(race, mode, map, result, isPaidOut ? stake : 0, isPaidOut ? map!.aWinnerGold : 0);

        var seats = AccountsIn(race);
        var winner = seats.Single(account => account.Id == result.Winner.Account);
        var loser = seats.Single(account => account != winner);
        Apply(settlement, winner, result.Winner);
        Apply(settlement, loser, result.Loser);
        if (mode == RaceMode.Friend && !result.IsVoid)
            services.Friendships.CountMatch(winner, loser, result.IsDraw);

        string json = WireJson.Serialize(ResultInfo(settlement, winner, loser));
        _store.Execute("UPDATE race SET result = $2, ended = $3 WHERE id = $1", race, json, services.Calendar.Now);
        DeleteOldResults();
        return json;
    });

    /// <summary>Refunds the races that the previous process left open.</summary>
    /// <returns>The ids of their human players.</returns>
    public IReadOnlyList<string> VoidOpenRaces()
    {
        var players = new List<string>();
        foreach (long race in _store.Query("SELECT id FROM race WHERE state = 'open'", row => row.GetInt64(0)))
        {
            var accounts = AccountsIn(race);
            Settle(race, RaceResult.Void(accounts.Select(account => account.Id)));
            players.AddRange(accounts.Where(account => !account.IsBot).Select(account => account.Id));
        }
        return players;
    }

    /// <returns>
    /// The JSON of "resultinfo"; null if the race is open or long over, or if the ticket is not this account's.
    /// </returns>
    public string? FindResult(Account account, string ticket) => _store.Query(
        "SELECT result FROM seat JOIN race ON race.id = seat.race WHERE ticket_hash = $1 AND account = $2",
        row => row.GetStringOrNull(0), Secret.Hash(ticket), account.Number).SingleOrDefault();

    /// <param name="Map">Null for a void race.</param>
    /// <param name="LostStake">What the loser loses; 0 unless the race has a winner and a stake.</param>
    private sealed record Settlement(
        long Race, RaceMode Mode, VuzaMapSpec? Map, RaceResult Result, int LostStake, int Prize);

    /// <summary>
    /// Results take more room than anything else in a large database. Each settlement deletes only a few, so that a
    /// backlog holds nobody up. A race without a time is older than the first that has one.
    /// </summary>
    /// <remarks>
    /// This replaces whole rows, because SQLite would not reuse the room that an UPDATE leaves inside a page. List every
    /// column but the result here: one that is missing loses its values.
    /// </remarks>
    private void DeleteOldResults() => _store.Execute(
        """
        REPLACE INTO race (id, mode, map, seed, stake, state, ended)
        SELECT id, mode, map, seed, stake, state, ended
        FROM (SELECT * FROM race WHERE result IS NOT NULL ORDER BY ended LIMIT 10)
        WHERE ifnull(ended, (SELECT min(ended) FROM race WHERE result IS NOT NULL)) < $1
        """,
        services.Calendar.Now - ResultLifetime);

    private List<Account> AccountsIn(long race) =>
        _store.Query("SELECT account FROM seat WHERE race = $1", row => row.GetInt64(0), race).ConvertAll(_accounts.Get);

    private void Apply(Settlement settlement, Account account, RaceResult.Standing standing)
    {
        if (account.IsBot)
            return;
        var result = settlement.Result;
        bool hasWon = !result.IsDraw && standing == result.Winner;
        int prize = hasWon ? settlement.Prize : 0;
        account.Wallet.Add(Currency.Gold, prize, Reason.Prize);
        if (result.IsVoid || result.IsDraw && settlement.Mode == RaceMode.Staked)
            Refund(settlement.Race, account);

        if (settlement.Mode == RaceMode.League && result.IsVoid)
            account.League.CancelEntry();
        else if (settlement.Mode == RaceMode.League)
            account.League.RecordHeight(standing.Height);
        else if (!result.IsVoid)
            CountRace(settlement, account, standing, hasWon);

        _accounts.Save(account, settlement.Race);
        _store.Execute(
            "UPDATE seat SET gold_change = $3 WHERE race = $1 AND account = $2",
            settlement.Race, account.Number, prize - settlement.LostStake);
    }

    private void Refund(long race, Account account)
    {
        var payments = _store.Query(
            "SELECT currency, -amount FROM ledger WHERE race = $1 AND account = $2",
            row => (Currency: Enum.Parse<Currency>(row.GetString(0)), Amount: row.GetInt32(1)), race, account.Number);
        foreach (var (currency, amount) in payments)
            account.Wallet.Add(currency, amount, Reason.Refund);
    }

    /// <summary>A friend match counts for the quests, but not for the statistics that open channels.</summary>
    private void CountRace(Settlement settlement, Account account, RaceResult.Standing standing, bool hasWon)
    {
        var map = settlement.Map!;
        var quests = account.Quests;
        if (account.IsNewDayDue) // or the next login would reset what this race counts
            quests.StartDay(account.Time.Today, services.Random);
        quests.Count(QuestType.Play, map: map.aSpecNo);
        quests.Count(QuestType.AccumHeight, standing.Height);
        quests.Count(QuestType.AccumAchieveHeight, standing.Height);
        quests.RecordBest(QuestType.MAX_COMBO, standing.MaxCombo);
        if (hasWon)
        {
            quests.Count(QuestType.Win, map: map.aSpecNo);
            quests.Count(QuestType.WinningStreak);
            quests.Count(QuestType.AccumReward, settlement.Prize);
        }
        else if (!settlement.Result.IsDraw)
            quests.Reset(QuestType.WinningStreak);

        if (settlement.Mode == RaceMode.Friend)
            return;
        if (hasWon)
        {
            account.Progress.Wins++;
            account.Channels.CountWin(map);
        }
        else if (settlement.Result.IsDraw)
            account.Progress.Draws++;
        else
            account.Progress.Losses++;
    }

    // The client subtracts "betgold" even in a draw, and replaces its whole table of channels with "channel".
    private static object ResultInfo(Settlement settlement, Account winner, Account loser) => new
    {
        endtype = settlement.Result.IsDraw ? DrawEnd : NormalEnd,
        win = new { lumoid = winner.Id, height = settlement.Result.Winner.Height },
        lose = new
        {
            lumoid = loser.Id,
            height = settlement.Result.Loser.Height,
            lose_state = settlement.Result.IsVoid ? Rejected : 0,
        },
        quests = new
        {
            win = new { quests = Replies.ChangedQuests(winner) },
            lose = new { quests = Replies.ChangedQuests(loser) },
        },
        stats = new
        {
            win = new { channel = Replies.AllChannels(winner) },
            lose = new { channel = Replies.AllChannels(loser) },
        },
        betgold = settlement.LostStake,
        rewardgold = settlement.Prize,
    };
}
