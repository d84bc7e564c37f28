/*
 * Checks that the registered voice lines match the recordings on disk, and that a line plays the
 * clip of the player's language. The constructor registers the lines, after which both tests load
 * them by name as resources.
 */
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
            // The trains say their own names, recorded once for all languages.
            var lines = Lines.Names.Where(name => Path.GetFileName(folder) == "en" || !name.StartsWith("CHAR_NAME_"));
            var recorded = Directory.GetFiles(folder).Select(Path.GetFileNameWithoutExtension);
            // Runs before the full comparison only to name the surplus recordings in its message.
            // The comparison below also finds missing ones.
            Assert.Empty(recorded.Except(lines).Select(static name => $"Lines.cs lacks {name}"));
            Assert.Equal(lines.Order(), recorded.Order());
        }
    }

    [Fact]
    public void ALineFollowsThePlayersLanguage()
    {
        SaveManager.PrewarmInstance();
        var localization = new LocalizationService(null);
        CoreServices.Set<ILocalizationService>(localization);
        var line = Resources.Load<Voiceover>(Lines.Path + "RACING_LAP_1")!;
        // The same line object is asked after each change, so it must look up its clip anew.
        // Chinese in traditional script falls back to the folder zh.
        foreach (var (language, spoken) in new[] { ("fr", "fr"), ("ja", "ja"), ("zh-Hant", "zh"), ("de", "de") })
        {
            localization.Locale = Locale.Parse(language);
            Assert.Same(Resources.Load<AudioClip>($"{AudioManager.VOPath}{spoken}/RACING_LAP_1"), line.Clip);
        }

        // Only English has the trains' names.
        var name = Resources.Load<Voiceover>(Lines.Path + "CHAR_NAME_VOREN")!;
        // The locale is still German from the last round, so this clip proves the fallback to
        // English.
        Assert.Same(Resources.Load<AudioClip>($"{AudioManager.VOPath}en/CHAR_NAME_VOREN"), name.Clip);
    }
}
