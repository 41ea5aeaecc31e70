/*
 * Builds the command line: the root command runs benchmarks by name, and its subcommands play a
 * race, save course screenshots or play the game at random. Run parses the arguments, reports the
 * first parse error if there is one, and otherwise invokes the action of the chosen command.
 * Options check their values during parsing, so an action can index its number lists without
 * checking their length again. Failures end with exit code 1.
 */
using System.CommandLine;
using System.Globalization;
using Climbrace.Kit.Monkey;
using Climbrace.Rules.Sim;

namespace Climbrace.Bench;

/// <summary>The command line of bench/run, bench/race, bench/course and bench/monkey.</summary>
internal static class BenchCommand
{
    /// <summary>
    /// The dictionary supplies both the names that the root command accepts and the functions
    /// behind them. Nothing is measured until the parsed command is invoked.
    /// </summary>
    public static int Run(string[] args, OrderedDictionary<string, Func<double>> benchmarks)
    {
        var command = Benchmarks(benchmarks);
        command.Add(Race());
        command.Add(Course());
        command.Add(Monkey());

        var result = command.Parse(args);
        // Only the first error is reported. Its line breaks become spaces and its tabs are
        // removed, so the message fits on one line.
        if (result.Errors is [var error, ..])
            return Fail(error.Message.ReplaceLineEndings(" ").Replace("\t", ""));

        // The default handler prints a stack trace. The other commands fail because of their options, such as an unknown
        // map or a folder that cannot be written, so the message is enough.
        bool isBenchmark = result.CommandResult.Command == command;
        try
        {
            // With the default handler off, an exception leaves Invoke and reaches the filter
            // below. Types that the filter doesn't list still propagate to the caller.
            return result.Invoke(new() { EnableDefaultExceptionHandler = isBenchmark });
        }
        catch (Exception ex) when (
            ex is ArgumentException or InvalidDataException or IOException or UnauthorizedAccessException)
        {
            return Fail(ex.Message);
        }
    }

    private static int Fail(string message)
    {
        Console.Error.WriteLine(message);
        return 1;
    }

    private static RootCommand Benchmarks(OrderedDictionary<string, Func<double>> benchmarks)
    {
        var names = new Argument<string[]>("names") { HelpName = "NAME", Description = "The benchmarks to run." };
        // Unknown names become parse errors, so the lookup in the action always finds its key.
        names.AcceptOnlyFromAmong([.. benchmarks.Keys]);
        var command = new RootCommand("Prints the named benchmarks, or all of them, one per line.") { names };
        command.SetAction(result =>
        {
            // An empty selection means all benchmarks, in dictionary order. Each line is printed
            // as soon as its benchmark ends, with a decimal point in every culture and at most
            // three decimals: 0.12345 gives 0.123.
            foreach (string name in result.GetValue(names) is [_, ..] selected ? selected : [.. benchmarks.Keys])
                Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name} {benchmarks[name]():0.###}"));
        });
        return command;
    }

    private static Command Race()
    {
        var map = WithDefault("--map", 1);
        var seed = WithDefault("--seed", RaceBenchmarks.Seed);
        var character = WithDefault("--character", 1001);
        var skill = WithDefault("--skill", "skilled").AcceptOnlyFromAmong("skilled", "casual");
        var command = new Command("race", "Plays a race and prints its statistics.") { map, seed, character, skill };
        // The accepted values leave only "skilled" for the second branch.
        command.SetAction(result => RaceBenchmarks.Play(
            result.GetValue(map),
            result.GetValue(seed),
            result.GetValue(character),
            result.GetValue(skill) == "casual" ? LookAheadPlayer.cCasual : LookAheadPlayer.cSkilled));
        return command;
    }

    private static Command Course()
    {
        var folder = WithDefault("--pictures", "course");
        var maps = Numbers("--maps", "1,2,3,4,5,6,7,8", ',');
        // Requiring exactly two numbers makes the indexes 0 and 1 in the action valid: "540x960"
        // gives 540 and 960.
        var size = Numbers("--size", "540x960", 'x', minCount: 2, maxCount: 2);
        var seed = WithDefault("--seed", RaceBenchmarks.Seed);
        var command = new Command("course", "Saves ten screenshots of a race per map.") { folder, maps, size, seed };
        command.SetAction(result => CoursePlayback.SaveScreenshots(
            result.GetRequiredValue(folder),
            result.GetRequiredValue(maps),
            result.GetValue(seed),
            width: result.GetRequiredValue(size)[0],
            height: result.GetRequiredValue(size)[1]));
        return command;
    }

    private static Command Monkey()
    {
        var seeds = Numbers("--seeds", "1-30", '-', maxCount: 2);
        var moves = WithDefault("--moves", MonkeySession.DefaultMoves);
        var command = new Command("monkey", "Plays the game at random, once for each seed.") { seeds, moves };
        command.SetAction(result =>
        {
            // One number is a range of one seed: "7" gives [7], whose first and last elements are
            // the same.
            int[] range = result.GetRequiredValue(seeds);
            int moveCount = result.GetValue(moves);
            // Parsing checks the numbers one by one but not their order, so "30-1" gets this far.
            // Run catches the exception and prints its message.
            if (range[0] > range[^1] || moveCount < 1)
                throw new ArgumentException("there is nothing to play: check --seeds and --moves");
            // The exit code is 0 only when Play returns 0.
            return MonkeyBenchmarks.Play(firstSeed: range[0], lastSeed: range[^1], moveCount, Console.Out) == 0 ? 0 : 1;
        });
        return command;
    }

    private static Option<T> WithDefault<T>(string name, T value) => new(name) { DefaultValueFactory = _ => value };

    /// <summary>An option whose single value is a list of positive numbers.</summary>
    private static Option<int[]> Numbers(
        string name, string defaultValue, char separator, int minCount = 1, int maxCount = int.MaxValue)
    {
        return new(name)
        {
            Arity = ArgumentArity.ExactlyOne,
            HelpName = defaultValue,
            DefaultValueFactory = _ => Parse(defaultValue),
            CustomParser = result =>
            {
                // The arity guarantees a single token, so index 0 exists here.
                int[] numbers = Parse(result.Tokens[0].Value);
                if (numbers.Any(number => number <= 0) || numbers.Length < minCount || numbers.Length > maxCount)
                    result.AddError($"{name} needs a value such as {defaultValue}");
                return numbers;
            },
        };

        // Text that isn't an int, or overflows one, becomes 0, which the parser above rejects as
        // not positive: "1,x,3" gives [1, 0, 3] and so an error.
        int[] Parse(string text) => [.. text.Split(separator).Select(part => int.TryParse(part, out int n) ? n : 0)];
    }
}
