namespace Climbrace.Toolkit;

/// <summary>A pool of instances of one template, which are inactive between uses. Main thread only.</summary>
public sealed class BehaviourPool<T>(T pBehaviourPrefab) where T : PoolingBehaviour
{
    private readonly Queue<T> mBehaviourPoolingQueue = [];

    /// <summary>Reactivates the oldest pooled instance, or creates a new one.</summary>
    public T Instantiate()
    {
        while (mBehaviourPoolingQueue.TryDequeue(out var pooled))
            // A pooled instance is destroyed together with its parent, so skip the dead ones.
            if (pooled.Alive() is { } behaviour)
            {
                behaviour.Object.Active = true;
                return behaviour;
            }

        var instance = Scenes.Instantiate(pBehaviourPrefab);
        instance.mReturnToPool = () => mBehaviourPoolingQueue.Enqueue(instance);
        return instance;
    }
}

/// <summary>A component whose object returns to its pool on <see cref="Dispose"/>.</summary>
public abstract class PoolingBehaviour : Component, IDisposable
{
    internal Action? mReturnToPool;

    public virtual void Dispose()
    {
        Object.Active = false;
        OnPoolingDispose();
        mReturnToPool?.Invoke();
    }

    /// <summary>Releases all references before the object returns to its pool.</summary>
    protected abstract void OnPoolingDispose();
}
