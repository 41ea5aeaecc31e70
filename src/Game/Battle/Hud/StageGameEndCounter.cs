namespace Climbrace.Game.Battle;

/// <summary>Counts down the last ten seconds. It runs in real time, like the match clock.</summary>
public sealed class StageGameEndCounter : Component
{
    private const double cTopMenuDelay = .5;
    private const double cFirstDelay = 1;

    // Seconds from the last number to the time-out sound.
    private const double cTimeOutDelay = .667;

    // The countdown uses a more urgent sound from this number on.
    private const int cUrgentCount = 5;

    /// <summary>Animates one number per "Action" trigger.</summary>
    public Animator counterAnim = null!;

    /// <summary>"Action" when the count begins, "Clear" when the time is up.</summary>
    public Animator topMenuAnim = null!;

    /// <summary>The images that show the number; the last one shows its glow.</summary>
    public Image[] counterImg = [];

    // Entry n - 1 shows the number n.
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

    /// <summary>Cancels the count when the match ends early.</summary>
    public void GameOverCountStop()
    {
        if (mCountRoutine is null or { IsDone: true })
            return;
        mTopMenuRoutine?.Stop();
        mCountRoutine.Stop();
        counterAnim.Play("Rest");
        topMenuAnim.SetTrigger("Clear");
    }

    private IEnumerator _TopMenu()
    {
        yield return new WaitReal(cTopMenuDelay);
        topMenuAnim.SetTrigger("Action");
    }

    private IEnumerator _Count()
    {
        // Each wait ends at a fixed time, so that slow frames do not make the numbers fall behind the clock.
        double dueTime = HostTime.RealSinceStart + cFirstDelay;
        for (int count = counterSprits.Length; count > 0; count--, dueTime++)
        {
            yield return new WaitReal(dueTime - HostTime.RealSinceStart);
            foreach (var image in counterImg)
                image.Sprite = (image == counterImg[^1] ? counterVfxSprits : counterSprits)[count - 1];
            counterAnim.SetTrigger("Action");
            string sound = count > cUrgentCount ? "10SEC_10_06" : "10SEC_05_00";
            SoundManager.main?.PlayFx(new AssetInfo(sound, "Sounds0"));
        }

        yield return new WaitReal(cTimeOutDelay);
        topMenuAnim.SetTrigger("Clear");
        SoundManager.main?.PlayFx(new AssetInfo("TIME_OUT", "Sounds0"));
    }
}
