using System.Globalization;

namespace Zipvale.Framework.Tests.Saving;

public class SignedSaveFileTests : SaveTest
{
    [Fact]
    public void AFileIsAcceptedUnderEveryLanguageButNotOnAnotherDevice()
    {
        var file = Open("device");
        Assert.False(file.IsTrusted);
        file.Save("a_B", 0.1f);
        file.Save("aB", 7);
        file.Save("ab", "-1,5");
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("de-DE");
        try
        {
            Assert.True(file.Save());
        }
        finally
        {
            CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
        }

        var read = Open("device");
        read.Load();
        Assert.True(read.IsTrusted);
        Assert.Equal(2, read.Version);
        Assert.Equal(0.1f, read.Load("a_B", 0f));
        Assert.Equal(0, read.Load("a_B", 5));
        Assert.Equal("7", read.Load("aB", ""));

        var refusal = Assert.Throws<InvalidSignatureException>(Open("other").Load);
        Assert.NotNull(refusal.SignedData);
        Assert.DoesNotContain(Convert.ToBase64String(refusal.Signature!), refusal.ToString());
    }

    [Theory]
    [InlineData("""{"key":1}""", """{"key":2}""")]
    [InlineData("""{"key":1}""", """{"key":1, "other":1}""")]
    [InlineData("""{"key":1}""", "{}")]
    [InlineData("\"Data\"", "\"Other\"")]
    [InlineData("\"Version\":2", "\"Version\":1")]
    [InlineData("\"Signature\":\"", "\"Signature\":\"?")]
    [InlineData("\"Signature\"", "\"Other\"")]
    public void EveryEditIsRefused(string part, string edited)
    {
        var file = Open("device");
        file.Save("key", 1);
        file.Save();
        var content = File.ReadAllText(SaveFile);
        Assert.Contains(part, content);
        File.WriteAllText(SaveFile, content.Replace(part, edited));
        Assert.Throws<InvalidSignatureException>(file.Load);
        Assert.Equal(1, file.Load("key", 0));
    }

    private static SignedSaveFile Open(string device) => new(SaveFile, [device]);
}
