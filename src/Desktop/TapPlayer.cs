/*
 * Reads a script of timed taps, drags and back presses, then feeds it to the input as the clock
 * advances. The constructor checks the whole file and keeps the entries in order of time. Play
 * gets the current time before each frame and works through the entries one by one, remembering
 * between calls which one is next and whether its pointer is down.
 */
using System.Globalization;
using Climbrace.Host;

namespace Climbrace.Desktop;

/// <summary>Replays the taps of a script file as player input.</summary>
internal sealed class TapPlayer
{
    private const double TapSeconds = .1;
    private const double DragSeconds = .4;

    private readonly record struct Tap(double Time, Vector2 From, Vector2 To, bool IsBack)
    {
        public double Seconds => From == To ? TapSeconds : DragSeconds;
    }

    private readonly List<Tap> _taps = [];
    private int _next;
    private bool _isDown;

    /// <exception cref="FormatException">A line is invalid; the message names it.</exception>
    public TapPlayer(string file)
    {
        foreach (var (index, line) in File.ReadLines(file).Index())
        {
            string[] words = line.Split('#')[0].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0)
                continue;
            // Equal times are allowed; such entries play one after the other.
            if (Read(words) is not { } tap || _taps.Count > 0 && tap.Time < _taps[^1].Time)
                throw new FormatException($"{file}, line {index + 1}: invalid or out of order: {line}");
            _taps.Add(tap);
        }
    }

    /// <summary>Parses "2.5 360 980", "3 600 700 100 700" or "5 back"; returns null for anything else.</summary>
    private static Tap? Read(string[] words)
    {
        bool isBack = words is [_, "back"];
        float[] numbers = [.. words.SkipLast(isBack ? 1 : 0).Select(Number)];
        // NaN marks a word that is not a number, so one bad word rejects the line.
        return numbers.Any(float.IsNaN) ? null : numbers switch
        {
            [var time] when isBack => new(time, default, default, IsBack: true),
            [var time, var x, var y] => new(time, new(x, y), new(x, y), IsBack: false),
            [var time, var x, var y, var toX, var toY] => new(time, new(x, y), new(toX, toY), IsBack: false),
            _ => null,
        };

        static float Number(string word) =>
            float.TryParse(word, CultureInfo.InvariantCulture, out float number) ? number : float.NaN;
    }

    /// <summary>Injects the input that is due. Call it before each frame.</summary>
    public void Play(double now)
    {
        while (_next < _taps.Count && now >= _taps[_next].Time)
        {
            var tap = _taps[_next];
            if (tap.IsBack)
            {
                Input.KeyDown(Key.Escape);
                Input.KeyUp(Key.Escape);
                _next++;
                continue;
            }

            // For a drag from x 600 to 100 that starts at 3 s, a call at 3.1 s gives .1 / .4 =
            // .25, so the pointer is at x 475.
            double progress = (now - tap.Time) / tap.Seconds;
            if (!_isDown)
                Input.PointerDown(PixelOf(tap.From));
            _isDown = true;
            Input.PointerMove(PixelOf(Vector2.Lerp(tap.From, tap.To, (float)Math.Min(progress, 1))));
            // The entry stays current until it is finished, so later ones wait even if they are
            // due.
            if (progress < 1)
                return;
            Input.PointerUp(PixelOf(tap.To));
            _isDown = false;
            _next++;
        }
    }

    /// <summary>
    /// Converts a canvas position (origin at the top left) to screen pixels (origin at the bottom left).
    /// </summary>
    private static Vector2 PixelOf(Vector2 position)
    {
        // A quarter of the way down gives a fraction of .25, which is .75 from the bottom.
        var fraction = position / Ui.ReferenceSize;
        return new Vector2(fraction.X, 1 - fraction.Y) * Screen.Size;
    }
}
