/*
 * Checks that ObjectPool hands back disposed objects cleaned and in order, and that concurrent
 * users never hold the same one.
 */
namespace Climbrace.Game.Tests.Foundation;

public class ObjectPoolTests
{
    private sealed class Puff : PoolingObject
    {
        public object? Owner;
        protected override void OnPoolingDispose() => Owner = null;
    }

    [Fact]
    public void PooledObjectsAreReusedCleanAndInOrder()
    {
        using var host = TestHost.Start();
        var pool = ObjectPool<Puff>.get;
        // Both must be out at once, or the second call could reuse the first object.
        Puff first = pool.Allocate(), second = pool.Allocate();
        Assert.NotSame(first, second);

        first.Owner = this;
        first.Dispose();
        second.Dispose();

        Assert.Null(first.Owner);
        // The object disposed first is reused first, so the pool acts as a queue.
        Assert.Same(first, pool.Allocate());
        Assert.Same(second, pool.Allocate());
        Assert.NotSame(first, pool.Allocate());
    }

    [Fact]
    public void ThreadsThatShareAPoolNeverShareAnObject()
    {
        using var host = TestHost.Start();
        int shared = 0;
        Parallel.For(0, 8, worker =>
        {
            for (int i = 0; i < 20_000; i++)
            {
                var puff = ObjectPool<Puff>.get.Allocate();
                // Disposal clears Owner, so a non-null previous value means that another worker
                // still holds this puff.
                if (Interlocked.Exchange(ref puff.Owner, puff) is not null)
                    Interlocked.Increment(ref shared);
                puff.Dispose();
            }
        });
        Assert.Equal(0, shared);
    }
}
