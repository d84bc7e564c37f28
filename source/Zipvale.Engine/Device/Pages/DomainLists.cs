namespace Zipvale.Engine;

/// <summary>Which pages may be read: https only, on the allow list if that has entries, else not on the block list.</summary>
internal sealed record DomainLists(string[] Allowed, string[] Blocked)
{
    public static readonly DomainLists None = new([], []);

    public static string[] Split(string? text) =>
        text?.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries) ?? [];

    public bool Allows(Uri address) =>
        address is { IsAbsoluteUri: true, Scheme: "https" }
        && HostOf(address) is { } host
        && (Allowed.Length > 0 ? IsListed(host, Allowed) : !IsListed(host, Blocked));

    /// <summary>An entry matches its host and all subdomains.</summary>
    private static bool IsListed(string host, string[] entries) =>
        entries.Any(entry =>
            Uri.TryCreate("https://" + entry, UriKind.Absolute, out var listed)
            && HostOf(listed) is { } domain
            && (host == domain || host.EndsWith("." + domain, StringComparison.Ordinal))
        );

    /// <summary>Normalises a host name: lower-case ASCII, without the final dot; null if it is invalid.</summary>
    private static string? HostOf(Uri address)
    {
        try
        {
            return address.IdnHost.TrimEnd('.').ToLowerInvariant();
        }
        catch (UriFormatException)
        {
            return null;
        }
    }
}
