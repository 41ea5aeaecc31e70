using Climbrace.Game.Lobby;

namespace Climbrace.Kit;

// Using the match menu and the character menu by taps.
public sealed partial class TestClient
{
    /// <summary>Taps the carousel's arrows until the stage with this map number is at rest in the centre.</summary>
    public void SelectStage(int mapNumber)
    {
        int steps = mapNumber - User.aPlayerVuzaMapSpec.aSpecNo;
        Driver.TapRepeatedly(steps > 0 ? "SelectStage/Next" : "SelectStage/Previous", times: Math.Abs(steps));
        Driver.Wait(.5);
    }

    /// <summary>Steps until the upgrade tab takes a tap on a price.</summary>
    public void WaitForUpgradeTab()
    {
        using var scope = Enter();
        Driver.WaitFor("UpgradeTab");
        var menu = Scenes.FindOfType<LobbyMenuCharacter>()!;
        World.RunUntil(() => menu is { aIsRequest: false, aIsCheckSpecialOffer: false });
    }

    /// <summary>Pays for an upgrade, steps until its cut-scene starts, and returns whether it succeeded.</summary>
    /// <param name="currency">"Gold" or "Diamond". Diamonds always succeed.</param>
    public bool Upgrade(string currency)
    {
        WaitForUpgradeTab();
        Driver.Tap($"Prices/{currency}");
        Driver.WaitUntil(() => Driver.IsVisible("upgradeSuccess/Shade") || Driver.IsVisible("upgradeFail/Shade"));
        return Driver.IsVisible("upgradeSuccess/Shade");
    }

    /// <summary>Tries the ninth upgrade for gold, again and again, until the backend's draw fails.</summary>
    public void UpgradeUntilItFails()
    {
        do
            ChangeAccount(account => account.WithCharacter(User.aPlayerCharacter.aCharNumber, 2, 2, 2, 2, 0));
        while (Upgrade("Gold"));
    }
}
