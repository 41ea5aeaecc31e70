/*
 * Holds the links to the lobby's buttons, badges and menu panels, and switches them according to
 * the player's data. SetActiveLobbyButton shows or hides the group around the stage and records
 * that state, which the gift and attendance buttons consult whenever they are set on their own.
 * The Check methods each refresh one mark from a property such as aHasNewMail, so they can be
 * called in any order and repeated. The league tab is different: _ChooseRankingMark picks a single
 * mark by priority, and CheckBottomNewIcon applies it.
 */
using Climbrace.Game.App;
using Climbrace.Game.Economy;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Tutorial;
using static Climbrace.Game.ServerClient.GameUserData.GameFreeRewardData;

namespace Climbrace.Game.Lobby;

/// <summary>
/// The lobby's buttons and marks, and the checks that decide which are shown. The checks run twice a second, so they
/// read only the local models and allocate nothing.
/// </summary>
public sealed class LobbyManagerContents
{
    public const string cFriendButtonFirstClick = "FRIEND_BUTTON_FIRST_CLICK";

    private const int cLastRewardedRank = 3;
    private const int cUrgentMinutes = 10;

    private static readonly Color cRemainTimeColor = Color.Parse("#ffaa71");
    private static readonly Color cUrgentTimeColor = Color.Parse(Theme.Danger);

    public SceneObject vButtonFreeCharge = null!;
    public SceneObject vButtonQuest = null!;
    public SceneObject vButtonAchievement = null!;
    public SceneObject vButtonAttendance = null!;
    public SceneObject vButtonMailBox = null!;
    public SceneObject vButtonTreasureBox = null!;

    public SceneObject vFreeChargeNewIcon = null!;
    public SceneObject vFreeChargeFlag = null!;
    public SceneObject vFreeChargeEffect = null!;
    public SceneObject vMailNewIcon = null!;
    public Text vMailCount = null!;
    public SceneObject vChallengeNewIcon = null!;
    public SceneObject vAchievementNewIcon = null!;
    public SceneObject vAttendanceNewIcon = null!;
    public SceneObject vTreasureBoxNewIcon = null!;
    public SceneObject vTreasureBoxGiftIcon = null!;

    public SceneObject vTreasureBoxCoolTime = null!;
    public Animator vTreasureBoxAnim = null!;
    public Text vCurrentBoxCooltime = null!;

    public StartPackage vStartPackage = null!;
    public TutorialTrainingProgress vTutorialProgress = null!;
    public SceneObject vFriendMsgObj = null!;

    /// <summary>One slot per tab, with two children: its anchors left and right of the selected tab.</summary>
    public List<SceneObject> vUnderButtonPos = [];

    public List<PvpButtonUnder> vUnderButtons = [];
    /// <summary>
    /// LobbyTemplates adds the panels in the order in which it builds the menus: shop, league,
    /// match, character, accessory.
    /// </summary>
    public List<SceneObject> vMenuPanel = [];

    public SceneObject vBottomCharacterNewIcon = null!;
    public SceneObject vBottomShopNewIcon = null!;
    public SceneObject vBottomRankingRewardIcon = null!;
    public SceneObject vBottomRankingFreeEnterIcon = null!;
    public SceneObject vBottomRankingRemainTime = null!;
    public Text vBottomRankingRemainTimeText = null!;

    public bool aHasNewMail => aUser.CheckIsNewGift();

    public bool aHasRewardChallenge => aUser.GetCurrentDailyQuest() is { aCanReceiveReward: true };

    public bool aHasRewardAchievement => aUser.HasAchievementReward();

    public bool aHasRewardAttendance => aUser.CanReceiveDailyReward();

    /// <summary>
    /// Either source is enough: the free reward or the one for watching an ad.
    /// </summary>
    public bool aHasRewardFreeBox => _IsAvailable(FREE_REWARD_TYPE.FREE) || _IsAvailable(FREE_REWARD_TYPE.AD_MOVIE);

    public bool aHasRewardTrerasureBox => aUser.GetCanRewardBox();

    /// <summary>
    /// Looked up on each access instead of being stored, so the checks follow whatever model the
    /// game manager holds at that moment.
    /// </summary>
    private static GameUserData aUser => GameManager.main.vUserData;

    // False in the other menus and during the character selection.
    private bool mIsStageShown;

    /// <summary>Shows the buttons around the stage, which belong to the match menu only.</summary>
    public void SetActiveLobbyButton(bool pActive)
    {
        // Must be set before SetActiveAttendance and SetActiveGift are called below, because both
        // combine their argument with it. Set later, they would use the previous state and stay
        // hidden when the stage appears.
        mIsStageShown = pActive;
        vButtonQuest.Active = pActive;
        SetActiveAttendance(pActive);
        SetActiveGift(pActive);
        vButtonAchievement.Active = pActive;
        vButtonTreasureBox.Active = pActive;
        vButtonFreeCharge.Active = pActive;
        // The hint shows only while the stored value is 0, which is also what a player without a
        // stored value is expected to have.
        vFriendMsgObj.Active = pActive && Preferences.GetInt(cFriendButtonFirstClick) == 0;

        var manager = GameManager.main;
        bool offersPackages = !manager.vTutorialMgr.aIsExcuteTutorial && !manager.aIsReviewServer;
        // The packages are searched only if the stage is shown and neither the tutorial nor a
        // review server rules out the offer.
        vStartPackage.SetStartPackage(pActive && offersPackages && CheckStartPackage());
        vTutorialProgress.CheckSetActive(pActive);
    }

    /// <summary>Does not show the button while the buttons around the stage are hidden.</summary>
    public void SetActiveGift(bool pActive)
    {
        // Asking for the button is not enough: it also needs the stage to be shown and at least
        // one gift. The badge is refreshed afterwards even if the button is hidden.
        vButtonMailBox.Active = pActive && mIsStageShown && aUser.GetDictGiftCount() > 0;
        CheckNewMail();
    }

    /// <summary>Does not show the button while the buttons around the stage are hidden.</summary>
    public void SetActiveAttendance(bool pActive) =>
        vButtonAttendance.Active = pActive && mIsStageShown && aUser.GetRecentDailyRewardDay() != int.MaxValue;

    /// <summary>Whether a start package can be bought.</summary>
    public bool CheckStartPackage() => StartPackage.GetUnlockedPackages().Exists(StartPackage.IsAvailable);

    public void CheckNewMail()
    {
        vMailNewIcon.Active = aHasNewMail;
        // The number is capped to two digits, so 120 gifts are written as 99.
        vMailCount.Write($"{Math.Min(99, aUser.GetDictGiftCount())}");
    }

    public void CheckNewChallenge() => vChallengeNewIcon.Active = aHasRewardChallenge;

    public void CheckNewAchievement() => vAchievementNewIcon.Active = aHasRewardAchievement;

    public void CheckNewAttendance() => vAttendanceNewIcon.Active = aHasRewardAttendance;

    public void CheckNewFreeCharge()
    {
        // Read once so that the icon and the effect agree. The flag has the further condition that
        // the tutorial is cleared.
        bool hasReward = aHasRewardFreeBox;
        vFreeChargeNewIcon.Active = hasReward;
        vFreeChargeEffect.Active = hasReward;
        vFreeChargeFlag.Active = hasReward && aUser.IsClearTutorial();
    }

    public void CheckNewRewardTreasureBox() => vTreasureBoxGiftIcon.Active = aHasRewardTrerasureBox;

    /// <summary>Shows the remaining time of the box that is being opened, or invites the player to start one.</summary>
    public void CheckTreasureBoxCooltime()
    {
        CheckNewRewardTreasureBox();
        // Null means that no box is being opened. The "new" icon and the cooldown are therefore
        // opposites, and exactly one of them is active.
        var box = aUser.GetNowActiveBox();
        vTreasureBoxNewIcon.Active = box is null;
        vTreasureBoxCoolTime.Active = box is not null;
        // The parameter is set only on an animator that is initialised and visible. A hidden one
        // is passed over, and gets the current value from the next check after it appears.
        if (vTreasureBoxAnim is { IsInitialised: true, Object.ActiveInHierarchy: true })
            vTreasureBoxAnim.SetBool("BoxReady", box is null);
        if (box is not null)
            vCurrentBoxCooltime.WriteTime(box.vCooltime - aUser.aServerUTCTime);
    }

    public void CheckBottomNewIcon()
    {
        // The shop is marked from the moment the free gold's reset time is reached, by the
        // server's clock and not the device's.
        vBottomShopNewIcon.Active = aUser.aServerUTCTime >= GameManager.main.vGameShopData.aFreeGoldResetTime;
        vBottomCharacterNewIcon.Active =
            LobbyMenuCharacter.CheckMyCharacterNonEquip() || LobbyMenuCharacter.CheckMyCharacterUpgrade();

        // The mark is compared by reference with each of the three objects, so at most one is
        // active, and null hides them all.
        var mark = _ChooseRankingMark(out var remain);
        vBottomRankingRewardIcon.Active = mark == vBottomRankingRewardIcon;
        vBottomRankingFreeEnterIcon.Active = mark == vBottomRankingFreeEnterIcon;
        vBottomRankingRemainTime.Active = mark == vBottomRankingRemainTime;
        if (mark != vBottomRankingRemainTime)
            return;
        vBottomRankingRemainTimeText.Write($"{remain.Minutes:D2}:{remain.Seconds:D2}");
        // The colour changes below ten minutes: 10:00 still has the normal colour, 09:59 the
        // urgent one.
        vBottomRankingRemainTimeText.Color = remain.Minutes < cUrgentMinutes ? cUrgentTimeColor : cRemainTimeColor;
    }

    /// <summary>The one mark that the league tab shows, or null.</summary>
    /// <param name="oRemain">The time until the league ends.</param>
    private SceneObject? _ChooseRankingMark(out TimeSpan oRemain)
    {
        // The early returns leave the time at zero. It is meaningful only when the remaining-time
        // mark is returned, and the caller reads it only then.
        oRemain = default;
        if (!GameManager.main.vTutorialMgr.aIsClearRecvFreeCharacter)
            return null;
        if (aUser is not { aCompetitionTime: { } time, aCompetitionInfo: { } league })
            return vBottomRankingFreeEnterIcon;

        var now = aUser.aServerZoneTime;
        // The end belongs to the pause and the restart does not: at exactly vEnded the mark
        // disappears, and at exactly vRestart the checks below apply again.
        if (now >= time.vEnded && now < time.vRestart)
            return null;
        // Tested before the current menu, so an uncollected reward stays marked even while the
        // league menu is open. Rank 3 qualifies, rank 4 does not.
        if (league is { vLastReceivedReward: 0, vLastRanking: <= cLastRewardedRank })
            return vBottomRankingRewardIcon;
        // The marks below invite the player into the league menu, so they are dropped while it is
        // open. Without a lobby manager the name is null, and the checks go on.
        if (PVPLobbyMgr.sMain?.GetCurrentMenuName() == nameof(PVPLobbyMgr.ELobbyMenuType.Ranking))
            return null;
        if (!league.aIsRankingCoolTime)
            return vBottomRankingFreeEnterIcon;

        oRemain = time.vEnded - now;
        return oRemain >= TimeSpan.Zero && oRemain.Hours < 1 ? vBottomRankingRemainTime : null;
    }

    /// <summary>
    /// A reward type for which the model has no data counts as available.
    /// </summary>
    private static bool _IsAvailable(FREE_REWARD_TYPE pType) =>
        aUser.GetFreeRewardData(pType)?.IsAvailableReward() ?? true;
}
