namespace Zipvale.Framework;

/// <summary>How headers are spelled in an answer.</summary>
public static class RequestHeaderHelper
{
    private static readonly Dictionary<RequestHeader, string> s_map = new()
    {
        [RequestHeader.AcceptRanges] = "Accept-Ranges",
        [RequestHeader.CacheControl] = "Cache-Control",
        [RequestHeader.Connection] = "Connection",
        [RequestHeader.ContentLength] = "Content-Length",
        [RequestHeader.ContentType] = "Content-Type",
        [RequestHeader.Date] = "Date",
        [RequestHeader.ETag] = "ETag",
        [RequestHeader.LastModified] = "Last-Modified",
        [RequestHeader.Server] = "Server",
        [RequestHeader.Via] = "Via",
        [RequestHeader.XAmzCfId] = "X-Amz-Cf-Id",
        [RequestHeader.XCache] = "X-Cache",
    };

    public static string EnumToString(RequestHeader header) => s_map.GetValueOrDefault(header, "");
}
