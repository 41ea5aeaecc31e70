/*
 * Walks a multi-value dictionary as pairs or as values alone, without copying it. The pair
 * enumerator nests two cursors, one over the storage's keys and one index into the current key's
 * list; the value enumerator wraps it and drops the key. MoveNext first checks the dictionary's
 * shared mIsModified flag, so a change stops a running enumeration until another enumerator is
 * handed out and clears the flag. After that, an older enumerator notices the new version and
 * finds its place again by key.
 */
namespace Climbrace.Toolkit.Collections;

public sealed partial class MultiValueSortedDictionary<TKey, TValue>
{
    /// <summary>Yields every pair: keys ascending, and the values of one key in insertion order.</summary>
    public struct Enumerator(MultiValueSortedDictionary<TKey, TValue> dictionary)
        : IEnumerator<KeyValuePair<TKey, TValue>>, IDictionaryEnumerator
    {
        /// <summary>
        /// Field initializers run in textual order, so the null check has to stay in this first
        /// one, before mKeys reads the dictionary.
        /// </summary>
        private int mVersion = (dictionary ?? throw new ArgumentNullException(nameof(dictionary))).mVersion;
        /// <summary>
        /// Must not be readonly: this is a mutable struct, and MoveNext would then advance a copy.
        /// </summary>
        private SortedDictionary<TKey, List<TValue>>.Enumerator mKeys = dictionary.mStorage.GetEnumerator();
        private KeyValuePair<TKey, TValue>? mCurrent;
        private List<TValue>? mValues;
        private int mValueIndex;
        private bool mHasEnded;

        public readonly KeyValuePair<TKey, TValue> Current => mCurrent is { } pair && !mHasEnded
            ? pair
            : throw new InvalidOperationException("The enumeration has not started or has ended.");

        public readonly object Key => Current.Key;
        public readonly object? Value => Current.Value;
        public readonly DictionaryEntry Entry => new(Key, Value);
        readonly object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            _ThrowIfModified();
            // Loads the next list once the current one is used up. For keys 1: [a, b] and 2: [c],
            // the third call finds index 2 equal to the count, moves to key 2 and yields c.
            while (!mHasEnded && (mValues is null || mValueIndex >= mValues.Count))
            {
                mHasEnded = !_MoveToNextKey();
                mValues = mKeys.Current.Value;
                mValueIndex = 0;
            }
            if (!mHasEnded)
                mCurrent = new(mKeys.Current.Key, mValues![mValueIndex++]);
            return !mHasEnded;
        }

        public void Reset()
        {
            _ThrowIfModified();
            this = new(dictionary) { mCurrent = mCurrent };
        }

        public readonly void Dispose()
        {
        }

        // A change invalidates the storage's own enumerator, so a new one skips the keys that were already visited.
        private bool _MoveToNextKey()
        {
            if (mVersion != dictionary.mVersion)
            {
                mVersion = dictionary.mVersion;
                mKeys = dictionary.mStorage.GetEnumerator();
            }
            // Before a list is loaded, the first key is accepted; afterwards only a key above the
            // current one. If key 2 was current and 1 and 3 were added, the new enumerator skips 1
            // and 2 and stops at 3.
            while (mKeys.MoveNext())
                if (mValues is null || dictionary.Comparer.Compare(mKeys.Current.Key, Current.Key) > 0)
                    return true;
            return false;
        }

        private readonly void _ThrowIfModified()
        {
            if (dictionary.mIsModified)
                throw new InvalidOperationException("The collection was modified after the enumerator was created.");
        }
    }

    /// <summary>A live, read-only view of all values.</summary>
    public sealed class ValueCollection(MultiValueSortedDictionary<TKey, TValue> dictionary)
        : ICollection<TValue>, ICollection
    {
        public struct Enumerator(MultiValueSortedDictionary<TKey, TValue> dictionary) : IEnumerator<TValue>
        {
            private MultiValueSortedDictionary<TKey, TValue>.Enumerator mPairs = new(dictionary);

            public readonly TValue Current => mPairs.Current.Value;
            readonly object? IEnumerator.Current => Current;

            public bool MoveNext() => mPairs.MoveNext();
            public void Reset() => mPairs.Reset();
            public readonly void Dispose() => mPairs.Dispose();
        }

        private readonly MultiValueSortedDictionary<TKey, TValue> mDictionary =
            dictionary ?? throw new ArgumentNullException(nameof(dictionary));

        public int Count => mDictionary.Count;
        public bool IsReadOnly => true;
        bool ICollection.IsSynchronized => false;
        object ICollection.SyncRoot => this;

        public bool Contains(TValue item) => mDictionary.ContainsValue(item);

        public void CopyTo(TValue[] array, int index) => mDictionary._CopyTo(this, array, index);

        public Enumerator GetEnumerator()
        {
            // Without this, a change made before the enumeration would make its first MoveNext
            // throw.
            mDictionary.mIsModified = false;
            return new(mDictionary);
        }

        void ICollection.CopyTo(Array array, int index) => mDictionary._CopyTo(this, array, index);
        void ICollection<TValue>.Add(TValue item) => throw _ReadOnly();
        void ICollection<TValue>.Clear() => throw _ReadOnly();
        bool ICollection<TValue>.Remove(TValue item) => throw _ReadOnly();
        IEnumerator<TValue> IEnumerable<TValue>.GetEnumerator() => GetEnumerator();
        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

        private static InvalidOperationException _ReadOnly() => new("The collection is read-only.");
    }
}
