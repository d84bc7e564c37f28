using System.Collections;
using System.Text.RegularExpressions;
using Zipvale.Engine;

namespace Zipvale.Framework;

/// <summary>A store whose pages are identified by a number, which has to be looked up first.</summary>
public sealed partial class RatingsAppleAppStore : AppDistributionPlatform
{
    private const string LookupAddress = "https://itunes.apple.com/lookup";

    private static readonly List<string> s_opening = [];

    static RatingsAppleAppStore() => Application.WorldEmptied += s_opening.Clear;

    [GeneratedRegex("\"trackId\":(?<TrackID>\\d+)")]
    private static partial Regex TrackId { get; }

    public override void OpenProductPage(string appIdentifier, IDictionary<string, string>? parameters)
    {
        var query = QueryFor("bundleId", appIdentifier, parameters);
        if (s_opening.Contains(appIdentifier))
        {
            Zazoriv.LogWarning($"Cannot open {appIdentifier} product page due to it already opening or being open.");
            return;
        }

        s_opening.Add(appIdentifier);
        RateThisAppManager.Instance.StartRoutine(LookUpAndOpen(appIdentifier, query));
    }

    private IEnumerator LookUpAndOpen(string appIdentifier, string query)
    {
        using var request = HttpRequest.Get(LookupAddress + query);
        yield return request.Send();
        if (request.Outcome == HttpOutcome.Success && TrackId.Match(request.Text) is { Success: true } match)
        {
            Browser.Open(BaseProductPageUri + match.Groups["TrackID"].Value + query);
        }

        yield return new WaitForUnscaledSeconds(0.5f);
        s_opening.Remove(appIdentifier);
    }
}
