using System.Collections.Specialized;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Platform;

public sealed class PlatformServiceTests : DeviceTest
{
    private static string PackageList => Path.Combine(DataFolder, "installed-packages.txt");

    [Theory]
    [InlineData("https://example.com/help", true)]
    [InlineData("file:///etc/passwd", false)]
    [InlineData("/etc/passwd", false)]
    [InlineData(" JavaScript:alert(1)", false)]
    public void OnlyPagesOpen(string address, bool opens)
    {
        Platform.UriHandler.Open(address);
        Assert.Equal(opens ? [address] : [], Opened);
    }

    [Theory]
    [InlineData("a@example.com", "Hi\r\nBcc: x", "mailto:a@example.com?subject=Hi%20Bcc%3A%20x&body=1%0D%0A2%26cc%3D3")]
    [InlineData(
        "a@example.com; b+c@example.com",
        "",
        "mailto:a@example.com?to=b%2Bc@example.com&subject=&body=1%0D%0A2%26cc%3D3"
    )]
    [InlineData("a\nBcc:x@example.com,a@example.com?bcc=x", null, "mailto:?subject=&body=1%0D%0A2%26cc%3D3")]
    public void NoTextAddsAHeaderToAnEmail(string receivers, string? subject, string expected)
    {
        EmailManager.SendEmail(receivers, subject, "1\n2&cc=3", false, null, null, null, false);
        Assert.Equal([expected], Opened);
    }

    [Fact]
    public void AnHtmlEmailKeepsItsText()
    {
        const string Html = "<h1>Our trip</h1><p>Sun &amp; <b>sea</b>,<br>1 &lt; 2</p><ul><li>Shells</ul>";
        EmailManager.SendEmail("", "", Html, false, null, null, null, isHtml: true);
        var body = Uri.UnescapeDataString(Assert.Single(Opened).Split("body=")[1]);
        Assert.Equal("Our trip\r\nSun & sea,\r\n1 < 2\r\n• Shells", body);
    }

    [Fact]
    public void AProductPageKeepsTheOrderOfItsParameters()
    {
        var parameters = new NameValueCollection
        {
            ["utm_source"] = "hub app",
            ["ID"] = "x",
            ["utm_campaign"] = "a&b",
        };

        new GoogleDistributionService("store.example").OpenProductPage("app1", parameters);
        new AmazonDistributionService("store.example").OpenProductPage("app1");
        new GoogleDistributionService("").OpenProductPage("app1");

        Assert.Equal(
            [
                "https://store.example/store/apps/details?utm_source=hub%20app&ID=app1&utm_campaign=a%26b",
                "https://store.example/gp/mas/dl/android?p=app1",
            ],
            Opened
        );
    }

    [Theory]
    [InlineData("com.tavro.internal\r\n", true, false)]
    [InlineData("com.tavro.internal2", false, false)]
    [InlineData("\0\u0001 broken\n com.tavro.internal", true, true)]
    public void TheTestAppMakesADeviceInternal(string list, bool isInternal, bool isBroken)
    {
        File.WriteAllText(PackageList, list);
        Start<AuthenticationInitializer>();
        var service = CoreServices.Get<IAuthenticationService>()!;

        Assert.Equal((isInternal, isInternal), (service.IsAuthenticated, Platform.IsInstalled("com.tavro.internal")));
        Assert.Equal(isBroken, Logged.Exists(static line => line.Contains(PackageList)));
    }

    [Fact]
    public void AnUnreadableListChangesNothingAndStillNotifies()
    {
        var (service, updates) = (new AndroidInternalAppAuthenticationService("app"), 0);
        service.Updated += _ => updates++;
        File.WriteAllText(PackageList, "app");
        service.Refresh();

        File.Delete(PackageList);
        Directory.CreateDirectory(PackageList);
        service.Refresh();

        Assert.Equal((true, 2), (service.IsAuthenticated, updates));
        Assert.Contains(Logged, static line => line.Contains(PackageList));
    }

    [Fact]
    public void AListenerThatThrowsKeepsNothingFromTheOthers()
    {
        var heard = new List<string>();
        var button = BackButton.Create();
        button.Pressed += static () => throw new InvalidOperationException();
        button.Pressed += () => heard.Add("back");
        button.Press();

        var service = new AndroidInternalAppAuthenticationService("app");
        service.Updated += static _ => throw new InvalidOperationException();
        service.Updated += _ => heard.Add("tester");
        service.Refresh();
        Assert.Equal(["back", "tester"], heard);
    }

    [Fact]
    public void ClearingDataLeavesOnlyWhatOthersWrote()
    {
        string[] foreign = [Path.Combine(DataFolder, "files", "letter.txt"), PackageList];
        Array.ForEach(foreign, static path => SafeFile.WriteText(path, "mine"));
        SaveManager.Instance.AddEncryptedKey("Secure");
        SaveManager.Instance.Save("Secure", 1);
        SaveManager.Instance.Save();
        new EncryptedSaveFile("Older").Save("Key", 1);

        Platform.ClearData();
        Assert.True(Application.IsQuitRequested);
        SaveManager.Instance.Save("Plain", 1);
        Application.End();

        Assert.Equal(foreign, Directory.GetFiles(DataFolder, "*", SearchOption.AllDirectories).Order());
    }
}
