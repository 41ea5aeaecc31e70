using System.Net.Sockets;
using System.Runtime.InteropServices;

namespace Climbrace.Desktop;

/// <summary>The terminal or script that the game was started from, if any.</summary>
internal static partial class Terminal
{
    private const int ParentProcess = -1;

    /// <summary>
    /// Whether a person or a script can read the output. A desktop that starts a program gives it no input, and discards
    /// its output or logs it: through a socket to the system's journal, or to a file of the session.
    /// </summary>
    public static bool IsRead => OperatingSystem.IsLinux()
        ? !(TargetOf(0) is "/dev/null" && IsDiscarded(1) && IsDiscarded(2))
        : Console.OpenStandardError() != Stream.Null;

    /// <summary>Makes the output visible on Windows, which detaches programs with a window from the terminal.</summary>
    public static void Attach()
    {
        if (OperatingSystem.IsWindows())
            AttachConsole(ParentProcess);
    }

    private static bool IsDiscarded(int stream) => TargetOf(stream) switch
    {
        null or "/dev/null" => true,
        var target when target.StartsWith("socket:") => IsService(stream),
        var target => target.EndsWith("/.xsession-errors"),
    };

    /// <summary>The journal's socket has a path. A script may also read through a socket, but that one has none.</summary>
    private static bool IsService(int socket) =>
        new Socket(new SafeSocketHandle(socket, ownsHandle: false)).RemoteEndPoint is { } peer && $"{peer}" != "";

    private static string? TargetOf(int stream) => new FileInfo($"/proc/self/fd/{stream}").LinkTarget;

    [LibraryImport("kernel32")]
    private static partial int AttachConsole(int processId);
}
