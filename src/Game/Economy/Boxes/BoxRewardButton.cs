using Climbrace.Game.App;
using Climbrace.Game.ServerClient;

namespace Climbrace.Game.Economy;

/// <summary>The current box of a line, with its timer and its button.</summary>
public sealed class BoxRewardButton : Component
{
    public enum BOX_BUTTON_STATE
    {
        /// <summary>The box can be started.</summary>
        WAIT,

        /// <summary>The box is cooling.</summary>
        OPENING,

        /// <summary>The box can be received.</summary>
        COMPLETE,

        /// <summary>Another line's box is cooling or can be received.</summary>
        LOCK,
    }

    public BOX_BUTTON_STATE vButtonState;
    public Image vBoxImg = null!;
    public Image vButton = null!;

    /// <summary>Spans the box and its button, for the tutorial's spotlight.</summary>
    public SceneObject vArea = null!;

    // The button's sprite in each state. It brings its own hover and pressed variants.
    public Sprite vBtnSpriteWait = null!;
    public Sprite vBtnSpriteOpening = null!;
    public Sprite vBtnSpriteComplete = null!;
    public Sprite vBtnSpriteLock = null!;

    public SceneObject vWaitObj = null!;
    public SceneObject vOpenObj = null!;
    public SceneObject vCompleteObj = null!;
    public SceneObject vLockObj = null!;

    /// <summary>Shown behind a box that can be received.</summary>
    public SceneObject vRays = null!;

    public Text vTimer = null!;
    public Text vSkipCost = null!;

    /// <summary>The hint that a video shortens the wait by <see cref="vReduceCooltime"/>.</summary>
    public SceneObject vAdMsg = null!;

    public Text vReduceCooltime = null!;
    public Animator vAnim = null!;

    private static GameUserData aUser => GameManager.main.vUserData;

    private GameUserData.GameBoxRewardData? mData;

    protected override void OnCreate() => this.CheckLinks([
        vBoxImg, vButton, vBtnSpriteWait, vBtnSpriteOpening, vBtnSpriteComplete, vBtnSpriteLock, vWaitObj, vOpenObj,
        vCompleteObj, vLockObj, vRays, vTimer, vSkipCost, vAdMsg, vReduceCooltime, vAnim]);

    protected override void OnUpdate() => _UpdateTimer();

    public void Init(byte pIdx)
    {
        if (aUser.GetBoxRewardById(pIdx) is not { } line)
            return;

        if (VuzaBoxRewardSpecTable.get.GetSpec(line.aBoxRewardID) is { } spec)
            vReduceCooltime.Write($"-{StringBuilderUtil.get.GetSecToTimeString(spec.aReduceTimeSec)}");
        _Show(line, line.aImgPrefabID,
            line.aIsCoolTime ? BOX_BUTTON_STATE.OPENING
            : line.aCanReceiveReward ? BOX_BUTTON_STATE.COMPLETE
            : aUser.GetNowActiveBox() is not null || aUser.GetCanRewardBox() ? BOX_BUTTON_STATE.LOCK
            : BOX_BUTTON_STATE.WAIT);
    }

    /// <summary>Shows the tutorial's box, not yet started.</summary>
    public void InitTutorial() => _Show(pLine: null, pBoxPrefab: 0, BOX_BUTTON_STATE.WAIT);

    /// <summary>Counts the tutorial's box down. The server knows nothing of this timer.</summary>
    public void InitTutorialProgress()
    {
        int seconds = VuzaBoxRewardSpecTable.get.GetSpec(BoxRewardPopup.cTutorialBoxId)!.aCooltimeSec;
        // The video flag is set, so that no video is offered.
        var line = new GameUserData.GameBoxRewardData(
            BoxRewardPopup.cTutorialLine, pIdx: -1, pRecevedIdx: -1, aUser.aServerUTCTime.AddSeconds(seconds), pWatchAd: 1);
        _Show(line, pBoxPrefab: 0, BOX_BUTTON_STATE.OPENING);
    }

    /// <summary>Shows the tutorial's box, ready to be received.</summary>
    public void InitTutorialComplete() => _Show(pLine: null, pBoxPrefab: 0, BOX_BUTTON_STATE.COMPLETE);

    /// <summary>Shows the objects and the sprite of <see cref="vButtonState"/>.</summary>
    public void SetButtonState()
    {
        vWaitObj.Active = vButtonState == BOX_BUTTON_STATE.WAIT;
        vOpenObj.Active = vButtonState == BOX_BUTTON_STATE.OPENING;
        vCompleteObj.Active = vButtonState == BOX_BUTTON_STATE.COMPLETE;
        vLockObj.Active = vButtonState == BOX_BUTTON_STATE.LOCK;
        vRays.Active = vCompleteObj.Active;
        vAdMsg.Active = false;
        vBoxImg.Alpha = vLockObj.Active ? Theme.DisabledAlpha : 1;
        vButton.Sprite = vButtonState switch
        {
            BOX_BUTTON_STATE.WAIT => vBtnSpriteWait,
            BOX_BUTTON_STATE.OPENING => vBtnSpriteOpening,
            BOX_BUTTON_STATE.COMPLETE => vBtnSpriteComplete,
            _ => vBtnSpriteLock,
        };

        vBoxImg.StopMovements();
        if (vCompleteObj.Active)
            vBoxImg.PlayMovement(UiMovement.Hop().Every(2));
        _UpdateTimer();
    }

    /// <summary>Lets the box grow out of the row above.</summary>
    public void MoveTreasureBox()
    {
        vAnim.Play("MoveAction");
        vAnim.Advance(0); // or the new box would flash in its final position for a frame
    }

    private void _Show(GameUserData.GameBoxRewardData? pLine, int pBoxPrefab, BOX_BUTTON_STATE pState)
    {
        mData = pLine;
        vBoxImg.Sprite = Spawner.sGetTreasureBoxSpriteFront(pBoxPrefab);
        vButtonState = pState;
        SetButtonState();
    }

    private void _UpdateTimer()
    {
        if (vButtonState != BOX_BUTTON_STATE.OPENING || mData is null)
            return;

        var remaining = mData.vCooltime - aUser.aServerUTCTime;
        if (remaining <= TimeSpan.Zero)
        {
            vButtonState = BOX_BUTTON_STATE.COMPLETE;
            SetButtonState();
            return;
        }

        vTimer.WriteTime(remaining);
        vSkipCost.Write($"{mData.aSkipCost:N0}");
        vAdMsg.Active = mData.vWatchAd == 0;
    }
}
