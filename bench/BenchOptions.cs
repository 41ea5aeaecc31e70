/*
 * Pairs each name on a command line with the value after it; callers supply the defaults, and
 * numbers are parsed at each read.
 */
namespace Climbrace.Bench;

/// <summary>What a command line asks for by name: "--map 3 --seed 5".</summary>
internal sealed class BenchOptions(string[] args)
{
    /// <summary>
    /// A repeated name throws here, because ToDictionary rejects duplicate keys.
    /// </summary>
    private readonly Dictionary<string, string> _values = args.Chunk(2).ToDictionary(pair => pair[0], pair => pair[^1]);

    public string Text(string name, string otherwise) => _values.GetValueOrDefault(name, otherwise);

    public int Number(string name, int otherwise) => int.Parse(Text(name, $"{otherwise}"));

    public int[] Numbers(string name, string otherwise, char separator) => [.. Text(name, otherwise).Split(separator).Select(int.Parse)];
}
