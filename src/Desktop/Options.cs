/*
 * Turns the command line into typed settings, or into an error message. The constructor declares
 * the options through Add and AddFlag, which register each one with the parser and also subscribe
 * a handler to Parsed. Read creates the object, lets the library parse, and then raises Parsed, so
 * that each handler fetches its own value and stores it, in some cases through a converter such as
 * ReadSize. A property whose option was not given keeps its initial value.
 */
using System.CommandLine;
using System.CommandLine.Help;
using System.Globalization;

namespace Climbrace.Desktop;

/// <summary>The client's command-line options.</summary>
internal sealed class Options
{
    private const string TapsHelp = """
        Replay the taps in a file. Each line has a time in seconds
        and a position on the 720 x 1280 canvas, from its upper left
        corner: "2.5 360 980". A second position makes it a drag:
        "3 600 700 100 700". "5 back" presses the back key.
        """;

    private const string ClockHelp = """
        Start the calendar at a date such as 2026-03-02T01:00:00Z.
        A backend that is already running keeps its own date.
        """;

    /// <summary>
    /// A plain Command, unlike a RootCommand, does not bring the help and version options with it,
    /// so they are added here.
    /// </summary>
    private readonly Command _command = new("play", "Starts Climbrace.") { new HelpOption(), new VersionOption() };

    private Options()
    {
        Add("--size", "WIDTHxHEIGHT", "Window size; the default is 540x960.", text => Size = ReadSize(text));
        Add("--account", "NAME", "Play as this account, with its own data.", text => Account = ReadAccount(text));
        Add("--server", "ADDRESS", "Use this backend instead of starting one.", text => Server = ReadAddress(text));
        Add("--clock", "DATE", ClockHelp, text => Clock = ReadDate(text));
        Add("--scene", "NAME", "Start with this scene, such as Catalogue, the widget gallery.", text => Scene = text);
        AddFlag("--autoplay", "Let the game play by itself.", () => IsAutoplay = true);
        AddFlag("--headless", "Run without a window or sound.", () => IsHeadless = true);
        Add("--taps", "FILE", TapsHelp, text => Taps = text);
        Add("--screenshots", "FOLDER", "Save a screenshot every second.", text => Screenshots = text);
        Add("--seconds", "N", "Quit after this many seconds.", text => Seconds = ReadNumber("--seconds", text));
        AddFlag("--verbose", "Print all log lines, not only errors.", () => IsVerbose = true);
    }

    public (int Width, int Height)? Size { get; private set; }
    public string Account { get; private set; } = "";
    public Uri? Server { get; private set; }
    public DateTime? Clock { get; private set; }
    public string? Scene { get; private set; }
    public bool IsAutoplay { get; private set; }
    public bool IsHeadless { get; private set; }
    public string? Taps { get; private set; }
    public string? Screenshots { get; private set; }
    public double Seconds { get; private set; } = double.PositiveInfinity;
    public bool IsVerbose { get; private set; }

    /// <summary>
    /// Raised once, by Read. Handlers run in the order of the constructor's calls, not of the
    /// command line, so of two bad values that of --size is reported before that of --seconds.
    /// </summary>
    private event Action<ParseResult>? Parsed;

    /// <summary>Parses the arguments. For --help and --version, prints the answer and returns null.</summary>
    /// <exception cref="FormatException">An argument is invalid; the message is one line.</exception>
    public static Options? Read(string[] arguments)
    {
        var options = new Options();
        var result = options._command.Parse(arguments);
        if (result.Errors is [var error, ..])
            throw new FormatException($"{error.Message} See --help.");
        // The command has no action of its own, so one that is set here, after a parse without
        // errors, belongs to --help or --version.
        if (result.Action is not null)
        {
            result.Invoke();
            return null;
        }

        options.Parsed?.Invoke(result);
        return options;
    }

    private void Add(string name, string valueName, string description, Action<string> read)
    {
        var option = new Option<string>(name) { HelpName = valueName, Description = description };
        _command.Add(option);
        Parsed += result =>
        {
            // Null means that the option is absent. A single leading dash passes, so the -5 of
            // "--seconds -5" is left for ReadNumber to refuse.
            if (result.GetValue(option) is { } text)
                read(text.StartsWith("--") ? throw new FormatException($"{name} needs a value") : text);
        };
    }

    private void AddFlag(string name, string description, Action set)
    {
        var option = new Option<bool>(name) { Description = description };
        _command.Add(option);
        Parsed += result =>
        {
            if (result.GetValue(option))
                set();
        };
    }

    private static (int Width, int Height) ReadSize(string text)
    {
        // A side that is not a number becomes 0, which the range below rejects: "540xabc" gives
        // [540, 0]. The pattern also demands exactly two sides, so "540" and "1x2x3" fail as well.
        int[] sides = [.. text.Split('x').Select(side => int.TryParse(side, out int pixels) ? pixels : 0)];
        return sides is [>= 100 and <= 16384, >= 100 and <= 16384]
            ? (sides[0], sides[1])
            : throw new FormatException($"--size is WIDTHxHEIGHT, such as 540x960, not {text}");
    }

    /// <summary>The account becomes a folder name, so it must not contain path characters.</summary>
    private static string ReadAccount(string text) =>
        text.Length <= 40 && text.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_')
            ? text
            : throw new FormatException("--account takes letters, digits, - and _");

    /// <summary>
    /// The scheme is added before parsing, because "localhost:5000" alone would be read as an
    /// address with the scheme "localhost". Other schemes, such as ftp, are refused.
    /// </summary>
    private static Uri ReadAddress(string text) =>
        Uri.TryCreate(text.Contains("://") ? text : $"http://{text}", UriKind.Absolute, out var address)
        && address.Scheme is "http" or "https"
            ? address
            : throw new FormatException($"--server is HOST:PORT, not {text}");

    /// <summary>
    /// The result is in UTC. A text without an offset is taken as UTC already, while 01:00+02:00
    /// becomes 23:00 on the day before.
    /// </summary>
    private static DateTime ReadDate(string text) =>
        DateTimeOffset.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var date)
            ? date.UtcDateTime
            : throw new FormatException($"--clock is a date such as 2026-03-02T01:00:00Z, not {text}");

    /// <summary>
    /// The decimal separator is a point whatever the system's language, so "2.5" works and "2,5"
    /// does not. NaN fails the comparison with 0 and is refused too.
    /// </summary>
    private static double ReadNumber(string name, string text) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out double number) && number >= 0
            ? number
            : throw new FormatException($"{name} needs a number, not {text}");
}
