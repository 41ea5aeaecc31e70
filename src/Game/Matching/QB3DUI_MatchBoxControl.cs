/*
 * Offers the clips of MatchingClips.Director one method per cue, each passing the cue on to the
 * animator of the chest, the coins or the character. CoinMatchingSet or CoinResultSet must run
 * before the trigger of its flight, since the coin animator tests "Match" together with that
 * trigger.
 */
namespace Climbrace.Game.Matching;

/// <summary>Relays the events of its own animator's timelines to the chest, the coins and the character.</summary>
public sealed class QB3DUI_MatchBoxControl : Component
{
    /// <summary>The values of the coin animator's "Match".</summary>
    public const int cResultCoins = 1, cMatchingCoins = 2;

    public Animator BoxAnimator = null!;
    public Animator CoinAnimator = null!;
    public Animator CoinBravoAnimator = null!;

    private Animator animator => Object.Get<Animator>()!;

    /// <summary>
    /// Null until SetBravoCharacter is called; the character's cues then do nothing.
    /// </summary>
    private Animator? ChWinAnimator;

    protected override void OnCreate() => this.CheckLinks([BoxAnimator, CoinAnimator, CoinBravoAnimator]);

    public void SetBravoCharacter(Animator? pAnimator) => ChWinAnimator = pAnimator;

    public void ResetIdle() => animator.SetTrigger("RestoreIdle");
    public void PlayBravoCharacter() => animator.SetTrigger("WinBravo");

    public void BoxOpen() => BoxAnimator.SetBool("Open", true);
    public void BoxClose() => BoxAnimator.SetBool("Open", false);
    public void BoxCoinFall() => BoxAnimator.SetTrigger("CoinFall");
    public void BoxWinBravo() => BoxAnimator.SetTrigger("WinBravo");

    /// <summary>
    /// 2 passes the coin animator's test for "In" (above 1), and 1 its test for "Out" (below 2).
    /// </summary>
    public void CoinMatchingSet() => CoinAnimator.SetInt("Match", cMatchingCoins);
    public void CoinResultSet() => CoinAnimator.SetInt("Match", cResultCoins);
    public void MatchingCoinAction() => CoinAnimator.SetTrigger("MatchingAction");
    public void ResultAction() => CoinAnimator.SetTrigger("ResultAction");
    public void CoinWinBravo() => CoinBravoAnimator.SetTrigger("CoinBravo");

    public void ChWinBravo() => ChWinAnimator?.Play("ChBravo");

    /// <summary>
    /// Sets the same flags as MatchingUserInfo.SetWinLose does for a loss, then jumps to the state
    /// without waiting for a transition.
    /// </summary>
    public void PlayLoseCharacter()
    {
        ChWinAnimator?.SetBool("isLose", true);
        ChWinAnimator?.SetBool("isWin", false);
        ChWinAnimator?.Play("Match_ResultLose");
    }
}
