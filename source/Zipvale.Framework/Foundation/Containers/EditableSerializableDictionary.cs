using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>
/// A dictionary that can be a stored field of objects and assets. It is stored and copied as a list of records; if
/// several have the same key, the first wins. Concrete dictionaries derive from it with fixed types and are marked
/// serializable.
/// </summary>
[Serializable]
public abstract class EditableSerializableDictionary<TKey, TValue, TKeyValuePair>
    : IDictionary<TKey, TValue>,
        IDictionary,
        IStoredCallbacks
    where TKey : notnull
    where TKeyValuePair : SerializableKeyValuePair<TKey, TValue>, new()
{
    /// <summary>The stored form: filled from the dictionary before storing, read back after loading.</summary>
    protected readonly List<TKeyValuePair> KeyValuePairList = [];

    [NotStored]
    private readonly Dictionary<TKey, TValue> _dictionary = [];

    public int Count => _dictionary.Count;

    public bool IsReadOnly => false;

    public ICollection<TKey> Keys => _dictionary.Keys;

    public ICollection<TValue> Values => _dictionary.Values;

    bool IDictionary.IsFixedSize => false;

    bool ICollection.IsSynchronized => false;

    object ICollection.SyncRoot => Untyped.SyncRoot;

    ICollection IDictionary.Keys => Untyped.Keys;

    ICollection IDictionary.Values => Untyped.Values;

    private ICollection<KeyValuePair<TKey, TValue>> Pairs => _dictionary;

    private IDictionary Untyped => _dictionary;

    public TValue this[TKey key]
    {
        get => _dictionary[key];
        set => _dictionary[key] = value;
    }

    object? IDictionary.this[object key]
    {
        get => Untyped[key];
        set => Untyped[key] = value;
    }

    public bool ContainsKey(TKey key) => _dictionary.ContainsKey(key);

    public bool TryGetValue(TKey key, [MaybeNullWhen(false)] out TValue value) =>
        _dictionary.TryGetValue(key, out value);

    public void Add(TKey key, TValue value) => _dictionary.Add(key, value);

    public void Add(KeyValuePair<TKey, TValue> pair) => Add(pair.Key, pair.Value);

    public bool Remove(TKey key) => _dictionary.Remove(key);

    /// <summary>Removes the key, whatever its value.</summary>
    public bool Remove(KeyValuePair<TKey, TValue> pair) => Remove(pair.Key);

    public void Clear() => _dictionary.Clear();

    public bool Contains(KeyValuePair<TKey, TValue> pair) => Pairs.Contains(pair);

    public void CopyTo(KeyValuePair<TKey, TValue>[] array, int arrayIndex) => Pairs.CopyTo(array, arrayIndex);

    public IEnumerator<KeyValuePair<TKey, TValue>> GetEnumerator() => _dictionary.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    void IDictionary.Add(object key, object? value) => Untyped.Add(key, value);

    bool IDictionary.Contains(object key) => Untyped.Contains(key);

    void IDictionary.Remove(object key) => Untyped.Remove(key);

    void ICollection.CopyTo(Array array, int index) => Untyped.CopyTo(array, index);

    IDictionaryEnumerator IDictionary.GetEnumerator() => Untyped.GetEnumerator();

    public void OnBeforeSerialize()
    {
        KeyValuePairList.Clear();
        foreach (var (key, value) in _dictionary)
        {
            KeyValuePairList.Add(new() { Key = key, Value = value });
        }
    }

    public virtual void OnAfterDeserialize()
    {
        _dictionary.Clear();
        foreach (var record in KeyValuePairList)
        {
            _dictionary.TryAdd(record.Key, record.Value);
        }
    }
}
