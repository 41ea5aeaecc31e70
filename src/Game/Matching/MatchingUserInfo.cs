/*
 * Runs one player's panel from arrival to rematch: Show fills it, SetWinLose applies a result, and
 * ClearUserInfo empties it when the player is gone. Gold is counted in two steps: SetEffectCash
 * stores the amounts, and the "WinGold" clip started by StartResultAnim later calls
 * StartEffectCash to count between them, so the amounts must be stored first. The accessories
 * leave through a coroutine, and its handle tells RefreshUserAccessory whether a visible panel is
 * in use or on its way out.
 */
using Climbrace.Game.Economy;
using Climbrace.Game.Lobby;
using Climbrace.Rules.Sim;
using static Climbrace.Game.Matching.MatchingMgr;

namespace Climbrace.Game.Matching;

/// <summary>One player's panel in the matching scene: the character, its card and its accessories.</summary>
public sealed class MatchingUserInfo : Component
{
    public enum ReMatchingState { Idle, Request, Exit }

    public enum AddFriendState { None, Idle, Sent, Accept, Reject }

    /// <summary>
    /// Has to outlast the "Exit" clip, which shrinks the accessories in .2, because the object is
    /// switched off when this time is over.
    /// </summary>
    private const float cAccessoryExitSeconds = 1;

    public UiCharacter modelRoot = null!;
    public SceneObject infoRoot = null!;
    public Text vName = null!;
    public DownloadProfileImage portrait = null!;
    public Image flag = null!;

    /// <summary>The amount of gold. Its object also has a <see cref="NumberAction"/>.</summary>
    public Text cashCount = null!;

    /// <summary>The character's accessories. Its object also has an animator.</summary>
    public MenuCharacterAccessoryPanel vAccPanel = null!;

    public LeagueEmblem vCompetitionGrade = null!;
    public SceneObject vCompetitionTooltip = null!;
    public Text vCompetitionTooltipMsg = null!;

    public Animator vResultAnim = null!;
    public Animator vGoldFlickerAnim = null!;
    public SceneObject resultWin = null!;
    public SceneObject resultLose = null!;
    public SceneObject resultDraw = null!;
    public Text vEffectCashCount = null!;

    /// <summary>The coins that fly between this panel and the pot.</summary>
    public SceneObject vCoins = null!;

    /// <summary>The speech bubble; it must contain a text.</summary>
    public SceneObject vBubbleRoot = null!;

    public AssetInfo vAssetInfoGoldSound = new("FX_RESULT_GOLD", "Sounds0");

    public ResultType aResultType { get; set; }
    public ReMatchingState aRematchingState { get; set; }
    public AddFriendState aAddFriendState { get; set; }
    public VuzaCharacter? aVuzaCharacter { get; private set; }

    private NumberAction aNumberAction => cashCount.Object.Get<NumberAction>()!;
    private AccItemTooltipController aTooltips => vAccPanel.vTooltips!;
    /// <summary>
    /// True while an exit is running. Before the first exit the field is null, the pattern does not
    /// match and the result is false.
    /// </summary>
    private bool aIsAccessoryLeaving => mExitUserAccCoroutine is { IsDone: false };

    /// <summary>
    /// Both amounts are written by SetEffectCash and read when the count starts, so a later call
    /// replaces a count that has not begun.
    /// </summary>
    private int mStartGold;
    private int mEndGold;
    private Routine? mExitUserAccCoroutine;

    protected override void OnCreate() => this.CheckLinks(
    [
        modelRoot, infoRoot, vName, portrait, flag, cashCount, vAccPanel, vCompetitionGrade, vCompetitionTooltip,
        vCompetitionTooltipMsg, vResultAnim, vGoldFlickerAnim, resultWin, resultLose, resultDraw, vEffectCashCount,
        vCoins, vBubbleRoot,
    ]);

    /// <param name="pLeague">An unknown league is shown as the lowest.</param>
    public void Show(PlayerIdentity pPlayer, VuzaCharacter? pCharacter, int pGold, int pLeague)
    {
        infoRoot.Active = true;
        modelRoot.Object.Active = true;
        pPlayer.Show(vName, flag, portrait);
        cashCount.Write($"{pGold:N0}");
        // RefreshUserAccessory reads this property, so it has to be set before that call.
        aVuzaCharacter = pCharacter;
        SetRenderMesh(pCharacter, modelRoot);
        RefreshUserAccessory();

        // The fallback needs a row 1 in the table; its result is used without a null check.
        var league = VuzaLeagueRankSpecTable.get.GetSpec(pLeague) ?? VuzaLeagueRankSpecTable.get.GetSpec(1)!;
        vCompetitionGrade.Show(league.aLeague);
        vCompetitionTooltip.Active = false;
        Spawner.sSetRankingLeagueText(vCompetitionTooltipMsg, league);
    }

    public void ClearUserInfo()
    {
        SetRenderMesh(null, modelRoot);
        modelRoot.Object.Active = false;
        infoRoot.Active = false;
        vBubbleRoot.Active = false;
        vCompetitionTooltip.Active = false;
        // The second condition keeps a repeated clear from starting another exit while one is
        // still running.
        if (vAccPanel.Object.Active && !aIsAccessoryLeaving)
            mExitUserAccCoroutine = Run(_ExitAccessories());
        cashCount.Write("0");
        aResultType = ResultType.Clear;
        aRematchingState = ReMatchingState.Idle;
        aAddFriendState = AddFriendState.None;
    }

    /// <summary>Shows a result through the character's pose and, on the player's own panel, a badge.</summary>
    public void SetWinLose(ResultType pType, bool pIsMine)
    {
        aResultType = pType;
        resultWin.Active = pIsMine && pType == ResultType.Win;
        resultLose.Active = pIsMine && pType == ResultType.Lose;
        resultDraw.Active = pIsMine && pType == ResultType.Draw;
        // A draw shares the winner's pose. Clear sets both flags to false, so the "rematch"
        // trigger below meets neither pose.
        modelRoot.aAnimator?.SetBool("isWin", pType is ResultType.Win or ResultType.Draw);
        modelRoot.aAnimator?.SetBool("isLose", pType == ResultType.Lose);
        // A real result hides the accessories at once, without their exit clip, and ends here.
        // Only Clear goes on to reset the bubble, the result animation and the running count.
        if (pType != ResultType.Clear)
        {
            vAccPanel.Object.Active = false;
            return;
        }

        vBubbleRoot.Active = false;
        StartResultAnim(ResultType.Clear);
        aNumberAction.StopNumberAction();
        modelRoot.aAnimator?.SetTrigger("rematch");
    }

    /// <summary>Prepares the next count of the gold. Coins fly only if the amount changes.</summary>
    public void SetEffectCash(int pStart, int pEnd)
    {
        mStartGold = pStart;
        mEndGold = pEnd;
        vEffectCashCount.Write(StringBuilderUtil.get.GetSignNumberComma(pEnd, pSignPlus: true));
        vCoins.Active = pStart != pEnd;
    }

    /// <summary>
    /// Called by the "WinGold" clip at .15, with whatever amounts SetEffectCash stored last.
    /// </summary>
    public void StartEffectCash() => aNumberAction.Init(mStartGold, mEndGold);

    /// <summary>
    /// A draw falls into the last case with a loss. "LoseGold" only shakes the counter, while
    /// "WinGold" also brings the sound, the count and the flicker.
    /// </summary>
    public void StartResultAnim(ResultType pType) => vResultAnim.SetTrigger(pType switch
    {
        ResultType.Clear => "Matching_Reset",
        ResultType.Win => "WinGold",
        _ => "LoseGold",
    });

    public void StartGoldFlicker() => vGoldFlickerAnim.SetTrigger("GoldFlicker");

    /// <summary>An event of the result animation.</summary>
    public void OnPlayResultGoldSound() => SoundManager.main?.PlayFx(vAssetInfoGoldSound);

    public void RefreshUserAccessory()
    {
        // A panel that is visible and not leaving keeps its contents and does not replay its
        // entrance.
        if (vAccPanel.Object.Active && !aIsAccessoryLeaving)
            return;
        // An exit that is still waiting would otherwise hide the panel again when its wait ends,
        // even though it has just been refilled.
        mExitUserAccCoroutine?.Stop();
        vAccPanel.Object.Active = aVuzaCharacter is not null;
        if (aVuzaCharacter is null)
            return;
        // Undoes the lock that _ExitAccessories puts on the tooltips.
        aTooltips.aEnableTooltip = true;
        vAccPanel.SetAccessory(aVuzaCharacter);
        vAccPanel.Object.Get<Animator>()!.SetTrigger("Action");
    }

    /// <summary>Shows what this player says about a rematch, unless a bubble is already shown.</summary>
    public void ShowBubbleMessage()
    {
        if (vBubbleRoot.Active)
            return;
        // The bubble is still inactive here, so its text is found only with includeInactive. A win
        // and a draw share the last message.
        vBubbleRoot.InChildren<Text>(includeInactive: true)!.Localize(aResultType switch
        {
            ResultType.Clear => "Matching_Opponent_Msg_3",
            ResultType.Lose => "Matching_Opponent_Msg_2",
            _ => "Matching_Opponent_Msg_1",
        });
        vBubbleRoot.Active = true;
    }

    /// <summary>Restarts the league's tooltip, which fades out by itself.</summary>
    public void OnClickCompetitionGrade()
    {
        // The tooltip has to go off first: setting an active object active again would not replay
        // its movements.
        vCompetitionTooltip.Active = false;
        vCompetitionTooltip.Active = true;
    }

    /// <summary>
    /// The selection and the tooltip are dropped first, so that neither is left over while the
    /// slots shrink. The object stays active during the wait to let the clip play, and it is hidden
    /// only if RefreshUserAccessory has not stopped the routine by then.
    /// </summary>
    private IEnumerator _ExitAccessories()
    {
        vAccPanel.CancelSelected();
        aTooltips.HideTooltip();
        aTooltips.aEnableTooltip = false;
        vAccPanel.Object.Get<Animator>()!.SetTrigger("Exit");
        yield return new Wait(cAccessoryExitSeconds);
        vAccPanel.Object.Active = false;
    }
}
