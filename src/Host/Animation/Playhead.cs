namespace Climbrace.Host;

/// <summary>Tracks the playback time of a clip and fires its events.</summary>
internal sealed class Playhead(Component owner)
{
    private int _starts;
    private bool _isFresh;

    public Clip Clip { get; private set; } = null!;
    public float Time { get; set; }

    /// <summary>Whether a non-looping clip has reached its end.</summary>
    public bool IsOver => !Clip.IsLoop && Time >= Clip.Length;

    public void Start(Clip clip)
    {
        Clip = clip;
        Time = 0;
        _isFresh = true;
        _starts++;
    }

    /// <summary>Returns false if an event started another clip or disabled the component.</summary>
    public bool Advance(float seconds)
    {
        float before = _isFresh ? -1 : Time;
        _isFresh = false;
        Time += seconds;
        while (Clip.IsLoop && Clip.Length > 0 && Time >= Clip.Length)
        {
            if (!RunCalls(before, Clip.Length))
                return false;
            Time -= Clip.Length;
            before = -1;
        }
        return RunCalls(before, Time);
    }

    public void Sample(int[] slots, float[] pose)
    {
        for (int i = 0; i < slots.Length; i++)
            pose[slots[i]] = Clip.Sample(Clip.Rows[i], Time);
    }

    private bool RunCalls(float after, float upTo)
    {
        int starts = _starts;
        foreach (var call in Clip.Calls)
        {
            if (call.Time <= after || call.Time > upTo)
                continue;
            call.Run(owner.Object);
            if (_starts != starts || !owner.IsActiveAndEnabled)
                return false;
        }
        return true;
    }
}
