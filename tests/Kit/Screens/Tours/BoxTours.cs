/*
 * Walks a client through the treasure boxes in two ways: by tapping from the lobby's box list, and
 * by starting the opening effect directly with rewards written in the code. The first tour moves
 * the world's clock between captures, so that one box is seen before, during and after its
 * opening. The second paces its taps by the effect's own aCanClick flag. A capture shows whatever
 * the steps before it left open, so the steps can't be reordered freely.
 */
using System.Text.Json.Nodes;
using Climbrace.Game.Economy;

namespace Climbrace.Kit.Screens;

/// <summary>Tours of the treasure boxes and their opening.</summary>
internal static class BoxTours
{
    [Tour]
    public static void BoxScreen(Tour tour)
    {
        var driver = tour.Driver;
        tour.Client.EnterLobby(account => account.Boxes.Get(1).Index = 1);
        driver.Tap("LobbyButtons/TreasureBox");
        driver.Wait(1);
        tour.Capture("Popup_BoxReward");

        driver.Tap("Line:1, boxIdx7");
        tour.Capture("PopupOpenTreasureBox-preview");
        driver.PressBack();
        driver.Tap("Line1/Button");
        tour.Capture("PopupOpenTreasureBox-start");
        driver.Tap("PopupOpenTreasureBox/Start");
        driver.WaitFor("Line1/Timer");
        tour.World.Skip(TimeSpan.FromMinutes(199));
        tour.Capture("Popup_BoxReward-opening");

        driver.Tap("Line0/Button");
        tour.Capture("PopupOpenTreasureBox-other");
        driver.PressBack();
        driver.Tap("Line1/Button");
        tour.Capture("PopupOpenTreasureBox-opening");
        // Adds 180 minutes to the 199 already skipped, 379 in all, which takes the box from still
        // opening to ready.
        tour.World.Skip(TimeSpan.FromHours(3));
        tour.Capture("Popup_BoxReward-ready");

        using var scope = tour.Client.Enter();
        Scenes.FindOfType<BoxRewardPopup>()!.OnTutorialOpenTreasureBox();
        tour.Capture("PopupOpenTreasureBox-tutorial");
    }

    [Tour]
    public static void BoxOpening(Tour tour)
    {
        int[] accessories = [1001001, 2200006, 1402002];
        tour.Client.EnterLobby();
        using var scope = tour.Client.Enter();
        var opening = Scenes.FindOfType<BoxRewardOpenMgr>()!;
        opening.StartBoxEffect(pBoxPrefab: 1, pGold: 5200, pCrystal: 12,
            new() { ["list"] = new JsonArray([.. accessories.Select(id => new JsonObject { ["acc_id"] = id })]) });

        tour.Driver.Wait(.72);
        tour.CaptureInMotion("BoxOpening-1-lands");
        tour.Capture("BoxOpening-2-gold");
        Advance(taps: 3);
        tour.Driver.WaitUntil(() => opening.aCanClick);
        tour.Capture("BoxOpening-3-rare");
        Advance(taps: 1);
        tour.Driver.WaitUntil(() => opening.aCanClick);
        tour.Capture("BoxOpening-4-legend");
        Advance(taps: 1);
        tour.Driver.WaitFor("Ui_Box_Complete");
        tour.Capture("BoxOpening-5-summary");

        // Waits for aCanClick before each tap but not after the last one, so the caller must wait
        // for the next stage itself before it captures.
        void Advance(int taps)
        {
            for (int tap = 0; tap < taps; tap++)
            {
                tour.Driver.WaitUntil(() => opening.aCanClick);
                tour.Driver.Tap("BoxOpening/Next");
            }
        }
    }
}
