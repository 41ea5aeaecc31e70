namespace Climbrace.Rules.Foundation;

/// <summary>Objects that wait for their next use, oldest first. Any thread may take and return them.</summary>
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

/// <summary>The one pool of a type. Its objects keep the state that their last owner left, so a new owner sets every field.</summary>
public sealed class ObjectPool<T> : _ObjectPool where T : PoolingObject, new()
{
    private static readonly Global<ObjectPool<T>> sInstance = new(() => new());

    public static ObjectPool<T> get => sInstance.Value;

    public T Allocate() => (T?)Dequeue() ?? new T { mObjectPool = this };
}

/// <summary>Something that its owner returns by <see cref="Dispose"/>, exactly once, when nobody uses it any more.</summary>
public abstract class PoolingObject : IDisposable
{
    internal _ObjectPool? mObjectPool;

    public virtual void Dispose()
    {
        OnPoolingDispose();
        mObjectPool?.Deallocate(this);
    }

    /// <summary>Lets go of everything that the object holds.</summary>
    protected abstract void OnPoolingDispose();
}
