namespace Climbrace.Game.Match;

/// <summary>For testers: a file for each player, of what was done to keep his room like the one at his own machine.</summary>
public sealed class SyncLogger : Component
{
    private static readonly Global<SyncLogger?> sMain = new();

    private readonly Dictionary<int, StreamWriter> mStreamWriterList = [];

    protected override void OnCreate() => sMain.Value = this;

    /// <summary>Nothing happens where there are no testers.</summary>
    public static void Log(int pKey, string pMessage)
    {
        if (sMain.Value?.mStreamWriterList is not { } writers)
            return;
        if (!writers.TryGetValue(pKey, out var writer))
            writers[pKey] = writer = File.CreateText(Path.Combine(Path.GetTempPath(), $"climbrace-sync-{pKey}.log"));
        writer.WriteLine(pMessage);
        writer.Flush();
    }

    protected override void OnDestroy()
    {
        foreach (var writer in mStreamWriterList.Values)
            writer.Dispose();
    }
}
