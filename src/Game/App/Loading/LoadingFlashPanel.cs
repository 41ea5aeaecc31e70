namespace Climbrace.Game.App;

/// <summary>Covers the battle scene until the countdown begins.</summary>
public sealed class LoadingFlashPanel : Component
{
    public Image vPanel = null!;
    public float vFadeOuntDelay = .5f;
    public int vFadeOuntFrameSkipCount = 1;
    public bool vIsFadeOutOnStart = true;

    protected override void OnCreate()
    {
        this.CheckLinks([vPanel]);
        vPanel?.Object.Active = true;
    }

    /// <summary>Called at the beginning of the countdown.</summary>
    public void StartFadeOutLoading()
    {
        if (vIsFadeOutOnStart)
            Run(FadeOut(vFadeOuntDelay, vFadeOuntFrameSkipCount));
    }

    /// <summary>Skips some frames, then fades out over the given seconds of real time.</summary>
    public IEnumerator FadeOut(float pFadeOutDelay, int pFrameSkipCount)
    {
        for (int i = 0; i < pFrameSkipCount; i++)
            yield return null;

        yield return Sequence.Animate(pFadeOutDelay, t => vPanel.Color = Color.White.Fade(1 - t), pIsRealTime: true);
        vPanel.Object.Active = false;
    }
}
