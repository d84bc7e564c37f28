using System.Collections;
using System.Numerics;

namespace Zipvale.Framework;

/// <summary>
/// The untyped table that a JSON object decodes to, and that parameters are passed in: values of any kind under text
/// keys, in the order in which the keys came. A missing key reads as null.
/// </summary>
public sealed class Hashtable : IDictionary<string, object?>
{
    // Most tables are small: up to this many entries, a look-up is a linear search; larger tables use hash chains.
    private const int CountWithoutChains = 8;

    private KeyValuePair<string, object?>[] _entries;
    private int _count;
    private int _version;

    // First half: for each hash, the index + 1 of the newest entry in its chain (0 = empty chain). Second half: for
    // each entry, the index + 1 of the next entry in the same chain.
    private int[]? _chains;

    public Hashtable() => _entries = [];

    public Hashtable(int capacity) => _entries = capacity > 0 ? new KeyValuePair<string, object?>[capacity] : [];

    public Hashtable(IEnumerable<KeyValuePair<string, object?>> entries)
        : this()
    {
        foreach (var (key, value) in entries)
        {
            Add(key, value);
        }
    }

    public int Count => _count;

    /// <summary>A copy of the keys, so that the table can change while they are iterated.</summary>
    public string[] Keys
    {
        get
        {
            var keys = new string[_count];
            for (var i = 0; i < keys.Length; i++)
            {
                keys[i] = _entries[i].Key;
            }

            return keys;
        }
    }

    /// <summary>A copy of the values, so that the table can change while they are iterated.</summary>
    public object?[] Values
    {
        get
        {
            var values = new object?[_count];
            for (var i = 0; i < values.Length; i++)
            {
                values[i] = _entries[i].Value;
            }

            return values;
        }
    }

    ICollection<string> IDictionary<string, object?>.Keys => Keys;

    ICollection<object?> IDictionary<string, object?>.Values => Values;

    bool ICollection<KeyValuePair<string, object?>>.IsReadOnly => false;

    public object? this[string key]
    {
        get => TryGetValue(key, out var value) ? value : null;
        set
        {
            var index = IndexOf(key);
            if (index >= 0)
            {
                _entries[index] = new(key, value);
            }
            else
            {
                Append(key, value);
            }
        }
    }

    public bool ContainsKey(string key) => IndexOf(key) >= 0;

    public bool TryGetValue(string key, out object? value)
    {
        var index = IndexOf(key);
        value = index >= 0 ? _entries[index].Value : null;
        return index >= 0;
    }

    public void Add(string key, object? value)
    {
        if (IndexOf(key) >= 0)
        {
            throw new ArgumentException($"An item with the same key has already been added: {key}", nameof(key));
        }

        Append(key, value);
    }

    public bool Remove(string key)
    {
        var index = IndexOf(key);
        if (index < 0)
        {
            return false;
        }

        _version++;
        _count--;
        Array.Copy(_entries, index + 1, _entries, index, _count - index);
        _entries[_count] = default;
        if (_chains != null)
        {
            Chain();
        }

        return true;
    }

    public void Clear()
    {
        _version++;
        _count = 0;
        _entries = [];
        _chains = null;
    }

    public IEnumerator<KeyValuePair<string, object?>> GetEnumerator()
    {
        var version = _version;
        for (var i = 0; i < _count; i++)
        {
            yield return _entries[i];
            if (version != _version)
            {
                throw new InvalidOperationException("The table's keys changed while it was walked.");
            }
        }
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    void ICollection<KeyValuePair<string, object?>>.Add(KeyValuePair<string, object?> item) =>
        Add(item.Key, item.Value);

    bool ICollection<KeyValuePair<string, object?>>.Contains(KeyValuePair<string, object?> item) =>
        TryGetValue(item.Key, out var value) && Equals(value, item.Value);

    void ICollection<KeyValuePair<string, object?>>.CopyTo(KeyValuePair<string, object?>[] array, int arrayIndex)
    {
        foreach (var entry in this)
        {
            array[arrayIndex++] = entry;
        }
    }

    bool ICollection<KeyValuePair<string, object?>>.Remove(KeyValuePair<string, object?> item) =>
        ((ICollection<KeyValuePair<string, object?>>)this).Contains(item) && Remove(item.Key);

    private int IndexOf(string key)
    {
        ArgumentNullException.ThrowIfNull(key);
        if (_chains != null)
        {
            var index = _chains[ChainOf(key)] - 1;
            while (index >= 0 && _entries[index].Key != key)
            {
                index = _chains[_chains.Length / 2 + index] - 1;
            }

            return index;
        }

        for (var i = 0; i < _count; i++)
        {
            if (_entries[i].Key == key)
            {
                return i;
            }
        }

        return -1;
    }

    private void Append(string key, object? value)
    {
        if (_count == _entries.Length)
        {
            Array.Resize(ref _entries, Math.Max(4, _count * 2));
        }

        _version++;
        _entries[_count++] = new(key, value);
        if (_chains != null && _count <= _chains.Length / 2)
        {
            Link(_count - 1);
        }
        else if (_count > CountWithoutChains)
        {
            Chain();
        }
    }

    private void Chain()
    {
        _chains = new int[2 * BitOperations.RoundUpToPowerOf2((uint)_entries.Length)];
        for (var i = 0; i < _count; i++)
        {
            Link(i);
        }
    }

    private void Link(int index)
    {
        ref var newest = ref _chains![ChainOf(_entries[index].Key)];
        _chains[_chains.Length / 2 + index] = newest;
        newest = index + 1;
    }

    private int ChainOf(string key) => key.GetHashCode() & (_chains!.Length / 2 - 1);
}
