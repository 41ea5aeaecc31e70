/*
 * Steps through the tutorials of the lobby and of the first match, and captures their pages. Lobby
 * tours start an account with a number of wins and a list of cleared steps, which together decide
 * the tutorial that comes next, and then move on with CaptureStep. Match tours go through
 * StartFirstMatch, which forces one version of the tutorial before loading. Both kinds only move
 * forward, so captures must be listed in the order in which the game shows the steps.
 */
using Climbrace.Game.Lobby;
using Climbrace.Game.Tutorial;
using static Climbrace.Backend.Accounts.TutorialStep;

namespace Climbrace.Kit.Screens;

/// <summary>
/// Names such as Tuto_40_1 are selectors for objects in the game, while the second name given to
/// CaptureStep is the design to compare with.
/// </summary>
internal static class TutorialTours
{
    [Tour]
    public static void TutorialBox(Tour tour)
    {
        // An empty purse and no cleared steps make the gold refill the first thing the tutorial
        // shows.
        tour.Client.StartInTutorial(wins: 1, cleared: [], account => account.WithGold(0));
        CaptureStep(tour, "Tuto_2_0", "Tutorial_RefillGold");
        CaptureStep(tour, "Tuto_40_0", "Tutorial_TreasureBox-1");
        CaptureStep(tour, "Tuto_40_1", "Tutorial_TreasureBox-2");
        CaptureStep(tour, "Tuto_40_2", "Tutorial_TreasureBox-3");
        CaptureStep(tour, "Tuto_50_0", "Tutorial_TreasureBox2");
        // Without a step to stop at, this follows the tutorial to its end, which frees the lobby
        // for the next capture.
        tour.Client.FollowLobbyTutorial();
        tour.Driver.PressBack();
        tour.Capture("BattleLobby-main-training");

        tour.Client.StartSearch();
        tour.Client.PlayTutorialMatch();
        tour.Driver.WaitFor("Tuto_1_0", timeoutSeconds: 20);
        tour.Capture("Tutorial_1");
    }

    [Tour]
    public static void TutorialFreeCharacters(Tour tour)
    {
        using var scope = tour.Client.Enter();
        // Replaces the sheet before the tutorial starts, so that the free characters and their
        // order are known.
        Sheets.Use(VuzaTutorialCharacterSpecTable.cCSVTablePath, "CharacterID,Order\n2001,1\n3001,2\n4001,3\n");
        tour.Client.StartInTutorial(wins: 3, cleared: [StartBox, OpenBox]);
        CaptureStep(tour, "Tuto_3_0", "Tutorial_TutorialEnd");
        // The captured step is still open and has to be tapped away before the lobby's popups can
        // be dismissed.
        tour.Client.TapTutorialStep();
        tour.Client.DismissLobbyPopups();

        PVPLobbyMgr.sMain!.OnActiveFreeCharacter();
        tour.Capture("Popup_FreeCharacter");
        tour.Driver.PressBack();
        ObjectUtil.InstantiateComponentObject<AllFreeCharacterPopup>(AllFreeCharacterPopup.cNoticePath);
        tour.Capture("AllFreeCharacterPopup");
    }

    [Tour]
    public static void TutorialAccessories(Tour tour)
    {
        // With the box and free character steps cleared, the accessory tutorials are next in line.
        tour.Client.StartInTutorial(wins: 3, cleared: [StartBox, OpenBox, FreeCharacters],
            account => account.WithCharacter(1001, 2, 2, 2, 2, 2));
        // Each entry holds a tutorial id, the name of its designs and its number of steps. Steps
        // count from 0 and designs from 1, so the last step of the second entry, Tuto_10001_4,
        // becomes Tutorial_EquipAcc-5. The four entries give 14 captures.
        foreach (var (id, name, count) in
            new[] { (10000, "FirstMaxLevel", 4), (10001, "EquipAcc", 5), (20000, "Craft", 4), (20001, "Craft2", 1) })
        {
            for (int i = 0; i < count; i++)
                CaptureStep(tour, $"Tuto_{id}_{i}", $"Tutorial_{name}-{i + 1}");
        }
    }

    [Tour]
    public static void TutorialGuide(Tour tour)
    {
        StartFirstMatch(tour, TutorialVersion.Guided);
        // One entry for each step of the guide, in order. A null step has no design of its own but
        // must still be tapped, or the guide would not go on.
        string?[] designs = ["jump", null, null, "combo", null, "race"];
        foreach (string? design in designs)
        {
            tour.Driver.WaitUntil(() => tour.Client.TutorialStepName is not null, timeoutSeconds: 30);
            if (design is not null)
                tour.Capture($"Tutorial_FirstTutorial-{design}");
            tour.Client.TapTutorialStep();
        }
    }

    [Tour]
    public static void TutorialHints(Tour tour)
    {
        StartFirstMatch(tour, TutorialVersion.Explained);
        tour.Driver.WaitFor("Tuto_JumpInfo", timeoutSeconds: 30);
        tour.CaptureInMotion("Tutorial_v2_Hints");
    }

    [Tour]
    public static void TutorialPages(Tour tour)
    {
        // The autopilot has to play well enough to fulfil the mission that the last capture waits
        // for.
        tour.Client.RaceStyle = RaceStyle.Skilled;
        StartFirstMatch(tour, TutorialVersion.Pages);
        tour.Driver.WaitFor("Tuto_Page_0", timeoutSeconds: 30);
        // The page is turned after each capture, the third included, because the Start button
        // comes after it.
        for (int page = 1; page <= 3; page++)
        {
            tour.Capture($"Tutorial_v3_Page-{page}");
            tour.Client.TurnTutorialPage();
        }
        tour.Driver.Tap("Pages/Start");
        tour.Client.WaitForRace();
        tour.Driver.Wait(1);
        tour.CaptureInMotion("Tutorial_v3_Mission");
        tour.Driver.WaitFor("Tuto_Mission_2", timeoutSeconds: 30);
        tour.Driver.Wait(.8);
        tour.CaptureInMotion("Tutorial_v3_Mission-done");
    }

    private static void StartFirstMatch(Tour tour, TutorialVersion version)
    {
        using var scope = tour.Client.Enter();
        // The version must be forced before loading, and inside the scope so that it applies to
        // this client.
        Sheets.ForceTutorial(version);
        tour.Client.StartLoading();
    }

    private static void CaptureStep(Tour tour, string step, string design)
    {
        // Plays through any steps before the named one, so a step that has already passed cannot
        // be captured.
        tour.Client.FollowLobbyTutorial(until: step);
        tour.Capture(design);
    }
}
