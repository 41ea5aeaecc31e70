using Climbrace.Backend.Accounts;
using Climbrace.Backend.Storage;

namespace Climbrace.Kit;

public sealed partial class TestClient
{
    /// <summary>Enters the lobby with exactly these balances and opens the shop.</summary>
    public void EnterShop(int gold, int diamonds, Action<Account>? prepare = null)
    {
        SetBalances(gold, diamonds);
        EnterLobby(prepare);
        Driver.Tap("BottomSection/Shop");
        Driver.Wait(.4);
    }

    /// <summary>
    /// Reaches the lobby as a player whose last race on the third map has left no gold, so that the popup chain
    /// offers the insurance and then the gold offer. It stops at the insurance.
    /// </summary>
    public void ArriveWithoutGold(int diamonds)
    {
        using var scope = Enter();
        SetBalances(gold: 0, diamonds);
        StartInLobby(account => OpenMaps(account, count: 3));
        User.SetSpecialOfferMapSpec(VuzaMapSpecTable.get.aSpecs[2]);
        DismissLobbyPopups(until: "Popup_Insurance");
    }

    /// <summary>Opens the first maps on the backend, with their opening rewards already claimed.</summary>
    public static void OpenMaps(Account account, int count)
    {
        foreach (var map in VuzaMapSpecTable.get.aSpecs.Take(count).Where(map => map.aOpenConditionChannel > 0))
        {
            account.Channels.Wins[map.aOpenConditionChannel] = map.aOpenConditionValue;
            account.Channels.Rewarded.Add(Channels.ChannelOf(map));
        }
    }

    /// <summary>Sets the account's gold and free diamonds on the backend.</summary>
    public void SetBalances(int gold, int diamonds) => ChangeAccount(account =>
    {
        account.Wallet.Pay(Currency.Gold, account.Wallet.Gold, Reason.TestGrant);
        account.Wallet.Pay(Currency.Diamonds, account.Wallet.Diamonds, Reason.TestGrant);
        account.Wallet.Add(Currency.Gold, gold, Reason.TestGrant);
        account.Wallet.Add(Currency.Diamonds, diamonds, Reason.TestGrant);
    });
}
