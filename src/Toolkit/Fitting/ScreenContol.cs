namespace Climbrace.Toolkit;

/// <summary>Fades the full-screen graphic on its object to and from black.</summary>
public sealed class ScreenContol : Component
{
    /// <summary>The speed of a fade, as a fraction per second.</summary>
    public float fadeSpeed;

    private Routine? mFade;

    private Graphic img => field ??= Object.Get<Graphic>()!;

    public void FadeOut() => _StartFade(pEndAlpha: 1);

    public void FadeIn() => _StartFade(pEndAlpha: 0);

    private void _StartFade(float pEndAlpha)
    {
        mFade?.Stop();
        mFade = Run(Sequence.Animate(1 / fadeSpeed,
            progress => img.Color = Color.Black.Fade(float.Lerp(1 - pEndAlpha, pEndAlpha, progress))));
    }
}
