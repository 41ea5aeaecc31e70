namespace Climbrace.Game.Tests.Presentation;

public class ToggleStyleTests
{
    [Fact]
    public void AToggleIsTintedWhileHoveredAndPaleAndSilentWhileDisabled()
    {
        using var host = TestHost.Start();
        EmptyScreen.Show();
        var toggle = Scenes.Place(Ui.CheckBox("Agree"), EmptyScreen.Layer);
        var image = toggle.Object.Get<Image>()!;

        host.PointerMove(360, 640);
        host.Step();
        Assert.NotEqual(Color.White, image.Color);

        toggle.Enabled = false;
        host.Tap(toggle);
        Assert.Equal((Color.White, Theme.DisabledAlpha), (image.Color, toggle.Object.Get<CanvasGroup>()!.Alpha));
        Assert.False(toggle.IsChecked);
        Assert.DoesNotContain(host.Sounds, sound => sound.Clip == "CLICK_NORM");
    }
}
