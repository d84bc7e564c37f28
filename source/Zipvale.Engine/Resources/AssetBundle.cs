using System.IO.Compression;

namespace Zipvale.Engine;

/// <summary>
/// Assets that are delivered together, found by their file names: in a folder of the program or in a zip file.
/// </summary>
public sealed class AssetBundle(string folder) : EngineObject
{
    private static readonly List<AssetBundle> s_opened = [];

    /// <summary>Where a zip file was unpacked.</summary>
    private string? _unpacked;

    /// <summary>The zip files that are open, each named as its file without the extension.</summary>
    public static IReadOnlyList<AssetBundle> Opened => s_opened;

    /// <summary>Opens a zip file; returns null if it is missing or damaged.</summary>
    public static AssetBundle? Open(string file)
    {
        var unpacked = Directory.CreateTempSubdirectory("zipvale-bundle-").FullName;
        try
        {
            ZipFile.ExtractToDirectory(file, unpacked);
        }
        catch (Exception exception)
            when (exception is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            Directory.Delete(unpacked, recursive: true);
            return null;
        }

        var folder = $"Bundles/{Path.GetFileName(unpacked)}";
        Resources.Mount(unpacked, folder + "/");
        s_opened.Add(new AssetBundle(folder) { Name = Path.GetFileNameWithoutExtension(file), _unpacked = unpacked });
        return s_opened[^1];
    }

    public bool Contains(string name) => Resources.Exists($"{folder}/{name}");

    public T? Load<T>(string name)
        where T : EngineObject => Resources.Load<T>($"{folder}/{name}");

    /// <summary>Destroys everything that was loaded from an opened file.</summary>
    internal override void DestroySelf()
    {
        base.DestroySelf();
        if (_unpacked is { } unpacked)
        {
            _unpacked = null;
            s_opened.Remove(this);
            Resources.Unmount(folder + "/");
            Directory.Delete(unpacked, recursive: true);
        }
    }
}
