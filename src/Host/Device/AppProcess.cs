using System.ComponentModel;
using System.Diagnostics;

namespace Climbrace.Host;

/// <summary>
/// The operating-system services that the game uses. The window overrides the clipboard; tests record the calls.
/// </summary>
public class AppProcess
{
    /// <summary>True once the game has asked the frame loop to end.</summary>
    public bool HasQuit { get; private set; }

    public virtual string Clipboard { get; set; } = "";

    public virtual void Quit() => HasQuit = true;

    public virtual void Kill() => Process.GetCurrentProcess().Kill();

    /// <summary>Opens the URL with the default application, without going through a command shell.</summary>
    public virtual void Open(Uri address) =>
        Process.Start(new ProcessStartInfo(address.AbsoluteUri) { UseShellExecute = true })?.Dispose();

    /// <summary>Shows a desktop notification. Returns false if the desktop has no tool for that.</summary>
    public virtual bool Notify(string title, string body)
    {
        try
        {
            // After "--", a text that starts with a hyphen cannot be taken for an option.
            Process.Start("notify-send", ["--", title, body]).Dispose();
            return true;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }
}
