namespace Climbrace.Game.Presentation;

/// <summary>Shows the emblem of a league.</summary>
public sealed class LeagueEmblem : Component
{
    public Image vEmblem = null!;
    public Image vDecoration = null!;

    /// <param name="pLeague">1 to 7. The lowest league has no decoration.</param>
    public LeagueEmblem Show(int pLeague)
    {
        vEmblem.Show($"RankingIcons/league_{pLeague}");
        vDecoration.Object.Active = pLeague > 1;
        if (pLeague > 1)
            vDecoration.Show($"Fx/Fx_League/frame{pLeague}");
        return this;
    }
}
