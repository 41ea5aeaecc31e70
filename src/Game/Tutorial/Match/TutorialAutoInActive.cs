namespace Climbrace.Game.Tutorial;

/// <summary>Hides a hint after a delay in real time, so it also works while the match is paused.</summary>
public sealed class TutorialAutoInActive : Component
{
    public double vTargetTime = 2;

    protected override void OnEnable() => Run(_Hide());

    private IEnumerator _Hide()
    {
        yield return new WaitReal(vTargetTime);
        Object.Active = false;
    }
}
