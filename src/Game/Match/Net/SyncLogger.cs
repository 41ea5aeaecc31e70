using Climbrace.Host;

namespace Climbrace.Game.Match.Net;

/// <summary>A log for each player of what was done to keep his room like the one at his own machine. Nobody reads it yet, so it has no files.</summary>
public sealed class SyncLogger : Component
{
    private static readonly Global<SyncLogger> sMain = new();

    private readonly Dictionary<int, TextWriter> mStreamWriterList = [];

    protected override void OnCreate() => sMain.Value = this;

    public static void Log(int pKey, string pMessage)
    {
        if (sMain.Value?.mStreamWriterList.GetValueOrDefault(pKey) is not { } writer)
            return;
        writer.WriteLine(pMessage);
        writer.Flush();
    }
}
