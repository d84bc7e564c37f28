namespace Zipvale.Framework;

/// <summary>
/// A key that the device's own cloud storage would carry. Here it only marks whether the key is secure.
/// </summary>
[Serializable]
public sealed class ICloudKey
{
    internal string _keyName = "";
    internal bool _isEncrypted;

    public string KeyName => _keyName;

    public bool IsEncrypted => _isEncrypted;
}
