namespace Zipvale.Workshop.Packer;

/// <summary>A cache of which outputs were built from which sources, for incremental builds.</summary>
internal sealed class Catalogue
{
    private readonly string _file;
    private readonly string _folder;
    private readonly Dictionary<string, Entry> _entries = [];

    public Catalogue(string file)
    {
        _file = file;
        _folder = Path.GetDirectoryName(Path.GetFullPath(file))!;
        if (!File.Exists(file))
        {
            return;
        }

        foreach (var line in File.ReadLines(file))
        {
            if (line.Split('\t') is [var name, var stamp, .. var outputs])
            {
                _entries[name] = new Entry(stamp, outputs);
            }
        }
    }

    /// <param name="Outputs">Paths relative to the catalogue's folder, which may have moved since.</param>
    private sealed record Entry(string Stamp, string[] Outputs);

    public bool IsCurrent(Job job) =>
        _entries.TryGetValue(job.Name, out var entry)
        && entry.Stamp == job.Stamp
        && Array.TrueForAll(entry.Outputs, output => File.Exists(FullPath(output)));

    /// <summary>Removes the outputs of deleted pictures.</summary>
    public void Forget(List<Job> existing)
    {
        var names = existing.ConvertAll(static job => job.Name).ToHashSet();
        foreach (var (name, entry) in _entries)
        {
            if (!names.Contains(name))
            {
                Delete(entry.Outputs, []);
                _entries.Remove(name);
            }
        }
    }

    public void Note(Job job, string[] files)
    {
        var outputs = Array.ConvertAll(files, file => Path.GetRelativePath(_folder, file));
        lock (_entries)
        {
            if (_entries.TryGetValue(job.Name, out var old))
            {
                Delete(old.Outputs, files);
            }

            _entries[job.Name] = new Entry(job.Stamp, outputs);
        }
    }

    public void Save() =>
        SafeOutput.Write(
            _file,
            stream =>
            {
                using var writer = new StreamWriter(stream);
                foreach (var (name, entry) in _entries.OrderBy(static entry => entry.Key, StringComparer.Ordinal))
                {
                    writer.WriteLine(string.Join('\t', [name, entry.Stamp, .. entry.Outputs]));
                }
            }
        );

    private void Delete(string[] outputs, string[] exceptions)
    {
        var kept = Array.ConvertAll(exceptions, Path.GetFullPath);
        foreach (var file in outputs.Select(FullPath).Except(kept).Where(File.Exists))
        {
            File.Delete(file);
        }
    }

    private string FullPath(string output) => Path.GetFullPath(output, _folder);
}
