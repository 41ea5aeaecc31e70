namespace Climbrace.Rules.Sim;

/// <summary>
/// The clocks and settings that the simulation reads from its environment. The default instance returns whatever values
/// were assigned; the game installs a subclass that uses its real clocks and settings.
/// </summary>
public class SimHost
{
    private static readonly Global<SimHost> sMain = new(() => new());

    public static SimHost main { get => sMain.Value; set => sMain.Value = value; }

    /// <summary>Seconds of game time since the scene was loaded.</summary>
    public virtual float aSceneTime { get; set; }

    /// <summary>Seconds of game time since the last frame.</summary>
    public virtual float aFrameTime { get; set; }

    /// <summary>The game's time scale. The simulation writes it.</summary>
    public virtual float aTimeScale { get; set; } = 1;

    /// <summary>The wall clock, for effects that do not influence the race result.</summary>
    public virtual long aUtcTicks { get; set; }

    /// <summary>The active balance number, which selects a variant of the tuning values.</summary>
    public virtual int aBalanceNo { get; set; }

    /// <summary>Whether the player has yet to win a tutorial match.</summary>
    public virtual bool aIsFirstTutorial { get; set; }

    /// <summary>Whether characters are created for a match, where their accessories take effect.</summary>
    public virtual bool aIsInMatch { get; set; } = true;
}
