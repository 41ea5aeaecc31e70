using System.Diagnostics;

namespace Climbrace.Common;

/// <summary>
/// Access to files that backup, sync or virus programs may hold open for a moment. On Windows, such a file can neither be
/// opened nor replaced.
/// </summary>
public static class LockedFile
{
    private static readonly TimeSpan RetryInterval = TimeSpan.FromMilliseconds(20);
    private static readonly TimeSpan MaxWait = TimeSpan.FromSeconds(3);

    /// <summary>Repeats an access that fails although the file exists. Blocks for 3 seconds at most.</summary>
    public static T Retry<T>(string file, Func<T> access)
    {
        var clock = Stopwatch.StartNew();
        for (bool isFirst = true; ; isFirst = false)
        {
            try
            {
                return access();
            }
            catch (Exception ex) when (
                ex is IOException or UnauthorizedAccessException && clock.Elapsed < MaxWait && File.Exists(file))
            {
                if (isFirst)
                    Log.Info($"waiting for {file}: {ex.Message}");
                Thread.Sleep(RetryInterval);
            }
        }
    }

    /// <summary>Waits if either file is locked.</summary>
    public static void Move(string from, string to, bool overwrite = false) => Retry(from, () =>
    {
        File.Move(from, to, overwrite);
        return true;
    });
}
