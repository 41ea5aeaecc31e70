namespace Climbrace.Game.Battle;

/// <summary>Counts the last ten seconds of a match. They pass in real time, as the match itself does.</summary>
public sealed class StageGameEndCounter : Component
{
    private const double cTopMenuDelay = .5;
    private const double cFirstDelay = 1;

    // The time is up shortly before the last number's second is over.
    private const double cTimeOutDelay = .667;
    private const double cRest = .333;

    // From here on the numbers sound more urgent.
    private const int cUrgentCount = 5;

    /// <summary>Plays one number at each "Action".</summary>
    public Animator counterAnim = null!;

    /// <summary>"Action" when the count begins, "Clear" when the time is up.</summary>
    public Animator topMenuAnim = null!;

    /// <summary>All show the number, the last one as its glow.</summary>
    public Image[] counterImg = [];

    /// <summary>From 1 upwards.</summary>
    public Sprite[] counterSprits = [];
    public Sprite[] counterVfxSprits = [];

    private Routine? mTopMenuRoutine;
    private Routine? mCountRoutine;

    protected override void OnCreate()
    {
        this.CheckLinks([counterAnim, topMenuAnim]);
        this.CheckCount(counterVfxSprits, counterSprits.Length);
    }

    public void GameOverCountStart()
    {
        mTopMenuRoutine = Run(_TopMenu());
        mCountRoutine = Run(_Count());
    }

    /// <summary>The match is over, be it before its time.</summary>
    public void GameOverCountStop()
    {
        if (mCountRoutine is null or { IsDone: true })
            return;
        mTopMenuRoutine?.Stop();
        mCountRoutine.Stop();
        topMenuAnim.SetTrigger("Clear");
    }

    private IEnumerator _TopMenu()
    {
        yield return new WaitReal(cTopMenuDelay);
        topMenuAnim.SetTrigger("Action");
    }

    private IEnumerator _Count()
    {
        yield return new WaitReal(cFirstDelay);
        for (int count = counterSprits.Length; count > 0; count--)
        {
            foreach (var image in counterImg)
                image.Sprite = (image == counterImg[^1] ? counterVfxSprits : counterSprits)[count - 1];
            counterAnim.SetTrigger("Action");
            SoundManager.main?.PlayFx(new AssetInfo(count > cUrgentCount ? "10SEC_10_06" : "10SEC_05_00", "Sounds0"));

            yield return new WaitReal(cTimeOutDelay);
            if (count == 1)
            {
                topMenuAnim.SetTrigger("Clear");
                SoundManager.main?.PlayFx(new AssetInfo("TIME_OUT", "Sounds0"));
            }
            yield return new WaitReal(cRest);
        }
    }
}
