namespace Climbrace.Desktop;

/// <summary>The game's display and source of input.</summary>
internal interface IGameWindow : IDisposable
{
    const int DefaultWidth = 540;
    const int DefaultHeight = 960;

    /// <summary>False once the player has closed the window.</summary>
    bool IsOpen { get; }

    /// <summary>True while the window is minimised; the game is then paused and nothing is drawn.</summary>
    bool IsHidden { get; }

    /// <summary>Forwards the input received since the last call.</summary>
    void ReadEvents();

    /// <summary>Renders the current frame and waits until the next one is due.</summary>
    void Show();

    /// <summary>Saves the current frame as a PNG file.</summary>
    void Save(string file);
}
