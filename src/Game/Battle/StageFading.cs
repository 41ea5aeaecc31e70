namespace Climbrace.Game.Battle;

/// <summary>A full-screen overlay that darkens or lights the course during a skill.</summary>
public sealed class StageFading : Component
{
    /// <summary>Runs the fade routine, which must continue while this object is inactive.</summary>
    public StageView vView = null!;

    /// <summary>The animator of the overlay. Its trigger "FadeIn" uncovers the course.</summary>
    public Animator vFadingAnimator = null!;

    /// <summary>Seconds for which the object stays active after the fade-in starts.</summary>
    public float vFadingTime = 2;

    public MeshRenderer? rendScreen;

    /// <summary>Activated and deactivated with the overlay.</summary>
    public SceneObject? rendCam;

    private bool mIsFadeOut;

    protected override void OnCreate() => this.CheckLinks([vView, vFadingAnimator]);

    /// <summary>Covers or uncovers the course.</summary>
    /// <param name="pActive">Whether this object is active while covering, rather than while not covering.</param>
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
