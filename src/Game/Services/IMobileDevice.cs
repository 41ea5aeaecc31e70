namespace Climbrace.Game.Services;

public enum DeviceOrientation { Portrait, LandscapeLeft }

/// <summary>What a phone's operating system offers beyond the host layer.</summary>
public interface IMobileDevice
{
    DeviceOrientation aOrientation { get; set; }
    bool aRunsInBackground { get; set; }

    void MoveTaskToBack();

    /// <summary>Plays a movie full screen. The callback runs if the player closes it.</summary>
    void PlayMovie(string pUrl, Action pOnClosed);

    void StopMovie();
}
