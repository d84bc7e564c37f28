namespace Zipvale.Framework;

/// <summary>
/// A key for the device's own cloud storage, which no supported platform has. An entry still declares whether the key
/// is secure, and clears its <see cref="KeyValue.CancelRead"/>.
/// </summary>
[Serializable]
public sealed class ICloudKey
{
    internal string _keyName = "";
    internal bool _isEncrypted;

    public string KeyName => _keyName;

    public bool IsEncrypted => _isEncrypted;
}
