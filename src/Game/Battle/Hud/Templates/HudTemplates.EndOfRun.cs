namespace Climbrace.Game.Battle;

/// <summary>What is shown when a run is over: the own record, the opponent's last moment, and who is watched.</summary>
public static partial class HudTemplates
{
    private static INode[] _EndOfRun(StageUi_UGUI pUi)
    {
        pUi.vGameOverRecordObj = Ui.Image("Record", "Common/toast", 400, 140,
            Ui.Image("Icon", "Common/icon-height").Scaled(.85f).At(-110, 0),
            Ui.Text("Height", size: 68).Tinted(cGold).At(40, 2)).At(-30, 226).Inactive().Object;
        pUi.vGameOverRecordObj.With(new PopUpObject());
        pUi.vGameOverObserverPrevMsg = Ui.Image("GaveUp", "Common/toast", 440, 108,
            Ui.Label("Text", "Ui_GaveUp", 24).Stretch(24, 4, 24, 0)).At(-30, 98).Inactive().Object;
        pUi.vNowObserverMsg = Ui.Image("Watching", "Common/toast", 490, 96,
            Ui.Image("Icon", "Common/icon-camera").Scaled(.62f).At(-186, 2),
            Ui.Label("Text", "Ui_Watching", 28).Stretch(100, 4, 32, 0)).Anchor(.5f, 0).At(-20, 112).Inactive().Object;
        return [pUi.vGameOverRecordObj, pUi.vGameOverObserverPrevMsg, pUi.vNowObserverMsg, .. _OtherPlayer(pUi), _EndOfMatch(pUi)];
    }

    /// <summary>That the time is up, and who has won.</summary>
    private static StageUIPVPOverPopUp_UGUI _EndOfMatch(StageUi_UGUI pUi)
    {
        var height = Ui.Text("Height", size: 44).Tinted(cGold).Stretch(32, 6, 32, 0).ShrinkToFit();
        var end = pUi.vPVPOverPopUp = new() { vUi = pUi, vGameOver = Ui.Title("Ui_TimeUp"), vHeight = height };
        var ribbon = Ui.Ribbon("TimeUp", 600, end.vGameOver).Anchor(.5f, 1).At(0, -210);
        ribbon.With(new PopUpObject());
        var board = Ui.Image("Result", "Common/toast", 560, 124, end.vHeight).Anchor(.5f, 0).At(0, 240);
        board.With(new PopUpObject());
        return Ui.Group("PVPOver", ribbon, board).Stretch().Inactive().With(end);
    }

    /// <summary>Low and beside the ladder, which would cover the picture in the frame: that comes from a camera of its own.</summary>
    private static INode[] _OtherPlayer(StageUi_UGUI pUi)
    {
        var lens = new Camera { Depth = 2, FieldOfView = 86, CullingMask = 1 << RenderLayer.cMatchUi, Background = Color.Parse("#e8603a") };
        pUi.vOppPlayerGameOverCamera = new SceneObject("OtherPlayerCamera").With(lens).Inactive().Object;
        pUi.vOppPlayerGameOverFlame = _OtherPlayerFlame();
        pUi.vOppPlayerBottomRight = Ui.Image("OtherPlayer", "Common/portrait-rival", 328, 276,
            Ui.Image("Height", "Common/counter", 168, 60,
                Ui.Image("Icon", "Common/icon-height").Scaled(.5f).At(-52, 2),
                pUi.vOppPlayerGameOverHeightText = Ui.Text("Text", size: 30).At(20, 1)).Scaled(.8f).At(-92, 126)).Anchor(.5f, 0).At(-40, 374).Inactive().Object;
        pUi.vOppPlayerBottomRight.With(new CameraFrame(lens, pUi.vUiCamera));
        pUi.vOppPlayerGameOverMsgText = Ui.Text("Text", size: 26).Stretch(24, 4, 24, 0).ShrinkToFit();
        pUi.vOppPlayerGameOverMsgText.IsPlain = true;
        pUi.vOppPlayerGameOverMsgObj = Ui.Image("OtherPlayerOut", "Common/toast", 340, 84, pUi.vOppPlayerGameOverMsgText)
            .Anchor(.5f, 0).At(-40, 230).Inactive().Object;
        return [pUi.vOppPlayerBottomRight, pUi.vOppPlayerGameOverMsgObj];
    }

    /// <summary>Behind the opponent. It lies in a rig that is turned for a camera, and turns its pictures back.</summary>
    private static SceneObject _OtherPlayerFlame()
    {
        var pictures = new SceneObject("Pictures",
            WorldArt.SpriteObject("BackL", "Flame/Flame/back").At(-.4f, -.2f), WorldArt.SpriteObject("BackR", "Flame/Flame/back").At(.4f, -.2f),
            WorldArt.SpriteObject("MiddleL", "Flame/Flame/middle").At(-.25f, -.35f, -.01f),
            WorldArt.SpriteObject("MiddleR", "Flame/Flame/middle").At(.45f, -.35f, -.01f)).Scaled(1.8f);
        pictures.Transform.LocalEuler = new(78, 0, 180);
        return new SceneObject("OtherPlayerFlame", pictures) { Layer = RenderLayer.cMatchUi }.Inactive();
    }
}
