namespace Climbrace.Desktop;

/// <summary>
/// Drops the copy of a click that SDL reports twice. With some X11 window managers, a click shorter than a millisecond
/// arrives as press, release, press, release, in one frame or in two.
/// </summary>
internal struct ClickFilter
{
    // In nanoseconds. No finger presses twice within this time, and two frames at 60 Hz are shorter.
    private const ulong MinInterval = 40_000_000;

    private ulong _lastPress; // the earliest time at which it can have happened
    private bool _isCopy;

    /// <summary>Whether a press or release of the mouse button counts.</summary>
    /// <param name="previousRead">
    /// When events were read before, in nanoseconds. The event may have happened at any time since: SDL stamps it only when
    /// it is read, so after a long frame two real clicks look like one.
    /// </param>
    public bool Accepts(bool isPress, ulong previousRead, ulong read)
    {
        if (isPress)
        {
            _isCopy = read - _lastPress < MinInterval;
            if (!_isCopy)
                _lastPress = previousRead;
        }
        return !_isCopy;
    }
}
