namespace Climbrace.Game.Match;

/// <summary>For testers: logs each player's rewinds to a file in the account's data folder.</summary>
public sealed class SyncLogger : Component
{
    private static readonly Global<SyncLogger?> sMain = new();

    private readonly Dictionary<int, StreamWriter> mStreamWriterList = [];

    protected override void OnCreate() => sMain.Value = this;

    /// <summary>Does nothing without the test menu or without a data folder.</summary>
    public static void Log(int pKey, string pMessage)
    {
        if (sMain.Value?.mStreamWriterList is not { } writers || Preferences.Folder is not { } folder)
            return;
        if (!writers.TryGetValue(pKey, out var writer))
        {
            Directory.CreateDirectory(folder);
            writer = File.CreateText(Path.Combine(folder, $"sync-{pKey}.log"));
            writers.Add(pKey, writer);
        }
        writer.WriteLine(pMessage);
        writer.Flush();
    }

    protected override void OnDestroy()
    {
        foreach (var writer in mStreamWriterList.Values)
            writer.Dispose();
    }
}
