/*
 * Opens product pages in two kinds of store and compares the resulting addresses, using faked
 * answers where the store must first look up a number.
 */
using System.Net;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.GrownUps;

/// <summary>The stores that the game itself does not use.</summary>
public sealed class StoreTests : GateTest
{
    private const string Page = "https://store.invalid/app/";

    [Fact]
    public void AStoreWithNumberedPagesLooksTheAppUpOnceAndAgainAfterAFailure()
    {
        var asked = 0;
        // The atomic counter gives 404 to exactly one request, even if requests overlap; later
        // ones receive the number 42.
        AnswerRequests(_ =>
            Interlocked.Increment(ref asked) == 1
                ? new HttpResponseMessage(HttpStatusCode.NotFound)
                : new HttpResponseMessage { Content = new StringContent("""{"trackId":42}""") }
        );
        var store = new RatingsAppleAppStore { BaseProductPageUri = Page };
        store.OpenProductPage("a.b", null);
        store.OpenProductPage("a.b", null);
        Assert.Contains(Logged, static line => line.Contains("Cannot open a.b product page"));

        // Asks again each frame until a page opens. The number 42 then becomes part of the
        // address, and just one page may have opened.
        Await(() =>
        {
            Frame();
            store.OpenProductPage("a.b", null);
            return Opened.Count > 0;
        });
        Assert.Equal([Page + "42?bundleId=a.b"], Opened);
    }

    [Fact]
    public void AStoreWithNamedPagesOpensAtOnce()
    {
        new RatingsAmazonAppStore { BaseProductPageUri = Page }.OpenProductPage("a.b", null);
        Assert.Equal([Page + "?p=a.b"], Opened);
    }
}
