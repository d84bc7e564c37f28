using System.Collections.Specialized;

namespace Zipvale.Framework;

public sealed class GoogleDistributionService(string host) : DistributionService
{
    public override void OpenProductPage(string appIdentifier, NameValueCollection? parameters = null) =>
        Open(host, "store/apps/details", "id", appIdentifier, parameters);
}
