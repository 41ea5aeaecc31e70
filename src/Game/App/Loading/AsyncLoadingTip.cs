using System.Runtime.CompilerServices;

namespace Climbrace.Game.App;

/// <summary>Shows a tip while the next scene loads beneath it. That scene's owner unloads the tip.</summary>
public abstract class AsyncLoadingTip : Component
{
    /// <summary>Keeps a tip's canvas above those of the scene beneath it.</summary>
    public const int cCanvasOrder = 10;

    private const string cTipKeyFormat = "Loading_Tip_{0}";
    private const float cLoadDelay = .2f;
    private const double cReadSeconds = 1.5;

    public Text vTipText = null!;

    private static readonly Global<StrongBox<int>> sTipIndex = new(() => new(1));

    /// <summary>Whether the tip has been shown long enough to be read. Most scenes load faster than that.</summary>
    public bool aIsRead => HostTime.RealSinceStart >= mReadEnd;

    private string mCurActiveScene = "";
    private double mReadEnd;

    protected override void OnCreate()
    {
        this.CheckLinks([vTipText]);
        SoundManager.main?.StopBgm();
        mCurActiveScene = Scenes.ActiveName;
        vTipText?.Localize(_TakeNextKey());
        mReadEnd = HostTime.RealSinceStart + cReadSeconds;
    }

    protected override void OnStart() => Run(LoadNextScene(GameManager.main.aNextSceneName));

    public virtual IEnumerator LoadNextScene(string pNextSceneName)
    {
        if (pNextSceneName == "")
        {
            GameManager.main.RestartLoading();
            yield break;
        }
        yield return new Wait(cLoadDelay);
        Scenes.LoadAsync(pNextSceneName, additive: true);
    }

    public virtual void UnloadLoadingTip(Action? pDelegate)
    {
        Scenes.Unload(mCurActiveScene);
        pDelegate?.Invoke();
    }

    /// <summary>Only the tip before a match shows which players are ready.</summary>
    public virtual void UpdateReadyStatus(int pIndex, bool pIsReady)
    {
    }

    /// <summary>Cycles through the tips, which are numbered from 1 without a gap.</summary>
    private static string _TakeNextKey()
    {
        var index = sTipIndex.Value;
        if (!LocalizingTable.get.HasText(string.Format(cTipKeyFormat, index.Value)))
            index.Value = 1;
        return string.Format(cTipKeyFormat, index.Value++);
    }
}

/// <summary>The tip of the scene "GameTip", told by a bird that whistles as it hops.</summary>
public sealed class AsyncGameTip : AsyncLoadingTip
{
    public const float cHopDelay = .25f;

    protected override void OnStart()
    {
        base.OnStart();
        RunLater(() => SoundManager.main?.PlayFxResource("Sounds0/FX_TIP"), cHopDelay);
    }
}
