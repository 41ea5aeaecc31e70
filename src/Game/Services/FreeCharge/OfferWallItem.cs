/*
 * Drives one row of the popup. Init binds it to the popup and a type, loads its spec, shows the
 * reward and starts a timer, which turns the connection and the player's last claim into one of
 * three states each second. Clicks are passed to the popup according to the type. When a video
 * shortens the wait for the free box, an animation takes over from the timer and finally calls
 * Init again to restart it. The template must have filled the fields before Init runs.
 */
using Climbrace.Game.App;
using Climbrace.Game.ServerClient;
using static Climbrace.Game.App.GamePlatformProtocol;
using static Climbrace.Game.ServerClient.GameUserData.GameFreeRewardData;

namespace Climbrace.Game.Services;

/// <summary>One entry of the free-reward popup. It checks once a second whether its reward is available.</summary>
public sealed class OfferWallItem : Component
{
    public enum OFFER_WALL_TYPE { FREE, AD_MOVIE, OFFER_WALL, SNS }

    /// <summary>
    /// The values are indexes into mListStates, so both must keep the same order.
    /// </summary>
    public enum FREE_CHARGER_STATE { DISCONNECT, AVAILABLE, COOLTIME }

    private const float cHighlightScale = 1.2f;

    public Text vRewardValue = null!;
    public Text vContents = null!;
    public Text vCoolTime = null!;
    public SceneObject vStateDisconnect = null!;
    public SceneObject vStateActive = null!;
    public SceneObject vStateCoolTime = null!;
    public SceneObject[] vArrEffects = [];
    public SceneObject? vAttentionIcon;

    // Only on the free box: the video that shortens its wait.
    public Button? vWatchAdBtn;
    public SceneObject? vWatchAdMsg;
    public Text? vReduceCooltime;

    // Only on the social entry, whose currency and action depend on the login.
    public Image? vRewardIcon;
    public Image? vActionIcon;

    public Image vBG = null!;
    public Image vLine = null!;
    public UiRect vRectItem = null!;
    public Vector2 vLineSize;
    public Vector2 vBGSize;
    public Vector2 vBGPosition;

    /// <summary>The colour of the remaining time while a video shortens it.</summary>
    public Color timeCountColor;

    public OFFER_WALL_TYPE aType { get; private set; }
    public OfferWallPopup aMgr { get; private set; } = null!;

    /// <summary>Despite the name, true enables the entry.</summary>
    public bool aDisable
    {
        set
        {
            // The button is looked up in Init, so the setter can't be used before that.
            mButton.Enabled = value;
            vAttentionIcon?.Active = value;
            foreach (var effect in vArrEffects)
                effect.Active = value;
        }
    }

    private static GameUserData aUser => GameManager.main.vUserData;

    /// <summary>
    /// Null without login info. The social entry then counts as FACEBOOK_LOGIN, keeps the look that
    /// the template gave it and ignores clicks.
    /// </summary>
    private static PLATFORM_TYPE? aPlatform =>
        GameManager.main.vDuduPlus.aDuduLoginInfo?.aGamePlatformProtocol.aPlatformType;

    /// <summary>
    /// Evaluated anew at each read, whereas mFreeChargeData is loaded only in Init. When the login
    /// changes, the entry needs another Init for the two to match.
    /// </summary>
    private FREE_REWARD_TYPE aRewardType => aType switch
    {
        OFFER_WALL_TYPE.FREE => FREE_REWARD_TYPE.FREE,
        OFFER_WALL_TYPE.AD_MOVIE => FREE_REWARD_TYPE.AD_MOVIE,
        OFFER_WALL_TYPE.OFFER_WALL => FREE_REWARD_TYPE.OFFER_WALL,
        _ => aPlatform == PLATFORM_TYPE.FACEBOOK ? FREE_REWARD_TYPE.FACEBOOK_SHARE : FREE_REWARD_TYPE.FACEBOOK_LOGIN,
    };

    private SceneObject[] mListStates = [];
    private Button mButton = null!;
    private VuzaFreeChargeSpec mFreeChargeData = null!;
    private Routine? mTimer;

    protected override void OnCreate() =>
        this.CheckLinks([vRewardValue, vContents, vCoolTime, vStateDisconnect, vStateActive, vStateCoolTime, vBG, vLine]);

    public void Init(OfferWallPopup pMgr, OFFER_WALL_TYPE pType)
    {
        aMgr = pMgr;
        aType = pType;
        mListStates = [vStateDisconnect, vStateActive, vStateCoolTime];
        mButton = Object.Get<Button>()!;
        mFreeChargeData = VuzaFreeChargeSpecTable.get.GetSpec((int)aRewardType)!;
        _ShowReward();
        // Init can run repeatedly, for instance after the shortening animation. Stopping the old
        // timer keeps a second one from running beside it.
        mTimer?.Stop();
        mTimer = Run(_RunTimer());
    }

    /// <summary>Shows the current state now. It does nothing while the shortening animation plays.</summary>
    public void Refresh()
    {
        // Before the first Init there is no timer, and the call does nothing either.
        if (mTimer is { IsDone: false })
            _UpdateState();
    }

    public void OnClickRequestReward()
    {
        switch (aType)
        {
            case OFFER_WALL_TYPE.FREE: aMgr.RequestFreeGold(); break;
            case OFFER_WALL_TYPE.AD_MOVIE: aMgr.ShowAdMovie(); break;
            case OFFER_WALL_TYPE.OFFER_WALL: aMgr.ShowOfferWall(); break;
            // A social entry on any platform other than guest and Facebook matches no case, so its
            // click has no effect.
            case OFFER_WALL_TYPE.SNS when aPlatform == PLATFORM_TYPE.GUEST: aMgr.LoginFaceBook(); break;
            case OFFER_WALL_TYPE.SNS when aPlatform == PLATFORM_TYPE.FACEBOOK: aMgr.ShareFeedFaceBook(); break;
        }
    }

    public void OnClickWatchAd()
    {
        if (aType == OFFER_WALL_TYPE.FREE)
            aMgr.ShowAdMovieFreebieBoxCooltime();
    }

    /// <summary>Counts the remaining time down from one UTC date to another.</summary>
    public void StartReduceCooltimeEffect(DateTime pPreviousDate, DateTime pNewDate) =>
        Run(_ReduceCooltime(pPreviousDate - aUser.aServerUTCTime, pNewDate - aUser.aServerUTCTime));

    public void OnClickUpdateImageSize()
    {
        vBG.Size = vBGSize;
        vBG.Rect.AnchoredPosition = vBGPosition;
        vLine.Size = vLineSize;
        vRectItem.Size = vLineSize;
    }

    private void _ShowReward()
    {
        switch (aType)
        {
            case OFFER_WALL_TYPE.FREE:
                _ShowAmount(mFreeChargeData.aRewardValue);
                // For the free box the reward value is the key of a box spec, from which the time
                // that a video saves is taken. That is also why the template hides it as an
                // amount.
                if (VuzaBoxRewardSpecTable.get.GetSpec(mFreeChargeData.aRewardValue) is { } box)
                    vReduceCooltime?.Write(StringBuilderUtil.get.GetSecToTimeString(box.aReduceTimeSec));
                break;
            case OFFER_WALL_TYPE.AD_MOVIE when aUser.GetLastOpenChannel()?.vVuzaMapSpec is { } map:
                _ShowAmount(map.aADSReward0);
                break;
            case OFFER_WALL_TYPE.SNS when aPlatform is PLATFORM_TYPE.GUEST or PLATFORM_TYPE.FACEBOOK:
                _ShowSocialReward(pIsLinked: aPlatform == PLATFORM_TYPE.FACEBOOK);
                break;
        }
    }

    private void _ShowSocialReward(bool pIsLinked)
    {
        bool isGold = mFreeChargeData.aRewardType == GIFT_TYPE.GOLD;
        _ShowAmount(mFreeChargeData.aRewardValue);
        // A linked player can also play as the device's guest, but the first social login is paid only once.
        vRewardValue.Transform.Parent!.Object.Active =
            pIsLinked || aUser.GetFreeRewardData(FREE_REWARD_TYPE.FACEBOOK_LOGIN) is null;
        vRewardValue.Tinted(isGold ? Theme.Gold : Theme.Diamond);
        vRewardIcon?.Sprite = Ui.SpriteAt(isGold ? "Common/gold" : "Common/diamond");
        vActionIcon?.Show(pIsLinked ? "Common/icon-share" : "Common/icon-link");
        vContents.Localize(pIsLinked ? "Popup_FB_Share" : "Popup_FB_Login");
    }

    private void _ShowAmount(int pAmount) =>
        vRewardValue.Write(StringBuilderUtil.get.GetSignNumberComma(pAmount, pSignPlus: true));

    private IEnumerator _RunTimer()
    {
        var tick = new Wait(1);
        while (true)
        {
            // Updating before the wait shows the right state at once instead of a second later.
            _UpdateState();
            yield return tick;
        }
    }

    private void _UpdateState()
    {
        var remaining = _GetRemainingWait();
        // A lost connection outranks the rest: with 90 seconds left and no connection, the entry
        // shows as disconnected.
        var state = !GameManager.main.vHttpNetwork.aIsConnected ? FREE_CHARGER_STATE.DISCONNECT
            : remaining is null ? FREE_CHARGER_STATE.AVAILABLE
            : FREE_CHARGER_STATE.COOLTIME;
        aDisable = state == FREE_CHARGER_STATE.AVAILABLE;
        for (int i = 0; i < mListStates.Length; i++)
            mListStates[i].Active = i == (int)state;
        // Only an available reward ends here. When disconnected, the hidden clock is still
        // written, so it is up to date on reconnecting.
        if (remaining is null)
            return;

        vCoolTime.WriteTime(remaining.Value);
        // The video is offered only while the flag is 0. The reply to a watched video stores a new
        // flag, which can withdraw the offer.
        vWatchAdBtn?.Enabled = aUser.aFreebieBoxWatchingAd == 0;
        vWatchAdMsg?.Active = aUser.aFreebieBoxWatchingAd == 0;
    }

    /// <summary>The time until the reward can be claimed again; null while it is available.</summary>
    private TimeSpan? _GetRemainingWait()
    {
        var type = aRewardType;
        // The login reward never has a wait, and a reward without claim data has not been claimed
        // yet, so both count as available.
        if (type == FREE_REWARD_TYPE.FACEBOOK_LOGIN || aUser.GetFreeRewardData(type) is not { } claim)
            return null;

        // The count is stale after midnight, when the next reward time of a used-up offer wall has passed.
        bool hasClaimsLeft = type == FREE_REWARD_TYPE.OFFER_WALL && claim.todayCount < mFreeChargeData.aTodayLimitCount;
        // With a limit of 5 and 3 claims today, the offer wall is available whatever its next
        // reward time. At 5 claims the time decides: if it is 12:00:30 and the server's clock says
        // 12:00:00, 30 seconds are returned.
        return hasClaimsLeft || claim.IsAvailableReward() ? null : claim.nextRewardTime - aUser.aServerUTCTime;
    }

    private IEnumerator _ReduceCooltime(TimeSpan pFrom, TimeSpan pTo)
    {
        var tutorial = GameManager.main.vTutorialMgr;
        // Must be read before the highlight changes the colour, as this is the value it fades back
        // to.
        var restingColor = vCoolTime.Color;
        // Clicks and the back button are blocked until the end of the routine, so a step added in
        // between must not leave it early.
        tutorial.CreateClickLockObject();
        // Otherwise the timer would write the real remaining time over the animated one.
        mTimer?.Stop();
        aMgr.vIgnoreBackBtn = true;
        vWatchAdMsg?.Active = false;

        yield return Sequence.Animate(pSeconds: 1 / 6f, Highlight);
        yield return new Wait(.5);
        // Going from 600 to 300 seconds, the clock shows 450 at half the progress.
        yield return Sequence.Animate(pSeconds: 1, progress => vCoolTime.WriteTime(pFrom + (pTo - pFrom) * progress));
        yield return new Wait(.2);
        yield return Sequence.Animate(pSeconds: .1f, progress => Highlight(1 - progress));

        aMgr.vIgnoreBackBtn = false;
        // Restarts the timer and shows the true remaining time, which has moved on by about two
        // seconds during the animation.
        Init(aMgr, aType);
        tutorial.DestroyClickLockObject();

        // Strength 0 is the normal look and 1 the full highlight; at .5 the text is scaled by 1.1
        // and its colour is halfway.
        void Highlight(float strength)
        {
            vCoolTime.Transform.LocalScale = new(float.Lerp(1, cHighlightScale, strength));
            vCoolTime.Color = Color.Lerp(restingColor, timeCountColor, strength);
        }
    }
}
