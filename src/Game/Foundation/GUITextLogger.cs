/*
 * Log calls queue their message and pass it to the host's console at once, and OnUpdate later
 * drains the queue into a column of text objects. OnStart builds that column only if a template is
 * set; without one the queue is still emptied, so it does not grow. With globalLogger the
 * component also registers as the Logger's instance until it is destroyed.
 */
using System.Collections.Concurrent;

namespace Climbrace.Game.Foundation;

/// <summary>Shows the last log lines on the screen of a test scene, the newest lowest, and passes them on to the console.</summary>
public sealed class GUITextLogger : Component, ILogger
{
    public bool globalLogger = true;
    public int scrollLineCount = 40;
    public Text? guiTextPrefab;
    public Vector3 guiTextPosition, guiTextOffset = new(0, .025f, 0), guiTextScale = Vector3.One;
    public Alignment guiTextAnchor = Alignment.LowerLeft;

    private readonly ConcurrentQueue<string> mWaitingLines = []; // any thread may log, but only the main one touches the scene
    private Text[] mGUITexts = [];

    protected override void OnStart()
    {
        if (globalLogger)
            Logger.SetInstance(this);
        if (guiTextPrefab is not null)
            mGUITexts = Ui.Repeat(scrollLineCount, _MakeLine);
    }

    private Text _MakeLine(int pIndex)
    {
        var line = Scenes.Instantiate(guiTextPrefab!, Transform);
        line.Transform.Position = guiTextPosition + guiTextOffset * pIndex;
        line.Transform.LocalScale = guiTextScale;
        line.Alignment = guiTextAnchor;
        return line;
    }

    protected override void OnUpdate()
    {
        while (mWaitingLines.TryDequeue(out string? message))
        {
            // Runs from the last index down, because each line must take its neighbour's text
            // before that is overwritten: C, B, A becomes D, C, B when D arrives.
            for (int i = mGUITexts.Length - 1; i > 0; i--)
                mGUITexts[i].Write(mGUITexts[i - 1].Value);
            if (mGUITexts.Length > 0)
                mGUITexts[0].Write(message);
        }
    }

    protected override void OnDestroy()
    {
        // Another logger may have taken the place since, and it must stay registered.
        if (Logger.Inst == this)
            Logger.SetInstance(null);
    }

    public void Log(string pMessage)
    {
        mWaitingLines.Enqueue(pMessage);
        Common.Log.Info(pMessage);
    }

    public void LogWarning(string pMessage)
    {
        mWaitingLines.Enqueue(pMessage);
        Common.Log.Warning(pMessage);
    }

    public void LogError(string pMessage)
    {
        mWaitingLines.Enqueue(pMessage);
        Common.Log.Error(pMessage);
    }
}
