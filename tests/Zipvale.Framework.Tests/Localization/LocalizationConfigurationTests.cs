/*
 * Checks the order in which other locales stand in for a requested one, and how a configuration
 * reacts to malformed JSON. Load parses a text into a JsonFile and hands it to the configuration
 * under test, so a test can load twice and see what survives.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Localization;

public class LocalizationConfigurationTests : WorldTest
{
    private readonly LocalizationConfiguration _configuration =
        DynamicConfiguration.Create<LocalizationConfiguration>();

    /// <summary>
    /// zh-Hant-TW first loses its region, then its script. pt-BR goes on to pt, then follows the
    /// custom table to es and en, where the way back to pt-BR ends the search because it is already
    /// listed.
    /// </summary>
    [Theory]
    [InlineData("zh-CN", "zh-CN zh-Hans zh")]
    [InlineData("zh-Hant-TW", "zh-Hant-TW zh-Hant zh-TW zh")]
    [InlineData("pt-BR", "pt-BR pt es en")]
    [InlineData("de-CH", "de-CH de-AT de")]
    [InlineData("en", "en pt-BR es")]
    public void WhatStandsInForALocaleIsConfigured(string locale, string fallbacks)
    {
        // Both tables contain a cycle.
        Load(
            """
            {
              "LocaleFallbacks": { "zh-CN": "zh-Hans", "de-CH": "de-AT", "de-AT": "de-CH" },
              "CustomFallbacks": { "pt-BR": "es", "es": "en", "en": "pt-BR", "pt": "??" }
            }
            """
        );
        var found = _configuration.GetFallbacks(Locale.Parse(locale)!).Select(static fallback => fallback.ID);
        Assert.Equal(fallbacks, string.Join(' ', found));
        Assert.Equal("en", Assert.Single(_configuration.SupportedLocales!).ID);
    }

    /// <summary>
    /// All but the first name a valid "fr" beside a value of the wrong kind; the whole file is
    /// refused, not just that value.
    /// </summary>
    [Theory]
    [InlineData("""{ "SupportedLocales": "fr" }""")]
    [InlineData("""{ "SupportedLocales": ["fr"], "LocaleFallbacks": { "de": 1 } }""")]
    [InlineData("""{ "SupportedLocales": ["fr"], "CustomFallbacks": [] }""")]
    [InlineData("""{ "SupportedLocales": ["fr"], "DefaultLocale": {} }""")]
    public void AConfigurationOfAnotherShapeChangesNothing(string json)
    {
        // Unreadable entries inside a list are dropped one by one, so en and fr-CA remain.
        Load("""{ "SupportedLocales": ["en", "??", 5, "fr-CA"] }""");
        Load(json);
        Assert.Equal(["en", "fr-CA"], _configuration.SupportedLocales!.Select(static locale => locale.ID));
        Assert.Equal("en", _configuration.DefaultLocale?.ID);
        // Support needs an exact match: fr-CA in the list does not cover fr.
        Assert.False(_configuration.IsSupported(Locale.Parse("fr")!));
    }

    private void Load(string json)
    {
        var file = DataAsset.Create<JsonFile>();
        file.ParseFromString(json);
        _configuration.Reload(file);
    }
}
