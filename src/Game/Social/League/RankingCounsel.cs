using Climbrace.Game.Lobby;

namespace Climbrace.Game.Social;

/// <summary>The guide that points at the entry button on the first visit to the league menu.</summary>
public sealed class RankingCounsel : FriendCounsel
{
    public const string cRanking_Counsel = "RANKING_COUNSEL";

    public Text vRankingEnterText = null!;

    public override void Init()
    {
        vRankingEnterText.Localize("Ranking_Tutorial_Enter", GameConfig.get.aRankingEntranceCoolTimeHour);
        _ShowOnce(cRanking_Counsel);
        _SetLockBottomButton(Object.Active);
        if (Object.Active)
            PopUpManagerObject.SetTransform(Object, null); // the shade covers the lobby's bars as well
    }

    /// <summary>Closes the guide even while it fades in.</summary>
    public void Hide()
    {
        _SetLockBottomButton(false);
        Object.Active = false;
    }

    public override void OnClickCloseCounsel()
    {
        _SetLockBottomButton(false);
        base.OnClickCloseCounsel();
    }

    private static void _SetLockBottomButton(bool pIsLocked)
    {
        foreach (var button in PVPLobbyMgr.sMain!.vContents.vUnderButtons)
            button.Enabled = !pIsLocked;
    }
}
