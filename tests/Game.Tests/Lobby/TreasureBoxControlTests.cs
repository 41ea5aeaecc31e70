/*
 * Checks the box's effects by looking at which effect objects are active and at the scale the
 * opening animation starts from.
 */
using Climbrace.Game.Lobby;

namespace Climbrace.Game.Tests.Lobby;

public class TreasureBoxControlTests
{
    [Fact]
    public void AnEffectRestartsAloneAndAllAreHiddenWhenTheBoxReappears()
    {
        using var host = TestHost.Start();
        var open = Ui.Group("Open").Animated(UiMovement.PopIn());
        var idle = Ui.Group("Idle");
        var box = Scenes.Place(
            Ui.Group("Box", open, idle).With(new QB3DUI_TreasureBoxControl { BoxOpenFX = open, BoxFXIdle = idle }));
        box.FXIdle();
        box.FXOpen();
        host.Run(1);

        // The restart puts the pop-in back to scale 0 although it had finished, and leaves the
        // idle effect on.
        box.FXOpen();
        box.FXStomp(); // not set
        Assert.Equal((0, true), (open.Transform.LocalScale.X, idle.Active));

        box.Object.Active = false;
        box.Object.Active = true;
        Assert.Equal((false, false), (open.Active, idle.Active));
    }
}
