namespace Zipvale.Framework;

/// <summary>One content file that this device has or is to download.</summary>
public sealed class LocalManifestData : ManifestData
{
    public bool Downloading { get; set; }

    /// <summary>Whether the file has been downloaded and recorded.</summary>
    public bool Exists { get; set; }

    /// <summary>Copies the fields of another entry that are not empty.</summary>
    public void Update(ManifestData data) => Read(data.ToTable());

    internal override Hashtable ToTable()
    {
        var table = base.ToTable();
        table["downloading"] = Downloading.ToString();
        table["exists"] = Exists.ToString();
        return table;
    }

    internal override void Read(Hashtable table)
    {
        base.Read(table);
        Downloading = TextOf(table, "downloading") is { } downloading ? bool.Parse(downloading) : Downloading;
        Exists = TextOf(table, "exists") is { } exists ? bool.Parse(exists) : Exists;
    }
}
