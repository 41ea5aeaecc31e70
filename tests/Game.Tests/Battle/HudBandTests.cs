/*
 * Plays whole races and checks that no HUD panel enters the middle band of the screen, where the
 * course around the player is seen. While a race runs, Inspect collects the names of visible
 * panels in one set and the paths of those inside the band in another. At the end the second set
 * must be empty, and the first must contain the panels that matter, since a panel that never
 * appeared would pass unnoticed. One test covers an online match, the other a tutorial race.
 */
using Climbrace.Game.Battle;
using Climbrace.Game.Match;
using Climbrace.Game.Tests.Match;
using Climbrace.Game.Tests.Tutorial;
using Climbrace.Game.Tutorial;
using Climbrace.Rules.Sim;

namespace Climbrace.Game.Tests.Battle;

public class HudBandTests
{
    // The band is y 280 to 1000 on a screen 1280 high. Sprites have a transparent margin of 4.
    private const float HalfBandHeight = 360 - 4;

    private const int Seed = 7;

    /// <summary>The jumps of a good opponent on the course of <see cref="OnlineMatch"/>, up to a time in ms.</summary>
    internal static string PlanOpponent(int until)
    {
        // This host is disposed of before the method returns, so the match that uses the plan can
        // start its own. Map and seed have to be those of the match, or the jumps would not fit
        // its course.
        using var host = TestHost.Start();
        using var race = new SoloRace(
            VuzaMapSpecTable.get.FindSpec(1)!, Seed, VuzaCharacter.NewIntance(1001), pPlayerIdx: 1);
        var jumps = new LookAheadPlayer(race, LookAheadPlayer.cSkilled, Seed).Play();
        // Gives the times as "320,640," with a comma after the last one too. Cutting off at the
        // first late time relies on their rising order.
        return string.Concat(jumps.TakeWhile(time => time < until).Select(time => $"{time},"));
    }

    [Fact]
    public void NoPanelCoversTheCourseAroundThePlayerDuringAWholeRace()
    {
        using var match = OnlineMatch.Start(PlanOpponent(until: 30_000));
        var ui = match.Stage.vUi;
        // Plays for the local player until a game over ends the loop.
        Scenes.Place(new SceneObject("AutoPlayer").With(new StageAutoPlayer { vStage = match.Stage }));
        HashSet<string> seen = [];
        HashSet<string> intruders = [];

        for (int frame = 0; match.Protocol.aControlVuzaPlayer!.aGameOverState == VuzaPlayer.GameOverState.None; frame++)
        {
            // The first press opens the box for giving up, the second closes it 60 frames or two
            // seconds later. The race runs on.
            if (frame is 100 or 160)
                match.Host.Press(Key.Escape);
            if (frame == 200)
                match.Host.Tap(ui.vEmoticonMgr.Object.FindDescendant("Open")!);
            Inspect(ui, seen, intruders);
            match.Host.Step(1 / 30f);
        }

        Assert.Empty(intruders);
        Assert.Superset(
            new HashSet<string> { "Standings", "OppPlayerSkill", "OtherPlayer", "EndCounter", "Up", "List", "OuterBG" },
            seen);
    }

    /// <summary>The steps that pause the race may cover the course. Hints and missions must not.</summary>
    [Fact]
    public void NoPanelCoversTheCourseDuringATutorialRace()
    {
        using var match = new TutorialMatch(TutorialVersion.Pages, wins: 0);
        match.PlayUntil(() => match.IsIn(StageProtocol.GameState.Play));
        var ui = match.Stage.vUi;
        HashSet<string> seen = [];
        HashSet<string> intruders = [];

        int frame = 0;
        match.PlayUntil(() =>
        {
            // Looks at one frame in three. The counter comes first in the condition so that it
            // also advances during pauses.
            if (frame++ % 3 == 0 && !match.Stage.aTutorialPause && match.Tutorial is null)
                Inspect(ui, seen, intruders);
            return match.Player.aGameOverState != VuzaPlayer.GameOverState.None || !match.IsIn(StageProtocol.GameState.Play);
        });

        Assert.Empty(intruders);
        Assert.Superset(new HashSet<string> { "Mission", "Hint", "Standings" }, seen);
    }

    /// <summary>Collects the names of the visible panels, and the paths of those in the band.</summary>
    private static void Inspect(StageUi_UGUI ui, HashSet<string> seen, HashSet<string> intruders)
    {
        // The alpha of a graphic is multiplied by that of the canvas groups above it. At .5 inside
        // a group of .1 it comes to .05 and is ignored.
        foreach (var graphic in ui.Object.AllInChildren<Graphic>().Where(graphic => IsVisiblePanel(graphic, ui)))
        {
            var path = SelfAndParents(graphic).Select(node => node.Name).ToList();
            // The names of all parents are added too, so a container counts as seen as soon as one
            // graphic in it is visible.
            seen.UnionWith(path);
            // The path is cut after three names, which tells where the graphic is without listing
            // the whole tree.
            if (EntersBand(graphic, ui.vUiCamera))
                intruders.Add(string.Join(" in ", path.Take(3)));
        }
    }

    /// <summary>Elements that follow a character and the tap panel may cover the course.</summary>
    private static bool IsVisiblePanel(Graphic graphic, StageUi_UGUI ui) =>
        graphic is { IsActiveAndEnabled: true } and not TouchArea
        && SelfAndParents(graphic)
            .Aggregate(graphic.Alpha, (alpha, node) => alpha * (node.Get<CanvasGroup>()?.Alpha ?? 1)) > .1f
        && !SelfAndParents(graphic).Any(node =>
            node == ui.vTouchInputPanel || ui.vPlayerHuds.Any(hud => hud.vActorAnchor.Object == node));

    private static bool EntersBand(Graphic graphic, Camera camera)
    {
        // Two opposite corners give the panel's extent in pixels from the screen's centre. They
        // are sorted because a turned panel may swap them. A panel from 340 to 420 enters the
        // band, as 340 is less than 356; one from 360 to 420 does not.
        var area = graphic.Rect.Area;
        float first = FromCentre(area.Left, area.Bottom);
        float second = FromCentre(area.Right, area.Top);
        return Math.Min(first, second) < HalfBandHeight && Math.Max(first, second) > -HalfBandHeight;

        float FromCentre(float x, float y) =>
            camera.WorldToScreen(graphic.Transform.ToWorld(new(x, y, 0))).Y - Screen.Height / 2f;
    }

    private static IEnumerable<SceneObject> SelfAndParents(Graphic graphic)
    {
        for (var node = graphic.Transform; node is not null; node = node.Parent)
            yield return node.Object;
    }
}
