using System.Collections.Specialized;

namespace Zipvale.Framework;

public sealed class AmazonDistributionService(string host) : DistributionService
{
    public override void OpenProductPage(string appIdentifier, NameValueCollection? parameters = null) =>
        Open(host, "gp/mas/dl/android", "p", appIdentifier, parameters);
}
