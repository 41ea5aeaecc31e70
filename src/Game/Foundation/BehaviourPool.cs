namespace Climbrace.Game.Foundation;

/// <summary>Clones of one template that are switched off between their uses. Main thread only.</summary>
public sealed class BehaviourPool<T>(T pBehaviourPrefab) where T : PoolingBehaviour
{
    private readonly Queue<T> mBehaviourPoolingQueue = [];

    /// <summary>The clone that waits longest, switched on again, or a new one.</summary>
    public T Instantiate()
    {
        while (mBehaviourPoolingQueue.TryDequeue(out var pooled))
            // One that hung on a destroyed object went with it.
            if (pooled.Alive() is { } behaviour)
            {
                behaviour.Object.Active = true;
                return behaviour;
            }

        var made = Scenes.Instantiate(pBehaviourPrefab);
        made.mReturn = () => mBehaviourPoolingQueue.Enqueue(made);
        return made;
    }
}

/// <summary>A component whose object goes back to its pool by <see cref="Dispose"/>.</summary>
public abstract class PoolingBehaviour : Component, IDisposable
{
    internal Action? mReturn;

    public virtual void Dispose()
    {
        Object.Active = false;
        OnPoolingDispose();
        mReturn?.Invoke();
    }

    /// <summary>Lets go of everything that the object holds.</summary>
    protected abstract void OnPoolingDispose();
}
