/*
 * Shows a reward that counts up from zero, with answer buttons and at most one of two footers.
 * ShowRewardPopup creates the popup and wires its callbacks; afterwards the caller may choose a
 * footer with SetWatchVideoAgain or SetRemainTime and set what the close button does with
 * SetCloseButtonState. OnUpdate keeps the countdown current while its footer is visible. The frame
 * and the back key belong to the inner vPopup, while this component holds the content and the
 * answers.
 */
using Climbrace.Game.App;

namespace Climbrace.Game.Economy;

/// <summary>
/// Values other than GOLD are treated as diamonds when the image and the text colour are chosen.
/// </summary>
public enum UIPopupRewardImageList { GOLD, DIAMOND }

/// <summary>Announces received gold or diamonds, with an optional footer about the next reward.</summary>
public sealed class RewardPopup : CommonPopup
{
    public enum REWARD_SIZE { SMALL, NORMAL }

    public const string cNormalPath = "Prefabs0/Popup/Popup_Reward";
    public const string cSmallPath = "Prefabs0/Popup/Popup_Reward_Small";
    /// <summary>
    /// The height by which the frame grows for a footer. The template also uses it to place the
    /// footers, so both change together.
    /// </summary>
    public const float cFooterHeight = 104;

    private const float cCountSeconds = .4f;

    public Text vRewardValue = null!;
    public SceneObject vBottomInfoWatchMovie = null!;
    public Text vBottomInfoText = null!;

    /// <summary>On the OK button, which starts the video that the footer offers.</summary>
    public Image vVideoIcon = null!;

    public SceneObject vBottomInfoRemainTime = null!;
    public Text vRemainTime = null!;
    public AudioClip? vAudioEnableFX;

    /// <summary>The button that the close button stands for.</summary>
    public UIPopupState aNowPopupState { get; private set; }

    /// <summary>
    /// The UTC time at which the countdown ends, compared with the server's clock and not the
    /// device's.
    /// </summary>
    private DateTime mRecvDate;

    protected override void OnCreate()
    {
        base.OnCreate();
        this.CheckLinks([vRewardValue, vBottomInfoWatchMovie, vBottomInfoText, vVideoIcon, vBottomInfoRemainTime, vRemainTime]);
        if (vAudioEnableFX is { } sound)
            SoundManager.main?.PlayFx(sound);
    }

    protected override void OnUpdate()
    {
        if (vBottomInfoRemainTime.Active)
            vRemainTime.WriteTime(mRecvDate - GameManager.main.vUserData.aServerUTCTime);
    }

    /// <summary>The state is the last button to show. The back key calls the cancel callback.</summary>
    public static RewardPopup? ShowRewardPopup(
        int pRewardValue,
        REWARD_SIZE pSize,
        UIPopupState pState,
        UIPopupRewardImageList pImage,
        Transform? pParentUI = null,
        Action<UIPopupState>? pOKCallback = null,
        Action<UIPopupState>? pCancelCallback = null,
        Action<UIPopupState>? pThirdCallback = null)
    {
        // A missing template is logged and gives null, so callers must check the result before
        // they add a footer.
        if (Resources.Load<RewardPopup>(pSize == REWARD_SIZE.NORMAL ? cNormalPath : cSmallPath) is not { } template)
        {
            Logger.LogError("common popup resource is null!");
            return null;
        }

        var popup = Scenes.Instantiate(template);
        PopUpManagerObject.SetTransform(popup.Object, pParentUI);
        popup.vPopup.vCancelAction = pCancelCallback;
        popup.SetChangeCenterImage(pImage, pMakePixelPerfect: true);
        popup.vRewardValue.Tinted(pImage == UIPopupRewardImageList.GOLD ? Theme.Gold : Theme.Diamond);
        popup.Run(popup._CountUp(pRewardValue));
        popup.SetButtonActive(pState);
        popup.SetDelegateFunction(pOKCallback, pCancelCallback, pThirdCallback);
        return popup;
    }

    public void SetChangeCenterImage(UIPopupRewardImageList pImage, bool pMakePixelPerfect)
    {
        string icon = pImage == UIPopupRewardImageList.GOLD ? "item_shop_gold_03" : "item_shop_diamond_03";
        vCenterImage.Sprite = Ui.SpriteAt("ShopIcons/" + icon);
        // Takes the size from the new sprite, which would otherwise be drawn in the size of the
        // previous one.
        if (pMakePixelPerfect)
            vCenterImage.SetNativeSize();
    }

    public void SetCloseButtonState(UIPopupState pState) => aNowPopupState = pState;

    /// <summary>Offers another video for the given amount of gold.</summary>
    public void SetWatchVideoAgain(int pValue)
    {
        vBottomInfoText.Localize("Popup_Reward_WatchAgain_Text", pValue);
        vVideoIcon.Object.Active = true;
        _ShowFooter(vBottomInfoWatchMovie);
    }

    /// <summary>Counts down to the next reward, given in UTC.</summary>
    public void SetRemainTime(DateTime pTargetTime)
    {
        mRecvDate = pTargetTime;
        _ShowFooter(vBottomInfoRemainTime);
        // Writes the time at once, so that the footer does not appear with old text until the next
        // update.
        OnUpdate();
    }

    public void OnClickCloseButton()
    {
        // OK acts as the OK button, END makes the close button do nothing, and any other state
        // counts as a cancel.
        if (aNowPopupState == UIPopupState.OK)
            OnClickedOk();
        else if (aNowPopupState != UIPopupState.END)
            OnClickedCancel();
    }

    private void _ShowFooter(SceneObject pFooter)
    {
        // Grows the frame only if no footer is visible yet. A normal popup goes from 620 to 724,
        // and switching to the other footer or setting the same one again leaves it at 724.
        if (!vBottomInfoWatchMovie.Active && !vBottomInfoRemainTime.Active)
            vPopup.vOuterBG!.Rect.Height += cFooterHeight;
        vBottomInfoWatchMovie.Active = pFooter == vBottomInfoWatchMovie;
        vBottomInfoRemainTime.Active = pFooter == vBottomInfoRemainTime;
    }

    /// <summary>
    /// The product is computed in double, because a float cannot hold every int above 16,777,216
    /// and the final number could be off. The cast cuts off fractions: 25 at t = 0.5 shows 12, and
    /// at t = 1 the full 25.
    /// </summary>
    private IEnumerator _CountUp(int pValue) => Sequence.Animate(cCountSeconds, pIsRealTime: true, pApply: t =>
        vRewardValue.Write(StringBuilderUtil.get.GetSignNumberComma((int)(pValue * (double)t), pSignPlus: true)));
}
