namespace Zipvale.Framework;

/// <summary>The names of the headers in an answer.</summary>
public static class RequestHeaderHelper
{
    /// <summary>In the order of <see cref="RequestHeader"/>.</summary>
    private static readonly string[] s_map =
    [
        "Accept-Ranges",
        "Cache-Control",
        "Connection",
        "Content-Length",
        "Content-Type",
        "Date",
        "ETag",
        "Last-Modified",
        "Server",
        "Via",
        "X-Amz-Cf-Id",
        "X-Cache",
    ];

    public static string EnumToString(RequestHeader header) => s_map.ElementAtOrDefault((int)header) ?? "";
}
