/*
 * Checks the service that chooses a language, delivers its texts and fonts, and tells listeners
 * about changes. Calls to the Java class are answered by Traveller, whose Speaks property plays
 * the device's language. A new service takes a saved preference before that language, and a locale
 * without texts is replaced by its nearest fallback.
 */
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Localization;

public class LocalizationServiceTests : WorldTest
{
    public LocalizationServiceTests()
    {
        SaveManager.PrewarmInstance();
        AnswerFor(AndroidInterop.JavaClassName, typeof(Traveller));
    }

    /// <summary>
    /// zh-TW finds zh-Hant although the tag names no script. An unsupported or empty device
    /// language ends at English, without a warning or an error in the log.
    /// </summary>
    [Theory]
    [InlineData("de-AT", "de", "Meine Karten")]
    [InlineData("zh-CN", "zh", "我的卡片")]
    [InlineData("zh-TW", "zh-Hant", "我的卡片")]
    [InlineData("pt-PT", "pt", "Minhas cartas")]
    [InlineData("iw-IL", "en", "My cards")]
    [InlineData("", "en", "My cards")]
    public void TheDevicesLanguageIsSpokenOrElseEnglish(string device, string locale, string text)
    {
        Traveller.Speaks = device;
        var service = new LocalizationService(null);
        Assert.Equal(locale, service.Locale!.ID);
        Assert.Equal(text, service.GetText("TXT_COLLECTION", null));
        Assert.Equal("Funnel Tunnel", service.GetText("TXT_TRACK_FUNNEL_TUNNEL", null));
        Assert.Equal("default", service.GetText("NO_SUCH_KEY", "default"));
        Assert.DoesNotContain(Logged, static line => line.StartsWith("Warning") || line.StartsWith("Error"));
    }

    [Fact]
    public void AChosenLanguageIsThereAtOnceAndAfterARestart()
    {
        Traveller.Speaks = "fr-CA";
        var service = new LocalizationService(null);
        var heard = new List<string?>();
        // Registered first, so the test also shows that a listener that throws does not keep the
        // next one from being called.
        service.LocaleUpdated += static _ => throw new InvalidOperationException("broken");
        service.LocaleUpdated += locale => heard.Add(locale.ID + " " + service.GetText("SETTINGS_MUSIC", null));
        // Both properties are assigned ja-JP, the preference first. The preference is what the new
        // service below finds; without it, the device's fr-CA would count.
        service.Locale = service.PreferredLocale = Locale.Parse("ja-JP");
        // The listener reads a text during the call, so the Japanese table must be in place before
        // listeners are told.
        Assert.Equal(["ja 音楽"], heard);
        Assert.Equal("スタートが\u200bはやくなった！", service.GetText("TXT_STARTING_SPEED_UP", null));
        Assert.Contains("Warning: Localization: Locale unsupported: \"ja-JP\". Using fallback: \"ja\".", Logged);
        Assert.Equal("ja", new LocalizationService(null).Locale!.ID);
    }

    [Fact]
    public void AListenerMaySetAnotherLanguage()
    {
        var service = new LocalizationService(null);
        var heard = new List<string>();
        service.LocaleUpdated += locale =>
        {
            if (locale.ID == "ru")
            {
                // This starts a second round inside the first. The other listener hears "de" from
                // it, and the rest of the outdated "ru" round is dropped, so it does not end on
                // the wrong language.
                service.Locale = Locale.Parse("de");
            }
        };
        service.LocaleUpdated += locale => heard.Add(locale.ID);
        service.Locale = Locale.Parse("ru");
        Assert.Equal(["de"], heard);
    }

    [Fact]
    public void ALanguageWithoutTextsLeavesTheCurrentOne()
    {
        Traveller.Speaks = "it";
        var service = new LocalizationService(null);
        // A valid tag, but with neither texts nor a fallback, so the assignment logs an error and
        // changes nothing. Italian as the start shows that English is not put in its place.
        service.Locale = Locale.Parse("la");
        Assert.Equal("it", service.Locale!.ID);
        Assert.Contains("Error: Localization: Locale unsupported: \"la\". Fallback cannot be determined.", Logged);
    }

    [Fact]
    public void TheNearestFontThatReplacesTheTextsOwnIsTaken()
    {
        var (first, second, brush) = (new Font { Name = "A" }, new Font { Name = "B" }, new Font { Name = "Brush" });
        var chinese = new LocalizedFont(brush, Locale.Parse("zh")!);
        var taiwanese = new LocalizedFont(second, Locale.Parse("zh-Hant")!) { ReplacedFonts = { first } };
        // The farther font stands first on purpose: nearness to the locale decides, not list
        // order. The zh-Hant font replaces only A, so Brush and null pass on to the zh font, whose
        // empty list of replaced fonts matches anything.
        var service = new LocalizationService([chinese, taiwanese]);
        var locale = Locale.Parse("zh-Hant-TW")!;
        Assert.Same(taiwanese, service.GetFont(locale, first));
        Assert.Same(chinese, service.GetFont(locale, brush));
        Assert.Same(chinese, service.GetFont(locale, null));
        Assert.Null(service.GetFont(Locale.Parse("ja")!, first));
        Assert.Equal("zh-Hant: A → B", taiwanese.Name);
        Assert.Equal("zh: * → Brush", chinese.Name);
    }

    [Fact]
    public void PricesAreWrittenAsInTheirLanguage() =>
        Assert.Equal("fr: 4.99", new LocalizationService(null).FormatCurrency(Locale.Parse("fr")!, 4.99m));

    private static class Traveller
    {
        /// <summary>
        /// Static, so a value outlives the test that set it; a test whose result depends on the
        /// device's language has to set it first.
        /// </summary>
        public static string Speaks { get; set; } = "en";

        /// <summary>
        /// The names of these methods are those the service calls on the Java class, hence the
        /// lower case.
        /// </summary>
        public static string getLocaleID() => Speaks;

        public static string formatCurrency(string locale, double amount) => $"{locale}: {amount}";
    }
}
