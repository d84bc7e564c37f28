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

            // Only the Japanese letters have this one.
            font.FaceFor('ぁ');
            Assert.Same(chinese, font.FaceFor('音'));
        }
        finally
        {
            Font.Language = "";
        }
    }
}
