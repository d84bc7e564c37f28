namespace Zipvale.Engine;

/// <summary>The rules for redirects: the allowed targets, and what is sent on to them.</summary>
internal static class HttpRedirects
{
    public const int Limit = 10;

    public static bool IsRedirect(int status) => status is 301 or 302 or 303 or 307 or 308;

    /// <summary>
    /// The request to the address that a response redirects to, or null if there is no allowed redirect.
    /// </summary>
    public static HttpRequestMessage? Follow(HttpRequestMessage request, HttpResponseMessage answer)
    {
        var status = (int)answer.StatusCode;
        var from = request.RequestUri!;
        if (
            !IsRedirect(status)
            || answer.Headers.Location is not { } location
            || !Uri.TryCreate(from, location, out var to)
            || (to.Scheme != Uri.UriSchemeHttps && to.Scheme != from.Scheme)
        )
        {
            return null;
        }

        var becomesGet =
            status == 303 ? request.Method != HttpMethod.Head : status < 303 && request.Method == HttpMethod.Post;
        var next = becomesGet
            ? new HttpRequestMessage(HttpMethod.Get, to)
            : new HttpRequestMessage(request.Method, to) { Content = request.Content };
        foreach (var (name, values) in request.Headers.NonValidated)
        {
            next.Headers.TryAddWithoutValidation(name, values);
        }

        if (to.Authority != from.Authority)
        {
            next.Headers.Remove("Cookie");
            next.Headers.Remove("Authorization");
        }

        return next;
    }
}
