using System.Text;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The content files that this device has or is to download.</summary>
public sealed class LocalManifest : Manifest
{
    private bool _isChanged;

    public override string LocalFileName => "Local.json";

    public int ActiveDownloadCount => GetActiveDownloads().Count;

    public new LocalManifestData? this[string path] => base[path] as LocalManifestData;

    public List<LocalManifestData> GetActiveDownloads() =>
        [.. this.Select(path => this[path]).OfType<LocalManifestData>().Where(static entry => entry.Downloading)];

    /// <summary>Throws for a path that is already listed.</summary>
    public void Add(string path, LocalManifestData data, bool saveImmediate)
    {
        Zazoriv.Log(nameof(LocalManifest), $"Adding {path}");
        Entries.Add(path, data);
        MarkChanged(saveImmediate);
    }

    public void Add(string path, ManifestData data, bool saveImmediate)
    {
        var entry = new LocalManifestData();
        entry.Update(data);
        Add(path, entry, saveImmediate);
    }

    public void AddFromServerManifest(string path, bool saveImmediate)
    {
        if (ManifestManager.ServerManifest?[path] is { } listed)
        {
            Add(path, listed, saveImmediate);
        }
    }

    /// <summary>Also deletes the file, and stops its download.</summary>
    public void Remove(string path, bool saveImmediate)
    {
        Zazoriv.Log(nameof(LocalManifest), $"Removing {path}");
        AssetDownloader.Instance.Cancel(path);
        Entries.Remove(path);
        Files.PersistentAssets.Delete(path);
        MarkChanged(saveImmediate);
    }

    /// <summary>Records that the file exists, with the given entry.</summary>
    public void Update(string path, LocalManifestData? data, bool saveImmediate)
    {
        if (data is not null)
        {
            Entries[path] = data;
            data.Exists = true;
            MarkChanged(saveImmediate);
        }
    }

    /// <summary>Writes the file on a worker thread, if anything has changed.</summary>
    public void Save()
    {
        if (!_isChanged)
        {
            return;
        }

        _isChanged = false;
        Zazoriv.Log(nameof(LocalManifest), "Saving");
        MainThread.PostAfter(SafeFile.WriteLater(Encoding.UTF8.GetBytes(ToJson()), FilePath), OnWritten);
    }

    internal void SetExists(string path, bool exists)
    {
        if (this[path] is { } entry)
        {
            entry.Exists = exists;
            MarkChanged(saveImmediate: true);
        }
    }

    /// <summary>
    /// Marks files as no longer downloading. If an entry stayed marked, its file could be missing and yet count as
    /// up to date.
    /// </summary>
    internal void EndDownloads(IEnumerable<string> paths)
    {
        foreach (var path in paths)
        {
            this[path]?.Downloading = false;
        }
    }

    protected override ManifestData CreateData() => new LocalManifestData();

    private void MarkChanged(bool saveImmediate)
    {
        _isChanged = true;
        if (saveImmediate)
        {
            Save();
        }
    }

    private void OnWritten(Task write)
    {
        if (write.Exception?.InnerException is { } failure)
        {
            _isChanged = true;
            Zazoriv.LogWarning(nameof(LocalManifest), $"{LocalFileName} cannot be written: {failure.Message}");
        }
    }
}
