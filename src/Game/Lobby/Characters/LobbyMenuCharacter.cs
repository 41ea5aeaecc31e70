using Climbrace.Game.App;
using Climbrace.Game.Economy;
using Climbrace.Game.ServerClient;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Lobby;

/// <summary>
/// The character menu, with a profile tab and an upgrade tab. The character that it shows becomes the player's chosen
/// one, even if the player does not own it.
/// </summary>
public sealed partial class LobbyMenuCharacter : LobbyMenuPanel
{
    public enum TabType { Info, Performance }

    public sealed class MenuCharacterSideButton
    {
        public SceneObject vButton = null!;
        public Image vIcon = null!;

        /// <summary>Shown if a character in this direction can be upgraded or equipped.</summary>
        public SceneObject vAttentionIcon = null!;
    }

    public Animator vAnimator = null!;
    public UiCharacter vCharacterPos = null!;
    public readonly MenuCharacterSideButton vButtonPrev = new();
    public readonly MenuCharacterSideButton vButtonNext = new();

    public int aCurrentCharacterIndex { get; private set; }
    public VuzaCharacter aVuzaCharacter => aCurrentEntry.vVuzaCharacter;

    /// <summary>False while the upgrade tab is open or still closing.</summary>
    public bool aIsInfoShown => mTabType == TabType.Info && vAnimator.CurrentState == "Info";

    private Spawner.VuzaCharacterInfo aCurrentEntry => mVuzaCharacters[aCurrentCharacterIndex];
    private static GameUserData aUser => GameManager.main.vUserData;

    private List<Spawner.VuzaCharacterInfo> mVuzaCharacters = [];
    private TabType mTabType;

    protected override void OnCreate() => this.CheckLinks([
        vAnimator, vCharacterPos, vNameTag, vCharacterName, vCharacterUpgrade, vAccessory, vMaxUpgradeInfo,
        vUpgradeBtnAttentionIcon, vButtonUpgrade, vToolTip]);

    protected override void OnEnable()
    {
        mTabType = TabType.Info;
        Initialize();
        var game = GameManager.main;
        if (game.aLoseOffer != PvpButton.PvpButtonType.CharacterInfo)
            return;
        game.SetLoseOffer(PvpButton.PvpButtonType.Matching);
        OnViewDetailUpgrade();
    }

    protected override void OnDisable()
    {
        PopUpManager.main?.aOnQuitDelegate -= OnCloseDetailView;
        vCharacterPos.Show((AssetKey?)null);
    }

    /// <summary>Whether the player can pay for the next upgrade of any owned character.</summary>
    public static bool CheckMyCharacterUpgrade() =>
        aUser.aPlayerCharacterList.Exists(static owned => _CanUpgrade(owned.vVuzaCharacter!));

    /// <summary>Whether any owned character has an empty slot for which the player has an accessory.</summary>
    public static bool CheckMyCharacterNonEquip() =>
        aUser.aPlayerCharacterList.Exists(static owned => _CanEquip(owned.vVuzaCharacter!));

    public override PVPLobbyMgr.ELobbyMenuType GetMenuType() => PVPLobbyMgr.ELobbyMenuType.Character;

    public override void MoveMenuObject(PVPLobbyMgr.ELobbyMenuType pPosX)
    {
        // A menu that is called back while it slides out is not enabled again.
        if (pPosX == GetMenuType() && Object.Active && !aIsRequest)
            Initialize();
        base.MoveMenuObject(pPosX);
    }

    /// <summary>Reads the characters again and shows the chosen one.</summary>
    public void Initialize()
    {
        mVuzaCharacters = Spawner.sGetLobbyCharacters();
        _ShowCharacter(_FindChosenCharacter());
    }

    /// <summary>Loads every character's art and fills the hidden menu, so that the first visit does not stall.</summary>
    public void Preload()
    {
        mVuzaCharacters = Spawner.sGetLobbyCharacters();
        foreach (var (character, _) in mVuzaCharacters)
        {
            AssetManager.get.Load<SceneObject>(character.aLobbyPrefabAssetKey);
            Spawner.sGetCharacterIcon(character.aIconName);
        }
        aCurrentCharacterIndex = _FindChosenCharacter();
        _SetInfoPanel();
        _RefreshAttentionMarks();
    }

    public void OnNextCharacter() => _SwitchCharacter(1);

    public void OnPrevCharacter() => _SwitchCharacter(-1);

    public void OnBuyCharacter()
    {
        if (mTabType != TabType.Info)
            return;
        Logger.Log($"OnBuyCharacter{this}");
        PurchaseCharPopup.Create().Init(aVuzaCharacter.aCharNumber, () =>
        {
            Initialize();
            TopUserInfo.UpdateUserInfo();
        });
    }

    private int _FindChosenCharacter() => Math.Max(0,
        mVuzaCharacters.FindIndex(entry => entry.vVuzaCharacter.aCharNumber == aUser.aPlayerCharacter.aCharNumber));

    private void _SwitchCharacter(int pDelta)
    {
        int index = aCurrentCharacterIndex + pDelta;
        if (mTabType != TabType.Info || index < 0 || index >= mVuzaCharacters.Count)
            return;
        _ShowCharacter(index);
        vCharacterPos.PlayMovement(UiMovement.SlideIn(pDelta * 120, 0));
    }

    private void _ShowCharacter(int pIndex)
    {
        aCurrentCharacterIndex = pIndex;
        aUser.SetPlayerCharacter(aVuzaCharacter);
        _SpawnModel();
        _SetInfoPanel();
        _RefreshAttentionMarks();
    }

    private void _SpawnModel()
    {
        vCharacterPos.Show(aVuzaCharacter.aLobbyPrefabAssetKey);
        vCharacterPos.aModel?.Layer = RenderLayer.cPlayer;
    }

    private void _RefreshAttentionMarks()
    {
        _SetSideButton(vButtonPrev, [.. Enumerable.Reverse(mVuzaCharacters[..aCurrentCharacterIndex])]);
        _SetSideButton(vButtonNext, mVuzaCharacters[(aCurrentCharacterIndex + 1)..]);
        vUpgradeBtnAttentionIcon.Active = _CanUpgrade(aVuzaCharacter);
    }

    /// <param name="pEntries">The characters in the button's direction, nearest first.</param>
    private static void _SetSideButton(MenuCharacterSideButton pButton, List<Spawner.VuzaCharacterInfo> pEntries)
    {
        pButton.vButton.Active = pEntries.Count > 0;
        if (pEntries.Count == 0)
            return;
        pButton.vIcon.Sprite = Spawner.sGetCharacterIcon(pEntries[0].vVuzaCharacter.aIconName);
        pButton.vAttentionIcon.Active = pEntries.Exists(entry =>
            !entry.vLock && (_CanUpgrade(entry.vVuzaCharacter, aUser.aCash) || _CanEquip(entry.vVuzaCharacter)));
    }

    private static bool _CanUpgrade(VuzaCharacter pCharacter) => _CanUpgrade(pCharacter, aUser.aTotalCash);

    private static bool _CanUpgrade(VuzaCharacter pCharacter, int pDiamonds) =>
        !pCharacter.aIsMaxLv
        && (aUser.aGold >= _GetGoldUpgrade(pCharacter).aPrice || pDiamonds >= _GetDiamondUpgrade(pCharacter).aPrice);

    // A loop, because the lobby polls this and must not allocate.
    private static bool _CanEquip(VuzaCharacter pCharacter)
    {
        for (var slot = VuzaAccSpec.Parts.Necklace; pCharacter.aIsMaxLv && slot <= VuzaAccSpec.Parts.Ring_Right; slot++)
            if (pCharacter.GetPartsAcc(slot) == 0 && aUser.HasEquippableAcc(slot, pCharacter.aCharNumber))
                return true;
        return false;
    }
}
