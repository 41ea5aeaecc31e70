using Climbrace.Game.Economy;

namespace Climbrace.Kit;

/// <summary>The base of tests in which the player collects rewards in the lobby.</summary>
public abstract class RewardTest : LobbyTest
{
    protected static BoxRewardOpenMgr Opening => Scenes.FindOfType<BoxRewardOpenMgr>()!;

    protected IEnumerable<string> Sounds => Client.Host.Sounds.Select(sound => sound.Clip);

    /// <summary>Taps as soon as the box opening accepts it.</summary>
    protected void AdvanceOpening()
    {
        Driver.WaitUntil(() => Opening.aCanClick);
        Driver.Tap("BoxOpening/Next");
    }

    protected void FinishOpening()
    {
        do
            AdvanceOpening();
        while (Opening.aBoxAniState != BoxRewardOpenMgr.BOX_ANIMATION_STATE.CLOSE);
        Driver.WaitFor("Ui_Box_Complete");
        AdvanceOpening();
        Driver.WaitUntil(() => Opening.vTreasureBoxAnim is null);
    }

    /// <summary>Quits the game and starts it again later, up to the lobby's popup chain.</summary>
    protected void ComeBackAfter(TimeSpan absence)
    {
        Client.Quit();
        World.Skip(absence);
        Client.StartInLobby();
    }

    /// <summary>The top bar, the player model and the server agree once the reward effects have ended.</summary>
    protected void AssertBalancesMatchServer()
    {
        var server = Client.ReadAccount(account => account);
        Assert.Equal((server.Wallet.Gold, server.Wallet.Diamonds), (User.aGold, User.aCash));
        Assert.Equal(server.Accessories.Owned.Select(accessory => (long)accessory.Serial), User.aAccDic.Keys.Order());
        Driver.WaitUntil(() => $"{Lobby.vMyInfo.vGoldCount.Value}" == $"{User.aGold:N0}");
        Driver.WaitUntil(() => $"{Lobby.vMyInfo.vCashCount.Value}" == $"{User.aTotalCash:N0}");
    }
}
