using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text.Json;
using Microsoft.AspNetCore.StaticFiles;
using Microsoft.Net.Http.Headers;

namespace Zipvale.Workshop.Server;

/// <summary>
/// Serves the files of a folder, with ranges and their MD5 as entity tag. Its folder "dev" holds the downloads, which are
/// the same for every version of the game, have a manifest, and need the signed cookies.
/// </summary>
public sealed class ContentRole
{
    /// <summary>A download that takes long enough to watch and to interrupt. It is made in the home folder.</summary>
    public const string LargeFile = "Large.txt";

    private const int LargeFileLines = 400_000;
    private const string Manifest = "Manifest.json";

    private static readonly string[] s_methods = [HttpMethods.Get, HttpMethods.Head];
    private static readonly FileExtensionContentTypeProvider s_types = new();

    private readonly ConcurrentDictionary<(string Path, DateTime Changed, long Length), string> _hashes = [];
    private readonly string _folder;
    private readonly Lazy<FileInfo> _largeFile;
    private readonly Action<string> _print;

    internal ContentRole(string folder, string home, Action<string> print)
    {
        (_folder, _print) = (folder, print);
        _largeFile = new Lazy<FileInfo>(() => MakeLargeFile(Path.Combine(home, LargeFile)));
        var signature = PrivateFile.ReadOrCreate(
            Path.Combine(home, "content-signature.txt"),
            static () => RandomNumberGenerator.GetHexString(32)
        );
        Cookies = ["Content-Key-Pair-Id=development", $"Content-Signature={signature}"];
    }

    /// <summary>Each a name, "=" and a value.</summary>
    public IReadOnlyList<string> Cookies { get; }

    /// <summary>The files that anybody may have, by their paths below /content/.</summary>
    internal Dictionary<string, FileInfo> PublicFiles =>
        FolderListing
            .Of(_folder)
            .Where(static file => !file.Key.StartsWith("dev/", StringComparison.Ordinal))
            .ToDictionary();

    internal void Map(IEndpointRouteBuilder routes)
    {
        routes.MapMethods("/content/{version}/dev/{**path}", s_methods, ServeDownload);
        routes.MapMethods("/content/{**path}", s_methods, (string? path) => Serve(PublicFiles, path));
    }

    private static FileInfo MakeLargeFile(string path)
    {
        if (!File.Exists(path))
        {
            var lines = Enumerable.Range(1, LargeFileLines).Select(static number => $"Sleeper number {number}\n");
            PrivateFile.Write(path, string.Concat(lines));
        }

        return new FileInfo(path);
    }

    private static IResult Refuse(int status, string code) =>
        Results.Text(
            $"""<?xml version="1.0" encoding="UTF-8"?><Error><Code>{code}</Code></Error>""",
            "application/xml",
            statusCode: status
        );

    private static string Hash(byte[] bytes) => Convert.ToHexStringLower(MD5.HashData(bytes));

    private static EntityTagHeaderValue Tag(string hash) => new($"\"{hash}\"");

    private IResult ServeDownload(HttpRequest request, string? path)
    {
        var sent = request.Headers.Cookie.ToString().Split(';', StringSplitOptions.TrimEntries);
        if (Cookies.Except(sent).Any())
        {
            return Refuse(StatusCodes.Status403Forbidden, "AccessDenied");
        }

        var files = FolderListing.Of(Path.Combine(_folder, "dev"));
        files.TryAdd(LargeFile, _largeFile.Value);
        if (path != Manifest)
        {
            return Serve(files, path);
        }

        var entries = files
            .OrderBy(static file => file.Key, StringComparer.Ordinal)
            .ToDictionary(
                static file => file.Key,
                file => new { hash = Hash(file.Value), date = file.Value.LastWriteTimeUtc.ToString("u") }
            );
        var manifest = JsonSerializer.SerializeToUtf8Bytes(entries);
        return Results.File(manifest, "application/json", enableRangeProcessing: true, entityTag: Tag(Hash(manifest)));
    }

    private IResult Serve(Dictionary<string, FileInfo> files, string? path)
    {
        if (!files.TryGetValue(path ?? "", out var file))
        {
            return Refuse(StatusCodes.Status404NotFound, "NoSuchKey");
        }

        _print($"Content {path}");
        s_types.TryGetContentType(file.Name, out var type);
        return Results.File(file.FullName, type, entityTag: Tag(Hash(file)), enableRangeProcessing: true);
    }

    private string Hash(FileInfo file) =>
        _hashes.GetOrAdd(
            (file.FullName, file.LastWriteTimeUtc, file.Length),
            static version => Hash(File.ReadAllBytes(version.Path))
        );
}
