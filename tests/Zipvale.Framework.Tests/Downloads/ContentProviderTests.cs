/*
 * Checks how pictures and films are downloaded, stored on disk and handed out by address. Fetch
 * sets one answer for the requests, starts a download and runs two frames; the tests then look at
 * the texture, the stored file and the number of callbacks. Free space comes from a Disk object,
 * which the constructor registers through a hardware service before any download starts.
 */
using System.Net;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Downloads;

public sealed class ContentProviderTests : WorldTest
{
    private const string Address = "https://example.com/prod/icon.png";

    private readonly ContentProvider _provider = new();
    private readonly Disk _disk = new();
    private readonly HardwareWithoutDrives _hardware = new();
    private int _callbacks;

    public ContentProviderTests()
    {
        _hardware.AddDevice<IStorage>(_disk);
        CoreServices.Set<IHardwareService>(_hardware);
    }

    public override void Dispose()
    {
        _hardware.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// The height is fixed at 64, so only the width can pass the limit on a picture's size.
    /// </summary>
    private static byte[] Picture(int width) => PixelData.EncodePng(new Color32[width * 64], width, 64);

    [Fact]
    public void APictureIsFetchedOnceAndThenComesInsideTheCall()
    {
        Fetch(Address, Picture(8));
        Assert.Equal(8, _provider.GetTextureForUri(Address)!.Width);
        // A new provider and another host, but the same path. The callback comes inside the call,
        // with no frame run, because the file is found on disk by its path.
        new ContentProvider().Download("https://example.org/prod/icon.png", () => _callbacks++);
        Assert.Equal(2, _callbacks);
    }

    /// <summary>
    /// Upper case, an explicit port, a space, escapes and a query must lead to the same texture in
    /// Download and in the lookup.
    /// </summary>
    [Theory]
    [InlineData("https://Example.com:443/prod/little bear.png")]
    [InlineData("https://example.com/prod/little%20b%C3%A4r.png?size=2")]
    public void APictureIsFoundByTheAddressAsItWasGiven(string address)
    {
        Fetch(address, Picture(8));
        Assert.Equal((1, 8), (_callbacks, _provider.GetTextureForUri(address)?.Width));
    }

    /// <summary>
    /// 4097 is one pixel too wide. 4096 is cut to half its bytes, so it cannot be read.
    /// </summary>
    [Theory]
    [InlineData(4097, 1)]
    [InlineData(4096, 2)]
    public void APictureThatIsTooLargeOrCutShortIsNotShownOrKept(int width, int divisor)
    {
        var picture = Picture(width);
        Fetch(Address, picture[..(picture.Length / divisor)]);
        // The texture is not null but has a width of 0, so callers need no check for null.
        Assert.Equal(0, _provider.GetTextureForUri(Address)!.Width);
        Assert.False(_provider.IsAssetAvailable(Address));
    }

    [Theory]
    [InlineData("preferences.json")]
    [InlineData("files/SaveManager/icon.png")]
    [InlineData("Content/Local.json")]
    [InlineData("prod/..%2F..%2Ficon.png")]
    public void NoAddressLeadsToTheProgramsOwnFilesOrOutside(string path)
    {
        Fetch($"https://example.com/{path}", Picture(8));
        // The local path is empty, so nothing is stored, although the picture is still held in
        // memory.
        Assert.Equal([""], [_provider.LocalPath($"https://example.com/{path}")]);
        Assert.Equal(1, _provider.TextureCount);
    }

    /// <summary>
    /// More than 1,000,000 bytes must be free. At exactly that number the download does not start
    /// and there is no callback, whereas a bad status or a file that is too large still calls back.
    /// </summary>
    [Theory]
    [InlineData(1_000_001, HttpStatusCode.OK, 100, true, 1)]
    [InlineData(1_000_000, HttpStatusCode.OK, 100, false, 0)]
    [InlineData(1_000_001, HttpStatusCode.NotFound, 100, false, 1)]
    [InlineData(1_000_001, HttpStatusCode.OK, Texture2D.LargestFile + 1, false, 1)]
    public void OnlyGoodAnswersAreSavedAndOnlyWhileThereIsRoom(
        long free,
        HttpStatusCode status,
        int length,
        bool isSaved,
        int callbacks
    )
    {
        _disk.AvailableFreeSpace = free;
        Fetch(Address, new byte[length], status);
        Assert.Equal((isSaved, callbacks), (_provider.IsAssetAvailable(Address), _callbacks));
    }

    [Theory]
    [InlineData("icon.png", 30)]
    [InlineData("film.mkv", 180)]
    public void AFetchFromASilentServerTimesOut(string name, int seconds)
    {
        // This task never completes, so only the provider's own time limit can end the download.
        HttpRequest.Exchange = static (_, _) => new TaskCompletionSource<HttpResponseMessage>().Task;
        _provider.Download($"https://example.com/prod/{name}", () => _callbacks++);
        // Each frame lasts one second: after 29 there is no callback for a picture, after 32 there
        // is. A film gets 180 seconds.
        Frames(seconds - 1, 1);
        Assert.Equal(0, _callbacks);
        Frames(3, 1);
        Assert.Equal((1, 0), (_callbacks, _provider.TextureCount));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AFilmOverFiftyMegabytesIsRefused(bool isAnnounced)
    {
        const string film = "https://example.com/prod/film.mkv";
        var body = new ByteArrayContent(new byte[50 * 1024 * 1024 + 1]);
        // Null removes the announced length, so the limit must also hold while the body is being
        // read.
        body.Headers.ContentLength = isAnnounced ? body.Headers.ContentLength : null;
        AnswerRequests(_ => new() { Content = body });
        _provider.Download(film, () => _callbacks++);
        Await(() => _callbacks > 0);
        Assert.False(_provider.IsAssetAvailable(film));
    }

    private void Fetch(string address, byte[] body, HttpStatusCode status = HttpStatusCode.OK)
    {
        AnswerRequests(_ => new(status) { Content = new ByteArrayContent(body) });
        _provider.Download(address, () => _callbacks++);
        Frames(2);
    }

    /// <summary>
    /// Detects no drives, so the computer's real free space cannot affect a result.
    /// </summary>
    private sealed class HardwareWithoutDrives() : HardwareService(new PermissionsService())
    {
        protected override List<IStorage?>? DetectStorage() => null;
    }

    private sealed class Disk : IStorage
    {
        public long AvailableFreeSpace { get; set; } = long.MaxValue;

        public bool HasDiskSpace => true;

        public long TotalSize => long.MaxValue;
    }
}
