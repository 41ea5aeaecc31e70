using Climbrace.Game.App;

namespace Climbrace.Game.Lobby;

/// <summary>
/// The lobby's main menu: the player picks a stage, then a character, and starts a match. Both choices are written to
/// the player model as they are made, which is where the matching scene reads them.
/// </summary>
public sealed class LobbyMenuMatch : LobbyMenuPanel
{
    public LobbyMenuStage vStage = null!;

    /// <summary>Shared with the league menu, so it is not a child of this panel.</summary>
    public LobbyMenuSelectCharacter vSelectCharacter = null!;

    public int aSelectCharacterIdx => vSelectCharacter.aCurrentCharacterIndex;
    public int aSelectStageIdx => vStage.aCurrentStageIndex;

    protected override void OnCreate()
    {
        this.CheckLinks([vStage, vSelectCharacter]);
        vStage.Init();
    }

    protected override void OnDisable() => _ReleaseBackKey();

    public override PVPLobbyMgr.ELobbyMenuType GetMenuType() => PVPLobbyMgr.ELobbyMenuType.MainLobby;

    public override void MoveMenuObject(PVPLobbyMgr.ELobbyMenuType pPosX)
    {
        // The character selection does not slide and would cover the next menu, whichever menu opened it.
        vSelectCharacter.vGameCloseDelegate?.Invoke();
        base.MoveMenuObject(pPosX);
    }

    public void ShowSelectCharacter()
    {
        // The start button flashes before it acts, and the player may have left the menu meanwhile.
        if (!aIsTarget)
            return;
        _ReleaseBackKey();
        PopUpManager.main?.aOnQuitDelegate += ShowSelectStage;
        vSelectCharacter.SetSelectCharacterOption(true, LobbyMenuSelectCharacter.SELECT_CHARACTER_TYPE.MATCH);
        _SetMenuMatchState(pIsSelectingCharacter: true);
        vSelectCharacter.vGameStartDelegate = vSelectCharacter.MatchStartExcute;
        vSelectCharacter.vGameCloseDelegate = ShowSelectStage;
    }

    public void ShowSelectStage()
    {
        _ReleaseBackKey();
        _SetMenuMatchState(pIsSelectingCharacter: false);
        vSelectCharacter.vGameStartDelegate = null;
        vSelectCharacter.vGameCloseDelegate = null;
    }

    /// <summary>Starts the search for an opponent if the selected character may enter the selected stage.</summary>
    public void StartGame()
    {
        if (VuzaMapSpecCharLimitTable.get.GetMapSpecCharLimit(vStage.aCurrentMapSpec.aSpecNo) is not { } limit)
            return;

        var character = vSelectCharacter.characters[aSelectCharacterIdx];
        if (!limit.aDictCharacterLimit.Contains(character.aVuzaCharacter.aCharNumber))
            CommonPopup.MessageBox(
                "선택한 캐릭터는 입장 불가입니다", "Character_Exception_Msg_LimitChannel", UIPopupState.OK);
        else if (character.aIsLock)
            CommonPopup.MessageBox(
                "캐릭터를 보유 하고 있지 않습니다.", "Character_Exception_Msg_NoCharacter", UIPopupState.OK);
        else
            GameManager.main.StartGame();
    }

    private void _SetMenuMatchState(bool pIsSelectingCharacter)
    {
        vStage.Object.Active = !pIsSelectingCharacter;
        vSelectCharacter.Object.Active = pIsSelectingCharacter;
        if (aIsTarget)
            PVPLobbyMgr.sMain!.vContents.SetActiveLobbyButton(!pIsSelectingCharacter);
    }

    private void _ReleaseBackKey() => PopUpManager.main?.aOnQuitDelegate -= ShowSelectStage;
}
