namespace Climbrace.Game.App;

/// <summary>Shows a tip while the next scene is loaded beneath it. That scene's owner unloads the tip.</summary>
public abstract class AsyncLoadingTip : Component
{
    private sealed class Counter
    {
        public int Next = 1;
    }

    private const string cTipKeyFormat = "Loading_Tip_{0}";
    private const float cLoadDelay = .2f;
    private const double cReadTime = 1.5;

    public Text vTipText = null!;

    private static readonly Global<Counter> sTipIndex = new(() => new());

    /// <summary>Whether the tip has been there long enough to be read. Not every scene takes so long to load.</summary>
    public bool aIsRead => HostTime.RealSinceStart >= mReadEnd;

    private string mCurActiveScene = "";
    private double mReadEnd;

    protected override void OnCreate()
    {
        this.CheckLinks([vTipText]);
        SoundManager.main?.StopBgm();
        mCurActiveScene = Scenes.ActiveName;
        vTipText?.Write(_NextTip());
        mReadEnd = HostTime.RealSinceStart + cReadTime;
    }

    /// <summary>Every tip in turn. They are numbered without a gap.</summary>
    private static string _NextTip()
    {
        var (counter, texts) = (sTipIndex.Value, LocalizingTable.get);
        if (!texts.HasText(string.Format(cTipKeyFormat, counter.Next)))
            counter.Next = 1;
        return texts.GetLocalizingText(string.Format(cTipKeyFormat, counter.Next++));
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

    /// <summary>Only the tip before a match shows who is ready.</summary>
    public virtual void UpdateReadyStatus(int pIndex, bool pIsReady)
    {
    }
}

/// <summary>The plain tip.</summary>
public sealed class AsyncGameTip : AsyncLoadingTip;
