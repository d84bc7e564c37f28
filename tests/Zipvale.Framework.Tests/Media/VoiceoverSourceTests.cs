/*
 * Checks voice lines read from two kinds of source: zip bundles, one per language in the data
 * folder, and addressable assets. The constructor registers a localization service and fresh
 * framework settings, and the tests then switch that service's language and read the line's clip
 * again. Disposal removes the settings, because they are reachable from outside this class.
 */
using System.IO.Compression;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Media;

/// <summary>Tests voice lines that come from bundles or from addressable assets.</summary>
public sealed class VoiceoverSourceTests : WorldTest, IDisposable
{
    private readonly LocalizationService _localization;

    public VoiceoverSourceTests()
    {
        SaveManager.PrewarmInstance();
        _localization = new LocalizationService(null);
        CoreServices.Set<ILocalizationService>(_localization);
        // An earlier test may have left its settings.
        EngineObject.DestroyNow(FrameworkSettings.Instance);
        Resources.Withdraw("Initialization/FrameworkSettings");
        Resources.Register(
            "Initialization/FrameworkSettings",
            static () =>
                DataAsset.Create<FrameworkSettings>(static made =>
                    made._settings = [DataAsset.Create<VoiceoversSettings>()]
                )
        );
    }

    void IDisposable.Dispose()
    {
        EngineObject.DestroyNow(FrameworkSettings.Instance);
        Resources.Withdraw("Initialization/FrameworkSettings");
        // Calls the inherited clean-up, which the explicit interface method would otherwise
        // replace when the test runner disposes the object.
        Dispose();
    }

    /// <summary>Creates a bundle with the line "HELLO", which is a copy of one of the game's recordings.</summary>
    private static void Deliver(string locale, string recording)
    {
        var folder = Path.Combine(DataFolder, "Bundles/Android");
        Directory.CreateDirectory(folder);
        // Create mode throws if the file exists, so a locale can be delivered once per data
        // folder. The archive is complete when it is disposed at the end of the method.
        using var bundle = ZipFile.Open(Path.Combine(folder, $"voiceovers.{locale}.bundle"), ZipArchiveMode.Create);
        bundle.CreateEntryFromFile(Path.Combine(Resources.Folders[0], "Audio/VO/en", recording + ".ogg"), "HELLO.ogg");
    }

    [Fact]
    public void ABundleSpeaksTheLanguageOfTheMoment()
    {
        Deliver("fr", "CARD_EVOLUTION_GOLD_1");
        Deliver("en", "RACESTART_COUNTDOWN_1");
        var line = DataAsset.Create<BundleVoiceover>(static line => line.Name = "HELLO");
        _localization.Locale = Locale.Parse("fr");
        var french = line.Clip!;
        // No German bundle exists, so the line falls back to the English one, recognised by its
        // short length. Reading the clip in the new language destroys the French clip.
        _localization.Locale = Locale.Parse("de");
        var english = line.Clip!;
        Assert.True(french.IsDestroyed);
        Assert.True(english.Length < 0.9f);
        line.OnEnded();
        Assert.Equal(english.Length, line.PlaybackDuration);
        line.ClipName = "MISSING";
        line.OnEnded();
        Assert.Null(line.Clip);

        // This text is no zip archive, and reading it must give null instead of an exception.
        File.WriteAllText(Path.Combine(DataFolder, "Bundles/Android/voiceovers.it.bundle"), "damaged");
        _localization.Locale = Locale.Parse("it");
        Assert.Null(line.Clip);
    }

    [Fact]
    public void AnAddressIsLookedForInEachLanguage()
    {
        var line = DataAsset.Create<AddressableVoiceover>(static line => line.Name = "CHAR_NAME_VOREN");
        var same = DataAsset.Copy(line);
        _localization.Locale = Locale.Parse("nl");
        Assert.NotNull(line.Clip);
        // The loaded clip makes the line differ from its copy until OnEnded releases it.
        Assert.False(line.IsSameAs(same));
        line.OnEnded();
        Assert.True(line.IsSameAs(same));
        line.LocaleOverride = "no language";
        Assert.Null(line.Clip);
        Assert.False(AddressableVoiceover.TryGetClipKey("CHAR_NAME_VOREN", [Locale.Parse("nl"), null], out _));
    }

    [Theory]
    [InlineData(null, null)]
    [InlineData("es_la", "es-419")]
    [InlineData("PT_BR", "pt")]
    [InlineData("ZH_Hant", "zh-hant")]
    public void OldNamesOfLocalesAreUnderstood(string? old, string? today) =>
        Assert.Equal(today, BundleVoiceover.ConvertLegacyLocaleID(old));
}
