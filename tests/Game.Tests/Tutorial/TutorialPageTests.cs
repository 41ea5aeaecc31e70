/*
 * Checks the paged tutorial popup and the missions that follow it in the Pages version. Drag tests
 * open the popup, move the pointer through the host and read the page from the marks, the root's
 * position and the start button. Mission tests tap on until the stage has a mission, then feed it
 * combos or open the opponent's skill window.
 */
using Climbrace.Game.Tutorial;

namespace Climbrace.Game.Tests.Tutorial;

public class TutorialPageTests
{
    // Successive drags from the screen centre. A drag to the right goes back, any other goes forward.
    [Theory]
    [InlineData("0,0", 1), InlineData("0,0 0,0", 2), InlineData("0,0 0,0 0,0", 2), InlineData("0,0 0,0 150,20", 1)]
    [InlineData("-150,0", 1), InlineData("0,-150", 1), InlineData("50,0", 1), InlineData("150,0", 0)]
    public void PagesFollowTheFinger(string drags, int page)
    {
        using var match = new TutorialMatch(TutorialVersion.Pages, 0);
        match.RunUntil(() => match.Stage is { aTutorialPopup: true });
        // Each pair is one drag in x and y. "0,0 0,0 150,20" goes from page 0 to 1, to 2 and back
        // to 1. Page 2 is the last, so a third tap stays there, and 150 to the right on page 0
        // stays at 0. A drag of 50 to the right is too short to go back and counts as forward.
        foreach (string drag in drags.Split(' '))
            Drag(match.Host, new(int.Parse(drag.Split(',')[0]), int.Parse(drag.Split(',')[1])));

        var popup = Scenes.FindOfType<TutorialBEPopup>()!;
        Assert.Equal(page, Array.FindIndex(popup.vPageMarkObjects, mark => mark.Active));
        // The root moves one screen width to the left per page, so page 2 rests at minus two
        // widths.
        Assert.Equal(-page * Theme.ScreenWidth, popup.vPageRoot.LocalPosition.X);
        Assert.Equal(page == 2, popup.vStartButton.Active);
    }

    [Fact]
    public void APageMovesWhileItIsDragged()
    {
        using var match = new TutorialMatch(TutorialVersion.Pages, 0);
        match.RunUntil(() => match.Stage is { aTutorialPopup: true });

        match.Host.PointerDown(500, 640);
        match.Host.PointerMove(300, 640);
        match.Host.Step();

        // The finger has moved 200 to the left and is still down; a single frame must bring the
        // page most of that way.
        Assert.InRange(Scenes.FindOfType<TutorialBEPopup>()!.vPageRoot.LocalPosition.X, -200, -170);
    }

    private static void Drag(TestHost host, Vector2 drag)
    {
        var centre = new Vector2(360, 640);
        host.PointerDown(centre.X, centre.Y);
        // Five moves with a frame after each, so the popup sees a drag and not a jump: 150 passes
        // through 30, 60, 90 and 120. A zero drag amounts to a tap.
        for (int i = 1; i <= 5; i++)
        {
            host.PointerMove(centre.X + drag.X * i / 5, centre.Y + drag.Y * i / 5);
            host.Step();
        }
        host.PointerUp(centre.X + drag.X, centre.Y + drag.Y);
        // Gives the page time to settle before the next drag or the checks.
        host.Run(.5);
    }

    [Fact]
    public void MissionsAdvanceWithTheComboAndAreStoredOnTheDevice()
    {
        using var match = new TutorialMatch(TutorialVersion.Pages, 0);
        match.PlayUntil(() => match.Stage is { aTutorialMission: not null });
        var mission = match.Stage.aTutorialMission!;
        mission.CheckCombo(9);
        match.Host.Run(2);
        // A combo of 9 is short of the first mission: task 0 is still shown, and -1 means no
        // praise.
        Assert.Equal((0, -1), Shown());
        mission.CheckCombo(10);
        // 11 follows 10 at once and must not advance the mission again.
        mission.CheckCombo(11);
        match.Host.Run(2);
        Assert.Equal((1, 0), Shown());
        mission.CheckCombo(20);
        match.Host.Run(2);
        // The second praise appears while the task stays at 1, as there is no further one; later
        // both groups fade out.
        Assert.Equal((1, 1), Shown());
        match.Host.Run(2);
        Assert.Equal((0, 0), (mission.vMissionGaugeRoot.Alpha, mission.vMissionCenterRoot.Alpha));

        // A newly created mission stays hidden, because the finished state was stored and is not
        // held by the old object.
        var next = TutorialManager.AddHint("v3_Mission").Get<TutorialMission>()!;
        match.Host.Run(2);
        Assert.Equal(0, next.vMissionGaugeRoot.Alpha);

        (int Task, int Praise) Shown() => (ShownIn(mission.vMissionGaugeRoot), ShownIn(mission.vMissionCenterRoot));
    }

    [Theory]
    [InlineData(true, true), InlineData(false, false)]
    public void TheMissionGivesWayToTheOpponentsSkillWindowInItsCorner(bool isOpponentAhead, bool isMissionShown)
    {
        using var match = new TutorialMatch(TutorialVersion.Pages, 0);
        match.PlayUntil(() => match.Stage is { aTutorialMission: not null });
        var mission = match.Stage.aTutorialMission!.vMissionGaugeRoot.Object;

        match.Stage.vUi.OppPlayerSkillPopupOpen(isOpponentAhead);
        // With the opponent ahead the mission stays visible; otherwise the window takes its place
        // until it is closed.
        Assert.Equal(isMissionShown, mission.ActiveInHierarchy);

        match.Stage.vUi.OppPlayerSkillPopupClose();
        match.Host.Run(.25); // the window shrinks away first
        Assert.True(mission.ActiveInHierarchy);
    }

    /// <summary>
    /// Returns the index of the first active child, or -1 when none is active or there are no
    /// children.
    /// </summary>
    private static int ShownIn(CanvasGroup root) =>
        Enumerable.Range(0, root.Transform.ChildCount).FirstOrDefault(i => root.Transform.Child(i).Object.Active, -1);
}
