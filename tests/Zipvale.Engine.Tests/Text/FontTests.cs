namespace Zipvale.Engine.Tests.Text;

public sealed class FontTests : WorldTest
{
    [Fact]
    public void SharedIdeographsFollowTheLanguageWhateverWasShownBefore()
    {
        var font = Font.Default;
        try
        {
            Font.Language = "zh-CN";
            var chinese = font.FaceFor('文');
            Font.Language = "ja";
            font.FaceFor('音');
            Font.Language = "zh-CN";

            // Only the Japanese font has this character.
            font.FaceFor('ぁ');
            Assert.Same(chinese, font.FaceFor('音'));
        }
        finally
        {
            Font.Language = "";
        }
    }

    [Theory]
    [InlineData("Fonts/Rounded")]
    [InlineData("Fonts/Running")]
    public void TraditionalChineseIsSetInOneFamily(string path)
    {
        try
        {
            Font.Language = "zh-TW";
            var font = Resources.Load<Font>(path)!;
            var texts = File.ReadAllText(Resources.FindFile("Configs/Localization/zh-Hant/texts", [".json"])!);
            var letters = string.Concat(texts.Where(static character => character >= Font.FirstIdeograph));
            var faces = letters.Select(character => font.FaceFor(character)).Append(font.FaceForIdeographs(letters));
            var typefaces = faces.Select(static face => face!.Font.Typeface).Distinct().ToList();
            Assert.All(typefaces, static face => Assert.StartsWith("Chiron GoRound TC", face.FamilyName));
            var weight = Assert.Single(typefaces.Select(static face => face.FontWeight).Distinct());
            Assert.Equal(path == "Fonts/Rounded", weight > 500);
        }
        finally
        {
            Font.Language = "";
        }
    }

    [Fact]
    public void FontFilesAreOfTheKindThatEverySystemReads()
    {
        var folder = Path.GetDirectoryName(Resources.FindFile("Fonts/Files/itim-thai-400-normal", [".ttf"]))!;
        foreach (var file in Directory.EnumerateFiles(folder, "*-*"))
        {
            Assert.Equal([0, 1, 0, 0], File.ReadAllBytes(file)[..4]);
        }
    }
}
