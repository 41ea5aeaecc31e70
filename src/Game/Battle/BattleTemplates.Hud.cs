/*
 * Builds the canvas of a race and fills a StageUi_UGUI with references to its parts. The
 * assignments inside the child list do both at once: they store a node on ui and pass it on as a
 * child. The huds, indicators and sliders are indexed by player, so the same index means the same
 * player in all three.
 */
using Climbrace.Game.Presentation;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>The interface of a race.</summary>
public static partial class BattleTemplates
{
    private const int cPlayerCount = 2;

    public static StageUi_UGUI Hud(Stage pStage)
    {
        // The slider array needs its length here, because the lambda that builds the slots fills
        // it by index.
        var ui = new StageUi_UGUI { vStage = pStage, vPlayerHeightSliders = new StagePlayerHeightSlider_UGUI[cPlayerCount] };
        var canvas = Ui.Canvas("MainCanvas_Depth0", [
            Ui.TouchArea("ChargeArea", 720, 1280).Stretch().With(new StageChargeArea { vStage = pStage }),
            .. ui.vPlayerHuds = Ui.Each(cPlayerCount, _PlayerHud),
            .. ui.vPlayerIndicators = Ui.Each(cPlayerCount, i => Ui.Group($"Indicator{i}").With(new StagePlayerIndicator_UGUI()).Off()),
            .. ui.vHeightLightOrder = Ui.Each(cPlayerCount, i =>
                Ui.Group($"Slot{i}", ui.vPlayerHeightSliders[i] = Ui.Group($"HeightSlider{i}").With(new StagePlayerHeightSlider_UGUI()).Off()).At(-300, 0)),
            ui.vLapTimeLabel = Ui.Text("LapTime", size: 44).Anchor(.5f, 1).At(0, -56),
            ui.vCurrentHeightLabel = Ui.Text("CurrentHeight").Anchor(.5f, 1).At(0, -123),
            Ui.Group("Emoticons").With(ui.vEmoticonMgr = new() { vStageUi = ui }),
            ui.vGameStartCount = Ui.Group("GameStartCount").Off(),
            ui.vPopUpPanel = Ui.Group("PopUpPanel").Off(),
            ui.vBottomMessageObj = Ui.Group("BottomMessage", ui.vBottomMessageText = Ui.Text("Text")).Anchor(.5f, 0).At(0, 40).Off(),
            ui.vTouchInputPanel = Ui.Group("TouchInputPanel").With(ui.vTouchInput = new()).Off().Object,
            ui.vOppPlayerBottomRight = Ui.Group("OppPlayerBottomRight").Off(),
            Ui.Group("CanvasTransRoot").Stretch(),
        ]);
        // cWorldMask leaves this layer out, so cameras with that mask do not draw the interface.
        canvas.Object.Layer = RenderLayer.cMatchUi;
        return canvas.With(ui);
    }

    private static StagePlayerHudEx_UGUI _PlayerHud(int pPlayerIdx)
    {
        var hud = new StagePlayerHudEx_UGUI();
        // The gauge starts switched off and the info part on; of the latter the hud keeps the
        // CanvasGroup.
        return Ui.Group($"PlayerHud{pPlayerIdx}", hud.vGaugeRoot = Ui.Group("Gauge").Off(), hud.infoRootCanvas = Ui.Group("Info").With(new CanvasGroup())).With(hud);
    }
}
