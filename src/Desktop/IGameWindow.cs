namespace Climbrace.Desktop;

/// <summary>Where the game is seen and touched.</summary>
internal interface IGameWindow : IDisposable
{
    /// <summary>False once the player closed it.</summary>
    bool IsOpen { get; }

    /// <summary>Minimised: the game stands still.</summary>
    bool IsHidden { get; }

    /// <summary>Hands on what the player did since the last call.</summary>
    void ReadEvents();

    /// <summary>Draws the present frame and waits for the time of the next one.</summary>
    void Show();

    /// <summary>The present frame as a PNG file.</summary>
    void Save(string file);
}
