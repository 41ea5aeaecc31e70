/*
 * Declares the command-line options of the backend and turns a parse result into an Options
 * object. Each option is a field built by Flag or Value, and the constructor registers them. A
 * parse function returns null for bad text, which Value turns into an error on the parse result.
 * Read relies on this: once there are no errors, a null can only mean that the option was not
 * given, and it fills in the default.
 */
using System.CommandLine;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using Climbrace.Backend.Stage;

namespace Climbrace.Backend.Startup;

/// <summary>The backend's command line.</summary>
public sealed class BackendCommand : RootCommand
{
    /// <summary>
    /// One day, 86,400 seconds: the upper limit of each option read by ParseSeconds.
    /// </summary>
    private const int MaxSeconds = 24 * 60 * 60;

    /// <summary>
    /// The maximum is one below the highest port, 65534, so that the stage's N + 1 is still a valid
    /// port.
    /// </summary>
    private readonly Option<int?> _port = Value(
        "--port", "N", $"The HTTP port, {Servers.DefaultPort} by default; the stage uses N + 1. 0 takes two free ports.",
        text => ParseNumber(text, max: IPEndPoint.MaxPort - 1));

    private readonly Option<IPAddress?> _listen = Value(
        "--listen", "IPV4", "Also serve this address; 0.0.0.0 serves all. Traffic is not encrypted.", ParseAddress);

    /// <summary>
    /// An empty text becomes null and is thus reported as an error; it does not select the default
    /// folder.
    /// </summary>
    private readonly Option<string?> _data = Value(
        "--data", "FOLDER", $"The data folder, {DataFolder.DefaultPath} by default.",
        text => text.Length > 0 ? text : null);

    private readonly Option<DateTime?> _clock = Value(
        "--clock", "DATE", "Start the calendar at a date such as 2026-03-02T01:00:00Z.", ParseDate);

    private readonly Option<int?> _seed = Value(
        "--seed", "N", "Make draws, courses and bots repeatable.", text => ParseNumber(text));

    private readonly Option<TimeSpan?> _botWait = Value(
        "--bot-wait", "SECONDS", "A fixed wait before a bot joins a match.", ParseSeconds);

    private readonly Option<bool> _test = Flag("--test", "Serve /test/clock and /test/grant to this machine.");
    private readonly Option<bool> _audit = Flag("--audit", "Check the balances against the ledger and exit.");
    private readonly Option<bool> _attached = Flag("--attached", "End when no local client and no race is left.");
    private readonly Option<bool> _verbose = Flag("--verbose", "Show information as well as warnings and errors.");
    private readonly Option<bool> _cheats = Flag("--cheats", "Accept the combos of the test console.");

    private readonly Option<string?> _room = Value(
        "--room", "ID", "Open a test room that touches no account.", text => text.Length > 0 ? text : null);

    private readonly Option<int?> _map = Value(
        "--map", "N", "The map of the test room, 1 by default.", text => ParseNumber(text));

    /// <summary>
    /// Empty parts are dropped, so "A,,B" gives two players. The parts themselves are not checked
    /// here.
    /// </summary>
    private readonly Option<string[]?> _accounts = Value<string[]?>(
        "--accounts", "A[,B]", "Its players, each NAME[:CHARACTER[:LEVEL]]. A single player races a bot.",
        text => text.Split(',', StringSplitOptions.RemoveEmptyEntries));

    private readonly Option<(TimeSpan, TimeSpan)?> _latency = Value(
        "--latency", "MIN[-MAX]", "Delay the stage's packets by so many milliseconds.", ParseMillisecondRange);

    /// <summary>
    /// Counted from the first connection the stage accepts. Without this option, Read passes an
    /// infinite time and no cut happens.
    /// </summary>
    private readonly Option<TimeSpan?> _cutAfter = Value(
        "--cut-after", "SECONDS", "Cut the oldest stage connection once, after this time.", ParseSeconds);

    /// <summary>
    /// Without this option the time is zero, and the stage listens again right after the cut.
    /// </summary>
    private readonly Option<TimeSpan?> _cutFor = Value(
        "--cut-for", "SECONDS", "Refuse stage connections for this long after the cut.", ParseSeconds);

    public BackendCommand() : base("The game, lobby, stage and platform servers of Climbrace.")
    {
        // An option is recognised only if it is added to the command, so a new field must be
        // listed here as well.
        Option[] all =
        [
            _port, _listen, _data, _clock, _seed, _botWait, _test, _audit, _attached, _verbose,
            _cheats, _room, _map, _accounts, _latency, _cutAfter, _cutFor,
        ];
        foreach (var option in all)
            Add(option);
    }

    /// <summary>The result must have no errors.</summary>
    public Options Read(ParseResult line) => new()
    {
        Port = line.GetValue(_port) ?? Servers.DefaultPort,
        Listen = line.GetValue(_listen) ?? IPAddress.Loopback,
        Data = line.GetValue(_data) ?? DataFolder.DefaultPath,
        Seed = line.GetValue(_seed),
        IsAudit = line.GetValue(_audit),
        IsAttached = line.GetValue(_attached),
        IsVerbose = line.GetValue(_verbose),
        Room = line.GetValue(_room),
        Map = line.GetValue(_map) ?? 1,
        Accounts = line.GetValue(_accounts) ?? [],
        Settings = new()
        {
            AllowsTestRoutes = line.GetValue(_test),
            AllowsCheats = line.GetValue(_cheats),
            BotWait = line.GetValue(_botWait),
            Clock = line.GetValue(_clock),
        },
        Faults = new NetworkFaults
        {
            Latency = line.GetValue(_latency) ?? default,
            CutAfter = line.GetValue(_cutAfter) ?? Timeout.InfiniteTimeSpan,
            CutFor = line.GetValue(_cutFor) ?? TimeSpan.Zero,
        },
    };

    /// <summary>
    /// A flag takes no parse function and cannot be invalid by its text; when it is absent, Read
    /// gets false.
    /// </summary>
    private static Option<bool> Flag(string name, string description) => new(name) { Description = description };

    /// <param name="parse">Returns null for an invalid value.</param>
    private static Option<T> Value<T>(
        string name, string placeholder, string description, Func<string, T> parse) => new(name)
        {
            Description = description,
            HelpName = placeholder,
            Arity = ArgumentArity.ExactlyOne,
            CustomParser = result =>
            {
                // The arity of exactly one guarantees this token.
                string text = result.Tokens[0].Value;
                var value = parse(text);
                // T must be a type that can be null, such as int? and not int. With a plain value
                // type this test would never be true, and invalid text would pass as a default
                // value.
                if (value is null)
                    result.AddError($"Invalid value '{text}' for option '{name}'.");
                return value;
            },
        };

    /// <summary>
    /// NumberStyles.None admits digits only, so "-1", "+1" and " 1" are invalid, as is a number too
    /// large for an int. The result is therefore from 0 to max.
    /// </summary>
    private static int? ParseNumber(string text, int max = int.MaxValue) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out int value) && value <= max ? value : null;

    /// <summary>
    /// Accepts fractions with a point in any locale: "1.5" gives 1500 ms. Signs and exponents are
    /// refused by the number style, and the range test also refuses NaN and infinity.
    /// </summary>
    private static TimeSpan? ParseSeconds(string text) =>
        double.TryParse(text, NumberStyles.AllowDecimalPoint, CultureInfo.InvariantCulture, out double seconds)
        && seconds is >= 0 and <= MaxSeconds
            ? TimeSpan.FromSeconds(seconds)
            : null;

    /// <summary>
    /// A single number is both ends, because the first and the last part are then the same: "50"
    /// gives 50 to 50 ms, "50-200" gives 50 to 200. "200-50" fails the order test, "1-2-3" has too
    /// many parts, and "-50" has an empty first part, which ParseNumber refuses.
    /// </summary>
    private static (TimeSpan, TimeSpan)? ParseMillisecondRange(string text) =>
        text.Split('-') is { Length: <= 2 } ends
        && ParseNumber(ends[0]) is { } min && ParseNumber(ends[^1]) is { } max && min <= max
            ? (TimeSpan.FromMilliseconds(min), TimeSpan.FromMilliseconds(max))
            : null;

    /// <summary>
    /// TryParse also understands IPv6 text such as "::1"; the family test limits the option to
    /// IPv4.
    /// </summary>
    private static IPAddress? ParseAddress(string text) =>
        IPAddress.TryParse(text, out var address) && address.AddressFamily == AddressFamily.InterNetwork ? address : null;

    /// <summary>
    /// A time without an offset is taken as UTC, and one with an offset is converted: 09:00+09:00
    /// becomes 00:00 UTC. The year limits are exclusive, so 2001 to 2999 pass; the year is tested
    /// as written, before the conversion.
    /// </summary>
    private static DateTime? ParseDate(string text) =>
        DateTimeOffset.TryParse(text, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var date)
        && date.Year is > 2000 and < 3000
            ? date.UtcDateTime
            : null;
}
