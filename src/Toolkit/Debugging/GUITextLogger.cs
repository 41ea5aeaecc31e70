/*
 * Splits logging into two halves joined by a queue. The log methods may run on any thread, so they
 * only enqueue the text and forward it to the console. OnUpdate drains the queue on the main
 * thread and scrolls the messages through the text objects that OnStart created.
 */
using System.Collections.Concurrent;

namespace Climbrace.Toolkit;

/// <summary>Shows the latest log lines in a test scene, newest at the bottom, and forwards them to the console.</summary>
public sealed class GUITextLogger : Component, ILogger
{
    public bool globalLogger = true;
    public int scrollLineCount = 40;
    public Text? guiTextPrefab;
    public Vector3 guiTextPosition;
    public Vector3 guiTextOffset = new(0, .025f, 0);
    public Vector3 guiTextScale = Vector3.One;
    public Alignment guiTextAnchor = Alignment.LowerLeft;

    // Any thread may log, but only the main thread may touch the scene.
    private readonly ConcurrentQueue<string> mPendingLines = [];
    /// <summary>
    /// Index 0 holds the newest line. Stays empty without a prefab, and messages then reach only
    /// the console.
    /// </summary>
    private Text[] mGUITexts = [];

    protected override void OnStart()
    {
        if (globalLogger)
            Logger.SetInstance(this);
        if (guiTextPrefab is not null)
            mGUITexts = Ui.Repeat(scrollLineCount, _CreateLine);
    }

    private Text _CreateLine(int pIndex)
    {
        var line = Scenes.Instantiate(guiTextPrefab!, Transform);
        line.Transform.Position = guiTextPosition + guiTextOffset * pIndex;
        line.Transform.LocalScale = guiTextScale;
        line.Alignment = guiTextAnchor;
        return line;
    }

    protected override void OnUpdate()
    {
        while (mPendingLines.TryDequeue(out string? message))
        {
            for (int i = mGUITexts.Length - 1; i > 0; i--)
                mGUITexts[i].Write(mGUITexts[i - 1].Value);
            if (mGUITexts.Length > 0)
                mGUITexts[0].Write(message);
        }
    }

    protected override void OnDestroy()
    {
        // Another logger may have been installed since, and that one must stay.
        if (Logger.Inst == this)
            Logger.SetInstance(null);
    }

    public void Log(string pMessage)
    {
        mPendingLines.Enqueue(pMessage);
        // Qualified because plain Log means this class's own method here.
        Common.Log.Info(pMessage);
    }

    public void LogWarning(string pMessage)
    {
        mPendingLines.Enqueue(pMessage);
        Common.Log.Warning(pMessage);
    }

    public void LogError(string pMessage)
    {
        mPendingLines.Enqueue(pMessage);
        Common.Log.Error(pMessage);
    }
}
