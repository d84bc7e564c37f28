using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>Opens web pages and e-mails; other addresses are refused, as <see cref="Browser"/> explains.</summary>
public sealed class DefaultUriHandler : IUriHandler
{
    public void Open(string uri)
    {
        ArgumentNullException.ThrowIfNull(uri);
        Browser.Open(uri);
    }
}
