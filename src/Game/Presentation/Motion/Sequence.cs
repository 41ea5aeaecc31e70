namespace Climbrace.Game.Presentation;

/// <summary>Steps for routines that play a timed sequence.</summary>
public static class Sequence
{
    /// <summary>Calls the action in every frame of game time with the progress, which ends at exactly 1.</summary>
    public static IEnumerator Animate(float pSeconds, Action<float> pApply)
    {
        for (float t = 0; t < 1; t += HostTime.Delta / pSeconds)
        {
            pApply(t);
            yield return null;
        }
        pApply(1);
    }
}
