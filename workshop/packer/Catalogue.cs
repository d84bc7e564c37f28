namespace Zipvale.Workshop.Packer;

/// <summary>Remembers what was made from which sources, so that only changes are made again.</summary>
internal sealed class Catalogue
{
    private readonly string _file;
    private readonly Dictionary<string, Entry> _entries = [];

    public Catalogue(string file)
    {
        _file = file;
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

    private sealed record Entry(string Stamp, string[] Outputs);

    public bool IsCurrent(Job job) =>
        _entries.TryGetValue(job.Name, out var entry)
        && entry.Stamp == job.Stamp
        && Array.TrueForAll(entry.Outputs, File.Exists);

    /// <summary>Removes what was made of pictures that are gone.</summary>
    public void Forget(List<Job> existing)
    {
        var names = existing.ConvertAll(static job => job.Name).ToHashSet();
        foreach (var (name, entry) in _entries)
        {
            if (!names.Contains(name))
            {
                Array.ForEach(entry.Outputs, File.Delete);
                _entries.Remove(name);
            }
        }
    }

    public void Note(Job job, string[] outputs)
    {
        lock (_entries)
        {
            if (_entries.TryGetValue(job.Name, out var old))
            {
                Array.ForEach([.. old.Outputs.Except(outputs)], File.Delete);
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
}
