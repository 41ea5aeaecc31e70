namespace Climbrace.Game.Battle;

/// <summary>A screen that darkens the course, or lights it, while a skill is shown.</summary>
public sealed class StageFading : Component
{
    /// <summary>Runs the fading, since that goes on while the screen is hidden.</summary>
    public StageView vView = null!;

    /// <summary>"FadeIn" uncovers the course.</summary>
    public Animator vFadingAnimator = null!;

    /// <summary>Seconds for which the screen stays after it has uncovered the course.</summary>
    public float vFadingTime = 2;

    public MeshRenderer? rendScreen;

    /// <summary>Shown together with the screen.</summary>
    public SceneObject? rendCam;

    private bool mIsFadeOut;

    protected override void OnCreate() => this.CheckLinks([vView, vFadingAnimator]);

    /// <summary>Covers the course or uncovers it. The screen's object is shown while it covers, or else just not then.</summary>
    public void FadeOut(bool pIsFadeOut, bool pActive)
    {
        if (pIsFadeOut == mIsFadeOut)
            return;
        mIsFadeOut = pIsFadeOut;
        vView.Run(_FadeOut(pActive));
    }

    private IEnumerator _FadeOut(bool pActive)
    {
        Logger.Log($"_FadeOut() mIsFadeOut= {mIsFadeOut}");
        if (mIsFadeOut)
            _Show(pActive, pActive);
        if (vFadingAnimator.IsInitialised)
            vFadingAnimator.SetBool("FadeIn", !mIsFadeOut);
        if (mIsFadeOut)
            yield break;

        yield return new Wait(vFadingTime);
        if (!mIsFadeOut)
            _Show(!pActive, pActive);
    }

    private void _Show(bool pIsShown, bool pWithCamera)
    {
        Object.Active = pIsShown;
        if (pWithCamera)
            rendCam?.Active = pIsShown;
    }

    public void TransMat(Material oppMat) => rendScreen?.SharedMaterial = oppMat;
}
