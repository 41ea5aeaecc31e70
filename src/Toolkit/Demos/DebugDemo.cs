/*
 * Puts the debug components on one screen above a small world, with buttons that draw shapes,
 * write messages and play a cutscene. Scene wires them together: the touch panel is given to the
 * object generator, whose template is the same _Coin method that makes the first coin, and the
 * cutscene tester gets its Director from _Cutscene. The class itself holds no state, so the
 * handlers work on local variables of Scene that they capture.
 */
namespace Climbrace.Toolkit;

/// <summary>The debug overlays above a ground on which a tap drops a coin.</summary>
public static class DebugDemo
{
    public const string cScene = "ToolkitDebug";

    /// <summary>
    /// How long the axis, plane and circle stay visible. The sphere is created without a time.
    /// </summary>
    private const float cShapeSeconds = 5;

    public static INode[] Scene()
    {
        var camera = new SceneObject("Camera") { Tag = Camera.MainTag }
            .With(new Camera { FieldOfView = 40, Background = Color.Parse(Theme.MenuBackground) })
            .With(new CameraTargeting { vViewOffset = new(0, 6, 0), vViewAngles = new(40, 20, 0) });
        var cutscenes = new SceneObject("Cutscenes").At(0, 0, 6)
            .With(new CutsceneTester { vCutscenes = [Templates.Of(_Cutscene)] });
        var panel = Ui.TouchArea("Panel", 0, 0).With(new TouchPanel());
        var messages = _Line("Messages", 9).With(new StackLabelDebug { vShowTime = 2 });
        // Kept in a variable because FpsGuiText is attached to this label and also needs it as its
        // output.
        var rawRate = _Line("FpsGuiText", 2);
        // Position and spacing are fractions of the screen size, read once here. On a screen 1000
        // high the first line is at 160 and the next ones 22 apart, so five lines take about 110.
        var log = Ui.Group("Log").With(new GUITextLogger
        {
            scrollLineCount = 5,
            guiTextPrefab = Templates.Of(() => Ui.Text("LogLine", size: Theme.Small)),
            guiTextPosition = new(Screen.Width * .04f, Screen.Height * .16f, 0),
            guiTextOffset = new(0, Screen.Height * .022f, 0),
        });

        return
        [
            camera,
            DemoUi.Ground(),
            _Coin(),
            cutscenes,
            DemoUi.Marker("LayoutGuide", "Common/icon-flag").With(new DebugObject()),
            DemoUi.Screen("Debug",
                panel,
                _Line("FPSDisplay", 0).With(new FPSDisplay { applicationExitKey = Key.X }),
                _Line("FpsLabel", 1).With(new FpsLabel()),
                rawRate.With(new FpsGuiText { vGUIText = rawRate }),
                _Line("SysInfo", 3).With(new SysInfoLabel()),
                _Line("DeviceInfo", 6).With(new Test_DeviceInfo()),
                messages,
                log,
                Ui.Text("Count", size: Theme.Label).Anchor(.5f, 0).At(0, 140)
                    .With(new TextAssetLabel { vTextAsset = "Tap the ground. T plays the cutscene, X quits." })
                    .With(new ObjectGenerator { vTouchPanel = panel, vObjectTemplate = Templates.Of(_Coin) }),
                DemoUi.ButtonRow(0,
                    ("Shapes", _DrawShapes),
                    ("Message", ShowMessage),
                    ("Cutscene", cutscenes.Play))),
        ];

        // Sends one text straight to the stacked label and another through Logger. The frame
        // number in both lets you match them.
        void ShowMessage()
        {
            messages.AddString($"Frame {HostTime.Frame}", Color.Parse(Theme.Gold));
            Logger.Log($"a log line of frame {HostTime.Frame}");
        }
    }

    /// <summary>
    /// Row n hangs 120 + 28n below the top edge, so row 0 is at -120 and row 9 at -372. The callers
    /// skip rows 4, 5, 7 and 8, which leaves the labels in rows 3 and 6 room for several lines.
    /// </summary>
    private static Text _Line(string pName, int pRow) =>
        Ui.Text(pName, size: Theme.Small, align: Alignment.UpperLeft).Sized(Theme.ContentWidth, 120)
            .Anchor(.5f, 1).Pivot(.5f, 1).At(0, -120 - pRow * 28);

    private static SceneObject _Coin() => DemoUi.Marker("Coin", "Common/gold-big");

    private static Director _Cutscene()
    {
        // The times 0, .4 and .8 pair with the heights 0, 4 and 0. The track finds its target by
        // name, so "Diamond" must match the child created below.
        var hop = new Clip("Hop") { { Clip.At, 0, .4, .8 }, { Clip.MoveY("Diamond"), 0, 4, 0 } };
        // Shakes the camera at .75, just before the diamond lands at .8. The call goes to the
        // TestScr attached below.
        hop.Add<TestScr>(.75, script => script.CamShake());
        return new SceneObject("Hop", DemoUi.Marker("Diamond", "Common/diamond-big"))
            .With(new TestScr()).With(new Director(hop));
    }

    private static void _DrawShapes()
    {
        // Without a depth test the axis stays visible through the ground, whereas the plane and
        // circle can be hidden by what stands in front of them.
        DebugUtil.DrawAxis(pScale: 5, cShapeSeconds, pDepthTest: false);
        DebugUtil.DrawPlaneY(new(-6, -6, 12, 12), pY: 0, Color.White, cShapeSeconds, pDepthTest: true);
        DebugUtil.DrawCircleY(default, pRadius: 4, Color.Parse(Theme.Gold), cShapeSeconds, pDepthTest: true);
        DebugUtil.CreateSphere(new(0, 5, 0), pScale: 1.5f);
    }
}
