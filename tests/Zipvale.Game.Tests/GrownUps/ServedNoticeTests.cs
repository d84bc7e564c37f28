using Zipvale.Engine;
using Zipvale.Framework;
using Zipvale.Workshop.Server;

namespace Zipvale.Game.Tests.GrownUps;

/// <summary>The real start against a development server that turns on all of the grown-ups' screens.</summary>
public sealed class ServedNoticeTests : GateTest, IDisposable
{
    private readonly TestServer _server;

    public ServedNoticeTests() => _server = new TestServer(ServerOptions.GrownUpDocuments);

    public new void Dispose()
    {
        base.Dispose();
        _server.Dispose();
    }

    [Fact]
    public void TheNoticeStandsBeforeTheGameUntilItIsConfirmed()
    {
        // The first start caches the server's documents, so that the next one has them at once.
        StartGame();
        Await(static () =>
        {
            Play();
            return SettingsInitializer.Configuration.OrNull()?.ShowESRB == true && LegalView.IsNoticeDue;
        });
        QuitGame();

        StartGame();
        PassGate();
        WaitForView("LEGAL_PROMPT");
        Assert.NotNull(Find("RatingLogo"));
        Tap("Panel/Confirm");
        WaitUntil(static () => CurrentViewKey is "LANDING_PAGE" or "MAIN_MENU");
        Assert.False(LegalView.IsNoticeDue);
        Assert.Equal(
            _server.Server.Address + "pages/terms",
            SettingsInitializer.Configuration!.GetUrl(SettingsUrlType.UserAgreement)
        );
        Assert.Empty(Errors);
    }
}
