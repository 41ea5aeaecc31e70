/*
 * Runs the popup for one treasure box, entered through Init for a box the player owns, InitInfo
 * for a preview or InitTutorialInfo for the tutorial. Each writes the box's details through
 * _SetRewardDetail and then picks a state through _SetState, which switches the buttons and
 * notices. From then on OnUpdate refreshes the countdown or changes the state as boxes finish.
 * Clicks ask for a confirmation where diamonds are due and pass the line's id to the open
 * BoxRewardPopup, which takes the request from there; without that screen nothing is requested.
 */
using Climbrace.Game.App;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Tutorial;

namespace Climbrace.Game.Economy;

/// <summary>Shows what a box can hold and how long it takes, and offers the action that fits its line's state.</summary>
public sealed partial class PopupOpenTreasureBox : PopUpManagerObject
{
    /// <summary>
    /// The values double as indexes into vButtons, so a reordered or inserted value needs the same
    /// change in that array.
    /// </summary>
    public enum OPEN_TREASURE_STATE
    {
        /// <summary>The box can be started.</summary>
        AVAILIABLE,

        /// <summary>The box is cooling; diamonds or a video shorten the wait.</summary>
        SKIP,

        /// <summary>The box has to wait for another one.</summary>
        NOT_OPEN,
    }

    public Image vBoxImg = null!;
    public Text vTitleName = null!;

    /// <summary>The cards for gold, diamonds and accessories.</summary>
    public SceneObject[] vRewards = [];

    public Text vGoldRange = null!;
    public Text vCrystalRange = null!;
    public Text vAccessaryRange = null!;

    /// <summary>The fraction of the wait that is left.</summary>
    public Slider vRemainTimeSlide = null!;

    public Text vRemainTimeText = null!;
    public Text vSkipCost = null!;

    /// <summary>The buttons for each state, indexed by <see cref="OPEN_TREASURE_STATE"/>.</summary>
    public SceneObject[] vButtons = [];

    /// <summary>Starts the box for diamonds although another one is cooling.</summary>
    public Button vOneMoreBtn = null!;

    public Text vOneMoreCost = null!;
    public SceneObject vCanOpen = null!;
    public SceneObject vCanNotOpenPrev = null!;
    public SceneObject vCanNotOpenOther = null!;

    public OPEN_TREASURE_STATE aState { get; private set; }

    private static GameUserData aUser => GameManager.main.vUserData;
    /// <summary>
    /// Looked up anew at each use, so a confirmation that comes back after the screen has gone
    /// finds null and sends nothing.
    /// </summary>
    private static BoxRewardPopup? aBoxScreen => Scenes.FindOfType<BoxRewardPopup>();

    /// <summary>
    /// Time left divided by the box's full wait: 900 seconds left of 3,600 give 0.25. Valid only
    /// while a line is selected.
    /// </summary>
    private float aRemainingFraction =>
        (float)(mSelectedData!.vCooltime - aUser.aServerUTCTime).TotalSeconds / mBoxRewardSpec.aCooltimeSec;

    // The player's box that is shown; null in a preview and in the tutorial.
    private GameUserData.GameBoxRewardData? mSelectedData;
    private VuzaBoxRewardSpec mBoxRewardSpec = null!;
    private bool mIsTimerStopped;

    protected override void OnCreate() => this.CheckLinks([
        vBoxImg, vTitleName, vGoldRange, vCrystalRange, vAccessaryRange, vRemainTimeSlide, vRemainTimeText, vSkipCost,
        vOneMoreBtn, vOneMoreCost, vCanOpen, vCanNotOpenPrev, vCanNotOpenOther, vWatchAdBtn, vAdMsg, vReduceCooltime,
        vLoading, fxSlider, rayOutRoot]);

    protected override void OnUpdate()
    {
        // A preview or the tutorial has no line, so the state chosen by its entry point stays as
        // it is.
        if (mSelectedData is null || mIsTimerStopped)
            return;
        // A cooling box only needs its countdown. A waiting one becomes startable while the popup
        // is open, as soon as no box is active any more.
        if (aState == OPEN_TREASURE_STATE.SKIP)
            _UpdateTimer(mSelectedData);
        else if (aState == OPEN_TREASURE_STATE.NOT_OPEN && aUser.GetNowActiveBox() is null)
            _SetState(OPEN_TREASURE_STATE.AVAILIABLE);
    }

    /// <summary>Shows the current box of a line.</summary>
    public void Init(int pLineId, Sprite? pSprite)
    {
        mIsTimerStopped = false;
        vBoxImg.Sprite = pSprite;
        mSelectedData = aUser.GetBoxRewardById((byte)pLineId);
        // An unknown line leaves the popup with only its picture changed.
        if (mSelectedData is not { } line)
            return;

        // The details come first: they write the full wait into vRemainTimeText, which
        // _UpdateTimer then overwrites with the time left if the box is cooling.
        _SetRewardDetail(line.aBoxRewardID);
        if (!line.aIsCoolTime)
        {
            _SetState(aUser.GetNowActiveBox() is null ? OPEN_TREASURE_STATE.AVAILIABLE : OPEN_TREASURE_STATE.NOT_OPEN);
            return;
        }

        // The state is set before the timer, because _SetState puts the slider back to zero and
        // _UpdateTimer fills it.
        _SetState(OPEN_TREASURE_STATE.SKIP);
        vWatchAdBtn.Enabled = line.vWatchAd == 0;
        vAdMsg.Active = line.vWatchAd == 0;
        _UpdateTimer(line);
    }

    /// <summary>Shows an upcoming box.</summary>
    public void InitInfo(VuzaBoxRewardSpec pSpec, Sprite? pSprite)
    {
        vBoxImg.Sprite = pSprite;
        _SetRewardDetail(pSpec.aId);
        _SetState(OPEN_TREASURE_STATE.NOT_OPEN);
    }

    /// <summary>Shows the tutorial's box. The tutorial itself starts it and closes the popup.</summary>
    public void InitTutorialInfo(Sprite? pSprite)
    {
        vBoxImg.Sprite = pSprite;
        _SetRewardDetail(BoxRewardPopup.cTutorialBoxId);
        _SetState(OPEN_TREASURE_STATE.AVAILIABLE);
    }

    public void OnClickTreasureBoxButton()
    {
        if (mSelectedData is not { } line || !aUser.GetTutorialClearInfo(TUTORIAL_ID.TREASURE_BOX_OPEN))
            return;

        // Starting needs no confirmation. Otherwise the message shows the skip cost as it stands
        // at this click, while the label on this popup goes on being refreshed.
        if (aState == OPEN_TREASURE_STATE.AVAILIABLE)
            aBoxScreen?.OnRequestStartBoxReward(line.vLineID);
        else
            _AskForDiamonds(LocalizingTable.get.GetLocalizingText("Popup_Immediately_Check_Title"),
                "Popup_Immediately_Check_Msg", line.aSkipCost, OnRequestKipOpenBox);
    }

    /// <summary>The player has confirmed the price of skipping the wait.</summary>
    public void OnRequestKipOpenBox()
    {
        if (mSelectedData is { } line)
            aBoxScreen?.OnRequestSkipOpenBox(line.vLineID);
    }

    /// <summary>
    /// _SetState shows this button only in NOT_OPEN with a line selected, which is why
    /// _StartOneMore can use mSelectedData without a check.
    /// </summary>
    public void OnClickOneMore() => _AskForDiamonds(
        mBoxRewardSpec.GetBoxNameString(), "Ui_Box_OneMore", GameConfig.get.aTreasureBoxOneMoreCost, _StartOneMore);

    private static void _AskForDiamonds(string pTitle, string pMessageKey, int pCost, Action pOnOk)
    {
        // One confirmation at a time: a tap while a CostPopup is already open is ignored.
        if (Scenes.FindOfType<CostPopup>() is null)
            CostPopup.CostMessageBox(pTitle, LocalizingTable.get.GetLocalizingText(pMessageKey),
                GIFT_TYPE.DIAMOND, pCost, pOnOk, CostPopup.COST_BUTTON_STYLE.NORMAL);
    }

    private void _StartOneMore()
    {
        // The other box may have finished while the player was confirming; then there is nothing to pay for.
        if (aState == OPEN_TREASURE_STATE.AVAILIABLE)
            aBoxScreen?.OnRequestStartBoxReward(mSelectedData!.vLineID);
        else
            aBoxScreen?.OnRequestOneMoreOpenBox(mSelectedData!.vLineID);
    }

    private void _SetState(OPEN_TREASURE_STATE pState)
    {
        aState = pState;
        foreach (var (state, buttons) in vButtons.Index())
            buttons.Active = state == (int)pState;

        bool isWaiting = pState == OPEN_TREASURE_STATE.NOT_OPEN;
        vCanOpen.Active = pState == OPEN_TREASURE_STATE.AVAILIABLE;
        // While waiting, a missing line marks a preview, which gets the first notice and no way to
        // pay. A real line is held up by another box and gets the second notice together with the
        // one-more button.
        vCanNotOpenPrev.Active = isWaiting && mSelectedData is null;
        vCanNotOpenOther.Active = isWaiting && mSelectedData is not null;
        vOneMoreBtn.Object.Active = vCanNotOpenOther.Active;
        vOneMoreCost.Write($"{GameConfig.get.aTreasureBoxOneMoreCost:N0}");
        vRemainTimeSlide.Value = 0;
    }

    private void _UpdateTimer(GameUserData.GameBoxRewardData pLine)
    {
        // The wait can run out while the popup is open; it then closes instead of showing a time
        // that has passed.
        if (!pLine.aIsCoolTime)
        {
            OnClickDestroy();
            return;
        }

        vRemainTimeSlide.Value = aRemainingFraction;
        vRemainTimeText.WriteTime(pLine.vCooltime - aUser.aServerUTCTime);
        vSkipCost.Write($"{pLine.aSkipCost:N0}");
    }

    private void _SetRewardDetail(int pBoxId)
    {
        // The local ties the name delegate below to this spec, even if mBoxRewardSpec is replaced
        // later.
        var spec = mBoxRewardSpec = VuzaBoxRewardSpecTable.get.GetSpec(pBoxId)!;
        vTitleName.Localize(() => spec.GetBoxNameString());
        vRemainTimeText.WriteTime(TimeSpan.FromSeconds(spec.aCooltimeSec));
        vReduceCooltime.Write($"-{StringBuilderUtil.get.GetSecToTimeString(spec.aReduceTimeSec)}");

        List<VuzaItemSpec> items = [];
        foreach (int id in spec.aRewardList)
        {
            // A missing item stops the method before the ranges and cards are touched; the title
            // and times have been written by then.
            if (VuzaItemSpecTable.get.GetSpec(id) is not { } item)
            {
                Logger.LogError("VuzaItemSpec is NULL!");
                return;
            }
            items.Add(item);
        }

        ShowRange(GIFT_TYPE.GOLD, vGoldRange);
        ShowRange(GIFT_TYPE.DIAMOND, vCrystalRange);
        // Whatever is neither gold nor diamonds counts as an accessory, one per list entry.
        int accessories = items.Count(item => (GIFT_TYPE)item.aType is not (GIFT_TYPE.GOLD or GIFT_TYPE.DIAMOND));
        vAccessaryRange.Write($"x {accessories}");
        vRewards[(int)GIFT_TYPE.ACCESSARY].Active = accessories != 0;

        // Adds up the limits of the items of one currency: gold entries of 100 to 200 and 50 to 50
        // read 150~250, and equal sums read as a single number. A minimum sum of zero hides the
        // card.
        void ShowRange(GIFT_TYPE currency, Text label)
        {
            var parts = items.FindAll(item => item.aType == (int)currency);
            int min = parts.Sum(item => item.aMinValue);
            int max = parts.Sum(item => item.aMaxValue);
            label.Write(min == max ? $"{min:N0}" : $"{min:N0}~{max:N0}");
            vRewards[(int)currency].Active = min != 0;
        }
    }
}
