/*
 * Serves two sets of files from one content folder: public files for anyone, and downloads for
 * requests that carry the cookies made in the constructor. Both end in Serve, which looks the path
 * up among the known files and answers refusals in XML. The manifest is the exception, as it is
 * made in memory for each request.
 */
using System.Security.Cryptography;
using Microsoft.AspNetCore.StaticFiles;
using Microsoft.Net.Http.Headers;

namespace Zipvale.Workshop.Server;

/// <summary>Serves the content, with ranges and the MD5 as entity tag. Downloads need the signed cookies.</summary>
public sealed class ContentRole
{
    private static readonly string[] s_methods = [HttpMethods.Get, HttpMethods.Head];
    private static readonly FileExtensionContentTypeProvider s_types = new();

    private readonly ContentFolder _folder;
    private readonly Action<string> _print;

    internal ContentRole(ContentFolder folder, string home, Action<string> print)
    {
        (_folder, _print) = (folder, print);
        // Kept in the home folder, so that cookies handed out earlier still work after a restart.
        var signature = PrivateFile.ReadOrCreate(
            Path.Combine(home, "content-signature.txt"),
            static () => RandomNumberGenerator.GetHexString(32)
        );
        Cookies = ["Content-Key-Pair-Id=development", $"Content-Signature={signature}"];
    }

    /// <summary>The signed cookies, each as "name=value".</summary>
    public IReadOnlyList<string> Cookies { get; }

    internal void Map(IEndpointRouteBuilder routes)
    {
        // This route is more specific than the next one, so it wins where both match.
        // "/content/7/dev/a/b.zip" arrives here with the path "a/b.zip"; the version is not looked
        // at.
        routes.MapMethods("/content/{version}/dev/{**path}", s_methods, ServeDownload);
        routes.MapMethods("/content/{**path}", s_methods, (string? path) => Serve(_folder.PublicFiles, path));
    }

    private static IResult Refuse(int status, string code) =>
        Results.Text(
            $"""<?xml version="1.0" encoding="UTF-8"?><Error><Code>{code}</Code></Error>""",
            "application/xml",
            statusCode: status
        );

    /// <summary>
    /// An entity tag must be in quotes: the hash ab12 becomes "ab12".
    /// </summary>
    private static EntityTagHeaderValue Tag(string hash) => new($"\"{hash}\"");

    private IResult ServeDownload(HttpRequest request, string? path)
    {
        var sent = request.Headers.Cookie.ToString().Split(';', StringSplitOptions.TrimEntries);
        // Except leaves the required cookies that were not sent. Their order and additional
        // cookies do not matter.
        if (Cookies.Except(sent).Any())
        {
            return Refuse(StatusCodes.Status403Forbidden, "AccessDenied");
        }

        if (path != ContentFolder.ManifestName)
        {
            return Serve(_folder.Downloads, path);
        }

        var manifest = _folder.MakeManifest();
        // Hashed from the very bytes that are sent, so the tag changes whenever the manifest does.
        var tag = Tag(ContentFolder.Hash(manifest));
        return Results.File(manifest, "application/json", enableRangeProcessing: true, entityTag: tag);
    }

    private IResult Serve(Dictionary<string, FileInfo> files, string? path)
    {
        // The path is only a key of the dictionary and is never joined to a folder, so just the
        // listed files can be reached.
        if (!files.TryGetValue(path ?? "", out var file))
        {
            return Refuse(StatusCodes.Status404NotFound, "NoSuchKey");
        }

        _print($"Content {path}");
        // An unknown extension leaves the type null, and the file is then sent as
        // application/octet-stream.
        s_types.TryGetContentType(file.Name, out var type);
        return Results.File(file.FullName, type, entityTag: Tag(_folder.Hash(file)), enableRangeProcessing: true);
    }
}
