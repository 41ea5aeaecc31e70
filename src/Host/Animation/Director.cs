namespace Climbrace.Host;

/// <summary>
/// Plays a cutscene: one clip on the object's descendants, viewed through the <see cref="DirectorCamera"/> among them.
/// </summary>
public sealed class Director(Clip clip) : Component
{
    private readonly ClipPlayer _player = new(clip) { PlaysOnEnable = false };
    private DirectorCamera? _camera;

    public bool IsPlaying { get; private set; }

    /// <summary>Plays the cutscene from the start.</summary>
    public void Play()
    {
        if (!IsActiveAndEnabled)
            return;
        IsPlaying = true;
        _player.Play();
        _camera?.Object.Active = true;
    }

    public void Stop()
    {
        IsPlaying = false;
        _player.Stop();
        _camera?.Object.Active = false;
    }

    protected override void OnCreate()
    {
        Object.Add(_player);
        _camera = Object.InChildren<DirectorCamera>(includeInactive: true);
        _camera?.Object.Active = false;
    }

    protected override void OnLateUpdate()
    {
        if (IsPlaying && !_player.IsPlaying)
            Stop();
    }

    protected override void OnDisable() => Stop();
}

/// <summary>Marks a cutscene's camera, which replaces the game camera while its object is active.</summary>
public sealed class DirectorCamera : Component
{
    private static readonly Global<IDirectorView?> Current = new();

    private Camera? _replaced;

    /// <summary>The scene's handler for camera switches.</summary>
    public static IDirectorView? View { get => Current.Value; set => Current.Value = value; }

    public Camera Camera => Object.Get<Camera>()!;

    /// <summary>The field of view for clips to animate; changes are passed on to <see cref="View"/>.</summary>
    public float FieldOfView
    {
        get => Camera.FieldOfView;
        set
        {
            Camera.FieldOfView = value;
            if (IsActiveAndEnabled)
                View?.SyncFieldOfView(this);
        }
    }

    protected override void OnEnable()
    {
        var view = View;
        _replaced = view?.GetGameCamera()?.Camera is { Enabled: true } camera ? camera : null;
        view?.DetachFromCamera();
        _replaced?.Enabled = false;
        view?.SyncFieldOfView(this);
        view?.AttachToCamera(inCutscene: true);
    }

    protected override void OnDisable()
    {
        var view = View;
        view?.DetachFromCamera();
        _replaced.Alive()?.Enabled = true;
        view?.AttachToCamera(inCutscene: false);
    }
}

/// <summary>Marks the camera that cutscenes replace.</summary>
public sealed class GameCamera : Component
{
    public Camera? Camera => Object.Get<Camera>() ?? Camera.Main;
}

/// <summary>Lets a scene react when a cutscene camera takes over and hands back.</summary>
public interface IDirectorView
{
    GameCamera? GetGameCamera();

    /// <summary>Detaches the objects that follow the current camera, before the switch.</summary>
    void DetachFromCamera();

    /// <summary>Attaches those objects to the camera that renders after the switch.</summary>
    void AttachToCamera(bool inCutscene);

    void SyncFieldOfView(DirectorCamera camera);
}
