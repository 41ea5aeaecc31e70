/*
 * Checks the displays that compare players: the arrow to an opponent out of view, the height bar
 * and the order of the two rows. The first two are given their numbers directly and read back at
 * once. The row test runs an online match instead, because the swap is animated and needs both
 * players.
 */
using Climbrace.Game.Tests.Match;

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
        // The arrow appears only when the distance beyond the viewport exceeds .1 either way: .11
        // shows it and .1 does not. A lead of 0 shows none, even at -3.
        Assert.Equal((anchor == "UpperIndicator", anchor == "LowerIndicator"), (up, down));
        if (anchor is null)
            return;
        Assert.Equal((anchor, Vector3.Zero), (arrow.Transform.Parent!.Object.Name, arrow.Transform.LocalPosition));
        // The side already tells who leads, so the label drops the sign: -1234 reads 1234m.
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
        // The bar takes the player's height from the player and only the mean as an argument, so
        // this must be set before UpdateHeight.
        race.Player.aMaxJumpHeight = GameConfig.get.GetJumpHeight(height);
        slider.UpdateHeight(GameConfig.get.GetJumpHeight(mean));
        // For a mean of 200 the bar runs from 0 to 700, so 200 m gives 2/7. For 600 it runs from
        // 100 to 1100, so 600 m gives .5, while 50 and 1200 are held at the ends.
        Assert.Equal(value, slider.vHeightSliders[0].Value, 4);
        Assert.Equal($"{height:#,##0}m", slider.vHeightLabel.Value);
    }

    [Fact]
    public void TheRowsSwapWhenTheOpponentTakesTheLead()
    {
        using var match = OnlineMatch.Start();
        var own = match.Stage.aControlPlayer!.aHeightSlider!;
        var opponent = match.Stage.aRivalPlayer!.aHeightSlider!;
        match.Host.Run(.5);
        var top = match.Host.PixelOf(own);
        var bottom = match.Host.PixelOf(opponent);

        opponent.aVuzaPlayer!.aMaxJumpHeight = GameConfig.get.GetJumpHeight(5);
        match.Host.Run(.1);
        // After .1 s the own row must be strictly between both places, which rules out an instant
        // swap. By .25 s the rows have fully changed places.
        Assert.InRange(match.Host.PixelOf(own).Y, bottom.Y + 1, top.Y - 1);
        match.Host.Run(.15);
        Assert.Equal((bottom, top), (match.Host.PixelOf(own), match.Host.PixelOf(opponent)));
    }
}
