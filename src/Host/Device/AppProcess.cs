using System.Diagnostics;

namespace Climbrace.Host;

/// <summary>What reaches beyond the program. The window lends it the desktop's clipboard; tests take another one that only keeps notes.</summary>
public class AppProcess
{
    /// <summary>Asks the frame loop to end.</summary>
    public bool HasQuit { get; private set; }

    public virtual string Clipboard { get; set; } = "";

    public virtual void Quit() => HasQuit = true;

    public virtual void Kill() => Process.GetCurrentProcess().Kill();

    /// <summary>Hands the address to the desktop as it is, without a command line in between.</summary>
    public virtual void Open(Uri address) => Process.Start(new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true })?.Dispose();
}
