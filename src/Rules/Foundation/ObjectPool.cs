namespace Climbrace.Rules.Foundation;

/// <summary>A thread-safe first-in, first-out pool of reusable objects.</summary>
public class _ObjectPool
{
    private readonly Queue<PoolingObject> mObjectPoolingQueue = [];
    private readonly Lock mLock = new();

    public PoolingObject? Dequeue()
    {
        lock (mLock)
            return mObjectPoolingQueue.TryDequeue(out var pooled) ? pooled : null;
    }

    public void Deallocate(PoolingObject pObject)
    {
        lock (mLock)
            mObjectPoolingQueue.Enqueue(pObject);
    }

    public void DestroyAll()
    {
        lock (mLock)
            mObjectPoolingQueue.Clear();
    }
}

/// <summary>The shared pool for one type. Objects are not reset, so the caller must initialise every field.</summary>
public sealed class ObjectPool<T> : _ObjectPool where T : PoolingObject, new()
{
    private static readonly Global<ObjectPool<T>> sInstance = new(() => new());

    public static ObjectPool<T> get => sInstance.Value;

    public T Allocate() => (T?)Dequeue() ?? new T { mObjectPool = this };
}

/// <summary>
/// An object that returns to its pool on <see cref="Dispose"/>. Dispose it exactly once, after its last use.
/// </summary>
public abstract class PoolingObject : IDisposable
{
    internal _ObjectPool? mObjectPool;

    public virtual void Dispose()
    {
        OnPoolingDispose();
        mObjectPool?.Deallocate(this);
    }

    /// <summary>Releases all references before the object returns to its pool.</summary>
    protected abstract void OnPoolingDispose();
}
