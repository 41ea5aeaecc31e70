/*
 * Checks that a pool hands a disposed behaviour out again instead of building a new one, and
 * passes over one whose scene object has since been destroyed.
 */
namespace Climbrace.Toolkit.Tests;

public sealed class BehaviourPoolTests
{
    private sealed class Spark : PoolingBehaviour
    {
        public int Uses;
        protected override void OnEnable() => Uses++;
        protected override void OnPoolingDispose() { }
    }

    [Fact]
    public void TheBehaviourPoolReactivatesInstancesAndSkipsDestroyedOnes()
    {
        using var host = TestHost.Start();
        var pool = new BehaviourPool<Spark>(Templates.Of(static () => new SceneObject("Spark").With(new Spark())));
        Spark first = pool.Instantiate(), second = pool.Instantiate();
        first.Dispose();
        second.Dispose();
        Assert.False(first.Object.ActiveInHierarchy);

        Scenes.Destroy(first.Object);
        host.Step();

        Assert.Same(second, pool.Instantiate());
        // The count is 2 because OnEnable ran at the first Instantiate and again on reactivation.
        Assert.Equal(2, second.Uses);
    }
}
