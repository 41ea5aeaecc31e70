/*
 * Builds the panels for the end of a run and stores them on the StageUi_UGUI it is given. They
 * start switched off, and both methods merely return the nodes, so the caller has to put them into
 * a canvas. The fields hold the panels' objects, so each panel can be shown without the others.
 */
using Climbrace.Game.Presentation;
using Climbrace.Host;

namespace Climbrace.Game.Battle;

/// <summary>What is shown when a run is over: the own record, the opponent's last moment, and who is watched.</summary>
public static partial class BattleTemplates
{
    private static INode[] _EndOfRun(StageUi_UGUI pUi)
    {
        // This panel and the message below it are 132 apart, more than half their heights together
        // (70 + 54), so they do not overlap when both are shown.
        pUi.vGameOverRecordObj = Ui.Image("Record", "Common/toast", 400, 140,
            Ui.Image("Icon", "Common/icon-height").Scaled(.85f).At(-110, 0),
            Ui.Text("Height", size: 68).Tinted(cGold).At(40, 2)).At(-70, 80).Off().Object;
        pUi.vGameOverRecordObj.With(new PopUpObject());
        pUi.vGameOverObserverPrevMsg = Ui.Image("GaveUp", "Common/toast", 440, 108,
            Ui.Label("Text", "Ui_GaveUp", 24).Stretch(24, 4, 24, 0)).At(-70, -52).Off().Object;
        pUi.vNowObserverMsg = Ui.Image("Watching", "Common/toast", 560, 96,
            Ui.Image("Icon", "Common/icon-camera").Scaled(.62f).At(-220, 2),
            Ui.Label("Text", "Ui_Watching", 28).Stretch(100, 4, 32, 0)).Anchor(.5f, 0).At(0, 112).Off().Object;
        // The spread puts the other player's two panels into the same flat list as the three
        // above.
        return [pUi.vGameOverRecordObj, pUi.vGameOverObserverPrevMsg, pUi.vNowObserverMsg, .. _OtherPlayer(pUi)];
    }

    /// <summary>In the lower right corner. The picture in the frame comes from a camera of its own.</summary>
    private static INode[] _OtherPlayer(StageUi_UGUI pUi)
    {
        pUi.vOppPlayerBottomRight = Ui.Image("OtherPlayer", "Common/portrait-rival", 328, 276,
            Ui.Image("Height", "Common/counter", 168, 60,
                Ui.Image("Icon", "Common/icon-height").Scaled(.5f).At(-52, 2),
                pUi.vOppPlayerGameOverHeightText = Ui.Text("Text", size: 30).At(20, 1)).Scaled(.8f).At(-76, 92)).Anchor(1, 0).At(-176, 374).Off().Object;
        pUi.vOppPlayerGameOverMsgText = Ui.Text("Text", size: 26).Stretch(24, 4, 24, 0).Shrinking();
        pUi.vOppPlayerGameOverMsgText.IsPlain = true;
        // A sibling of the portrait and not its child: it shares the corner and x = -176, yet can
        // be shown while the portrait is off.
        pUi.vOppPlayerGameOverMsgObj = Ui.Image("OtherPlayerOut", "Common/toast", 340, 84, pUi.vOppPlayerGameOverMsgText).Anchor(1, 0).At(-176, 230).Off().Object;
        return [pUi.vOppPlayerBottomRight, pUi.vOppPlayerGameOverMsgObj];
    }
}
