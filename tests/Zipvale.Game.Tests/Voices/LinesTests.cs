using Zipvale.Content.Voices;
using Zipvale.Engine;
using Zipvale.Framework;

namespace Zipvale.Game.Tests.Voices;

public class LinesTests : WorldTest
{
    public LinesTests() => new Lines().Register();

    [Fact]
    public void EverySpokenLanguageHasAllLinesAndNoOthers()
    {
        Assert.All(Lines.Names, static name => Assert.NotNull(Resources.Load<Voiceover>(Lines.Path + name)));
        foreach (var folder in Directory.GetDirectories(Path.Combine(Resources.Folders[0], AudioManager.VOPath)))
        {
            var language = Path.GetFileName(folder);
            // The trains say their own names, recorded once for all languages.
            var lines = Lines.Names.Where(name => language == "en" || !name.StartsWith("CHAR_NAME_")).ToArray();
            var recorded = Array.ConvertAll(Directory.GetFiles(folder), Path.GetFileNameWithoutExtension);
            Assert.Empty(lines.Except(recorded).Select(name => $"No recording of {language}/{name}"));
            Assert.Empty(recorded.Except(lines).Select(name => $"Lines.cs lacks {name}"));
        }
    }

    [Theory]
    [InlineData("RACING_LAP_1", "fr", "fr")]
    [InlineData("RACING_LAP_1", "de", "de")]
    [InlineData("RACING_LAP_1", "zh-Hant", "zh")]
    [InlineData("CHAR_NAME_VOREN", "de", "en")]
    public void ALineIsSpokenInThePlayersLanguageElseInEnglish(string name, string language, string spoken)
    {
        SaveManager.PrewarmInstance();
        var localization = new LocalizationService(null) { Locale = Locale.Parse(language) };
        CoreServices.Set<ILocalizationService>(localization);
        Assert.Same(
            Resources.Load<AudioClip>($"{AudioManager.VOPath}{spoken}/{name}"),
            Resources.Load<Voiceover>(Lines.Path + name)!.Clip
        );
    }
}
