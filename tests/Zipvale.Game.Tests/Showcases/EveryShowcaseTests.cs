/*
 * Opens each registered scene under the showcase prefix as a test case of its own, with the
 * network reported as absent, and checks its description, cameras, fields and errors.
 */
using Zipvale.Engine;

namespace Zipvale.Game.Tests.Showcases;

public sealed class EveryShowcaseTests : PlayTest
{
    private const string Prefix = "Showcase/";

    public static TheoryData<string> Names =>
        [
            .. Scenes
                .RegisteredNames.Where(static name => name.StartsWith(Prefix, StringComparison.Ordinal))
                .Select(static name => name[Prefix.Length..]),
        ];

    [Theory]
    [MemberData(nameof(Names))]
    public void OpensAndRunsWithoutAnError(string name)
    {
        Internet.Reachability = NetworkKind.None;
        StartShowcase(name);
        Play(2);
        Assert.NotEmpty(Scenes.AboutOf(Prefix + name));
        Assert.NotEmpty(Camera.All);
        Assert.Empty(ForgottenFields.Find());
        // Quitting comes before the check, so that errors during shutdown count too.
        QuitGame();
        Assert.Empty(Errors);
    }
}
