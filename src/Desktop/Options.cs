using System.Globalization;
using Climbrace.Game.Tutorial;

namespace Climbrace.Desktop;

/// <summary>What the command line asks for.</summary>
internal sealed record Options
{
    public const string Help = """
        Usage: ./play [OPTION ...]

          --size WIDTHxHEIGHT   size of the window, 540x960 unless given
          --account NAME        play as this account, with preferences of its own
          --server ADDRESS      use the servers at this address in place of own ones
          --room ID --map N     join a stage room directly
          --training N          begin with the training: 0 explains each step, 1 stops to explain, 2 has pages to read
          --scene NAME          begin with this scene, such as Catalogue, which shows the looks of the interface
          --autoplay            the game plays by itself
          --headless            no window and no sound, but the same game
          --taps FILE           play the taps of a file; each line has a time in seconds and a place on
                                the 720 x 1280 canvas from its upper left corner, "2.5 360 980". A second
                                place drags there: "3 600 700 100 700". "5 back" is the back key
          --screenshots FOLDER  save a picture each second
          --seconds N           end after so many seconds
          --help                show this
        """;

    public int Width { get; private set; } = 540;
    public int Height { get; private set; } = 960;
    public string Account { get; private set; } = "";
    public Uri? Server { get; private set; }
    public string? Room { get; private set; }
    public int? Map { get; private set; }
    public TutorialVersion? Tutorial { get; private set; }
    public string? Scene { get; private set; }
    public bool IsAutoplay { get; private set; }
    public bool IsHeadless { get; private set; }
    public string? Taps { get; private set; }
    public string? Screenshots { get; private set; }
    public double Seconds { get; private set; } = double.PositiveInfinity;
    public bool WantsHelp { get; private set; }

    /// <exception cref="FormatException">The text says what is wrong.</exception>
    public static Options Read(string[] arguments)
    {
        var options = new Options();
        for (int i = 0; i < arguments.Length; i++)
        {
            string name = arguments[i];
            switch (name)
            {
                case "--size": (options.Width, options.Height) = ReadSize(Value()); break;
                case "--account": options.Account = ReadAccount(Value()); break;
                case "--server": options.Server = ReadAddress(Value()); break;
                case "--room": options.Room = Value(); break;
                case "--map": options.Map = (int)ReadNumber(name, Value()); break;
                case "--training": options.Tutorial = ReadTraining(Value()); break;
                case "--scene": options.Scene = Value(); break;
                case "--autoplay": options.IsAutoplay = true; break;
                case "--headless": options.IsHeadless = true; break;
                case "--taps": options.Taps = Value(); break;
                case "--screenshots": options.Screenshots = Value(); break;
                case "--seconds": options.Seconds = ReadNumber(name, Value()); break;
                case "--help" or "-h": options.WantsHelp = true; break;
                default: throw new FormatException($"unknown option {name}");
            }

            string Value() => i + 1 < arguments.Length && !arguments[i + 1].StartsWith("--")
                ? arguments[++i]
                : throw new FormatException($"{name} needs a value");
        }
        if (options.Tutorial is not null && (options.IsAutoplay || options.Room is not null))
            throw new FormatException("--training needs a player, and no room");
        return options.Room is null == options.Map is null ? options : throw new FormatException("--room and --map go together");
    }

    private static (int Width, int Height) ReadSize(string text)
    {
        int[] sides = [.. text.Split('x').Select(side => int.TryParse(side, out int pixels) ? pixels : 0)];
        return sides is [>= 100 and <= 16384, >= 100 and <= 16384]
            ? (sides[0], sides[1])
            : throw new FormatException($"--size is WIDTHxHEIGHT, such as 540x960, not {text}");
    }

    /// <summary>It names a folder.</summary>
    private static string ReadAccount(string text) =>
        text.Length <= 40 && text.All(letter => char.IsAsciiLetterOrDigit(letter) || letter is '-' or '_')
            ? text
            : throw new FormatException("--account takes letters, digits, - and _");

    private static Uri ReadAddress(string text) =>
        Uri.TryCreate(text.Contains("://") ? text : $"http://{text}", UriKind.Absolute, out var address) && address.Scheme is "http" or "https"
            ? address
            : throw new FormatException($"--server is HOST:PORT, not {text}");

    private static TutorialVersion ReadTraining(string text) =>
        int.TryParse(text, out int number) && Enum.IsDefined((TutorialVersion)number)
            ? (TutorialVersion)number
            : throw new FormatException($"--training is 0, 1 or 2, not {text}");

    private static double ReadNumber(string name, string text) =>
        double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out double number) && number >= 0
            ? number
            : throw new FormatException($"{name} needs a number, not {text}");
}
