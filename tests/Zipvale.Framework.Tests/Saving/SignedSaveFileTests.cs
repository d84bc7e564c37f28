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
    [InlineData("\"key\":1", "\"key\":2")]
    [InlineData("\"key\":1", "\"key\":1, \"other\":1")]
    [InlineData("\"key\":1, ", "")]
    [InlineData("[1]", "[2]")]
    [InlineData("\"one\":1", "\"one\":2")]
    [InlineData("\"Data\"", "\"Other\"")]
    [InlineData("\"Version\":2", "\"Version\":1")]
    [InlineData("\"Signature\":\"", "\"Signature\":\"?")]
    [InlineData("\"Signature\"", "\"Other\"")]
    public void EveryEditIsRefused(string part, string edited)
    {
        var file = Open("device");
        file.Save("key", 1);
        file.Save("list", new ArrayList { 1 });
        file.Save("table", new Hashtable { ["one"] = 1 });
        file.Save();
        var content = File.ReadAllText(SaveFile);
        Assert.Contains(part, content);
        File.WriteAllText(SaveFile, content.Replace(part, edited));
        Assert.Throws<InvalidSignatureException>(file.Load);
        Assert.Equal(1, file.Load("key", 0));
    }

    [Fact]
    public void AnOlderFileWhoseListsAreNotSignedIsAccepted()
    {
        const string Content =
            """{"Signed":{"Data":{"cogs":3, "list":[1, "two"], "table":{"three":3}}, "Version":2}, "Signature":"d7g0901U53OngjF40dm1zf/1GCR7CDIdBpQm558L4FE="}""";
        Directory.CreateDirectory(Path.GetDirectoryName(SaveFile)!);
        File.WriteAllText(SaveFile, Content);
        var file = Open("device");
        file.Load();
        Assert.Equal([1.0, "two"], file.Load("list", new ArrayList()));

        File.WriteAllText(SaveFile, Content.Replace("\"cogs\":3", "\"cogs\":4"));
        Assert.Throws<InvalidSignatureException>(file.Load);
    }

    [Fact]
    public void ValuesOfEveryKindAreReadBackAsTheyWereBefore()
    {
        const long Ticks = 638_000_000_123_456_789;
        var file = Open("device");
        file.Save("day", DayOfWeek.Friday);
        file.Save("key", ConsoleKey.Backspace);
        file.Save("ticks", Ticks);
        file.Save("large", 10_000_000_000_000_000);
        file.Save("price", 1.5m);
        file.Save("infinity", double.PositiveInfinity);
        file.Save("array", new[] { 1, 2 });
        file.Save("list", new List<string> { "one" });
        file.Save("table", new Dictionary<string, int> { ["one"] = 1 });
        Check(file);
        file.Save();
        var read = Open("device");
        read.Load();
        Check(read);

        static void Check(SignedSaveFile file)
        {
            Assert.Equal(DayOfWeek.Friday, file.Load("day", DayOfWeek.Monday));
            Assert.Equal((ConsoleKey.Backspace, 8), (file.Load("key", ConsoleKey.A), file.Load("key", 0)));
            Assert.Equal((Ticks, 10_000_000_000_000_000), (file.Load("ticks", 0L), file.Load("large", 0L)));
            Assert.Equal((1.5m, double.PositiveInfinity), (file.Load("price", 0m), file.Load("infinity", 0.0)));
            Assert.Equal([1.0, 2.0], file.Load("array", new ArrayList()));
            Assert.Equal(["one"], file.Load("list", new ArrayList()));
            Assert.Equal(1.0, file.Load("table", new Hashtable())["one"]);
        }
    }

    [Fact]
    public void AValueWithoutAJsonFormIsRefusedAtOnce()
    {
        foreach (var file in (ISaveFile[])[Open("device"), new EncryptedSaveFile("Older")])
        {
            file.Save("date", "today");
            Assert.Throws<ArgumentException>(() => file.Save("date", DateTime.UnixEpoch));
            Assert.True(file.Save());
            Assert.Equal("today", file.Load("date", ""));
        }
    }

    private static SignedSaveFile Open(string device) => new(SaveFile, [device]);
}
