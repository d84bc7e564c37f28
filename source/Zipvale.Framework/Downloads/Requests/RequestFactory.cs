/*
 * Keeps one prototype for each listed request type, built by reflection, and serves a path by
 * cloning the prototype whose attribute names its extension. The prototypes are only cloned, not
 * started. A path with no extension and one with an unsupported extension throw different
 * exceptions, and BulkRequest turns both into an InvalidRequest failure.
 */
using System.Reflection;

namespace Zipvale.Framework;

/// <summary>Creates the request that fits a path's extension.</summary>
public static class RequestFactory
{
    /// <summary>Add new types of request here. If two support the same extension, the first one is used.</summary>
    private static readonly Type[] s_requestTypes = [typeof(TextDownloadRequest)];

    /// <summary>
    /// Must stay below s_requestTypes: static fields are initialized in textual order, and
    /// CreateHandlers would otherwise loop over null.
    /// </summary>
    private static readonly List<RequestHandler> s_requestHandlers = CreateHandlers();

    /// <summary>Creates a request without starting it.</summary>
    public static AssetDownloadRequest CreateRequest(string relativePath)
    {
        // The extension keeps its dot and its case, so "a/b.json" gives ".json" and matches, while
        // "a/b.JSON" is unsupported.
        var extension = Path.GetExtension(relativePath);
        if (extension.Length == 0)
        {
            throw new InvalidOperationException($"There is no extension on the relative path {relativePath}");
        }

        return s_requestHandlers.Find(handler => handler.Extensions.Contains(extension))?.Instance.Clone(relativePath)
            ?? throw new NotSupportedException($"Unsupported extension '{extension}'. Can't create request for type");
    }

    public static T CreateRequest<T>(string relativePath)
        where T : AssetDownloadRequest => (T)CreateRequest(relativePath);

    private static List<RequestHandler> CreateHandlers()
    {
        List<RequestHandler> handlers = [];
        foreach (var type in s_requestTypes)
        {
            if (type.GetConstructor([typeof(string)])?.Invoke(["[COPY INSTANCE]"]) is AssetDownloadRequest prototype)
            {
                // A type without the attribute gets an empty list, so no path ever selects it.
                handlers.Add(
                    new(type.GetCustomAttribute<AssetRequestAttribute>()?.SupportedExtensions ?? [], prototype)
                );
            }
            else
            {
                Zazoriv.LogError(
                    $"Unable to create instance of request of type '{type.FullName}'. It does not have a constructor that takes one string as an argument"
                );
            }
        }

        return handlers;
    }

    private sealed record RequestHandler(IReadOnlyList<string> Extensions, AssetDownloadRequest Instance);
}
