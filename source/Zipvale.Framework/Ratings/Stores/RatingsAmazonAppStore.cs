using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A store without a review prompt of its own.</summary>
public sealed class RatingsAmazonAppStore : AppDistributionPlatform
{
    public override void OpenProductPage(string appIdentifier, IDictionary<string, string>? parameters) =>
        Browser.Open(BaseProductPageUri + QueryFor("p", appIdentifier, parameters));
}
