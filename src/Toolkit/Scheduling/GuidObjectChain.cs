namespace Climbrace.Toolkit;

public delegate void OnEnumerateGuidObjectDelegate<in T>(T pGuidObject);

/// <summary>One entry of a chain. Entries are pooled: once its object is dead, it may belong to another.</summary>
public sealed class GuidObjectChainItem<T> where T : class, IGuidObject
{
    private static readonly Global<LinkedList<GuidObjectChainItem<T>>> sItemFactoryList = new(() => []);

    internal readonly LinkedListNode<GuidObjectChainItem<T>> mNode;
    private readonly GuidLink<T> mGuidLink = new();

    private GuidObjectChainItem() => mNode = new(this);

    /// <summary>The object that the link refers to; null once it is dead.</summary>
    public T? Value => mGuidLink.Get();

    public static GuidObjectChainItem<T> Create(T pGuidObject)
    {
        var item = sItemFactoryList.Value.First?.Value ?? new();
        item.mNode.List?.Remove(item.mNode);
        item.mGuidLink.Set(pGuidObject);
        return item;
    }

    public void Empty() => mGuidLink.Reset();

    internal void Recycle()
    {
        mNode.List!.Remove(mNode);
        sItemFactoryList.Value.AddLast(mNode);
    }
}

/// <summary>An ordered list of weak links. Dead entries are skipped, and pruned by the walks that pass them.</summary>
public sealed class GuidObjectChain<T> where T : class, IGuidObject
{
    internal readonly LinkedList<GuidObjectChainItem<T>> mGuidObjectChainItemList = [];
    internal int mEnumeratorCount;

    public GuidObjectChainItem<T> AddFirst(T pGuidObject)
    {
        var item = GuidObjectChainItem<T>.Create(pGuidObject);
        mGuidObjectChainItemList.AddFirst(item.mNode);
        return item;
    }

    public GuidObjectChainItem<T> AddLast(T pGuidObject)
    {
        var item = GuidObjectChainItem<T>.Create(pGuidObject);
        mGuidObjectChainItemList.AddLast(item.mNode);
        return item;
    }

    /// <summary>During a walk the entries only die; the walk removes them.</summary>
    public void Clear()
    {
        foreach (var item in mGuidObjectChainItemList)
            item.Empty();
        while (mEnumeratorCount == 0 && mGuidObjectChainItemList.First is { } node)
            node.Value.Recycle();
    }

    /// <summary>Dispose the enumerator after use: while there are two, neither prunes.</summary>
    public GuidObjectChainEnumerator<T> CreateEnumerator() => new(this);

    public void Enumerate(OnEnumerateGuidObjectDelegate<T> pCallback)
    {
        using var walk = CreateEnumerator();
        while (walk.MoveNext())
            pCallback(walk.GetCurrent()!);
    }

    public int CountValidItem() => mGuidObjectChainItemList.Count(item => item.Value is not null);

    public bool CheckValidItem() => mGuidObjectChainItemList.Any(item => item.Value is not null);
}

/// <summary>Walks a chain in either direction. Each move returns the next live object, or null at the end.</summary>
public sealed class GuidObjectChainEnumerator<T> : IEnumerator, IDisposable where T : class, IGuidObject
{
    private readonly GuidObjectChain<T> mChain;
    private LinkedListNode<GuidObjectChainItem<T>>? mCurrentNode;
    private bool mIsReset = true;
    private bool mIsDisposed;

    internal GuidObjectChainEnumerator(GuidObjectChain<T> pChain)
    {
        mChain = pChain;
        mChain.mEnumeratorCount++;
    }

    public object? Current => GetCurrent();

    public T? GetCurrent() => mCurrentNode?.Value.Value;
    public T? GetFirst() => _Seek(mChain.mGuidObjectChainItemList.First, pIsForward: true);
    public T? GetLast() => _Seek(mChain.mGuidObjectChainItemList.Last, pIsForward: false);
    public T? GetNext() => _Seek(mCurrentNode?.Next, pIsForward: true);
    public T? GetPrevious() => _Seek(mCurrentNode?.Previous, pIsForward: false);

    public void Reset() => mIsReset = true;

    public bool MoveNext()
    {
        var found = mIsReset ? GetFirst() : GetNext();
        mIsReset = false;
        return found is not null;
    }

    public void Dispose()
    {
        if (!mIsDisposed)
            mChain.mEnumeratorCount--;
        mIsDisposed = true;
    }

    // Only a sole enumerator prunes, since the dead entry might be the current one of another.
    private T? _Seek(LinkedListNode<GuidObjectChainItem<T>>? pFrom, bool pIsForward)
    {
        mCurrentNode = pFrom;
        while (mCurrentNode is { Value: { Value: null } dead })
        {
            mCurrentNode = pIsForward ? mCurrentNode.Next : mCurrentNode.Previous;
            if (mChain.mEnumeratorCount == 1)
                dead.Recycle();
        }
        return GetCurrent();
    }
}
