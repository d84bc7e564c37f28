namespace Zipvale.Engine;

/// <summary>
/// The files that ship with the program, by their resource path: relative to an asset folder, with "/" and without
/// extension. Later folders are the fallback for earlier ones.
/// </summary>
internal sealed class AssetFiles
{
    private readonly SortedDictionary<string, List<string>> _files = new(StringComparer.Ordinal);

    public AssetFiles(IEnumerable<string> folders)
    {
        foreach (var folder in folders.Where(Directory.Exists))
        {
            Add(folder, "");
        }
    }

    /// <summary>Adds a folder's files, whose paths then begin with `start`.</summary>
    public void Add(string folder, string start)
    {
        foreach (var file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
        {
            var relative = Path.GetRelativePath(folder, file).Replace('\\', '/');
            var path = start + relative[..^Path.GetExtension(relative).Length];
            if (!_files.TryGetValue(path, out var variants))
            {
                _files.Add(path, variants = []);
            }

            variants.Add(file);
        }
    }

    /// <summary>Unregisters all files below a path.</summary>
    public void Remove(string start)
    {
        foreach (var path in PathsAt(start).ToArray())
        {
            _files.Remove(path);
        }
    }

    public bool Exists(string path) => _files.ContainsKey(path);

    /// <summary>The file at a path that has one of the extensions, or null.</summary>
    public string? Find(string path, string[] extensions) =>
        _files.TryGetValue(path, out var variants)
            ? variants.Find(file => extensions.Contains(Path.GetExtension(file), StringComparer.OrdinalIgnoreCase))
            : null;

    public void Forget(string path, string file)
    {
        if (_files.TryGetValue(path, out var variants) && variants.Remove(file) && variants.Count == 0)
        {
            _files.Remove(path);
        }
    }

    /// <summary>The path itself if it is a file, then all below it, in ordinal order.</summary>
    public IEnumerable<string> PathsAt(string path)
    {
        var folder = path.Length == 0 || path.EndsWith('/') ? path : path + "/";
        return _files.Keys.Where(key => key == path || key.StartsWith(folder, StringComparison.Ordinal));
    }
}
