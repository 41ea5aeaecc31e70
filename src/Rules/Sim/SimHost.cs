namespace Climbrace.Rules.Sim;

/// <summary>
/// What a race asks of the world around it. A race that runs by itself gets the values that were set by hand;
/// the game puts a host in place that answers with its own clocks and settings.
/// </summary>
public class SimHost
{
    private static readonly Global<SimHost> sMain = new(() => new());

    public static SimHost main { get => sMain.Value; set => sMain.Value = value; }

    /// <summary>Seconds of game time since the scene was loaded.</summary>
    public virtual float aSceneTime { get; set; }

    /// <summary>Seconds of game time since the last frame.</summary>
    public virtual float aFrameTime { get; set; }

    /// <summary>The speed of game time. A race sets it.</summary>
    public virtual float aTimeScale { get; set; } = 1;

    /// <summary>The wall clock, for what no race depends on.</summary>
    public virtual long aUtcTicks { get; set; }

    /// <summary>Which of the tuning sheet's variants holds.</summary>
    public virtual int aBalanceNo { get; set; }

    /// <summary>Whether the player has yet to win a training match.</summary>
    public virtual bool aIsFirstTutorial { get; set; }

    /// <summary>Whether characters are made for a match, where their accessories work.</summary>
    public virtual bool aIsInMatch { get; set; } = true;
}
