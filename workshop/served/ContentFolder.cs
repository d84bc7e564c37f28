using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text.Json;

namespace Zipvale.Workshop.Server;

/// <summary>
/// The files below /content/. The folder "dev" holds the downloads, which are the same for every version of the game
/// and have a manifest.
/// </summary>
public sealed class ContentFolder(string folder, string home)
{
    /// <summary>A download that takes long enough to watch and to interrupt. It is made in the home folder.</summary>
    public const string LargeFile = "Large.txt";

    public const string ManifestName = "Manifest.json";

    private const int LargeFileLines = 400_000;

    private readonly ConcurrentDictionary<(string Path, DateTime Changed, long Length), string> _hashes = [];
    private readonly Lazy<FileInfo> _largeFile = new(() => MakeLargeFile(home));

    /// <summary>The public files, by their paths.</summary>
    public Dictionary<string, FileInfo> PublicFiles =>
        FolderListing
            .Of(folder)
            .Where(static file => !file.Key.StartsWith("dev/", StringComparison.Ordinal))
            .ToDictionary();

    /// <summary>The downloads, by their paths below "dev".</summary>
    public Dictionary<string, FileInfo> Downloads
    {
        get
        {
            var files = FolderListing.Of(Path.Combine(folder, "dev"));
            files.TryAdd(LargeFile, _largeFile.Value);
            return files;
        }
    }

    /// <summary>Returns the MD5 hash as lower-case hexadecimal digits.</summary>
    public static string Hash(byte[] bytes) => Convert.ToHexStringLower(MD5.HashData(bytes));

    /// <inheritdoc cref="Hash(byte[])"/>
    public string Hash(FileInfo file) =>
        _hashes.GetOrAdd(
            (file.FullName, file.LastWriteTimeUtc, file.Length),
            static version => Hash(File.ReadAllBytes(version.Path))
        );

    public byte[] MakeManifest() =>
        JsonSerializer.SerializeToUtf8Bytes(
            Downloads
                .OrderBy(static file => file.Key, StringComparer.Ordinal)
                .ToDictionary(
                    static file => file.Key,
                    file => new { hash = Hash(file.Value), date = file.Value.LastWriteTimeUtc.ToString("u") }
                )
        );

    private static FileInfo MakeLargeFile(string home)
    {
        var path = Path.Combine(Directory.CreateDirectory(home).FullName, LargeFile);
        if (!File.Exists(path))
        {
            var lines = Enumerable.Range(1, LargeFileLines).Select(static number => $"Sleeper number {number}\n");
            PrivateFile.Write(path, string.Concat(lines));
        }

        return new FileInfo(path);
    }
}
