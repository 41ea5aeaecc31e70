/*
 * Drives the TouchPanel of the camera demo with scripted pointer input. The first test replaces
 * the panel's delegates with recorders, plays the steps one frame at a time and compares the
 * joined record with the expected text. The other two leave the delegates alone and look at the
 * effect on the camera rig, with the MapControl beside the panel switched on or off.
 */
namespace Climbrace.Toolkit.Tests;

public sealed class TouchPanelTests() : DemoFixture(CameraDemo.cScene)
{
    // A step is "+", ">" or "-" (press, move, release), the finger and an x position; or "wait", "wheel", "off", "on".
    [Theory]
    [InlineData("+1:100 >1:101 -1:101", "click 101")]
    [InlineData("+0:100 -0:100 +0:100 -0:100", "click 100, click 100, double")]
    [InlineData("+1:100 >1:101 wait -1:101 +1:200 -1:200", "hold 100, unhold, held click 101, click 200")]
    [InlineData("+1:100 >1:101 >1:102 >1:150 wait -1:150", "start 102, 100 to 102, 102 to 150, end 150")]
    [InlineData("+1:100 +2:200 -1:100 -2:200", "")]
    [InlineData("+1:100 +2:200 +3:50 >3:10 -3:10 >2:300 >1:150", "zoom -1, zoom 0.5")]
    [InlineData("+1:100 >1:200 +2:300 >1:100", "start 200, 100 to 200, end 300, zoom -1")]
    [InlineData("+1:100 +2:200 >2:300 -1:100 >2:320 -2:320", "zoom -1, start 320, 300 to 320, end 320")]
    [InlineData("+1:100 +2:200 -2:200 >1:120 -1:120", "start 120, 100 to 120, end 120")]
    [InlineData("+1:100 >1:200 off -1:200 on +1:50 -1:50", "start 200, 100 to 200, end 200, click 50")]
    [InlineData(">0:100 wheel", "zoom -2")]
    public void TouchesBecomeGestures(string steps, string expected)
    {
        var panel = Find<TouchPanel>("MapPanel");
        var gestures = new List<string>();
        panel.aOnDragStartDelegate = (_, point) => gestures.Add($"start {point.X}");
        // The first move is measured from the press: a finger pressed at 100 still counts as a
        // click at 101, but at 102 it starts a drag that reports 100 to 102.
        panel.aOnDragMoveDelegate = (_, point, previous, _, _) => gestures.Add($"{previous.X} to {point.X}");
        panel.aOnDragEndDelegate = (_, point) => gestures.Add($"end {point.X}");
        panel.aOnClickDelegate = (_, point, isHeld) => gestures.Add($"{(isHeld ? "held " : "")}click {point.X}");
        panel.aOnDoubleClickDelegate = (_, _) => gestures.Add("double");
        // The delta is the loss of distance between the first two fingers, divided by 100: fingers
        // at 100 and 200 moving to 100 and 300 give -1, then 150 and 300 give 0.5. A third finger
        // changes nothing.
        panel.aOnZoomDelegate = (_, _, delta) => gestures.Add($"zoom {delta:0.##}");
        panel.aOnHoldDelegate = (_, point, isHolding) => gestures.Add(isHolding ? $"hold {point.X}" : "unhold");

        foreach (string step in steps.Split(' '))
        {
            switch (step)
            {
                case "wait": Host.Run(.5); break;
                case "wheel": Host.Scroll(1); break;
                // Switching the panel off in mid-drag ends the drag at its last position, and the
                // release that follows while it is off adds nothing.
                case "on" or "off": panel.Enabled = step == "on"; break;
                // In "+1:100" the character at index 1 is the finger and the text from index 3 is
                // x; y stays at 500.
                case ['+', ..]: Host.PointerDown(float.Parse(step[3..]), 500, step[1] - '0'); break;
                case ['>', ..]: Host.PointerMove(float.Parse(step[3..]), 500, step[1] - '0'); break;
                default: Host.PointerUp(float.Parse(step[3..]), 500, step[1] - '0'); break;
            }
            // Each step gets its own frame, so the panel sees presses, moves and releases one
            // after another.
            Host.Step();
        }

        Assert.Equal(expected, string.Join(", ", gestures));
    }

    [Fact]
    public void WithoutHandlersThePanelZoomsItsRigAndLogsClicks()
    {
        var panel = Find<TouchPanel>("MapPanel");
        panel.vQuaterViewCameraSet = QuaterViewCameraSet.main;
        Find<MapControl>("MapPanel").Enabled = false;

        Host.Tap(360, 640);
        Host.Scroll(1);
        Host.Step();

        // Assert.Single also proves that the click logged exactly one line; the prefix leaves the
        // last coordinate open.
        Assert.StartsWith("lClickPosition=<0, 0, ", Assert.Single(Host.Lines).Text);
        Assert.Equal(50, QuaterViewCameraSet.main!.vZoomOutPercent);
    }

    [Theory]
    [InlineData(true, false, true)]
    [InlineData(false, false, false)]
    [InlineData(false, true, true)]
    public void DragsReachTheRigThroughTheMapControlOrByDefault(bool hasMapControl, bool isDragEnabled, bool pans)
    {
        var panel = Find<TouchPanel>("MapPanel");
        panel.vQuaterViewCameraSet = QuaterViewCameraSet.main;
        panel.vIsEnableDrag = isDragEnabled;
        Find<MapControl>("MapPanel").Enabled = hasMapControl;

        Drag(new(300, 500), new(200, 500));

        // Dragging 100 to the left moves the view centre to the right. With the MapControl on,
        // this happens even though vIsEnableDrag is false.
        Assert.Equal(pans, QuaterViewCameraSet.main!.aViewCenter.X > 0);
    }
}
