/*
 * Builds one row per player with portrait, height and a progress bar, and the indicators for an
 * opponent out of view. _Standings wraps the rows in slots at fixed positions and stores rows,
 * slots and root on pUi. _Indicators makes two shared anchors, and for each player an indicator
 * holding both arrows, which _OpponentArrow builds inactive. Showing, ordering and updating them
 * is left to the code that reads those references.
 */
namespace Climbrace.Game.Battle;

// The standings at the top right, and the arrows to an opponent who is off screen.
public static partial class HudTemplates
{
    /// <summary>
    /// Slot 0 is at y = 0 and slot 1 at -76. The rows are 80 high, so neighbours overlap by 4
    /// units.
    /// </summary>
    private const float cStandingsRowSpacing = 76;

    /// <summary>
    /// The fader's condition reads vGameOverObserverPrevMsg, which Hud creates later, in _EndOfRun.
    /// This works because the condition is not evaluated while the HUD is being built.
    /// </summary>
    private static SceneObject _Standings(StageUi_UGUI pUi)
    {
        pUi.vPlayerHeightSliders = Ui.Repeat(cPlayerCount, _StandingsRow);
        pUi.vHeightLightOrder = Ui.Repeat(cPlayerCount, i =>
            Ui.Group($"Slot{i}", pUi.vPlayerHeightSliders[i]).At(0, -cStandingsRowSpacing * i));
        // The crown is a child of the root and not of a row, so it marks the first slot whichever
        // row that slot holds.
        pUi.vHeightLightOrderRoot = Ui.Group("Standings",
        [
            .. pUi.vHeightLightOrder,
            Ui.Image("Crown", "Common/icon-crown").Scaled(.34f).Rotated(28).At(-94, 32),
        ]);

        // After giving up, the standings stay beside the player's record.
        pUi.vHeightLightOrderRoot.With(new HudFader(() => pUi.aIsRacing || pUi.vGameOverObserverPrevMsg.Active));
        return pUi.vHeightLightOrderRoot.Anchor(1, 1).At(-118, -54);
    }

    private static StagePlayerHeightSlider_UGUI _StandingsRow(int pPlayerIdx)
    {
        // Entry 0 of vGauge belongs with entry 0 of sliderColor, and entry 1 with entry 1.
        var row = new StagePlayerHeightSlider_UGUI
        {
            vGauge = [Ui.SpriteAt("Common/ladder-fill")!, Ui.SpriteAt("Common/ladder-fill-rival")!],
            sliderColor = [Color.Parse(Theme.Gold), Color.Parse("#5fabff")],
            aGrayColor = Color.Parse("#7d84ad"),
            vPortrait = Ui.Image("Portrait", "Profile/portrait_default", 52, 52),
            vFill = Ui.Image("Fill", "Common/ladder-fill", 16, 0),
        };
        row.vPortrait.With(new DownloadProfileImage());

        // The fill sprites are upright, so the bar is a vertical slider turned on its side.
        var bar = Ui.Group("Bar", row.vFill).Sized(16, 160).Scaled(.7f).Rotated(-90).At(34, -17)
            .With(new Slider { Fill = row.vFill, IsVertical = true });
        row.vHeightSliders = [bar];

        // The track is 248 * .5 = 124 long and the turned bar 160 * .7 = 112. They share a centre,
        // so 6 units of track show at either end.
        var root = Ui.Group($"Row{pPlayerIdx}", Ui.ListRow("Content", 220, 80,
            Ui.Image("Track", "Common/slider", 248, 40).Scaled(.5f).At(34, -17),
            bar,
            row.vHeightLabel = Ui.Text("Height", size: Theme.Body).RightAligned(100).At(90, 13),
            row.vHyperGauge = Ui.Image("Hyper", "Common/icon-streak").Scaled(.4f).At(-14, 14).Object,
            Ui.Group("Player",
                row.vPortrait,
                row.vPortraitBG = Ui.Image("Frame", "Common/portrait-line").Scaled(.68f),
                row.vNationalFlag = Ui.Image("Flag", "CountryIcons/0").Scaled(.27f).At(24, -22),
                row.vEmoticonRoot = Ui.Group("Emoticons").Scaled(.36f).Transform).At(-68, 2)));
        root.With(new Animator(HudClips.StandingsRow));
        return root.With(row);
    }

    /// <summary>The two anchors, and one indicator per player that moves to the anchor it needs.</summary>
    private static INode[] _Indicators(StageUi_UGUI pUi)
    {
        var upper = Ui.Group("UpperIndicator").Anchor(0, 1).At(66, -172);
        // Low enough for the distance to stay clear of the tutorial's missions and hints.
        var lower = Ui.Group("LowerIndicator").Anchor(1, 0).At(-68, 80);
        pUi.vPlayerIndicators = Ui.Repeat(cPlayerCount, i =>
        {
            // The distance labels are created here because the arrows take them as children, while
            // the indicator keeps them to set their text.
            var indicator = new StagePlayerIndicator_UGUI
            {
                vUpperPlayerIndicatorRoot = upper.Transform,
                vLowerPlayerIndicatorRoot = lower.Transform,
                vUpperDistanceLabel = Ui.Text("Distance", size: Theme.Label),
                vLowerDistanceLabel = Ui.Text("Distance", size: Theme.Label),
            };
            return Ui.Group($"Indicator{i}",
                    indicator.vUpperDirectionObject = _OpponentArrow(pIsUp: true, indicator.vUpperDistanceLabel),
                    indicator.vLowerDirectionObject = _OpponentArrow(pIsUp: false, indicator.vLowerDistanceLabel))
                .With(indicator);
        });
        return [upper, lower, .. pUi.vPlayerIndicators];
    }

    private static SceneObject _OpponentArrow(bool pIsUp, Text pDistance)
    {
        // The label goes on the arrow's tail side: below an arrow that points up, above one that
        // points down.
        float labelY = pIsUp ? -64 : 64;
        return Ui.Group(pIsUp ? "Up" : "Down",
                Ui.Image("Arrow", pIsUp ? "Common/rival-up" : "Common/rival-down").Scaled(.92f),
                Ui.Image("Backing", "Common/counter", 130, 60).Scaled(.7f).At(0, labelY),
                pDistance.At(0, labelY + 1))
            .Inactive().With(new ClipPlayer(pIsUp ? HudClips.NudgeUp : HudClips.NudgeDown)).Object;
    }
}
