/*
 * Animated values pass through one flat pose array, in which each distinct property owns one
 * index. Slots hands out these indices as clips are passed to it, and Rig then resolves them to
 * scene objects in its constructor. The arrays get their length there, so a property added to the
 * Slots later has no place in that Rig. CaptureRestPose has to run before Apply, because relative
 * channels are combined with the captured state, while Value channels are written as they are
 * through their bindings.
 */
namespace Climbrace.Host;

/// <summary>Assigns each property animated by a set of clips an index in the pose array.</summary>
internal sealed class Slots
{
    public readonly List<Track> Tracks = [];

    /// <summary>The pose index of each of the clip's rows; new properties get new indices.</summary>
    public int[] Of(Clip clip) => [.. clip.Rows.Select(row =>
    {
        // IsSame ignores Ease and Stride, so clips that animate a property with different easing
        // share its slot, and the first track seen represents it.
        int slot = Tracks.FindIndex(row.Track.IsSame);
        if (slot < 0)
            Tracks.Add(row.Track);
        return slot < 0 ? Tracks.Count - 1 : slot;
    })];
}

/// <summary>Applies poses to an object's descendants. Properties that no clip animates are left to the game.</summary>
internal sealed class Rig
{
    private readonly List<Part> _parts = [];
    private readonly List<(Binding Binding, int Slot)> _values = [];
    private readonly SceneObject?[] _items; // by slot

    public Rig(SceneObject owner, Slots slots)
    {
        // Neutral is 0 for moves and rotations and 1 for the rest. The slots of Value tracks hold
        // that 1 only until CaptureRestPose reads the real value.
        Rest = [.. slots.Tracks.Select(track => track.Neutral)];
        _items = new SceneObject?[Rest.Length];
        var parts = new Dictionary<string, Part?>();
        foreach (var (slot, track) in slots.Tracks.Index())
        {
            if (!parts.TryGetValue(track.Part, out var part))
            {
                if ((track.Part == "" ? owner : owner.FindDescendant(track.Part)) is { } item)
                    _parts.Add(part = new(item));
                else
                    Log.Error($"{owner}: no part {track.Part} to animate");
                // A missing part is stored as null too, so its error is logged once and not for
                // each of its tracks.
                parts[track.Part] = part;
            }
            if (part is null)
                continue;
            _items[slot] = part.Item;
            if (track.Channel != Channel.Value)
                part.Use(track.Channel, slot);
            else if (track.Bind!(part.Item) is { } binding)
                _values.Add((binding, slot));
            else
                Log.Error($"{owner}: the part {track.Part} lacks the component that a clip animates");
        }
    }

    /// <summary>The pose of the parts when no clip is playing.</summary>
    public float[] Rest { get; }

    /// <summary>Whether the property's part is active in the hierarchy.</summary>
    public bool IsShown(int slot) => _items[slot] is { ActiveInHierarchy: true };

    /// <summary>Takes the parts' current state as the rest pose.</summary>
    public void CaptureRestPose()
    {
        foreach (var part in _parts)
            part.CaptureRestPose();
        // Only Value slots change here. Relative slots stay neutral, as each Part keeps its own
        // base state.
        foreach (var (binding, slot) in _values)
            Rest[slot] = binding.Get();
    }

    public void Apply(float[] pose)
    {
        foreach (var part in _parts)
            part.Apply(pose);
        foreach (var (binding, slot) in _values)
            binding.Set(pose[slot]);
    }

    private sealed class Part(SceneObject item)
    {
        /// <summary>
        /// Value is the last channel, so its number equals the count of relative channels; -1 marks
        /// a channel that no clip animates.
        /// </summary>
        private readonly int[] _slots = [.. Enumerable.Repeat(-1, (int)Channel.Value)];
        private readonly CanvasGroup? _group = item.Get<CanvasGroup>();
        private readonly Visual? _visual = item.Get<Visual>();
        private bool _moves;
        private bool _rotates;
        private bool _scales;
        private bool _fades;
        private Vector3 _position;
        private Vector3 _scale;
        private Quaternion _rotation;
        private float _alpha;

        public SceneObject Item => item;

        public void Use(Channel channel, int slot)
        {
            _slots[(int)channel] = slot;
            _moves |= channel is Channel.MoveX or Channel.MoveY or Channel.MoveZ;
            _rotates |= channel is Channel.Rotate or Channel.RotateY;
            _scales |= channel is Channel.Width or Channel.Height;
            _fades |= channel is Channel.Alpha;
        }

        /// <summary>
        /// Calling this while an animated pose is applied would compound it: an alpha of 1 shown at
        /// 0.5 is captured as 0.5, and the same pose then gives 0.25.
        /// </summary>
        public void CaptureRestPose()
        {
            var transform = item.Transform;
            _position = transform.LocalPosition;
            _rotation = transform.LocalRotation;
            _scale = transform.LocalScale;
            _alpha = _group?.Alpha ?? _visual?.Color.A ?? 1;
        }

        public void Apply(float[] pose)
        {
            var transform = item.Transform;
            // A group that no clip animates is written back with its current value. One animated
            // axis claims the whole vector, though: with only MoveX, Y and Z return to rest.
            if (_moves || _rotates || _scales)
                transform.Place(
                    _moves ? _position + Offset() : transform.LocalPosition,
                    _rotates ? _rotation * Quaternion.FromEuler(Angles()) : transform.LocalRotation,
                    _scales
                        ? _scale * new Vector3(Of(Channel.Width, 1), Of(Channel.Height, 1), 1)
                        : transform.LocalScale);
            // The group takes precedence over the visual, in the same order as in the capture, so
            // the factor multiplies the alpha it was read from.
            if (_fades && _group is not null)
                _group.Alpha = _alpha * Of(Channel.Alpha);
            else if (_fades)
                _visual?.Color = _visual.Color with { A = _alpha * Of(Channel.Alpha) };

            Vector3 Offset() => new(Of(Channel.MoveX), Of(Channel.MoveY), Of(Channel.MoveZ));
            Vector3 Angles() => new(0, Of(Channel.RotateY), Of(Channel.Rotate));
            float Of(Channel channel, float defaultValue = 0) =>
                _slots[(int)channel] is >= 0 and var slot ? pose[slot] : defaultValue;
        }
    }
}
