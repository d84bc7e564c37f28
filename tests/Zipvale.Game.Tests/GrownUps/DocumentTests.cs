/*
 * Feeds short JSON documents to the configurations for the age gate, settings, credits and help,
 * and checks what is shown or held afterwards. Tests that need a screen start a showcase and wait
 * for the main menu before they touch a configuration, while credits and help are created and read
 * without a scene. A query string and the values the game ships with are checked as well.
 */
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.GrownUps;

/// <summary>Tests how the configurations of the grown-ups' screens are parsed.</summary>
public sealed class DocumentTests : GateTest
{
    [Theory]
    [InlineData("Sequence", false, AgeGateChallengeType.Shape)]
    [InlineData("Sequence", true, AgeGateChallengeType.Multiplication)]
    [InlineData("YearDropdownGate", false, AgeGateChallengeType.Shape)]
    public void APlacesOverrideHoldsUnlessTheRequestForcesItsKind(
        string usual,
        bool isForced,
        AgeGateChallengeType shown
    )
    {
        StartShowcase("GrownUps");
        WaitForView("MAIN_MENU");
        AgeGateInitializer.Configuration!.LoadFromJsonString(
            $$"""{"DefaultAgeGateChallengeType": "{{usual}}", "AgeGateOverrides": {"Cog": "Shape"} }"""
        );
        // The builder asks for Multiplication in all three rows, so a Shape on screen can only
        // come from the override for "Cog", which is found through the firing location. With
        // isForced set, the builder's kind wins over both the override and the default.
        new AgeGateBuilder
        {
            ChallengeType = AgeGateChallengeType.Multiplication,
            ForceBuilderChallengeType = isForced,
            FlowParameters = { [AgeGateKeys.FiringLocation] = "Cog" },
        }.ShowAgeGate();
        WaitForView("AGE_GATE");
        Assert.Equal(shown, Gate.ChallengeType);
        Press(Key.Escape);
        WaitForView("MAIN_MENU");
    }

    [Fact]
    public void AnOpenScreenFollowsTheDocumentAndPlacesItsCustomRowsOnce()
    {
        OpenShowcase("Settings", "SETTINGS");
        // The list is fetched once and kept across both loads, so the counts below describe one
        // object that the open view has to refill.
        var (settings, list) = (SettingsInitializer.Configuration!, ((SettingsView)Flow.CurrentView!)._content!);
        var rows = list.ChildCount;
        settings._customButtons =
        [
            new SceneObject("Row02", typeof(RectTransform)),
            new SceneObject("Extras", typeof(RectTransform)),
        ];
        settings.LoadFromJsonString("""{"DisabledSections": ["AUDIO_MUSIC"]}""");
        Assert.Null(Find("Sound/Music"));
        // The ESRB value is JSON inside a string, and that inner text is malformed. The rest of
        // the document must still apply: music returns because this document disables no section,
        // and the logo is shown.
        settings.LoadFromJsonString("""{"ESRB": "{\"Show\": -}"}""");
        Assert.NotNull(Find("Sound/Music"));
        Assert.True(settings.ESRBLogo.Show);
        // Two loads add two rows, not four. If the list began with 10 rows it now has 12, and
        // "Extras" at index 10 is the last but one, while "Row02" sits at index 2.
        Assert.Equal(rows + 2, list.ChildCount);
        Assert.StartsWith("Row02", list.GetChild(2).Name);
        Assert.StartsWith("Extras", list.GetChild(rows).Name);
    }

    [Fact]
    public void CreditsAndHelpAreReadInOrder()
    {
        var credits = DynamicConfiguration.Create<CreditsConfiguration>();
        credits.LoadFromJsonString(
            """{"Credits": [{"Name": "A", "Entries": ["a"], "Children": [{"Name": "B", "Entries": ["b"]}]}]}"""
        );
        // A parent's name and entries come before those of its children.
        Assert.Equal("A\n\na\nB\nb\n\n\n", credits.Content);

        var help = DynamicConfiguration.Create<HelpConfiguration>();
        help.LoadFromJsonString(
            """
{"HowToPlay": [
  {"Question": "Q", "Answer": "first", "Platforms": ["ANDROID"]},
  {"Question": "Q", "Answer": "second", "Platforms": ["GOOGLEPLAY"]},
  {"Question": "Other", "Answer": "third", "Platforms": ["IOS"]}
]}
"""
        );
        // Of the three entries only the one for ANDROID remains, although GOOGLEPLAY asks the same
        // question.
        Assert.Equal(new("Q", "first"), Assert.Single(help.HowToPlay));
    }

    /// <summary>
    /// Reserved characters inside a value must not split it into further pairs, and a space becomes
    /// %20 rather than a plus sign.
    /// </summary>
    [Fact]
    public void AQueryIsEscaped() =>
        Assert.Equal(
            "?id=a%26b%3Dc&x%20y=1",
            AppDistributionPlatform.ToQueryString(new Dictionary<string, string> { ["id"] = "a&b=c", ["x y"] = "1" })
        );

    [Fact]
    public void TheGameShipsWithoutAddressesNoticeAndRating()
    {
        StartGame();
        WaitForView("MAIN_MENU");
        // Going through the whole enum means that a newly added kind of address is checked too.
        Assert.All(
            Enum.GetValues<SettingsUrlType>(),
            static type => Assert.Empty(SettingsInitializer.Configuration!.GetUrl(type))
        );
        Assert.False(LegalView.IsNoticeDue);
        Assert.Equal(
            ("", 0),
            (RateThisAppManager.Instance.Config.Url, RateThisAppManager.Instance.Config.MaxPerSession)
        );
    }
}
