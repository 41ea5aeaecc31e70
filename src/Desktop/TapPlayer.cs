using System.Globalization;
using Climbrace.Host;

namespace Climbrace.Desktop;

/// <summary>Plays the taps of a file as if the player made them.</summary>
internal sealed class TapPlayer
{
    private const float CanvasWidth = 720, CanvasHeight = 1280;
    private const double TapSeconds = .1, DragSeconds = .4;

    private readonly record struct Tap(double Time, Vector2 From, Vector2 To, bool IsBack)
    {
        public double Seconds => From == To ? TapSeconds : DragSeconds;
    }

    private readonly List<Tap> _taps = [];
    private int _next;
    private bool _isDown;

    /// <exception cref="FormatException">Names the line that cannot be read.</exception>
    public TapPlayer(string file)
    {
        int number = 0;
        foreach (string line in File.ReadLines(file))
        {
            number++;
            string[] words = line.Split('#')[0].Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries);
            if (words.Length == 0)
                continue;
            bool isBack = words is [_, "back"];
            double[] values = [.. words.Take(isBack ? 1 : words.Length).Select(word => double.TryParse(word, CultureInfo.InvariantCulture, out double value) ? value : double.NaN)];
            if (values.Any(double.IsNaN) || values.Length is not (1 or 3 or 5) || values.Length == 1 != isBack || _taps.Count > 0 && values[0] < _taps[^1].Time)
                throw new FormatException($"{file}, line {number}: no tap, or not in order of time: {line}");
            var from = isBack ? default : new Vector2((float)values[1], (float)values[2]);
            _taps.Add(new(values[0], from, values.Length == 5 ? new((float)values[3], (float)values[4]) : from, isBack));
        }
    }

    /// <summary>Does what is due, before a frame.</summary>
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

            double done = (now - tap.Time) / tap.Seconds;
            if (!_isDown)
                Input.PointerDown(PixelOf(tap.From));
            _isDown = true;
            Input.PointerMove(PixelOf(Vector2.Lerp(tap.From, tap.To, (float)Math.Min(done, 1))));
            if (done < 1)
                return;
            Input.PointerUp(PixelOf(tap.To));
            _isDown = false;
            _next++;
        }
    }

    private static Vector2 PixelOf(Vector2 place) =>
        new(place.X / CanvasWidth * Screen.Width, (1 - place.Y / CanvasHeight) * Screen.Height);
}
