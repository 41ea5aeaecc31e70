using System.Globalization;
using Climbrace.Backend.Stage;

namespace Climbrace.Backend;

/// <summary>What the command line asks for.</summary>
public sealed record Options
{
    /// <summary>Of the requests; the stage listens on the next one. With 0 both take any free port.</summary>
    public int Port { get; init; }

    /// <summary>A stage room to open at the start.</summary>
    public string? Room { get; init; }
    public int Map { get; init; } = 1;
    public string[] Accounts { get; init; } = [];

    /// <summary>Started by a client, whose end closes the input: then the servers end too.</summary>
    public bool IsAttached { get; init; }

    /// <summary>Whether the combos of the test console count.</summary>
    public bool AllowsCheats { get; init; }

    public NetworkFaults Trouble { get; init; } = new();

    /// <exception cref="FormatException">An option is unknown or its value makes no sense.</exception>
    public static Options Read(string[] args)
    {
        var options = new Options();
        var rest = new Queue<string>(args);
        while (rest.TryDequeue(out string? name))
        {
            if (name == "--cheats")
                options = options with { AllowsCheats = true };
            else if (name == "--attached")
                options = options with { IsAttached = true };
            else if (rest.TryDequeue(out string? value))
                options = options.With(name, value);
            else
                throw new FormatException($"{name} needs a value");
        }
        return options;
    }

    private Options With(string name, string value) => name switch
    {
        "--port" => this with { Port = Number(value) },
        "--room" => this with { Room = value },
        "--map" => this with { Map = Number(value) },
        "--accounts" => this with { Accounts = value.Split(',', StringSplitOptions.RemoveEmptyEntries) },
        "--latency" => this with { Trouble = Trouble with { Latency = Range(value) } },
        "--cut-after" => this with { Trouble = Trouble with { CutAfter = Seconds(value) } },
        "--cut-for" => this with { Trouble = Trouble with { CutFor = Seconds(value) } },
        _ => throw new FormatException($"there is no option {name}"),
    };

    private static int Number(string value) => int.Parse(value, NumberStyles.None, CultureInfo.InvariantCulture);

    private static TimeSpan Seconds(string value) => TimeSpan.FromSeconds(double.Parse(value, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture));

    /// <summary>"300-1500" or only "300", in milliseconds.</summary>
    private static (TimeSpan, TimeSpan) Range(string value)
    {
        int[] ends = [.. value.Split('-').Select(Number)];
        return ends.Length <= 2 && ends[0] <= ends[^1]
            ? (TimeSpan.FromMilliseconds(ends[0]), TimeSpan.FromMilliseconds(ends[^1]))
            : throw new FormatException($"{value} is no range");
    }
}
