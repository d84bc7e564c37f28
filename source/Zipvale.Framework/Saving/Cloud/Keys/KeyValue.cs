using System.Globalization;

namespace Zipvale.Framework;

/// <summary>
/// One key of an account's table, or a pattern for such keys: as declared, as sent, or as received. All keys that match
/// a pattern must be saved as its one type, or other devices will not find their values. Keys that contain '|', '~' or '*'
/// match no pattern.
/// </summary>
[Serializable]
public sealed class KeyValue
{
    public const string IntType = "INT";
    public const string FloatType = "FLOAT";
    public const string StringType = "STRING";

    /// <summary>The server's type for a key that was not requested by name.</summary>
    public const string UnknownType = "UNKNOWN";

    public KeyValue() { }

    public KeyValue(string keyName, KeyValueType type) =>
        (KeyName, Type) = (keyName, type.ToString().ToUpperInvariant());

    public KeyValue(
        string keyName,
        string type,
        object? value,
        bool isEncrypted,
        bool forceSend,
        bool cancelRead,
        bool undeclared,
        bool isWildcard,
        bool canBeUploaded
    )
    {
        (KeyName, Type, Value) = (keyName, type, value);
        (IsEncrypted, ForceSend, CancelRead) = (isEncrypted, forceSend, cancelRead);
        (Undeclared, IsWildcard, CanBeUploaded) = (undeclared, isWildcard, canBeUploaded);
    }

    /// <summary>Copies everything but <see cref="HasICloudPair"/>.</summary>
    public KeyValue(KeyValue other)
        : this(
            other.KeyName,
            other.Type,
            other.Value,
            other.IsEncrypted,
            other.ForceSend,
            other.CancelRead,
            other.Undeclared,
            other.IsWildcard,
            other.CanBeUploaded
        ) { }

    public string KeyName { get; set; } = "";

    public string Type { get; set; } = IntType;

    /// <summary>A string if it comes from the save store; the server may also send a number or a Boolean.</summary>
    public object? Value { get; set; }

    /// <summary>
    /// Whether this is a secure key of the save store. Can be left out only if the key is declared secure before cloud
    /// saving starts.
    /// </summary>
    public bool IsEncrypted { get; set; }

    /// <summary>Whether the key is uploaded even when its value looks unchanged.</summary>
    public bool ForceSend { get; set; }

    /// <summary>
    /// Whether a change before the first read of the account makes all values of this device take precedence. Otherwise,
    /// only the changed one does. The account's other values are always read.
    /// </summary>
    public bool CancelRead { get; set; } = true;

    /// <summary>Whether the save store did not hold the key, so that any save is a change.</summary>
    public bool Undeclared { get; set; } = true;

    public bool IsWildcard { get; set; }

    public bool CanBeUploaded { get; set; } = true;

    public bool HasICloudPair { get; set; }

    internal string ValueText => TextOf(Value);

    public static implicit operator string(KeyValue record) => record.ToString();

    /// <summary>Whether a value counts as changed. A text never equals a number.</summary>
    public bool IsDifferent(object? value) => ForceSend || Undeclared || !Equals(Value, value);

    /// <summary>For logs.</summary>
    public override string ToString() =>
        $"\"{KeyName}\", \"{Type}\", \"{ForLog(Value)}\", \"IsEncrypted\": \"{IsEncrypted}\"";

    /// <summary>Numbers keep all their digits, and read the same on every device.</summary>
    internal static string TextOf(object? value) => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "";

    /// <summary>The values of a secure key are masked.</summary>
    internal string ForLog(object? value) => IsEncrypted && value is not null ? "***" : TextOf(value);
}
