using Climbrace.Backend.Stage;

namespace Climbrace.Backend.Lobby;

/// <summary>A player or bot as it enters a race. The lobby's profile and the stage's both come from this.</summary>
internal sealed record Entrant(RacePlayer Player, int Gold, int RacesPlayed, int LeagueGrade)
{
    /// <summary>Enters with the selected character or, if the map excludes it, the last owned one that it admits.</summary>
    /// <returns>Null if the map admits none of the account's characters.</returns>
    public static Entrant? Of(Account account, int selected, VuzaMapSpec map)
    {
        var admitted = account.Characters.Owned.FindAll(character => Admits(map, character.Number));
        if ((admitted.Find(each => each.Number == selected) ?? admitted.LastOrDefault()) is not { } character)
            return null;
        var player = PlayerOf(account) with
        {
            Character = character.Number,
            Factors = character.Factors,
            Accessories = account.Accessories.IdsWornBy(character),
        };
        var progress = account.Progress;
        return new(player, account.Wallet.Gold, progress.Wins + progress.Losses + progress.Draws, account.League.Grade);
    }

    /// <summary>The account's public identity, with the default character.</summary>
    public static RacePlayer PlayerOf(Account account) => new(account.Id)
    {
        Nickname = account.Nickname,
        Country = account.Member.Country.ToLowerInvariant(),
        Platform = account.Member.Platform,
        PlatformId = account.Member.PlatformId,
        PortraitUrl = account.Member.PortraitUrl,
    };

    public static bool Admits(VuzaMapSpec map, int character) =>
        VuzaMapSpecCharLimitTable.get.GetMapSpecCharLimit(map.aSpecNo)?.aDictCharacterLimit.Contains(character) ?? true;

    /// <summary>The "other" member of the events that introduce an opponent.</summary>
    public object ToProfile(int seat)
    {
        var userInfo = new
        {
            nickname = Player.Nickname,
            char_selection = Player.Character,
            jump_factor = Player.Factors[0],
            spring_factor = Player.Factors[1],
            skillA_factor = Player.Factors[2],
            skillB_factor = Player.Factors[3],
            delay_factor = Player.Factors[4],
            acc_necklace = Player.Accessories[0],
            acc_left_ring = Player.Accessories[1],
            acc_right_ring = Player.Accessories[2],
            gold = Gold,
            play_count = RacesPlayed,
            competition_grade = LeagueGrade,
            country = Player.Country,
            platform = Player.Platform,
            platform_id = Player.PlatformId,
            profile_image_url = Player.PortraitUrl,
        };

        // Clients recognise a bot by the presence of this key, so a null will not do. The jumps come only from the stage:
        // until it has entered, a client can cancel the race for free.
        object? jumps = Player.IsBot ? new { jump_record = "" } : null;
        return new { lumoid = Player.Account, startpos = seat, userInfo = WireJson.Merge(userInfo, jumps) };
    }
}
