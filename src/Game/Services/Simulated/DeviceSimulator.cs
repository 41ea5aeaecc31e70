namespace Climbrace.Game.Services;

/// <summary>Stands in for a phone. A desktop program always runs in the background, so that is only recorded.</summary>
public sealed class DeviceSimulator : IMobileDevice
{
    private static readonly Global<DeviceSimulator> sInstance = new(() => new());

    public static DeviceSimulator get => sInstance.Value;

    /// <summary>The window cannot rotate, so it stays black while the game lays itself out for landscape.</summary>
    public DeviceOrientation aOrientation
    {
        get;
        set
        {
            field = value;
            _Close(mBlackScreen);
            mBlackScreen = value == DeviceOrientation.Portrait ? null : SimulatedPanel.Open(DeviceTemplates.BlackScreen());
        }
    }

    public bool aRunsInBackground { get; set; }

    private SimulatedPanel? mBlackScreen;
    private SimulatedMovie? mMovie;

    public void MoveTaskToBack() => Logger.Log("Device simulator: asked to move the task to the background");

    public void PlayMovie(string pUrl, Action pOnClosed)
    {
        StopMovie();
        mMovie = SimulatedPanel.Open(DeviceTemplates.Movie(pUrl));
        mMovie.vCancelAction = _ => pOnClosed();
    }

    public void StopMovie() => _Close(mMovie);

    private static void _Close(SimulatedPanel? pPanel)
    {
        if (pPanel is { IsDestroyed: false })
            Scenes.Destroy(pPanel.Object);
    }
}
