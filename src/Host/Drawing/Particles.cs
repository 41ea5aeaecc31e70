namespace Climbrace.Host;

/// <summary>
/// Small pictures that come out of one place, move by simple laws and fade. Lengths are in units of the drawings, angles in
/// degrees, times in seconds. Their chance is their own: it never disturbs other draws, and the same effect looks the same again.
/// </summary>
public sealed class Particles : Renderer
{
    private const float Drag = 5, Gravity = 1000, PopSeconds = .2f, PopOvershoot = 1.1f, SwaysPerSecond = 1.4f;

    private struct Particle
    {
        public float Age, Life, Yaw, Frame;
        public int Seed;
        public Matrix4x4 Origin;
    }

    private Particle[] _alive = new Particle[8];
    private int _count, _emitted;
    private float _due, _time;
    private bool _hasBurst;

    /// <summary>The tiles. Which one is shown: see <see cref="StartFrame"/>.</summary>
    public Sprite?[] Tiles { get; set; } = [];

    public int TilesX => Tiles.Length;
    public int TilesY => 1;

    /// <summary>The tile of new ones, in parts of all tiles: tile / (TilesX × TilesY).</summary>
    public float StartFrame { get; set; }

    /// <summary>Each new one starts with any of the tiles.</summary>
    public bool UsesRandomTile { get; set; }

    /// <summary>Tiles a second, from the start frame on; 0 keeps it.</summary>
    public float FrameRate { get; set; }

    /// <summary>So many at once each time it is switched on. They come at the end of that frame: until then all of this can be set for them.</summary>
    public int Burst { get; set; }

    /// <summary>Seconds before the first ones come.</summary>
    public float Delay { get; set; }

    /// <summary>So many a second.</summary>
    public float Rate { get; set; }

    /// <summary>Of new ones.</summary>
    public float Lifetime { get; set; } = 1;

    /// <summary>Turn of new ones about the vertical axis, in radians: π mirrors them.</summary>
    public float StartYaw { get; set; }

    /// <summary>The way they make outwards, fast at first and then braked.</summary>
    public float FlyDistance { get; set; }

    /// <summary>How high they are thrown before they fall.</summary>
    public float ThrowHeight { get; set; }

    /// <summary>A steady way, in units a second.</summary>
    public Vector2 Drift { get; set; }

    /// <summary>Where they fly, and from where they count: 0 is right, 90 is up.</summary>
    public float Direction { get; set; } = 90;

    /// <summary>The angle about the direction over which they spread.</summary>
    public float Spread { get; set; } = 360;

    /// <summary>The size of the area that they come from.</summary>
    public Vector2 Area { get; set; }

    /// <summary>Degrees a second, to either side.</summary>
    public float Spin { get; set; }

    /// <summary>Degrees by which they rock to either side, like a feather that sinks.</summary>
    public float Sway { get; set; }

    public float StartSize { get; set; } = 1;
    public float EndSize { get; set; } = 1;

    /// <summary>Whether they jump from nothing to a little more than their size.</summary>
    public bool IsPopping { get; set; }

    /// <summary>The last part of their life, in which they vanish.</summary>
    public float Fade { get; set; } = .4f;

    /// <summary>How much ways, sizes and lives differ from one to the next.</summary>
    public float Variance { get; set; } = .25f;

    /// <summary>One of them colours each; empty means white.</summary>
    public Color[] Tints { get; set; } = [];

    /// <summary>They stay where they came out when their object goes on.</summary>
    public bool IsInWorldSpace { get; set; }

    public int Count => _count;

    protected override void OnEnable() => (_count, _due, _time, _hasBurst) = (0, 0, 0, false);

    /// <summary>Shows its object, and begins anew at this place of the parent.</summary>
    public void PlayAt(Vector3 localPosition)
    {
        Transform.LocalPosition = localPosition;
        Object.Active = false;
        Object.Active = true;
    }

    protected override void OnLateUpdate()
    {
        float seconds = HostTime.Delta;
        for (int i = _count - 1; i >= 0; i--)
            if ((_alive[i].Age += seconds) >= _alive[i].Life)
            {
                // In order: later ones lie above.
                _alive.AsSpan(i + 1, _count - i - 1).CopyTo(_alive.AsSpan(i));
                _count--;
            }

        if ((_time += seconds) < Delay)
            return;
        if (!_hasBurst)
            for (int i = 0; i < Burst; i++)
                Emit();
        _hasBurst = true;
        for (_due += Rate * seconds; _due >= 1; _due--)
            Emit();
    }

    protected override void Draw(Painter painter, Material? material)
    {
        for (int i = 0; i < _count; i++)
        {
            ref readonly var one = ref _alive[i];
            float done = one.Age / one.Life;
            // What grows is quick at first: it bursts.
            float size = float.Lerp(StartSize, EndSize, EndSize > StartSize ? done * (2 - done) : done) * Vary(one.Seed, 1);
            if (IsPopping && one.Age < PopSeconds)
                size *= Pop(one.Age / PopSeconds);
            float opacity = Fade > 0 ? Math.Min(1, (1 - done) / Fade) : 1;
            var color = Tints.Length == 0 ? Color : Color * Tints[(int)(Noise(one.Seed, 2) * Tints.Length)];
            float side = Noise(one.Seed, 4) < .5f ? -1 : 1, turn = side * Spin * Vary(one.Seed, 3) * one.Age;
            if (Sway > 0)
                turn += side * Sway * MathF.Sin(one.Age * SwaysPerSecond * MathF.Tau);

            var place = Matrix4x4.CreateScale(size) * Matrix4x4.CreateRotationZ(float.DegreesToRadians(turn)) * Matrix4x4.CreateRotationY(one.Yaw);
            place.Translation = new(PositionOf(one) / Sprite.PixelsPerUnit, 0);
            painter.Draw(FrameOf(one), place * (IsInWorldSpace ? one.Origin : Transform.World), color.Fade(opacity), material, 1 / Sprite.PixelsPerUnit);
        }
    }

    private void Emit()
    {
        if (_count == _alive.Length)
            Array.Resize(ref _alive, _count * 2);
        int seed = ++_emitted;
        _alive[_count++] = new()
        {
            Seed = seed,
            Life = Lifetime * Vary(seed, 0),
            Yaw = StartYaw,
            Frame = UsesRandomTile ? (int)(Noise(seed, 9) * Tiles.Length) : StartFrame * Tiles.Length,
            Origin = IsInWorldSpace ? Transform.World : default,
        };
    }

    private Vector2 PositionOf(in Particle one)
    {
        // Those of a burst share the angle among them: none of them leaves a gap.
        float part = Burst > 1 ? (one.Seed % Burst + Noise(one.Seed, 5)) / Burst : Noise(one.Seed, 5);
        float angle = float.DegreesToRadians(Direction + (part - .5f) * Spread), vary = Vary(one.Seed, 6);
        var place = new Vector2(Noise(one.Seed, 7) - .5f, Noise(one.Seed, 8) - .5f) * Area + Drift * one.Age;
        place += new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * (FlyDistance * vary * (1 - MathF.Exp(-Drag * one.Age)));
        if (ThrowHeight > 0)
            place.Y += MathF.Sqrt(2 * Gravity * ThrowHeight * vary) * one.Age - Gravity / 2 * one.Age * one.Age;
        return place;
    }

    private Sprite? FrameOf(in Particle one)
    {
        if (Tiles.Length == 0)
            return null;
        // A start frame is a fraction: rounding finds the tile that was meant.
        int frame = (int)MathF.Round(one.Frame) + (int)(one.Age * FrameRate);
        return Tiles[FrameRate > 0 ? frame % Tiles.Length : Math.Min(frame, Tiles.Length - 1)];
    }

    private static float Pop(float t) => t < .7f ? t / .7f * PopOvershoot : float.Lerp(PopOvershoot, 1, (t - .7f) / .3f);

    private float Vary(int seed, int use) => 1 + (Noise(seed, use) * 2 - 1) * Variance;

    /// <summary>From 0 up to 1, always the same for the same particle and use.</summary>
    private static float Noise(int seed, int use)
    {
        uint mixed = (uint)(seed * 16 + use) * 2654435769u;
        mixed = (mixed ^ mixed >> 15) * 2246822519u;
        return (mixed ^ mixed >> 13) % 65536 / 65536f;
    }
}
