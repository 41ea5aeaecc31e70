namespace Climbrace.Toolkit;

/// <summary>An object that counts as alive while it keeps its guid.</summary>
public interface IGuidObject
{
    /// <summary>The object's unique number; 0 while the object is not alive.</summary>
    uint aGuid { get; }

    /// <summary>Sets the guid to 0, which breaks every link to the object.</summary>
    void ResetGuid();
}

/// <summary>A weak link that breaks for good once it finds its object's guid changed.</summary>
public sealed class GuidLink<T> where T : class, IGuidObject
{
    private T? mGuidObject;
    private uint mGuid;

    public void Set(T? pGuidObject)
    {
        mGuidObject = pGuidObject;
        mGuid = pGuidObject?.aGuid ?? 0;
    }

    public T? Get()
    {
        if (mGuid == 0 || mGuidObject?.aGuid != mGuid)
            Reset();
        return mGuidObject;
    }

    public void Reset() => mGuidObject = null;
}
