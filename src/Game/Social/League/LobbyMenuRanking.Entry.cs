using System.Text.Json.Nodes;
using Climbrace.Game.App;
using Climbrace.Game.Economy;
using Climbrace.Game.Lobby;
using Climbrace.Game.LobbyNet;
using Climbrace.Game.Match;
using static Climbrace.Game.ServerClient.GameNetworkProtocol;

namespace Climbrace.Game.Social;

// The way into a league race: character selection, fee, match request and the report of the entry.
public sealed partial class LobbyMenuRanking
{
    private static readonly AssetInfo cEnterSound = new("CLICK_ENTER", "Sounds0");

    /// <summary>The character selection, which the match menu uses too.</summary>
    public LobbyMenuSelectCharacter vSelectCharacter = null!;

    /// <summary>A match request is waiting for its answer.</summary>
    private bool mIsRequested;

    private SceneObject? mCostPopup;

    protected override void OnDestroy()
    {
        PopUpManager.main?.aOnQuitDelegate -= OnCloseRankingButton;
        _UnsubscribeFromSocket();
    }

    public void OnClickRankingStartButton()
    {
        if (!PVPLobbyMgr.RequireClearTutorial()) // before the last tutorial win, the stage would start a tutorial match
            return;

        mIsRequested = false; // the server does not answer a request that it refuses
        _CloseAccessoryTooltip();
        vSelectCharacter.SetSelectCharacterOption(false, LobbyMenuSelectCharacter.SELECT_CHARACTER_TYPE.RANKING);
        vSelectCharacter.Object.Active = true;
        _ClearDelegate();
        PopUpManager.main?.aOnQuitDelegate += OnCloseRankingButton;
        vSelectCharacter.vGameStartDelegate = OnRankingStartExcute;
        vSelectCharacter.vGameCloseDelegate = OnCloseRankingButton;
    }

    public void OnCloseRankingButton()
    {
        _ClearDelegate();
        vSelectCharacter.Object.Active = false;

        // The selection closes itself when the period ends, and the fee must not stay on offer.
        if (mCostPopup.Alive() is { } popup)
            Scenes.Destroy(popup);
    }

    public void OnRankingStartExcute()
    {
        SoundManager.main?.PlayFx(cEnterSound);
        if (!aUser.aCompetitionInfo!.aIsRankingCoolTime)
            _Request_UpdateRankEnterCoolTime();
        else if (mCostPopup.Alive() is null && _FindLeague("RankingStartExcute") is { } league)
            _AskForFee(league.aEnterFee);
    }

    private static VuzaLeagueSpec? _FindLeague(string pCaller)
    {
        var league = VuzaLeagueRankSpecTable.get.GetSpec(aUser.aCompetitionInfo!.vCurrentGrade);
        if (league is null)
            Logger.LogError($"{pCaller} - VuzaLeagueSpec is Null");
        return league;
    }

    private void _AskForFee(int pFee)
    {
        mCostPopup = CostPopup.CostMessageBox(pTitle: "", pMessage: "", GIFT_TYPE.DIAMOND, pFee,
            _Request_UpdateRankEnterCoolTime, CostPopup.COST_BUTTON_STYLE.EXPENSIVE);
        var popup = mCostPopup.Get<CostPopup>()!;
        popup.vTitle.Localize("Ranking_ImmediateStart_Popup_Title");
        popup.vMessage.Localize("Ranking_ImmediateStart_Popup_Contents", pFee);
        popup.vOkButton.WithSound(cEnterSound.vAssetPath);
    }

    private void _Request_UpdateRankEnterCoolTime()
    {
        if (_FindLeague(nameof(_Request_UpdateRankEnterCoolTime)) is not { } league)
            return;
        if (aUser.aCompetitionInfo!.aIsRankingCoolTime && aUser.aTotalCash < league.aEnterFee)
        {
            GotoShopPopup.Create().SetAddActionDelegate(OnCloseRankingButton);
            return;
        }

        // In these states the socket would drop the request, and no answer would ever end the wait.
        if (mIsRequested || StageProtocol.IsPlayingInRoom()
            || GameSocketNetwork.main is not { aIsLogined: true, isWaitingMatch: false } socket)
            return;

        mIsRequested = true;
        _UnsubscribeFromSocket();
        socket.aOnMatchInfoDelegate = _OnMatchInfo;
        socket.aOnCancelMatchDelegate += _OnRequestLost;
        socket.aOnDisconnectNetworkDelegate += _OnRequestLost;
        socket.Request_Match(aUser.aPlayerCharacter, pChannel: league.aMapID - 1, MatchMode.Ranking);
    }

    private void _OnRequestLost() => mIsRequested = false;

    private void _OnMatchInfo()
    {
        _UnsubscribeFromSocket();
        aManager.vHttpNetwork.Request_UpdateRankEnterCoolTime((error, reply) =>
        {
            _ClearDelegate();
            mIsRequested = false;
            if (error == cERROR_SUCCESS)
            {
                _StartRace(reply);
                return;
            }
            Logger.LogError($"_Request_UpdateRankEnterCoolTime is Error! {error} - {this}");
            aManager.RestartLoading();
        });
    }

    private static void _StartRace(JsonObject pEntry)
    {
        aUser.aCash = pEntry.GetInt("diamond");
        aUser.aPayCash = pEntry.GetInt("pay_diamond");
        aUser.aCompetitionInfo!.SetTryTime(pEntry.GetDate("last_try_time"));

        // Not earlier: after a refused request, the next ordinary match would be loaded on the league's map.
        aUser.SetStageVuzaMap(VuzaMapSpecTable.get.FindSpec(_FindLeague(nameof(_StartRace))!.aMapID)!);
        aManager.LoadStage();
    }

    private void _ClearDelegate()
    {
        PopUpManager.main?.aOnQuitDelegate -= OnCloseRankingButton;
        vSelectCharacter.vGameStartDelegate = null;
        vSelectCharacter.vGameCloseDelegate = null;
    }

    private void _UnsubscribeFromSocket()
    {
        if (GameSocketNetwork.main is not { } socket)
            return;
        socket.aOnMatchInfoDelegate -= _OnMatchInfo;
        socket.aOnCancelMatchDelegate -= _OnRequestLost;
        socket.aOnDisconnectNetworkDelegate -= _OnRequestLost;
    }
}
