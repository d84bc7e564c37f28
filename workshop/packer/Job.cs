using System.Security.Cryptography;

namespace Zipvale.Workshop.Packer;

/// <summary>A build step for all pictures of a folder, or for a single one.</summary>
internal abstract class Job
{
    /// <summary>Pictures in these folders become textures of their own.</summary>
    private static readonly string[] s_singleFolders = ["Textures", "Sprites"];

    private static readonly string[] s_kinds = [".svg", ".png"];

    protected Job(string folder, string name, string target, string[] files)
    {
        Folder = folder;
        Name = name;
        Target = target;
        Files = files;
        Stamp = StampOf(files);
        SourceSize = files.Sum(static file => new FileInfo(file).Length);
    }

    /// <summary>Where the pictures lie.</summary>
    public string Folder { get; }

    /// <summary>The path of the folder or the single picture, relative to the root of all pictures.</summary>
    public string Name { get; }

    /// <summary>A hash of the pictures and of this program.</summary>
    public string Stamp { get; }

    public long SourceSize { get; }

    protected string Target { get; }

    protected string[] Files { get; }

    public static List<Job> FindAll(string pictures, string target)
    {
        var jobs = new List<Job>();
        foreach (var folder in Directory.EnumerateDirectories(pictures, "*", SearchOption.AllDirectories))
        {
            string[] files =
            [
                .. Directory
                    .EnumerateFiles(folder)
                    .Where(static file => s_kinds.Contains(Path.GetExtension(file)))
                    .Order(StringComparer.Ordinal),
            ];
            if (files.Length == 0 || folder.Contains("node_modules", StringComparison.Ordinal))
            {
                continue;
            }

            var name = Path.GetRelativePath(pictures, folder).Replace('\\', '/');
            if (s_singleFolders.Contains(name.Split('/')[0]))
            {
                jobs.AddRange(files.Select(file => new TextureJob(folder, name, target, file)));
            }
            else
            {
                jobs.Add(new AtlasJob(folder, name, target, files));
            }
        }

        return jobs;
    }

    /// <summary>Writes the files and returns their names.</summary>
    public abstract string[] Run();

    private static string StampOf(string[] files)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(typeof(Job).Module.ModuleVersionId.ToByteArray());
        foreach (var file in files)
        {
            hash.AppendData(System.Text.Encoding.UTF8.GetBytes(Path.GetFileName(file)));
            hash.AppendData(File.ReadAllBytes(file));
        }

        return Convert.ToHexString(hash.GetHashAndReset(), 0, 16);
    }
}
