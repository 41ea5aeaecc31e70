/*
 * Checks a check box's look and sound through simulated pointer input, first hovered and then
 * disabled.
 */
namespace Climbrace.Game.Tests.Presentation;

public class ToggleStyleTests
{
    [Fact]
    public void AToggleIsHighlightedWhileHoveredAndPaleAndSilentWhileDisabled()
    {
        using var host = TestHost.Start();
        EmptyScreen.Show();
        var toggle = Scenes.Place(Ui.CheckBox("Agree"), EmptyScreen.Layer);
        var image = toggle.Object.Get<Image>()!;

        host.PointerMove(360, 640);
        host.Step();
        Assert.Equal("-hover", image.Variant);
        Assert.Equal(Color.White, toggle.Mark!.Get<Image>()!.Color); // what is chosen stays bright

        // The pointer is still over the toggle, so disabling must itself end the hover look, and
        // the tap must neither check the box nor click.
        toggle.Enabled = false;
        host.Tap(toggle);
        Assert.Equal(("", Theme.DisabledAlpha), (image.Variant, toggle.Object.Get<CanvasGroup>()!.Alpha));
        Assert.False(toggle.IsChecked);
        Assert.DoesNotContain(host.Sounds, sound => sound.Clip == "CLICK_NORM");
    }
}
