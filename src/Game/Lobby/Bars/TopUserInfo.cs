/*
 * Shows the player's name, flag, portrait and balances from GameManager's user data and handles
 * the clicks on the bar. OnCreate stores the instance in sInstance, through which the static
 * Update methods reach it; without an instance they do nothing. A balance is either written at
 * once by _ShowBalance or counted up by _CountUp, and both read the amount from the user data, so
 * that data must change first. ExecuteAlarm opens the popup for an invitation and clears
 * mCanExecute, which OnCloseChoosePlayPopup sets again.
 */
using Climbrace.Game.App;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.ServerClient;
using Climbrace.Game.Social;

namespace Climbrace.Game.Lobby;

/// <summary>
/// The lobby's top bar: the player's profile and balances, and the buttons for friends and options. It also shows
/// invitations from friends, one at a time.
/// </summary>
public sealed class TopUserInfo : GameAlarmExecutor
{
    public Text vUserName = null!;
    public Text vGoldCount = null!;
    public Text vCashCount = null!;
    public DownloadProfileImage vPortrait = null!;
    public Image vFlag = null!;
    public Image vNewFriendIcon = null!;

    private static readonly Global<TopUserInfo?> sInstance = new();

    /// <summary>The lobby's top bar; null outside the lobby.</summary>
    public static TopUserInfo? sInst => sInstance.Value;

    public override GameAlarm.ALARM_TYPE aAlarmType => GameAlarm.ALARM_TYPE.Request_Friend_Match;

    private static GameUserData aUser => GameManager.main.vUserData;

    /// <summary>
    /// Kept from ExecuteAlarm until the popup closes, because the popup hands back only the result
    /// and the id.
    /// </summary>
    private string mInviterProfile = "";

    protected override void OnCreate()
    {
        this.CheckLinks([vUserName, vGoldCount, vCashCount, vPortrait, vFlag, vNewFriendIcon]);
        base.OnCreate();
        sInstance.Value = this;
    }

    // Hiding the bar stops its count-ups.
    protected override void OnEnable() => SetUserInfo();

    protected override void OnStart() => DownloadProfileImage();

    /// <summary>
    /// Runs on each update, so a value set through SetNewFriendIcon from elsewhere lasts only until
    /// the next one.
    /// </summary>
    protected override void OnUpdate() => SetNewFriendIcon(aUser.aHasFriendRequest || aUser.aIsFriendUpdated);

    public static void UpdateUserInfo() => sInst?.SetUserInfo();

    /// <summary>Updates one counter and leaves the other to a count-up that is about to start.</summary>
    public static void UpdateBalance(GIFT_TYPE pGiftType) => sInst?._ShowBalance(pGiftType);

    public static void UpdateNumberAnim(GIFT_TYPE pGiftType, int pStartCount, float pDelayTime) =>
        sInst?.ShowNumberAnim(pGiftType, pStartCount, pDelayTime);

    public static void UpdateNumberAnim(int pGoldStartCount, int pDiaStartCount, float pDelayTime) =>
        sInst?.ShowNumberAnim(pGoldStartCount, pDiaStartCount, pDelayTime);

    public void SetUserInfo()
    {
        UpdateChangeName();
        _ShowBalance(GIFT_TYPE.GOLD);
        _ShowBalance(GIFT_TYPE.DIAMOND);
        vFlag.Sprite = Spawner.sGetCountryIcon(GameManager.main.aAccountCountry);
        // A country without an icon leaves no sprite, and the flag is then hidden.
        vFlag.Object.Active = vFlag.Sprite is not null;
    }

    public void UpdateChangeName() => vUserName.Write(aUser.aDisplayName);

    public void SetNewFriendIcon(bool pIsNew) => vNewFriendIcon.Object.Active = pIsNew;

    public void DownloadProfileImage() => PlayerIdentity.aLocalPlayer.ShowPortrait(vPortrait);

    /// <summary>Counts from the start value to the current balance. Any type but gold means diamonds.</summary>
    public void ShowNumberAnim(GIFT_TYPE pGiftType, int pStartCount, float pDelayTime) =>
        _CountUp(pGiftType, pStartCount, pDelayTime, SetUserInfo);

    /// <summary>
    /// Each count-up ends by writing only its own balance. With SetUserInfo, the first to end would
    /// also write the other counter while that one may still be counting.
    /// </summary>
    public void ShowNumberAnim(int pGoldStartCount, int pDiaStartCount, float pDelayTime)
    {
        _CountUp(GIFT_TYPE.GOLD, pGoldStartCount, pDelayTime, () => _ShowBalance(GIFT_TYPE.GOLD));
        _CountUp(GIFT_TYPE.DIAMOND, pDiaStartCount, pDelayTime, () => _ShowBalance(GIFT_TYPE.DIAMOND));
    }

    /// <summary>
    /// The counter is written from the user data, so the change has to come before _ShowBalance.
    /// </summary>
    public void ChangeGold(GameNetworkProtocol.GoldChangeType pGoldChangeType, int pGold)
    {
        aUser.ChangeGold(pGoldChangeType, pGold);
        GameManager.main.SavePlay();
        _ShowBalance(GIFT_TYPE.GOLD);
    }

    public void ChangeDiamond(int pDiamond)
    {
        aUser.ChangeCash(pDiamond);
        GameManager.main.SavePlay();
        _ShowBalance(GIFT_TYPE.DIAMOND);
    }

    public override void ExecuteAlarm(IGameAlarmData pAlarmData)
    {
        var invitation = (RequestFriendMatchAlarm)pAlarmData;
        Logger.Log($"ExecuteAlarm - {this} : target id : {invitation.aTargetDuduId}");
        // An invitation from someone who is not in the friend data is dropped here, before
        // mCanExecute is cleared, so it does not hold up later ones.
        if (aUser.GetFriendInfo(invitation.aTargetDuduId) is not { } friend)
            return;

        mCanExecute = false;
        mInviterProfile = invitation.aProfile;
        // Returns to the stage selection or to the league, whichever opened the character selection.
        Scenes.FindOfType<LobbyMenuSelectCharacter>()?.vGameCloseDelegate?.Invoke();
        ObjectUtil.InstantiateComponentObject<ChoosePlayPopup>(ChoosePlayPopup.cPath)?.ChoosePlay(this, friend);
    }

    /// <summary>
    /// The request is cancelled and new invitations are allowed again whatever the answer was. Only
    /// cFriendMatchAccept goes on to start the match, with the profile stored by ExecuteAlarm.
    /// </summary>
    public void OnCloseChoosePlayPopup(int pResult, string pTargetDuduId)
    {
        GameSocketNetwork.main?.Request_CancelFriendMatch();
        mCanExecute = true;
        if (pResult == GameSocketNetwork.cFriendMatchAccept)
            GameManager.main.StartFriendMatch(pTargetDuduId, mInviterProfile);
    }

    public void OnClickModifyUserName() => ObjectUtil.InstantiateComponentObject<NameChangePopup>(NameChangePopup.cPath);

    public void OnClickFriend()
    {
        Logger.Log("OnClickFriend");
        ObjectUtil.InstantiateComponentObject<FriendListPopup>(FriendListPopup.cPath);
        PVPLobbyMgr.sMain?.SetFriendButtonClick();
    }

    public void OnClickOption() => ObjectUtil.InstantiateComponentObject<OptionManager>(OptionManager.cPath);

    public void OnClickGoldShop() => PVPLobbyMgr.GoToShop();

    public void OnClickCrystalShop() => PVPLobbyMgr.GoToShop();

    /// <summary>
    /// Waits for the delay, then lets the counter's NumberAction run from the start value to the
    /// balance and call pOnEnd. With a start of 1000 and a balance of 1500 it counts from 1000 to
    /// 1500.
    /// </summary>
    private void _CountUp(GIFT_TYPE pType, int pStartCount, float pDelayTime, Action pOnEnd)
    {
        // A menu may have hidden the bar, and an inactive object runs no routines.
        if (!Object.ActiveInHierarchy)
        {
            // The end action writes the final balance, so the number is right without an
            // animation.
            pOnEnd();
            return;
        }
        // The balance is read when the delay is over, so a change made while waiting is included.
        RunLater(() => _GetCounter(pType).Object.Get<NumberAction>()!.Init(pStartCount, _GetBalance(pType), pOnEnd),
            pDelayTime);
    }

    /// <summary>
    /// N0 writes no decimals and groups the digits by the current culture, for example 12,500.
    /// </summary>
    private void _ShowBalance(GIFT_TYPE pType) => _GetCounter(pType).Write($"{_GetBalance(pType):N0}");

    /// <summary>
    /// This test must stay the same as the one in _GetBalance, or a counter would show the other
    /// currency's amount.
    /// </summary>
    private Text _GetCounter(GIFT_TYPE pType) => pType == GIFT_TYPE.GOLD ? vGoldCount : vCashCount;

    private static int _GetBalance(GIFT_TYPE pType) => pType == GIFT_TYPE.GOLD ? aUser.aGold : aUser.aTotalCash;
}
