namespace Climbrace.Game.Tutorial;

/// <summary>Hides a hint after a while, also in a match that stands still.</summary>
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
