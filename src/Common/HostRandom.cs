namespace Climbrace.Common;

/// <summary>Chance for decoration and everything else that no other client has to repeat.</summary>
public static class HostRandom
{
    private static readonly Global<Random> Current = new(() => new());

    /// <summary>The generator behind the draws; a test gives a seeded or a scripted one.</summary>
    public static Random Source { get => Current.Value; set => Current.Value = value; }

    /// <summary>From low up to, but without, high; low when there is nothing between them.</summary>
    public static int Range(int low, int highExclusive) => highExclusive > low ? Source.Next(low, highExclusive) : low;

    public static float Range(float low, float high) => low + Source.NextSingle() * (high - low);
}
