/*
 * Checks the content that the development server offers and how the game fetches it. The first
 * test compares file names in the documents with the files on disk, without starting anything. The
 * second starts the game twice against one pretend server, and the third asks a real test server
 * for a store page.
 */
using System.Text.RegularExpressions;
using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Showcases;
using Zipvale.Workshop.Server;

namespace Zipvale.Game.Tests.Start;

public sealed class ServedContentTests : PlayTest
{
    private static readonly ServerOptions s_served = new("");

    [Fact]
    public void EveryPictureAndFilmThatADocumentNamesIsServed()
    {
        var documents = Directory.GetFiles(s_served.Documents!).Select(File.ReadAllText);
        var named = Regex.Matches(string.Concat(documents), @"\w+\.(png|jpg|mkv)").Select(static name => name.Value);

        Assert.NotEmpty(named);
        // Names with "_360" must also exist as "_180". Names without it are left unchanged by
        // Replace and are simply checked twice.
        Assert.All(
            named.Concat(named.Select(static name => name.Replace("_360", "_180"))),
            static name => Assert.True(File.Exists(Path.Combine(s_served.Content, "prod", name)), name)
        );
    }

    [Fact]
    public void DocumentsAndPicturesAnswerWithoutAServerAtEveryStart()
    {
        using var server = new PretendServer();
        // The server outlives both starts, so its list of requests covers the two together.
        for (var start = 0; start < 2; start++)
        {
            StartGame();
            Await(static () =>
            {
                Play();
                return TavroNetworkCreativesConfiguration.AppNames().Any();
            });
            var pictures = CoreServices.Get<ICrossPromotionService>()!.MediaProvider!;
            var address = UriExtensions.BuildAssetUri("DRG_Popup_1024.jpg");
            pictures.Download(address);
            Await(() => pictures.IsAssetAvailable(address));

            Assert.Equal(576, pictures.GetTextureForUri(address)!.Height);
            QuitGame();
        }

        // The picture was available in both rounds but requested once, so the second start must
        // have taken it from what the first one stored.
        Assert.Single(server.Asked, "/content/prod/DRG_Popup_1024.jpg");
        Assert.Empty(Errors);
    }

    [Fact]
    public void TheStorePageShowsTheGameAndEscapesItsParameters()
    {
        using var server = new TestServer();

        // The parameter holds markup, which must come back as &lt;b&gt; in the page.
        var page = HttpRequest
            .Get(server.Server.Address + "store/apps/details?id=com.tavro.dragonpost&utm_source=<b>")
            .Send();
        Await(() => page.IsDone);

        Assert.All(
            ["<h1>Dragon Post</h1>", "/content/prod/DRG_Icon_256.png", "/content/prod/DRG_Popup_1024.jpg", "&lt;b&gt;"],
            part => Assert.Contains(part, page.Text)
        );
    }
}
