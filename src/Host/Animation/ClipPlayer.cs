namespace Climbrace.Host;

/// <summary>
/// Plays a single clip without a state machine: a self-running effect, or a pose held at one point of the clip.
/// </summary>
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

    /// <summary>Playback speed multiplier; 0 pauses.</summary>
    public float Speed { get; set; } = 1;

    /// <summary>Whether the clip restarts each time the component is enabled.</summary>
    public bool PlaysOnEnable { get; init; } = true;

    public bool IsPlaying { get; private set; }

    /// <summary>Normalised time, 0 to 1. Setting it applies the pose immediately.</summary>
    public float Position
    {
        get => Clip.Length > 0 ? _playhead.Time / Clip.Length : 1;
        set
        {
            _playhead.Time = value * Clip.Length;
            ApplyPose();
        }
    }

    /// <summary>Plays the clip from the start.</summary>
    public void Play()
    {
        _playhead.Start(Clip);
        IsPlaying = true;
        ApplyPose();
    }

    /// <summary>Stops the clip and restores the rest pose.</summary>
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
        ApplyPose();
        IsPlaying = !_playhead.IsOver;
    }

    private void ApplyPose()
    {
        if (!IsActiveAndEnabled)
            return;
        _rig!.Rest.CopyTo(_pose, 0);
        _playhead.Sample(_rows, _pose);
        _rig.Apply(_pose);
    }
}
