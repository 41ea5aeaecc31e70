/*
 * Keeps a sorted tree from each key to a list of its values and presents it as a dictionary of
 * single pairs, both generic and untyped. Changes through either interface end in the same typed
 * methods, which edit the storage first and then call _Changed to keep the count, the modification
 * flag and the version in step. The enumerators rely on that flag and version, so a new mutating
 * method has to report through _Changed too. Untyped keys and values pass through _ToKey and
 * _Convert first.
 */
using System.Diagnostics.CodeAnalysis;

namespace Climbrace.Toolkit.Collections;

/// <summary>
/// A sorted dictionary with any number of values per key, in insertion order. Reading a key gives its first value, and
/// writing appends.
/// </summary>
public sealed partial class MultiValueSortedDictionary<TKey, TValue>(IComparer<TKey>? comparer = null)
    : IDictionary<TKey, TValue>, IDictionary where TKey : notnull
{
    // No list in here is ever empty.
    private readonly SortedDictionary<TKey, List<TValue>> mStorage = new(comparer);

    // Shared by all enumerators: handing out a new one makes the older ones forget a change.
    private bool mIsModified;
    /// <summary>
    /// Unlike the flag, this is not reset, so an older enumerator can still tell that its tree
    /// cursor is out of date.
    /// </summary>
    private int mVersion;

    public MultiValueSortedDictionary(IDictionary<TKey, TValue> dictionary, IComparer<TKey>? comparer = null)
        : this(comparer)
    {
        ArgumentNullException.ThrowIfNull(dictionary);
        foreach (var (key, value) in dictionary)
            Add(key, value);
        mIsModified = false;
    }

    public IComparer<TKey> Comparer => mStorage.Comparer;

    /// <summary>The number of values, not of keys.</summary>
    public int Count { get; private set; }

    public ICollection<TKey> Keys => mStorage.Keys;
    public ValueCollection Values => new(this);
    public bool IsReadOnly => false;

    ICollection<TValue> IDictionary<TKey, TValue>.Values => Values;
    ICollection IDictionary.Keys => mStorage.Keys;
    ICollection IDictionary.Values => Values;
    bool IDictionary.IsFixedSize => false;
    bool ICollection.IsSynchronized => false;
    object ICollection.SyncRoot => this;

    public TValue this[TKey key]
    {
        get => mStorage[key][0];
        set => Add(key, value);
    }

    object? IDictionary.this[object key]
    {
        get => this[_ToKey(key)];
        set => Add(_ToKey(key), _Convert<TValue>(value));
    }

    public void Add(TKey key, TValue value)
    {
        if (!mStorage.TryGetValue(key, out var values))
            mStorage[key] = values = [];
        values.Add(value);
        _Changed(1);
    }

    public void Add(KeyValuePair<TKey, TValue> item) => Add(item.Key, item.Value);

    /// <summary>Removes the key with all its values.</summary>
    public bool Remove(TKey key)
    {
        if (!mStorage.Remove(key, out var values))
            return false;
        _Changed(-values.Count);
        return true;
    }

    /// <summary>Removes the first equal value of that key.</summary>
    public bool Remove(KeyValuePair<TKey, TValue> item)
    {
        if (!mStorage.TryGetValue(item.Key, out var values) || !values.Remove(item.Value))
            return false;
        // An empty list would make the indexer and TryGetValue fail on its first element, so the
        // key goes with its last value.
        if (values.Count == 0)
            mStorage.Remove(item.Key);
        _Changed(-1);
        return true;
    }

    public void Clear()
    {
        mStorage.Clear();
        // The argument is evaluated before the call, so Count still holds the old total and ends
        // at 0.
        _Changed(-Count);
    }

    public bool ContainsKey(TKey key) => mStorage.ContainsKey(key);

    /// <summary>
    /// Enumerates through Values, which clears mIsModified as a new enumerator does.
    /// </summary>
    public bool ContainsValue(TValue value) => Values.Any(stored => EqualityComparer<TValue>.Default.Equals(stored, value));

    public bool Contains(KeyValuePair<TKey, TValue> item) =>
        mStorage.TryGetValue(item.Key, out var values) && values.Contains(item.Value);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value)
    {
        value = mStorage.TryGetValue(key, out var values) ? values[0] : default;
        // The key's presence decides the result, not the value, so a stored null still returns
        // true.
        return values is not null;
    }

    /// <summary>Gives a live, read-only view of the key's values.</summary>
    public bool TryGetValue(TKey key, [NotNullWhen(true)] out IReadOnlyList<TValue>? values)
    {
        // The wrapper stays bound to this list: after the key is removed and added again, it still
        // shows the old one.
        values = mStorage.GetValueOrDefault(key)?.AsReadOnly();
        return values is not null;
    }

    public void CopyTo(KeyValuePair<TKey, TValue>[] array, int index) => _CopyTo(this, array, index);

    public Enumerator GetEnumerator()
    {
        mIsModified = false;
        return new(this);
    }

    void ICollection.CopyTo(Array array, int index) => _CopyTo(this, array, index);
    void IDictionary.Add(object key, object? value) => Add(_ToKey(key), _Convert<TValue>(value));
    bool IDictionary.Contains(object key) => ContainsKey(_ToKey(key));
    void IDictionary.Remove(object key) => Remove(_ToKey(key));
    IEnumerator<KeyValuePair<TKey, TValue>> IEnumerable<KeyValuePair<TKey, TValue>>.GetEnumerator() => GetEnumerator();
    IDictionaryEnumerator IDictionary.GetEnumerator() => GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    private void _Changed(int pCountChange)
    {
        Count += pCountChange;
        mIsModified = true;
        mVersion++;
    }

    private void _CopyTo<T>(IEnumerable<T> items, Array array, int index)
    {
        ArgumentNullException.ThrowIfNull(array);
        ArgumentOutOfRangeException.ThrowIfNegative(index);
        // Subtracting avoids the overflow that index + Count could cause. With length 5, index 3
        // and 3 values, the room of 2 is too small, and it throws before anything is written.
        if (index >= array.Length || array.Length - index < Count)
            throw new ArgumentException("The array has too little room from this index on.", nameof(index));
        foreach (var item in items)
            array.SetValue(item, index++);
    }

    private static TKey _ToKey(object key) => _Convert<TKey>(key ?? throw new ArgumentNullException(nameof(key)));

    /// <summary>
    /// A value of another type goes through IConvertible, so the string "12" works for an int key.
    /// A null becomes null for a reference type and throws InvalidCastException for a value type.
    /// </summary>
    private static T _Convert<T>(object? pValue) => pValue is T typed ? typed : (T)Convert.ChangeType(pValue, typeof(T))!;
}
