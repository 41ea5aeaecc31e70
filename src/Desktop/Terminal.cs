using System.Runtime.InteropServices;

namespace Climbrace.Desktop;

/// <summary>The terminal that the game was started from, if any.</summary>
internal static partial class Terminal
{
    private const int ParentProcess = -1;

    /// <summary>Makes the output visible on Windows, which detaches programs with a window from the terminal.</summary>
    public static void Attach()
    {
        if (OperatingSystem.IsWindows())
            AttachConsole(ParentProcess);
    }

    [LibraryImport("kernel32")]
    private static partial int AttachConsole(int processId);
}
