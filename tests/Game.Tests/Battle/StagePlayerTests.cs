using Climbrace.Game.Foundation;
using Climbrace.Host;

namespace Climbrace.Game.Tests.Battle;

public class StagePlayerTests
{
    [Fact]
    public void TheViewStandsWhereTheBodyIsAndGlidesThereInSlowMotion()
    {
        using var race = SeenRace.Start();
        race.Run(500);
        Assert.True(race.Player.Jump());
        race.Run(300);
        var place = CoordXY.ToWorld(race.Body.aCoord);
        Assert.Equal(place, race.View.Transform.Position);
        Assert.True(place.Y > .2f);

        race.View.Transform.Position = place + new Vector3(0, 2, 0);
        HostTime.Scale = .5f;
        race.Host.Step();
        Assert.Equal(place.Y + 1, race.View.Transform.Position.Y, 5);
        race.Host.Step();
        Assert.Equal(place.Y + .5f, race.View.Transform.Position.Y, 5);
    }
}
