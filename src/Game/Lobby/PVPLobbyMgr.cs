using Climbrace.Game.App;
using Climbrace.Game.Economy;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.Matching;
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Sim;
using static Climbrace.Game.Lobby.PvpButton;

namespace Climbrace.Game.Lobby;

/// <summary>Runs the lobby scene: the five menus, the bottom bar and the popups that are due on arrival.</summary>
public sealed partial class PVPLobbyMgr : GameAlarmExecutor
{
    /// <summary>The menus from left to right.</summary>
    public enum ELobbyMenuType { Shop, Ranking, MainLobby, Character, Accessory }

    /// <summary>One of the five menus. <see cref="LobbyMenuPanel"/> implements the slide.</summary>
    public interface ILobbyMenuPanel
    {
        ELobbyMenuType GetMenuType();

        void SetActive(bool pActive);

        /// <summary>Slides to the position that this menu has while the given one is selected.</summary>
        void MoveMenuObject(ELobbyMenuType pPosX);
    }

    private const float cIconCheckSeconds = .5f;

    /// <summary>Blocks all taps until the popup chain has started.</summary>
    public SceneObject vLoadingClickLockObj = null!;

    public TopUserInfo vMyInfo = null!;
    public LobbyManagerContents vContents = null!;
    public SoundRelayInspector vSoundBGMRelay = null!;
    public SetCanvasMatchMod setCanvasMatchMod = null!;
    public LobbyMenuStage vLobbyMenuStage = null!;
    public SlideObject vBGPos = null!;

    /// <summary>Objects that a menu may hide and that every menu change shows again.</summary>
    public SceneObject[] toggleSection = [];

    private static readonly Global<PVPLobbyMgr?> sInstance = new();

    /// <summary>The lobby scene's manager; null outside the lobby.</summary>
    public static PVPLobbyMgr? sMain => sInstance.Value;

    /// <summary>Like <see cref="sMain"/>, but logs an error outside the lobby.</summary>
    public static PVPLobbyMgr? Instance => sInstance.GetOrLogError();

    public int aCurrentActiveUnderButton { get; private set; } = (int)ELobbyMenuType.MainLobby;

    private LobbyMenuCharacter? aCharacterMenu => GetLobbyMenuPanel(ELobbyMenuType.Character)?.Get<LobbyMenuCharacter>();
    private static GameManager aManager => GameManager.main;
    private static GameUserData aUser => GameManager.main.vUserData;

    private ELobbyMenuType mCurrentMenuType = ELobbyMenuType.MainLobby;
    private double mNextIconCheck;

    protected override void OnCreate()
    {
        Logger.Log($"awake - {this}");
        sInstance.Value = this;
        this.CheckLinks([vLoadingClickLockObj, vMyInfo, vContents, vSoundBGMRelay, setCanvasMatchMod, vBGPos]);
        _Initialize();

        aManager.SetFriendMatch(pIsFriendMatch: false, pTargetDuduId: "");
        aManager.SetFriendMatchMatchingState(MatchingUserInfo.ReMatchingState.Idle);
        aManager.vLocalNotificationMgr.CancelNotification();
        aManager.vLocalNotificationMgr.aIsRecvPacket = true;
        RegistAlarm();
        // A popup may have paused the bus until now. Steps for the previous lobby would end this one's chain too early.
        aManager.vGameAlarm.FlushAlarm(aAlarmType);
        aManager.vGameAlarm.ExecutePause(false);
    }

    protected override void OnStart()
    {
        if (Scenes.FindOfType<AsyncLoadingTip>() is { } tip)
            tip.UnloadLoadingTip(Begin);
        else
            Begin();

        void Begin()
        {
            SoundManager.main?.PlayBgm(vSoundBGMRelay.vAssetInfo!, pIsReset: true);
            StartPopupFlow();
        }
    }

    protected override void OnUpdate()
    {
        if (HostTime.Now < mNextIconCheck)
            return;
        mNextIconCheck = HostTime.Now + cIconCheckSeconds;
        vContents.CheckNewMail();
        vContents.CheckNewChallenge();
        vContents.CheckNewAchievement();
        vContents.CheckNewAttendance();
        vContents.CheckNewFreeCharge();
        vContents.CheckTreasureBoxCooltime();
        vContents.CheckBottomNewIcon();
    }

    protected override void OnDestroy()
    {
        Logger.Log($"Destroy - {this}");
        base.OnDestroy();
        _UnsubscribeFromSocket();
        GameSocketNetwork.main?.aOnMatchSessionDelegate = null;
    }

    /// <summary>
    /// Opens the shop or, if it is open, scrolls to its gold and diamonds. During the popup chain, this also skips the
    /// remaining popups.
    /// </summary>
    public static void GoToShop()
    {
        if (Scenes.FindOfType<LobbyMenuShop>() is { aIsTarget: true } shop)
            shop.ShowCurrencies();
        aManager.SetStartMenu(PvpButtonType.Shop);
        LobbyPopupFlowAlarm.Post(LobbyPopupFlowAlarm.E_FLOW_TYPE.E_END);
    }

    public string GetCurrentMenuName() => Enum.GetName(mCurrentMenuType)!;

    public SceneObject? GetLobbyMenuPanel(ELobbyMenuType pType) =>
        vContents.vMenuPanel.Find(panel => panel.Get<ILobbyMenuPanel>()?.GetMenuType() == pType);

    public void SetCurrentActiveUnderButton(int pIndex) => aCurrentActiveUnderButton = pIndex;

    /// <summary>Lays out the bottom bar for <see cref="aCurrentActiveUnderButton"/> and opens the type's menu.</summary>
    public void LobbyButtonAction(PvpButtonType pType)
    {
        _SetUnderButtonPos();
        _ChangeMenu(pType switch
        {
            PvpButtonType.CharacterInfo => ELobbyMenuType.Character,
            PvpButtonType.Shop => ELobbyMenuType.Shop,
            PvpButtonType.Matching => ELobbyMenuType.MainLobby,
            PvpButtonType.Accessory => ELobbyMenuType.Accessory,
            PvpButtonType.Ranking => ELobbyMenuType.Ranking,
            _ => mCurrentMenuType,
        });
    }

    /// <summary>Opens a menu as a tap on its tab does.</summary>
    public void PressUnderButton(PvpButtonType pType) =>
        vContents.vUnderButtons.Find(button => button.vButtonType == pType)?.ButtonAction();

    /// <summary>Opens the character menu.</summary>
    /// <param name="pCharNumber">The character to select, owned or not; 0 keeps the selection.</param>
    /// <param name="pParts">The accessory slot to open, or None.</param>
    public void ShowLobbyCharacter(int pCharNumber, VuzaAccSpec.Parts pParts)
    {
        if (pCharNumber != 0 && pCharNumber != aUser.aPlayerCharacter.aCharNumber)
            aUser.SetPlayerCharacter(aUser.GetUnlockedCharacter(pCharNumber) ?? VuzaCharacter.NewIntance(pCharNumber));
        PressUnderButton(PvpButtonType.CharacterInfo);
        if (pParts != VuzaAccSpec.Parts.None)
            aCharacterMenu?.vAccessory.OnClickAccParts(pParts);
    }

    public void ShowLobbyAccessory(LobbyMenuAccGachaCraft.Tab pTab)
    {
        PressUnderButton(PvpButtonType.Accessory);
        GetLobbyMenuPanel(ELobbyMenuType.Accessory)?.Get<LobbyMenuAccGachaCraft>()?.OnSelectTab(pTab);
    }

    public void RefreshStartPackage() => vContents.vStartPackage.SetStartPackage(vContents.CheckStartPackage());

    public void SetFriendButtonClick()
    {
        Preferences.SetInt(LobbyManagerContents.cFriendButtonFirstClick, 1);
        vContents.vFriendMsgObj.Active = false;
    }

    private void _Initialize()
    {
        _ChaneMenuPanel(ELobbyMenuType.MainLobby);
        vMyInfo.SetUserInfo();
        aCharacterMenu?.Preload();
        vContents.SetActiveLobbyButton(true);
        _SetUnderButtonPos();
    }

    private void _UnsubscribeFromSocket()
    {
        if (GameSocketNetwork.main is not { } socket)
            return;
        socket.aOnRecvAddFriendDelegate -= _OnRecvFriend;
        socket.aOnRecvAcceptFriendDelegate -= _OnRecvFriend;
    }

    private void _OnRecvFriend()
    {
        Logger.Log($"_OnRecvFriend() -{this}");
        aUser.SetFriendListUpdate(true);
    }

    private void _SetUnderButtonPos()
    {
        foreach (var button in vContents.vUnderButtons)
        {
            bool isSelected = button.index == aCurrentActiveUnderButton;
            bool isRight = button.index > aCurrentActiveUnderButton || (isSelected && button.aIsLast);
            button.Move(isRight ? PvpButtonUnder.Direction.Right : PvpButtonUnder.Direction.Left);
            button.AnimTrigger(isSelected);
        }
    }

    private void _ChangeMenu(ELobbyMenuType pMenu)
    {
        if (pMenu == mCurrentMenuType)
            return;

        foreach (var section in toggleSection)
            section.Active = true;
        aCharacterMenu?.vMaxUpgradeInfo.SetMaxInfoActive(false);
        _ChaneMenuPanel(pMenu);
        vContents.SetActiveLobbyButton(pMenu == ELobbyMenuType.MainLobby);
        aManager.vAnalytics.LogScreen(""); // reports the menu that is being left
        mCurrentMenuType = pMenu;
        vContents.CheckBottomNewIcon();

        // Upgrades can use up the gold for the next tutorial match, and nothing else leads out of the lobby then.
        if (pMenu == ELobbyMenuType.MainLobby
            && aManager.vTutorialMgr is { aCanEnterTutorialChannel: false, aActiveTutorial: null } tutorials)
            tutorials.CreateTutorial();
    }

    private void _ChaneMenuPanel(ELobbyMenuType pMenu)
    {
        vBGPos.MoveMenuObject(pMenu);
        foreach (var panel in vContents.vMenuPanel)
            panel.Get<ILobbyMenuPanel>()?.MoveMenuObject(pMenu);
    }
}
