namespace Climbrace.Host;

/// <summary>Plays one clip, without states: an effect that runs by itself, or a pose frozen at a point of its clip.</summary>
public sealed class ClipPlayer : Component
{
    private readonly Playhead _playhead;
    private readonly Slots _slots = new();
    private readonly int[] _rows;
    private readonly float[] _pose;
    private Rig? _rig;

    public ClipPlayer(Clip clip)
    {
        Clip = clip;
        _playhead = new(this);
        _playhead.Start(clip);
        _rows = _slots.Of(clip);
        _pose = new float[_slots.Tracks.Count];
    }

    public Clip Clip { get; }

    /// <summary>0 freezes.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Whether it begins anew each time its object is shown.</summary>
    public bool PlaysOnEnable { get; init; } = true;

    public bool IsPlaying { get; private set; }

    /// <summary>From 0, the clip's begin, to 1, its end. What is set is seen at once.</summary>
    public float Position
    {
        get => Clip.Length > 0 ? _playhead.Time / Clip.Length : 1;
        set
        {
            _playhead.Time = value * Clip.Length;
            Show();
        }
    }

    /// <summary>From the beginning.</summary>
    public void Play()
    {
        _playhead.Start(Clip);
        IsPlaying = true;
        Show();
    }

    /// <summary>Shows the parts at rest.</summary>
    public void Stop()
    {
        IsPlaying = false;
        if (IsActiveAndEnabled)
            _rig!.Apply(_rig.Rest);
    }

    protected override void OnCreate() => _rig = new(Object, _slots);

    protected override void OnEnable()
    {
        _rig!.CaptureRestPose();
        if (PlaysOnEnable)
            Play();
    }

    protected override void OnDisable()
    {
        _rig!.Apply(_rig.Rest);
        IsPlaying = false;
    }

    private protected override void OnAnimate()
    {
        if (!IsPlaying || Speed == 0 || !_playhead.Advance(HostTime.Delta * Speed))
            return;
        Show();
        IsPlaying = !_playhead.IsOver;
    }

    private void Show()
    {
        if (!IsActiveAndEnabled)
            return;
        _rig!.Rest.CopyTo(_pose, 0);
        _playhead.Sample(_rows, _pose);
        _rig.Apply(_pose);
    }
}
