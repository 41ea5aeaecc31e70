/*
 * Checks the displays that compare the players' heights: the arrow for an opponent outside the
 * picture, the slider that places a player relative to the mean, and the order of two sliders at
 * the same height. Each test starts a race and calls the display's update methods with chosen
 * values, so no one has to climb that far.
 */
namespace Climbrace.Game.Tests.Battle;

public class HeightLadderTests
{
    /// <summary>In units of the world beyond an edge of the picture, and in meters.</summary>
    [Theory]
    [InlineData(.11f, 37, "UpperIndicator", "37m")]
    [InlineData(.1f, 37, null, null)]
    [InlineData(0, 37, null, null)]
    [InlineData(-.1f, -37, null, null)]
    [InlineData(-.11f, -1234, "LowerIndicator", "1234m")]
    [InlineData(-3, 0, null, null)]
    public void AnArrowTellsWhereAnOpponentIsWhoHasLeftThePicture(float beyond, int lead, string? place, string? text)
    {
        using var race = RaceWithView.Start(RaceWithView.Role.Bot);
        var arrow = race.View.aIndicator!;
        // The arrow needs more than .1 units beyond an edge and a lead other than 0 m. The sign
        // picks the direction and is left out of the label, so -1234 reads "1234m".
        arrow.UpdateDistance(beyond, lead);

        var (up, down) = (arrow.vUpperDirectionObject.ActiveInHierarchy, arrow.vLowerDirectionObject.ActiveInHierarchy);
        Assert.Equal((place == "UpperIndicator", place == "LowerIndicator"), (up, down));
        if (place is null)
            return;
        // The arrow moves to the indicator on its side by changing its parent, and its local
        // position has to be zero there.
        Assert.Equal((place, Vector3.Zero), (arrow.Transform.Parent!.Object.Name, arrow.Transform.LocalPosition));
        Assert.Equal(text, (up ? arrow.vUpperDistanceLabel : arrow.vLowerDistanceLabel).Value.ToString());
    }

    /// <summary>Half of it are 500 m above the players' mean height, half below that; at the start it begins at the ground.</summary>
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(200, 200, 2 / 7d)]
    [InlineData(600, 600, .5)]
    [InlineData(600, 1200, 1)]
    [InlineData(600, 50, 0)]
    public void TheLadderComparesAPlayerWithTheMeanOfAll(int mean, int height, double place)
    {
        using var race = RaceWithView.Start();
        var slider = race.View.aHeightSlider!;
        race.Player.aMaxJumpHeight = GameConfig.get.GetJumpHeight(height);
        slider.UpdateHeight(GameConfig.get.GetJumpHeight(mean));
        // For a mean of 200 m the ladder runs from 0 to 700 m, so 200 m lies at 2/7. For 600 m it
        // runs from 100 to 1100 m; 1200 m and 50 m lie outside and stop at its ends.
        Assert.Equal(place, slider.vHeightSliders[0].Value, 4);
        Assert.Equal($"{height:#,##0}m", slider.vHeightLabel.Value);
    }

    [Fact]
    public void PlayersWhoAreEquallyHighAreBothSeen()
    {
        using var race = RaceWithView.Start();
        var ui = race.Stage.vUi;
        // The second slider shows the same player as the first, so the two heights are equal.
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
        // The text describes the failure: the slider placed first must have the higher sibling
        // index and so be drawn on top.
        Assert.True(Layer(0) > Layer(1), "the lower one lies in front");
    }
}
