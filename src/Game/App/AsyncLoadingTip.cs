using Climbrace.Game.Data;
using Climbrace.Game.Foundation;
using Climbrace.Game.Presentation;
using Climbrace.Host;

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

    public Text vTipText = null!;

    private static readonly Global<Counter> sTipIndex = new(() => new());

    private string mCurActiveScene = "";

    protected override void OnCreate()
    {
        this.CheckLinks([vTipText]);
        SoundManager.main?.StopBgm();
        mCurActiveScene = Scenes.ActiveName;
        vTipText?.Write(_NextTip());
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
