/*
 * Builds a vertical ladder with one slider per player, and the arrows that give the distance to an
 * opponent. _Ladder puts each slider from _HeightSlider into a slot and stores both on pUi, and
 * _Indicators gives every player an up and a down arrow from _RivalArrow. The pieces are only laid
 * out here; values, positions and visibility are left to the components attached to them.
 */
using Climbrace.Game.Services;

namespace Climbrace.Game.Battle;

/// <summary>How the climbers stand to each other: the ladder of heights at the right edge, and arrows to an opponent out of sight.</summary>
public static partial class HudTemplates
{
    /// <summary>
    /// Shorter than the track's 654, which leaves (654 - 618) / 2 = 18 units free at either end.
    /// </summary>
    private const float cLadderLength = 618;

    private static SceneObject _Ladder(StageUi_UGUI pUi)
    {
        // Writes into vPlayerHeightSliders, so that array must already exist with room for
        // cPlayerCount entries.
        pUi.vHeightLightOrder = Ui.Repeat(cPlayerCount, i => Ui.Group($"Slot{i}", pUi.vPlayerHeightSliders[i] = _HeightSlider(i)));
        pUi.vHeightLightOrderRoot = Ui.Group("Ladder",
        [
            Ui.Image("Track", "Common/ladder", 46, 654),
            Ui.Image("Top", "Common/ladder-top").Scaled(.9f).At(4, 355),
            .. pUi.vHeightLightOrder,
        ]);
        pUi.vHeightLightOrderRoot.With(new LadderVeil(pUi.vStage));
        return pUi.vHeightLightOrderRoot.Anchor(1, .5f).At(-28, 69);
    }

    /// <summary>Its marker stands where the player's best height is; the fill reaches up to it.</summary>
    private static StagePlayerHeightSlider_UGUI _HeightSlider(int pPlayerIdx)
    {
        // vGauge and sliderColor are parallel: entry 0 is the plain fill with orange, entry 1 the
        // rival's fill with blue. The portrait and fill are made here because the marker and the
        // bar below need them.
        var slider = new StagePlayerHeightSlider_UGUI
        {
            vGauge = [Ui.SpriteAt("Common/ladder-fill")!, Ui.SpriteAt("Common/ladder-fill-rival")!],
            sliderColor = [Color.Parse("#ff8f45"), Color.Parse("#5fabff")],
            vPortrait = Ui.Image("Portrait", $"Profile/portrait_{pPlayerIdx + 1}", 46, 46).At(-52, 0),
            vFill = Ui.Image("Fill", "Common/ladder-fill", 16, 0),
        };
        slider.vPortrait.With(new DownloadProfileImage());
        slider.vMarker = Ui.Group("Marker",
            Ui.Image("Height", "Common/counter", 142, 60, slider.vHeightLabel = Ui.Text("Text", size: 39).At(0, 2)).Scaled(.56f).At(-122, 0),
            slider.vPortrait,
            slider.vPortraitBG = Ui.Image("Frame", "Common/ladder-marker-line").Scaled(.84f),
            slider.vNationalFlag = Ui.Image("Flag", "CountryIcons/0", 28, 20).At(-76, -22),
            slider.vHyperGauge = Ui.Image("Hyper", "Common/icon-streak").Scaled(.42f).At(-32, 24).Object,
            slider.vEmoticonRoot = Ui.Group("Emoticons").Scaled(.4f).At(-52, 62).Transform).Transform;
        slider.vMarker.Object.With(new CanvasGroup());

        // The slider moves Place as its thumb. The marker is a child of it, so it can be shifted
        // on its own without a conflict with the slider.
        var place = Ui.Group("Place", slider.vMarker);
        var bar = Ui.Group("Bar", slider.vFill, place).Sized(16, cLadderLength).With(new Slider { Fill = slider.vFill, Thumb = place, IsVertical = true });
        slider.vHeightSliders = [bar];
        var root = Ui.Group($"HeightSlider{pPlayerIdx}", bar);
        root.With(new Animator(HudClips.HeightSlider));
        return root.With(slider);
    }

    /// <summary>Two places at the left edge, and for each player an indicator that takes the one that it needs.</summary>
    private static INode[] _Indicators(StageUi_UGUI pUi)
    {
        var upper = Ui.Group("UpperIndicator").Anchor(0, 1).At(66, -196);
        var lower = Ui.Group("LowerIndicator").Anchor(0, 0).At(66, 120);
        pUi.vPlayerIndicators = Ui.Repeat(cPlayerCount, i =>
        {
            // Both anchors go to every indicator, since it may need either one during the race.
            var indicator = new StagePlayerIndicator_UGUI { vUpperPlayerIndicatorRoot = upper.Transform, vLowerPlayerIndicatorRoot = lower.Transform };
            indicator.vUpperDirectionObject = _RivalArrow("Up", "Common/rival-up", -56, indicator.vUpperDistanceLabel = Ui.Text("Distance", size: 24));
            indicator.vLowerDirectionObject = _RivalArrow("Down", "Common/rival-down", 56, indicator.vLowerDistanceLabel = Ui.Text("Distance", size: 24));
            return Ui.Group($"Indicator{i}", indicator.vUpperDirectionObject, indicator.vLowerDirectionObject).With(indicator);
        });
        return [upper, lower, .. pUi.vPlayerIndicators];
    }

    private static SceneObject _RivalArrow(string pName, string pPicture, float pTextY, Text pDistance)
    {
        var arrow = Ui.Group(pName, Ui.Image("Arrow", pPicture).Scaled(.92f), pDistance.At(0, pTextY)).Inactive();
        // The sign of pTextY also chooses the clip: -56 puts the text below an up arrow and nudges
        // up, 56 puts it above a down arrow and nudges down. Picture and sign must therefore
        // agree.
        arrow.With(new ClipPlayer(pTextY < 0 ? HudClips.NudgeUp : HudClips.NudgeDown));
        return arrow;
    }
}
