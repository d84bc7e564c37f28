namespace Zipvale.Framework;

/// <summary>
/// One entry of an <see cref="EditableSerializableDictionary{TKey,TValue,TKeyValuePair}"/> as it is stored.
/// </summary>
[Serializable]
public class SerializableKeyValuePair<TKey, TValue>
{
    internal TKey _key = default!;
    internal TValue _value = default!;

    public TKey Key
    {
        get => _key;
        set => _key = value;
    }

    public TValue Value
    {
        get => _value;
        set => _value = value;
    }
}
