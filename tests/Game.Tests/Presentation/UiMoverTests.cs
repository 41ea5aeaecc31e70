/*
 * Checks that UI movements only depart from a resting state for a while: whether they overlap,
 * restart or wait, an item ends at the position, scale and alpha that code or layout gave it. Each
 * test case has its own host, which xUnit disposes afterwards.
 */
namespace Climbrace.Game.Tests.Presentation;

public sealed class UiMoverTests : IDisposable
{
    private readonly TestHost _host = TestHost.Start();

    public void Dispose() => _host.Dispose();

    [Fact]
    public void OverlappingMovementsEndAtTheRestingStateThatCodeSetMeanwhile()
    {
        var item = Scenes.Place(Ui.Group("Item").At(10, 20).Animated(UiMovement.SlideIn(0, -40)));
        item.PlayMovement(UiMovement.Shake());
        item.PlayMovement(UiMovement.Bump());
        _host.Run(.1);
        Assert.NotEqual(new(10, 20, 0), item.Transform.LocalPosition);

        // Set in mid-movement, these values become the new resting state. The shake that follows
        // must not take a displaced position as its base.
        item.At(50, 60).Scaled(2);
        item.PlayMovement(UiMovement.Shake());
        _host.Run(1);

        Assert.Equal((new(50, 60, 0), new(2)), (item.Transform.LocalPosition, item.Transform.LocalScale));
        Assert.Equal(1, item.Get<CanvasGroup>()!.Alpha);
    }

    [Fact]
    public void AnEntranceRestartsWhenItsObjectIsShownAgainMidway()
    {
        var item = Scenes.Place(Ui.Group("Item").Scaled(2).Animated(UiMovement.PopIn()));
        _host.Run(.05);

        item.Active = false;
        item.Active = true;
        // The entrance starts over from 0 and must still end at 2, not at the partial scale it had
        // when hidden.
        Assert.Equal(0, item.Transform.LocalScale.X);
        _host.Run(1);

        Assert.Equal(2, item.Transform.LocalScale.X, .001);
    }

    [Fact]
    public void StaggeredRowsEnterInTurnAndEndWhereTheLayoutPutsThem()
    {
        var rows = Ui.Repeat(3, _ => Ui.Group("Row").Sized(100, 50));
        var list = Scenes.Place(Ui.Column("List", spacing: 0, rows));

        list.PlayStaggered(UiMovement.SlideIn(0, -40), pStepSeconds: .2f);
        _host.Run(.35);
        // Rows start at 0, .2 and .4 seconds, so at .35 the third is still waiting, invisible.
        Assert.Equal([1, 1, 0], rows.Select(row => row.Get<CanvasGroup>()!.Alpha));
        _host.Run(1);

        // Three 50 high rows centred in 150 have their centres at 50, 0 and -50.
        Assert.Equal([50, 0, -50], rows.Select(row => row.Transform.LocalPosition.Y));
    }
}
