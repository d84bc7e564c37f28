namespace Zipvale.Framework;

/// <summary>The value type of a cloud key. Records contain the name in upper case.</summary>
public enum KeyValueType
{
    Int = 0,
    Float = 1,
    String = 2,
}
