/*
 * Checks how language tags are parsed into a language, script and region, how code tables fill in
 * names and further codes, and when two languages count as equal. The last test covers the older
 * underscore names, which are translated into tags before such parsing.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Localization;

public class LocaleTests : WorldTest
{
    /// <summary>
    /// After the language, parts may come in any order; the first script and first region win, and
    /// unknown or empty parts are skipped. Without a valid language the result is null. An
    /// underscore does not separate parts, so en_US fails as a whole.
    /// </summary>
    [Theory]
    [InlineData("en", "en")]
    [InlineData("EN-us", "en-US")]
    [InlineData("zh-CN-hans", "zh-Hans-CN")]
    [InlineData("es-419", "es-419")]
    [InlineData("en-US-GB", "en-US")]
    [InlineData("en-Latn-Cyrl", "en-Latn")]
    [InlineData("es-419-ES", "es-419")]
    [InlineData("en--US", "en-US")]
    [InlineData("en-USA", "en")]
    [InlineData("en-12", "en")]
    [InlineData("en-None", "en")]
    [InlineData("en_US", null)]
    [InlineData("eng", null)]
    [InlineData("1", null)]
    [InlineData("none", null)]
    [InlineData("", null)]
    public void ATagIsReadInAnyOrderAndWrittenInOne(string tag, string? id) => Assert.Equal(id, Locale.Parse(tag)?.ID);

    [Fact]
    public void TheTablesCompleteWhatATagOmits()
    {
        var locale = Locale.Parse("de-Latn-AT")!;
        Assert.Equal("German", locale.Language.Name);
        Assert.Equal(LanguageCodes.ISO6392.Alpha3B.GER, locale.Language.Alpha3B);
        Assert.Equal(LanguageCodes.ISO6392.Alpha3T.DEU, locale.Language.Alpha3T);
        Assert.Equal("Austria", locale.Region.Name);
        Assert.Equal(RegionCodes.Unm49.Numeric._040, locale.Region.Numeric);
        Assert.Equal("Latin", locale.Script.Name);
        Assert.Equal("Latin America and the Caribbean", Locale.Parse("es-419")!.Region.Name);
    }

    [Fact]
    public void WhoKnowsLessEqualsWhoKnowsMore()
    {
        var german = Locale.Parse("de")!.Language;
        var bare = new Language(default, LanguageCodes.ISO6392.Alpha3B.GER, default, null);
        Assert.True(bare == german);
        Assert.True(german == bare);
        // Only codes that both sides have are compared. These two share none, so they differ,
        // although each alone stands for German.
        Assert.True(bare != new Language(LanguageCodes.ISO6391.Alpha2.DE, default, default, null));
        Assert.False(default(Language) == german);
        // Two languages without any code are equal; the name does not count.
        Assert.True(default(Language) == new Language(default, default, default, "nothing"));
    }

    /// <summary>
    /// LA becomes region 419. pt_br_x still yields a tag, with its third part dropped, but is not
    /// reported as a legacy code.
    /// </summary>
    [Theory]
    [InlineData("ES_LA", "es-419", true)]
    [InlineData("ZH_HANT", "zh-Hant", true)]
    [InlineData("ZH", "zh", true)]
    [InlineData("FR", "fr", true)]
    [InlineData("pt_br_x", "pt-BR", false)]
    [InlineData(" ", null, false)]
    [InlineData(null, null, false)]
    public void OldLanguageNamesBecomeTags(string? old, string? tag, bool isLegacy)
    {
        Assert.Equal(tag, LegacyLocaleUtility.GetProperLanguageString(old));
        Assert.Equal(isLegacy, LegacyLocaleUtility.IsLegacyLanguageCode(old));
    }
}
