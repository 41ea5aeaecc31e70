namespace Climbrace.Game.Presentation;

/// <summary>Steps for routines that play a timed sequence.</summary>
public static class Sequence
{
    /// <summary>Calls the action in every frame with the progress, which ends at exactly 1.</summary>
    /// <param name="pIsRealTime">Ignores the time scale, so that the animation also runs while the game is paused.</param>
    public static IEnumerator Animate(float pSeconds, Action<float> pApply, bool pIsRealTime = false)
    {
        for (float t = 0; t < 1; t += (pIsRealTime ? HostTime.UnscaledDelta : HostTime.Delta) / pSeconds)
        {
            pApply(t);
            yield return null;
        }
        pApply(1);
    }
}
