namespace Zipvale.Framework;

/// <summary>What a cloud key holds. Records carry the name in capitals.</summary>
public enum KeyValueType
{
    Int = 0,
    Float = 1,
    String = 2,
}
