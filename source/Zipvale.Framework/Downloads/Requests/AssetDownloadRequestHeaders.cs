using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>The headers of every download and probe: the signed cookies that the content server requires.</summary>
public sealed class AssetDownloadRequestHeaders
{
    private const string Cookie = "Cookie";

    private readonly Dictionary<string, List<string>> _headers = [];

    public AssetDownloadRequestHeaders() => AddCloudFrontCookie();

    public Dictionary<string, string> Headers => GetHeaders();

    /// <summary>Adds a value to a header. A header can have several different values.</summary>
    public void Add(string name, string value)
    {
        if (!_headers.TryAdd(name, [value]) && !_headers[name].Contains(value))
        {
            _headers[name].Add(value);
        }
    }

    public void AddCloudFrontCookie()
    {
        foreach (var pair in AssetDownloaderConfiguration.Instance.OrNull()?.SignedCookiePairs ?? [])
        {
            Add(Cookie, pair);
        }
    }

    public Dictionary<string, string> GetHeaders() =>
        _headers.ToDictionary(
            static header => header.Key,
            static header => string.Join(header.Key == Cookie ? ';' : ',', header.Value)
        );

    internal void AddTo(HttpRequest request)
    {
        foreach (var (name, value) in Headers)
        {
            request.SetHeader(name, value);
        }
    }
}
