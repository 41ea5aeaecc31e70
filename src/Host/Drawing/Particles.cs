namespace Climbrace.Host;

/// <summary>
/// A particle emitter. Distances are in sprite units, angles in degrees and times in seconds. Its random numbers are
/// hashed from the particle's index, so an effect is repeatable and consumes no shared generator.
/// </summary>
public sealed class Particles : Renderer
{
    private const float Drag = 5;
    private const float Gravity = 1000;
    private const float PopSeconds = .2f;
    private const float PopOvershoot = 1.1f;
    private const float SwaysPerSecond = 1.4f;

    private struct Particle
    {
        public float Age;
        public float Life;
        public float Yaw;
        public float Frame;
        public int Seed;
        public Matrix4x4 Origin;
    }

    private Particle[] _alive = new Particle[8];
    private int _count;
    private int _emitted;
    private float _due;
    private float _time;
    private bool _hasBurst;

    /// <summary>The sprites to choose from; see <see cref="StartFrame"/>.</summary>
    public Sprite?[] Tiles { get; set; } = [];

    public int TilesX => Tiles.Length;
    public int TilesY => 1;

    /// <summary>The tile of new particles as a fraction: index / (TilesX × TilesY).</summary>
    public float StartFrame { get; set; }

    /// <summary>Gives each new particle a random tile instead of <see cref="StartFrame"/>.</summary>
    public bool UsesRandomTile { get; set; }

    /// <summary>Tiles per second to animate through; 0 keeps the start tile.</summary>
    public float FrameRate { get; set; }

    /// <summary>
    /// Particles emitted each time the emitter is enabled. They spawn in the late update, so the emitter can still be
    /// configured in the same frame.
    /// </summary>
    public int Burst { get; set; }

    /// <summary>Seconds before emission starts.</summary>
    public float Delay { get; set; }

    /// <summary>Particles emitted per second.</summary>
    public float Rate { get; set; }

    /// <summary>Lifetime of new particles, in seconds.</summary>
    public float Lifetime { get; set; } = 1;

    /// <summary>Rotation of new particles about the y axis, in radians; π mirrors them.</summary>
    public float StartYaw { get; set; }

    /// <summary>Distance a particle travels outwards, easing out.</summary>
    public float FlyDistance { get; set; }

    /// <summary>Height of the arc a particle is thrown in before it falls.</summary>
    public float ThrowHeight { get; set; }

    /// <summary>Constant velocity, in units per second.</summary>
    public Vector2 Drift { get; set; }

    /// <summary>The direction of travel: 0 is right, 90 is up.</summary>
    public float Direction { get; set; } = 90;

    /// <summary>The width of the emission cone around <see cref="Direction"/>.</summary>
    public float Spread { get; set; } = 360;

    /// <summary>The size of the rectangle in which particles spawn.</summary>
    public Vector2 Area { get; set; }

    /// <summary>Degrees per second, in a random direction.</summary>
    public float Spin { get; set; }

    /// <summary>Amplitude of a rocking motion, like a falling feather.</summary>
    public float Sway { get; set; }

    public float StartSize { get; set; } = 1;
    public float EndSize { get; set; } = 1;

    /// <summary>Whether particles scale up from zero with a slight overshoot.</summary>
    public bool IsPopping { get; set; }

    /// <summary>The fraction of the lifetime spent fading out.</summary>
    public float Fade { get; set; } = .4f;

    /// <summary>Random variation of distance, size and lifetime, as a fraction.</summary>
    public float Variance { get; set; } = .25f;

    /// <summary>Each particle gets one of these colours at random; empty means white.</summary>
    public Color[] Tints { get; set; } = [];

    /// <summary>Whether particles stay where they were emitted when the emitter moves.</summary>
    public bool IsInWorldSpace { get; set; }

    protected override void OnEnable()
    {
        _count = 0;
        _due = 0;
        _time = 0;
        _hasBurst = false;
    }

    protected override void OnLateUpdate()
    {
        float seconds = HostTime.Delta;
        for (int i = _count - 1; i >= 0; i--)
            if ((_alive[i].Age += seconds) >= _alive[i].Life)
            {
                // Keep the order: newer particles are drawn on top.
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
            ref readonly var particle = ref _alive[i];
            float progress = particle.Age / particle.Life;
            // Growth eases out, which looks like a burst.
            float growth = EndSize > StartSize ? progress * (2 - progress) : progress;
            float size = float.Lerp(StartSize, EndSize, growth) * Vary(particle.Seed, 1);
            if (IsPopping && particle.Age < PopSeconds)
                size *= Pop(particle.Age / PopSeconds);
            float opacity = Fade > 0 ? Math.Min(1, (1 - progress) / Fade) : 1;
            var color = Tints.Length == 0 ? Color : Color * Tints[(int)(Noise(particle.Seed, 2) * Tints.Length)];
            float side = Noise(particle.Seed, 4) < .5f ? -1 : 1;
            float angle = side * Spin * Vary(particle.Seed, 3) * particle.Age;
            if (Sway > 0)
                angle += side * Sway * MathF.Sin(particle.Age * SwaysPerSecond * MathF.Tau);

            var local = Matrix4x4.CreateScale(size)
                * Matrix4x4.CreateRotationZ(float.DegreesToRadians(angle))
                * Matrix4x4.CreateRotationY(particle.Yaw);
            local.Translation = new(PositionOf(particle) / Sprite.PixelsPerUnit, 0);
            var world = local * (IsInWorldSpace ? particle.Origin : Transform.World);
            painter.Draw(FrameOf(particle), world, color.Fade(opacity), material, 1 / Sprite.PixelsPerUnit);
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

    private Vector2 PositionOf(in Particle particle)
    {
        // Each particle of a burst gets its own sector of the cone, so there are no gaps.
        float fraction = Burst > 1 ? (particle.Seed % Burst + Noise(particle.Seed, 5)) / Burst : Noise(particle.Seed, 5);
        float angle = float.DegreesToRadians(Direction + (fraction - .5f) * Spread);
        float vary = Vary(particle.Seed, 6);
        var start = new Vector2(Noise(particle.Seed, 7) - .5f, Noise(particle.Seed, 8) - .5f) * Area;
        var position = start + Drift * particle.Age;
        float distance = FlyDistance * vary * (1 - MathF.Exp(-Drag * particle.Age));
        position += new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * distance;
        if (ThrowHeight > 0)
        {
            float speed = MathF.Sqrt(2 * Gravity * ThrowHeight * vary);
            position.Y += speed * particle.Age - Gravity / 2 * particle.Age * particle.Age;
        }
        return position;
    }

    private Sprite? FrameOf(in Particle particle)
    {
        if (Tiles.Length == 0)
            return null;
        // The frame came from a fraction, so round to undo the floating-point error.
        int frame = (int)MathF.Round(particle.Frame) + (int)(particle.Age * FrameRate);
        return Tiles[FrameRate > 0 ? frame % Tiles.Length : Math.Min(frame, Tiles.Length - 1)];
    }

    private static float Pop(float t) => t < .7f ? t / .7f * PopOvershoot : float.Lerp(PopOvershoot, 1, (t - .7f) / .3f);

    private float Vary(int seed, int channel) => 1 + (Noise(seed, channel) * 2 - 1) * Variance;

    /// <summary>A hash in [0, 1) of the particle's seed and a channel, one channel per random property.</summary>
    private static float Noise(int seed, int channel)
    {
        uint mixed = (uint)(seed * 16 + channel) * 2654435769u;
        mixed = (mixed ^ mixed >> 15) * 2246822519u;
        return (mixed ^ mixed >> 13) % 65536 / 65536f;
    }
}
