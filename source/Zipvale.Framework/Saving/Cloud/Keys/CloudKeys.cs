using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Declares which keys of the save store belong to which table of an account.</summary>
public sealed class CloudKeys : DataAsset
{
    internal TableKey[] _tableKeys = [];
    internal ICloudKey[] _iCloudKeys = [];

    public IReadOnlyList<TableKey> Keys => _tableKeys;

    public IReadOnlyList<ICloudKey> ICloudKeys => _iCloudKeys;

    public bool IsICloudKey(string keyName) => Array.Exists(_iCloudKeys, key => key.KeyName == keyName);

    /// <summary>Does nothing, because the framework has no keys of its own.</summary>
    public void InsertStaticKeys(TableKey tableKey) { }

    /// <summary>The last step of authoring: sets the flags that follow from the names.</summary>
    internal void DeriveFlags()
    {
        foreach (var table in _tableKeys)
        {
            table.TableName = table.TableName.Trim();
            foreach (var record in table.SaveKeys)
            {
                record.IsWildcard = TableKey.IsWildcard(record.KeyName);
                record.HasICloudPair = record.IsWildcard
                    ? Array.Exists(_iCloudKeys, key => TableKey.IsKeyWildcardValid(record.KeyName, key.KeyName))
                    : IsICloudKey(record.KeyName);
                record.CancelRead &= !record.HasICloudPair;
            }
        }
    }
}
