using System.Text.Json.Nodes;

namespace Climbrace.Game.Services;

/// <summary>
/// Appends each hit as a line of JSON to a file in the account's data folder. Nothing leaves the machine.
/// </summary>
public sealed class AnalyticsFile : Component, IAnalyticsSink
{
    public const string cFileName = "analytics.jsonl";

    private const int cMaxFileBytes = 4 << 20;

    private readonly List<JsonObject> mQueue = [];
    private Task mWriting = Task.CompletedTask;

    /// <summary>The hits since the last dispatch.</summary>
    public IReadOnlyList<JsonObject> aQueuedHits => mQueue;

    protected override void OnAppPause(bool paused) => Dispatch();

    protected override void OnAppQuit() => _WriteNow();

    protected override void OnDestroy() => _WriteNow();

    public void Version(string pVersion) => _Queue("version", new() { ["version"] = pVersion });

    public void StartSession() => _Queue("session", []);

    public void Event(string pCategory, string pAction, string pLabel, long pValue) =>
        _Queue("event", new() { ["category"] = pCategory, ["action"] = pAction, ["label"] = pLabel, ["value"] = pValue });

    public void Screen(string? pName) => _Queue("screen", new() { ["name"] = pName });

    /// <summary>Writes the queued hits in the background, after any earlier ones.</summary>
    public void Dispatch()
    {
        if (mQueue.Count > 0 && Preferences.Folder is { } folder)
        {
            JsonObject[] hits = [.. mQueue];
            mWriting = mWriting.ContinueWith(_ => _Append(folder, hits), TaskScheduler.Default);
        }
        mQueue.Clear();
    }

    private void _Queue(string pType, JsonObject pHit)
    {
        const int batchSize = 200;
        if (mQueue.Count >= batchSize)
            Dispatch();
        pHit.Insert(0, "time", HostTime.UtcNow);
        pHit.Insert(1, "type", pType);
        mQueue.Add(pHit);
    }

    // The process may end right after this frame, so here the frame has to wait for the disk.
    private void _WriteNow()
    {
        Dispatch();
        mWriting.GetAwaiter().GetResult();
    }

    private static void _Append(string pFolder, JsonObject[] pHits)
    {
        try
        {
            Directory.CreateDirectory(pFolder);
            var file = new FileInfo(Path.Combine(pFolder, cFileName));
            if (file is { Exists: true, Length: >= cMaxFileBytes })
                file.Delete(); // begins again, after about 2000 races
            File.AppendAllLines(file.FullName, pHits.Select(hit => hit.ToJsonString()));
        }
        catch (Exception ex) when (ex is IOException or UnauthorizedAccessException)
        {
            Logger.LogWarning($"analytics were not saved: {ex.Message}");
        }
    }
}
