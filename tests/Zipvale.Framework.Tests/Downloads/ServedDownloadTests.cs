using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Zipvale.Engine;
using Zipvale.Framework.Tests.Configuration;
using Zipvale.Workshop.Server;

namespace Zipvale.Framework.Tests.Downloads;

/// <summary>Downloads over real https connections.</summary>
public sealed class ServedDownloadTests : ServerTest
{
    private const string Name = "Welcome.txt";

    [Theory]
    [InlineData(Fault.None, true, FailReason.None)]
    [InlineData(Fault.Cut, true, FailReason.InvalidResponse)]
    [InlineData(Fault.Lie, true, FailReason.InvalidResponse)]
    [InlineData(Fault.None, false, FailReason.InvalidResponse)]
    public void OnlyTheRightFileFromATrustedServerReplacesTheEarlierOne(Fault fault, bool isTrusted, FailReason reason)
    {
        StartServer();
        var (host, cookies) = ($"{new Uri(Server!.Address).Authority}/content", Server.Content.Cookies.ToList());
        DownloadTests.Configure(host, cookies);
        ManifestManager.InitializeManifest();
        Await(static () => ManifestManager.IsInitialized);
        var path = Files.PersistentAssets.RelativeToAbsolutePath(Name);
        File.WriteAllText(path, "earlier");

        Server.Faults.Kind = fault;
        if (!isTrusted)
        {
            HttpRequest.Trust(new Uri(Server.Address), AnotherCertificate());
        }

        var completions = 0;
        var request = RequestFactory.CreateRequest(Name);
        request.OnCompleted += _ => completions++;
        request.StartDownload();
        Await(static () => !AssetDownloader.Instance.IsDownloading && WorkingFile.Abandoned.IsCompleted);
        SafeFile.FinishWrites();

        Assert.Equal((reason, 1), (request.FailReason, completions));
        Assert.Equal(reason != FailReason.None, File.ReadAllText(path) == "earlier");
    }

    private static X509Certificate2 AnotherCertificate()
    {
        using var key = ECDsa.Create();
        var request = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256);
        return request.CreateSelfSigned(DateTimeOffset.UnixEpoch, DateTimeOffset.UnixEpoch.AddYears(200));
    }
}
