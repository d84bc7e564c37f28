using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A dictionary that is stored as two lists of equal length.</summary>
[Serializable]
public class TavroSpriteDictionary<TKey, TValue> : IStoredCallbacks
    where TKey : notnull
{
    internal List<TKey> _keys = [];
    internal List<TValue> _values = [];

    [NotStored]
    private readonly Dictionary<TKey, TValue> _dictionary = [];

    public Dictionary<TKey, TValue> TavroSpriteDictionaryData => _dictionary;

    /// <summary>The keys as they were last stored or loaded.</summary>
    public List<TKey> Keys => _keys;

    /// <summary>The values as they were last stored or loaded.</summary>
    public List<TValue> Values => _values;

    public TValue this[TKey key]
    {
        get => _dictionary[key];
        set => _dictionary[key] = value;
    }

    public void Add(TKey key, TValue value) => _dictionary.Add(key, value);

    public void Clear() => _dictionary.Clear();

    public bool ContainsKey(TKey key) => _dictionary.ContainsKey(key);

    public void OnBeforeSerialize()
    {
        _keys.Clear();
        _values.Clear();
        foreach (var (key, value) in _dictionary)
        {
            _keys.Add(key);
            _values.Add(value);
        }
    }

    public void OnAfterDeserialize()
    {
        _dictionary.Clear();
        if (_keys.Count != _values.Count)
        {
            throw new InvalidDataException(
                $"There are {_keys.Count} keys and {_values.Count} values after deserialization. "
                    + "Make sure that both key and value types are serializable."
            );
        }

        for (var i = 0; i < _keys.Count; i++)
        {
            _dictionary.Add(_keys[i], _values[i]);
        }
    }
}

/// <summary>The sprites of one resolution by their names.</summary>
[Serializable]
public class DictionaryStringSpriteData : TavroSpriteDictionary<string, SpriteData>;
