namespace Climbrace.Host;

/// <summary>
/// A cutscene: one clip over the tree below its object, seen by the <see cref="DirectorCamera"/> in it. It ends with its
/// clip, or by hand.
/// </summary>
public sealed class Director(Clip clip) : Component
{
    private readonly ClipPlayer _player = new(clip) { PlaysOnEnable = false };
    private DirectorCamera? _camera;

    public bool IsPlaying { get; private set; }

    /// <summary>From the beginning.</summary>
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

/// <summary>On the camera of a cutscene: while its object is active, it shows the world in place of the game's own camera.</summary>
public sealed class DirectorCamera : Component
{
    private static readonly Global<IDirectorView?> Current = new();

    private Camera? _replaced;

    /// <summary>The scene's part in the change of view.</summary>
    public static IDirectorView? View { get => Current.Value; set => Current.Value = value; }

    public Camera Camera => Object.Get<Camera>()!;

    /// <summary>The lens for clips to move: the scene's cameras follow it.</summary>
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

/// <summary>Marks the object of the camera that cutscenes take over from.</summary>
public sealed class GameCamera : Component
{
    public Camera? Camera => Object.Get<Camera>() ?? Camera.Main;
}

/// <summary>What a scene does when a cutscene takes the view and gives it back.</summary>
public interface IDirectorView
{
    GameCamera? GetGameCamera();

    /// <summary>Things that always stay in sight leave the camera that carries them.</summary>
    void DetachFromCamera();

    /// <summary>They join the one that shows the world now.</summary>
    void AttachToCamera(bool inCutscene);

    void SyncFieldOfView(DirectorCamera camera);
}
