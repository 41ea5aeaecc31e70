/*
 * Keeps one state's clip playing and writes the result to Pose, which covers all slots and starts
 * from the rest pose at each sample. Resume must start the first state. After that, each Advance
 * takes at most one transition, moves the playhead and samples, fading from the pose held when the
 * state was entered. Transitions read the shared values array and clear triggers in it, and
 * BlendInto mixes Pose into the caller's pose.
 */
namespace Climbrace.Host;

/// <summary>Runs the state machine of one animator layer.</summary>
internal sealed class LayerPlayer(Animator animator, Controller layer, float[] values, int slots)
{
    private const float BlendSeconds = .1f;

    private readonly Playhead _playhead = new(animator);
    private readonly StateHook?[] _hooks = new StateHook?[layer.States.Count];
    private readonly float[] _from = new float[slots];
    private int _state;
    private float _blend = 1;
    private bool _isPlaying;
    /// <summary>
    /// True once the clip is over and the fade is complete; Advance then skips sampling until a
    /// state begins or Resume runs.
    /// </summary>
    private bool _isResting;

    public float Weight { get; set; }
    public float[] Pose { get; } = new float[slots];
    public string StateName => layer.States[_state].Name;

    /// <summary>
    /// Before the first Resume this only selects the starting state, without hooks or a fade. Later
    /// it enters the state at once, restarting it if it is already current.
    /// </summary>
    public bool Play(string state)
    {
        int index = layer.States.FindIndex(candidate => candidate.Name == state);
        if (index < 0)
            return false;
        if (_isPlaying)
            Enter(index);
        else
            _state = index;
        return true;
    }

    /// <summary>Resumes after a pause, or starts the initial state without blending.</summary>
    public void Resume(float[] rest)
    {
        if (!_isPlaying)
        {
            _isPlaying = true;
            rest.CopyTo(Pose, 0);
            Begin(_state);
            // Begin sets the blend to 0, so this must follow it.
            _blend = 1;
        }
        Sample(rest);
        _isResting = false;
    }

    public void Reset()
    {
        _state = 0;
        _isPlaying = false;
    }

    /// <summary>Returns false if the pose did not change.</summary>
    public bool Advance(float seconds, float[] rest)
    {
        // Without the exception, an any-state transition whose tests stay true would restart its
        // own state on every call.
        if (!TryTransition(layer.AnyStateTransitions, except: _state))
            TryTransition(layer.States[_state].Transitions);
        if (_isResting || !_playhead.Advance(seconds))
            return false;

        _blend = Math.Min(1, _blend + seconds / BlendSeconds);
        Sample(rest);
        _isResting = _playhead.IsOver && _blend >= 1;
        return true;
    }

    /// <summary>Blends this layer's pose into <paramref name="pose"/> by the layer's weight.</summary>
    public void BlendInto(float[] pose)
    {
        if (Weight > 0)
            foreach (int slot in layer.OwnSlots)
                pose[slot] += (Pose[slot] - pose[slot]) * Weight;
    }

    private void Sample(float[] rest)
    {
        rest.CopyTo(Pose, 0);
        _playhead.Sample(layer.States[_state].Slots, Pose);
        if (_blend >= 1)
            return;
        for (int i = 0; i < Pose.Length; i++)
        {
            if (layer.Slots.Tracks[i].IsDiscrete)
                continue;
            // A part that appears must not flash in the pose in which it was hidden.
            if (!animator.IsShown(i))
                _from[i] = Pose[i];
            // At a blend of .25, three quarters of the old pose remain. Discrete tracks take the
            // new value immediately.
            Pose[i] += (_from[i] - Pose[i]) * (1 - _blend);
        }
    }

    private bool TryTransition(Controller.Transition[] transitions, int except = -1)
    {
        foreach (var transition in transitions)
        {
            if (transition.State == except || !IsSatisfied(transition))
                continue;
            // Only the transition taken consumes its triggers; a failed one leaves them set for
            // later calls.
            foreach (var test in transition.Tests)
                if (test.IsTrigger)
                    values[test.Parameter] = 0;
            Enter(transition.State);
            return true;
        }
        return false;
    }

    private bool IsSatisfied(in Controller.Transition transition)
    {
        // A transition without tests waits for the clip's end.
        if (transition.Tests.Length == 0)
            return _playhead.Time >= layer.States[_state].Clip.Length;
        // The comparison is strict: with Sign 1 and Value .5, a parameter of 1 passes and .5
        // fails.
        foreach (var test in transition.Tests)
            if (test.Sign * (values[test.Parameter] - test.Value) <= 0)
                return false;
        return true;
    }

    private void Enter(int state)
    {
        _hooks[_state]?.OnExit(animator, layer.States[_state].Tag);
        Begin(state);
    }

    private void Begin(int state)
    {
        var next = layer.States[state];
        // Pose may be in mid-fade, so an interrupted fade continues from there without a jump.
        Pose.CopyTo(_from, 0);
        _state = state;
        _blend = 0;
        _isResting = false;
        _playhead.Start(next.Clip);
        (_hooks[state] ??= next.Hook?.Invoke())?.OnEnter(animator, next.Tag);
    }
}
