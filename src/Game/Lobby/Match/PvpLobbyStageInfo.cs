/*
 * Fills the card of one stage from its map spec and from the player's channel data. SetStageInfo
 * must come first: it stores both, fills the open and the locked panel and activates the one that
 * applies. ChkQuestInfo then shows or hides that panel as the selection moves, together with the
 * quest. While the stage is open, OnUpdate watches the player's gold and refreshes the start
 * button when the entrance fee becomes affordable or stops being so.
 */
using Climbrace.Game.App;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Lobby;

/// <summary>The card of one stage: its prize and start button or, while it is closed, what opens it.</summary>
public sealed partial class PvpLobbyStageInfo : Component
{
    public sealed class StageUnlockedInfo
    {
        public SceneObject vStageDetailInfo = null!;
        public Text vStageName = null!;
        public Text cashPrizeStr = null!;
        public Text cashPrize = null!;
        public Text entranceFee = null!;
        public SceneObject vTexBubble = null!;
        public Text vTaxBubbleMsg = null!;
        public EnterButton vStartButton = null!;
    }

    public sealed class StageLockedInfo
    {
        public SceneObject vStageDetailInfo = null!;
        public Text vTitle = null!;

        /// <summary>Ends with <see cref="vStageName"/>, the previous stage, on which the wins count.</summary>
        public Text vTextNeedWinCount = null!;

        public Text vStageName = null!;
        public Text vRewardAmount = null!;
    }

    public readonly StageUnlockedInfo vStageUnlockedInfo = new();
    public readonly StageLockedInfo vStageLockedInfo = new();
    public CanvasGroup vModelRoot = null!;

    public VuzaMapSpec aVuzaMapSpec { get; private set; } = null!;
    public GameUserData.GameUserChannel? aChannel { get; private set; }

    /// <summary>False while the lobby shows its automatic popups.</summary>
    public bool aAlarmEnabled { get; private set; } = true;

    /// <summary>
    /// A missing channel counts as closed, just like one whose vOpen is 0.
    /// </summary>
    private bool aIsOpen => aChannel is { vOpen: > 0 };
    private SceneObject aStageDetailInfo =>
        aIsOpen ? vStageUnlockedInfo.vStageDetailInfo : vStageLockedInfo.vStageDetailInfo;
    private static GameUserData aUser => GameManager.main.vUserData;

    /// <summary>
    /// The state the start button shows now. OnUpdate compares against it, so that texts and
    /// colours are written only on a change and not in every frame.
    /// </summary>
    private bool mIsAffordable;

    protected override void OnCreate() =>
        this.CheckLinks([vModelRoot, vStageUnlockedInfo.vStageDetailInfo, vStageLockedInfo.vStageDetailInfo]);

    protected override void OnUpdate()
    {
        // The >= binds tighter than the !=, so this compares the stored flag with the result of
        // the gold check.
        if (aIsOpen && mIsAffordable != aUser.aGold >= aVuzaMapSpec.aMinBettingEntrance)
            _ShowEntryLimit();
    }

    public void SetStageInfo(VuzaMapSpec pMapSpec)
    {
        aVuzaMapSpec = pMapSpec;
        // Channels are looked up by one less than the spec number, so spec 3 reads channel 2. The
        // quest and the panels filled below depend on the two fields set here.
        aChannel = aUser.GetChannelData(pMapSpec.aSpecNo - 1);
        _SetQuestInfo();
        _SetUnlockedInfo();
        if (aChannel is { vChannel: > 1 })
            _SetLockedInfo(aUser.GetChannelData(aChannel.vChannel - 1)!);
        vStageUnlockedInfo.vStageDetailInfo.Active = aIsOpen;
        vStageLockedInfo.vStageDetailInfo.Active = !aIsOpen;
        vModelRoot.Alpha = aIsOpen ? 1 : Theme.DisabledAlpha;
    }

    /// <param name="pIsSelected">Only the selected card shows its details and its quest.</param>
    public void ChkQuestInfo(bool pIsSelected)
    {
        // Touches only the panel that fits the stage's state. The other one was switched off by
        // SetStageInfo, which has to run again when the stage opens.
        aStageDetailInfo.Active = pIsSelected;
        _ShowQuestInfo(pIsSelected);
    }

    public void SetAlarmEnabled(bool pEnabled) => aAlarmEnabled = pEnabled;

    public void OnClickSelectCharacterButton()
    {
        // The character selection is passed as a callback to the button's click effect. The menu
        // is searched among the parents at the time of the tap, so the card must sit inside it.
        if (aAlarmEnabled)
            vStageUnlockedInfo.vStartButton.PlayClickEffect(Object.InParents<LobbyMenuMatch>()!.ShowSelectCharacter);
    }

    private void _SetUnlockedInfo()
    {
        var (info, map) = (vStageUnlockedInfo, aVuzaMapSpec);
        // The spec holds colour parts from 0 to 255, and Color takes fractions: 51 becomes .2. The
        // f suffix matters, since a division of integers would drop the fraction.
        var prizeColor = new Color(
            map.aStagePrizeColorR / 255f, map.aStagePrizeColorG / 255f, map.aStagePrizeColorB / 255f);
        info.vStageName.Localize(map.aLabelKey);
        info.cashPrize.Write($"{map.aMatchPrize:N0}");
        info.cashPrize.Color = prizeColor;
        info.cashPrizeStr.Color = prizeColor;
        info.entranceFee.Write($"{map.aMinBettingEntrance:N0}");
        info.vTaxBubbleMsg.Write($"{map.aMatchTex}%");
        info.vTexBubble.Active = map.aMatchTex != 0;
        _ShowEntryLimit();
    }

    private void _SetLockedInfo(GameUserData.GameUserChannel pPrevious)
    {
        var info = vStageLockedInfo;
        info.vTitle.Localize(aVuzaMapSpec.aLabelKey);
        info.vStageName.Localize(pPrevious.vVuzaMapSpec!.aLabelKey);
        // Shows the wins still missing: with 10 required and 4 won on the previous stage, the text
        // gets 6.
        info.vTextNeedWinCount.Localize(
            "Channel_Enter_Condition_Desc", aVuzaMapSpec.aOpenConditionValue - pPrevious.vWin);
        info.vRewardAmount.Write($"{aVuzaMapSpec.aOpenRewardValue:N0}");
    }

    private void _ShowEntryLimit()
    {
        var info = vStageUnlockedInfo;
        // Gold equal to the fee is enough. The button's availability, its caption and the fee's
        // colour all follow from this one result, so they cannot disagree.
        mIsAffordable = aUser.aGold >= aVuzaMapSpec.aMinBettingEntrance;
        info.vStartButton.aIsAvailable = mIsAffordable;
        info.vStartButton.vButtonText.Localize(mIsAffordable ? "Lobby_Enter_Stage_Button" : "Lobby_Enter_Stage_Limit");
        info.entranceFee.Tinted(mIsAffordable ? Theme.White : Theme.Danger);
    }
}
