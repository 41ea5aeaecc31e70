using Climbrace.Backend.Stage;
using Climbrace.Rules.Sim;

namespace Climbrace.Backend.Lobby;

/// <summary>Equips bots and plays their races in advance. A bot's strength depends on the map alone.</summary>
internal sealed class BotOpponents(Services services, RaceRunner runner)
{
    /// <summary>A bot always takes the right-hand seat.</summary>
    public const int Seat = 1;

    // The median of several runs, so that one unlucky fall does not hand the player the race.
    private const int Runs = 5;

    // Plus a character's number: the id of that character's best necklace.
    private const int NecklaceIdBase = 1_300_000;

    private sealed record Strength(int ReactionMs, int BlindJumpPercent, int[] Factors)
    {
        public (int Left, int Right) Rings { get; init; }
        public bool HasNecklace { get; init; }
    }

    /// <summary>By channel, tuned so that a map's typical player wins a little more than half of the races.</summary>
    private static readonly Strength[] Strengths =
    [
        new(570, 10, [0, 0, 0, 0, 0]),
        new(570, 10, [0, 0, 0, 0, 0]),
        new(350, 5, [1, 0, 1, 0, 0]),
        new(300, 4, [1, 1, 1, 1, 0]),
        new(240, 3, [1, 1, 2, 1, 1]),
        new(240, 2, [2, 2, 2, 1, 1]),
        new(230, 1, [2, 2, 2, 2, 2]) { Rings = (2_100_006, 2_100_008) },
        new(190, 1, [2, 2, 2, 2, 2]) { Rings = (2_200_006, 2_200_008), HasNecklace = true },
    ];

    private readonly Random _random = services.Random;

    public Account PickAccount() => services.Accounts.Get(_random.Next(1, Bots.Count + 1));

    /// <summary>Avoids the player's character where it can, so that the two are easy to tell apart.</summary>
    public Entrant Equip(Account bot, VuzaMapSpec map, int playerCharacter)
    {
        int[] admitted = [.. VuzaCharacterSpecTable.get.aSpecs
            .Select(spec => spec.aSpecNo)
            .Where(number => Entrant.Admits(map, number))];
        int character = _random.Pick(admitted is [_] ? admitted : [.. admitted.Except([playerCharacter])]);

        var strength = StrengthOn(map);
        int necklace = strength.HasNecklace ? NecklaceIdBase + character : 0;
        var player = Entrant.PlayerOf(bot) with
        {
            Character = character,
            Factors = strength.Factors,
            Accessories = [necklace, strength.Rings.Left, strength.Rings.Right],
        };

        // Bots own nothing. The matching screen still shows a purse and a league, so these suit the map.
        int gold = map.aBettingPrice * _random.Next(3, 10);
        int league = VuzaLeagueRankSpecTable.get.aLeagueSpecDic.Values
            .FirstOrDefault(spec => spec.aMapID == map.aSpecNo)?.aLeague ?? 1;
        return new(player, gold, RacesPlayed: 0, league);
    }

    /// <summary>Plays the bot's run on the race's course.</summary>
    /// <returns>Its jump record.</returns>
    public string Play(Race race, VuzaMapSpec map)
    {
        var strength = StrengthOn(map);
        var skill = new LookAheadPlayer.Skill(strength.ReactionMs, strength.BlindJumpPercent, LookAheadPlayer.cAllTaps);
        int firstSeed = _random.Next(int.MaxValue / 2);
        return Enumerable.Range(0, Runs)
            .Select(run => runner.PlayAhead(race, Seat, skill, firstSeed + run * SyncRandom.cStateCount))
            .OrderBy(run => run.Height)
            .ElementAt(Runs / 2).Jumps;
    }

    private static Strength StrengthOn(VuzaMapSpec map) =>
        Strengths[Math.Min(Channels.ChannelOf(map), Strengths.Length - 1)];
}
