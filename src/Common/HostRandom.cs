namespace Climbrace.Common;

/// <summary>Random numbers for decoration and anything else that other clients need not reproduce.</summary>
public static class HostRandom
{
    private static readonly Global<Random> Current = new(() => new());

    /// <summary>The generator. Tests replace it with a seeded or scripted one.</summary>
    public static Random Source { get => Current.Value; set => Current.Value = value; }

    /// <summary>A number in [low, highExclusive); <paramref name="low"/> if the range is empty.</summary>
    public static int Range(int low, int highExclusive) => highExclusive > low ? Source.Next(low, highExclusive) : low;

    public static float Range(float low, float high) => low + Source.NextSingle() * (high - low);
}
