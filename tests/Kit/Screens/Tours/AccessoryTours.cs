/*
 * Drives the client through the accessory menu and captures its grid, filters, crafting,
 * dismantling, draws and odds. Each tour is a separate script that Tour.Run plays in a new world.
 * All but AccessoriesClosed begin with OpenMenu, which fills the account through Prepare, so they
 * rely on the items listed there. Within a tour, each step acts on the screen that the step before
 * it left, so the order matters.
 */
using Climbrace.Backend.Accounts;
using Climbrace.Game.Economy;
using static Climbrace.Kit.AccessoryActions;

namespace Climbrace.Kit.Screens;

internal static class AccessoryTours
{
    [Tour]
    public static void AccessoryGrid(Tour tour)
    {
        var driver = tour.Driver;
        OpenMenu(tour);
        tour.Client.TapAccessory(Ring(2, effect: 11));
        driver.Tap("AccItemSelect/Action");
        driver.Tap(driver.PositionOf("AccItemSelect/Icon"));
        tour.Capture("BattleLobby-accessory-all");

        driver.Tap("Wearer/Next");
        tour.Capture("BattleLobby-accessory");
        driver.Tap("Wearer/Ring_Right");
        tour.Client.TapAccessory(Ring(2, effect: 11));
        tour.Capture("BattleLobby-accessory-select", IssueKind.ControlUnreachable);

        driver.Tap("Filters/More");
        driver.Tap("AccFilter/Effect");
        driver.Tap("AccDropdown_Effect_11");
        // Opened again, so that the capture shows the list with effect 11 already chosen.
        driver.Tap("AccFilter/Effect");
        tour.Capture("AccFilter-open");
        // Closes only the dropdown; the next taps still need the filter.
        driver.PressBack();
        driver.Tap("AccFilter/Condition");
        driver.Tap("AccDropdown_Condition_2");
        tour.Capture("AccFilter");
        driver.Tap("AccFilter/Ok");
        driver.Tap("Wearer/Next");
        driver.Tap("Wearer/Next");
        // The capture compares only "BattleLobby", the part of the name before the first hyphen,
        // so it would accept other lobby states. This wait ensures that the empty view is there.
        driver.WaitFor("Ui_Acc_Empty");
        tour.Capture("BattleLobby-accessory-upgrade");

        driver.Tap("BottomSection/CharacterInfo");
        driver.Wait(.5);
        driver.Tap("Accessories/Ring_Right");
        tour.Capture("AccInventoryPanel", IssueKind.ControlUnreachable);
    }

    [Tour]
    public static void AccessoryCrafting(Tour tour)
    {
        var driver = tour.Driver;
        OpenMenu(tour);
        tour.Client.TapAccessory(Necklace(Runner, grade: 2, effect: 3));
        driver.Tap("AccItemSelect/Craft");
        tour.Capture("Popup_AccCraft-new");
        driver.PressBack();

        tour.Client.TapAccessory(Ring(3, effect: 8));
        driver.Tap("AccItemSelect/Craft");
        tour.Capture("Popup_AccCraft");
        driver.Tap("Popup_AccCraft/DismantleMany");
        driver.Tap("Grade0/Tick");
        driver.Tap("Grade1/Tick");
        tour.Capture("Popup_AccDismantleMulti");
        driver.PressBack();

        driver.Tap("Popup_AccCraft/Dismantle");
        tour.Capture("Popup_Pay-gain");
        // Backs out without confirming, so nothing is dismantled and Craft can still be tapped.
        driver.PressBack();
        driver.Tap("Popup_AccCraft/Craft");
        tour.Capture("Popup_Pay");
        driver.Tap("Popup_Pay/Action");
        driver.WaitFor("Workbench");
        // Picks the frame to check: CaptureInMotion adds no wait, whereas Capture would check a
        // second later, at about 3.3 seconds.
        driver.Wait(2.3);
        tour.CaptureInMotion("Popup_AccCraft-made");
    }

    [Tour]
    public static void AccessoryDraw(Tour tour)
    {
        var driver = tour.Driver;
        OpenMenu(tour);
        driver.Tap("Tabs/Gacha");
        tour.Capture("BattleLobby-gacha");
        driver.Tap("GachaPage2/Multiple/Draw");
        driver.Tap("Popup_Cost/Ok");

        var opening = Scenes.FindOfType<BoxRewardOpenMgr>()!;
        driver.WaitUntil(() => opening.aCanClick);
        tour.Capture("BattleLobby-draw-item");
        // Looks for the summary before testing the limit, so one that appears after the 20th tap
        // still passes. Without it, the assertion fails once taps reaches 20.
        for (int taps = 0; !driver.IsVisible(opening.vCompleteTitle.Name); taps++)
        {
            Assert.True(taps < 20, "the draw shows no summary");
            driver.WaitUntil(() => opening.aCanClick);
            driver.Tap(new Vector2(360, 100));
            driver.Wait(1.5);
        }
        tour.Capture("BattleLobby-draw-all");
    }

    [Tour]
    public static void AccessoriesClosed(Tour tour)
    {
        // Bypasses OpenMenu, so the account gets neither its currency nor the items from Prepare.
        tour.Client.EnterLobby();
        tour.Driver.Tap("BottomSection/Accessory");
        tour.Driver.Wait(1.5); // until the welcome notice is gone
        tour.Capture("BattleLobby-accessory-closed");
    }

    [Tour(KoreanOnly = true)]
    public static void AccessoryOdds(Tour tour)
    {
        OpenMenu(tour);
        tour.Driver.Tap("Tabs/Gacha");
        tour.Driver.Tap("GachaPage2/Odds");
        tour.Capture("Popup_GachaProbability");
    }

    private static void OpenMenu(Tour tour)
    {
        tour.Client.Grant(gold: 12_000, diamonds: 320, craftPoints: 1640);
        tour.Client.EnterLobby(Prepare);
        tour.Driver.Tap("BottomSection/Accessory");
        tour.Driver.Wait(.5);
    }

    private static void Prepare(Account account)
    {
        account.Dress(Runner, Necklace(Runner, grade: 4, effect: 2), leftRing: Ring(3, effect: 8));
        account.Characters.Add(Climber);
        // AccessoryGrid taps Ring(2, effect: 11) by these values, as AccessoryCrafting does the
        // worn Ring(3, effect: 8), so change them together.
        account.Own(
            Ring(2, effect: 11), Necklace(Runner, grade: 2), Ring(1), Ring(1, effect: 7),
            Necklace(Runner, grade: 0, effect: 4));
    }
}
