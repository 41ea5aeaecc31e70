namespace Climbrace.Game.Tests.Battle;

public class StandingsTests
{
    /// <summary>The distance outside the viewport is in world units, the lead in metres.</summary>
    [Theory]
    [InlineData(.11f, 37, "UpperIndicator", "37m")]
    [InlineData(.1f, 37, null, null)]
    [InlineData(0, 37, null, null)]
    [InlineData(-.1f, -37, null, null)]
    [InlineData(-.11f, -1234, "LowerIndicator", "1234m")]
    [InlineData(-3, 0, null, null)]
    public void AnArrowPointsToAnOpponentOutsideTheViewport(float beyond, int lead, string? anchor, string? text)
    {
        using var race = RaceWithView.Start(RaceWithView.Role.Bot);
        var arrow = race.View.aIndicator!;
        arrow.UpdateDistance(beyond, lead);

        bool up = arrow.vUpperDirectionObject.ActiveInHierarchy;
        bool down = arrow.vLowerDirectionObject.ActiveInHierarchy;
        Assert.Equal((anchor == "UpperIndicator", anchor == "LowerIndicator"), (up, down));
        if (anchor is null)
            return;
        Assert.Equal((anchor, Vector3.Zero), (arrow.Transform.Parent!.Object.Name, arrow.Transform.LocalPosition));
        Assert.Equal(text, (up ? arrow.vUpperDistanceLabel : arrow.vLowerDistanceLabel).Value.ToString());
    }

    /// <summary>The bar spans 500 m above and below the mean height, but never starts below the ground.</summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(200, 200, 2 / 7d)]
    [InlineData(600, 600, .5)]
    [InlineData(600, 1200, 1)]
    [InlineData(600, 50, 0)]
    public void TheBarComparesAPlayerWithTheMeanOfAll(int mean, int height, double value)
    {
        using var race = RaceWithView.Start();
        var slider = race.View.aHeightSlider!;
        race.Player.aMaxJumpHeight = GameConfig.get.GetJumpHeight(height);
        slider.UpdateHeight(GameConfig.get.GetJumpHeight(mean));
        Assert.Equal(value, slider.vHeightSliders[0].Value, 4);
        Assert.Equal($"{height:#,##0}m", slider.vHeightLabel.Value);
    }

    [Fact]
    public void PlayersWhoAreEquallyHighAreBothSeen()
    {
        using var race = RaceWithView.Start();
        var ui = race.Stage.vUi;
        ui.vPlayerHeightSliders[1].Init(race.Player);
        for (int frame = 0; frame < 60; frame++)
        {
            ui.ChangeHeightSlideParent(0, pFirst: true, 1);
            ui.ChangeHeightSlideParent(1, pFirst: false, 0);
            race.Host.Step();
        }

        float Height(int player) => race.Host.PixelOf(ui.vPlayerHeightSliders[player].vHeightLabel).Y;
        Assert.True(Height(1) - Height(0) > 35, $"{Height(1)} is too near to {Height(0)}");
        int Layer(int player) => ui.vPlayerHeightSliders[player].Transform.Parent!.SiblingIndex;
        Assert.True(Layer(0) > Layer(1), "the lower one lies in front");
    }
}
