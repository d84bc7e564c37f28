/*
 * Checks the downloader and the manifests from request to finished file, against a server played
 * by Answer. _served holds the texts on offer, from which Answer also builds the server's
 * manifest, and _fault selects how it misbehaves. A test usually calls Refresh to load the
 * manifest, sets a fault, starts requests with Start or through ManifestManager, and calls Finish
 * before it looks at files and notices. Faults also strike requests for the manifest, so a fault
 * meant for a file is set after Refresh.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Security.Cryptography;
using System.Text;
using Zipvale.Engine;

namespace Zipvale.Framework.Tests.Downloads;

public sealed class DownloadTests : WorldTest
{
    private const string Name = "a.txt";
    private const string Text = "0123456789";

    /// <summary>
    /// Adding or changing an entry publishes it on the server, but the program only learns of it at
    /// the next Refresh.
    /// </summary>
    private readonly Dictionary<string, string> _served = new() { [Name] = Text };
    /// <summary>
    /// The Range headers received, which show where a download was resumed.
    /// </summary>
    private readonly List<string> _ranges = [];
    /// <summary>
    /// Empty for a good server, a number for an answer with that status, or a word that Answer and
    /// the constructor know. It is read at each request, so a change affects the next one.
    /// </summary>
    private string _fault = "";

    public DownloadTests()
    {
        Configure("example.com", ["key=secret"]);
        // For "silent" the task never completes, so not even headers arrive.
        HttpRequest.Exchange = (request, _) =>
            _fault == "silent"
                ? new TaskCompletionSource<HttpResponseMessage>().Task
                : Task.FromResult(Answer(request));
    }

    /// <summary>Configures the downloader until the world is emptied.</summary>
    internal static void Configure(string host, List<string> cookies)
    {
        var settings = DataAsset.Create<AssetDownloaderConfiguration>(settings =>
            (settings._remoteHost, settings._signedCookiePairs) = (host, cookies)
        );
        Resources.Register(AssetDownloaderConfiguration.Path, () => settings);
        // The registration would outlast the test, so it is undone when the world is emptied.
        Application.WorldEmptied += Withdraw;

        void Withdraw()
        {
            // The handler removes itself, since the event is static and would otherwise run it
            // again after later tests.
            Application.WorldEmptied -= Withdraw;
            Resources.Withdraw(AssetDownloaderConfiguration.Path);
            EngineObject.DestroyNow(settings);
        }
    }

    private static string Local(string path) => Files.PersistentAssets.RelativeToAbsolutePath(path);

    private static void Refresh()
    {
        ManifestManager.InitializeManifest();
        Frames(30);
        // Stays true after an earlier success, so this passes even when a fault spoils the
        // refresh.
        Assert.True(ManifestManager.IsInitialized);
    }

    private static void Fetch()
    {
        Refresh();
        // UpdateFile works on the local manifest's entries, so the entry comes first, and that in
        // turn needs the server's manifest.
        ManifestManager.LocalManifest!.AddFromServerManifest(Name, saveImmediate: true);
        ManifestManager.UpdateFile(Name);
        Finish();
    }

    private static List<string> Start(AssetDownloadRequest request)
    {
        // Listeners are added before the start, so that a notice given inside StartDownload is
        // heard too. The returned list goes on filling while frames run.
        List<string> heard = [];
        request.OnSucceeded += _ => heard.Add("success");
        request.OnFailed += failed => heard.Add($"{failed.FailReason}");
        request.OnCompleted += _ => heard.Add("end");
        request.StartDownload();
        return heard;
    }

    private static void Finish()
    {
        // The limit of 2000 frames turns a download that hangs into a failed test.
        for (var frame = 0; frame < 2000 && AssetDownloader.Instance.IsDownloading; frame++)
        {
            Frame();
        }

        Assert.False(AssetDownloader.Instance.IsDownloading);
        Assert.Empty(AssetDownloader.Instance.ActiveDownloadRequests);
        // Files are also closed and written outside the frames. Waiting here lets the tests read
        // the disk in its final state.
        WorkingFile.Abandoned.Wait();
        SafeFile.FinishWrites();
    }

    /// <summary>
    /// The second value is a part left by an earlier download. "0123" is resumed at byte 4. "old"
    /// would give "old3456789", whose hash is wrong, so the file must be fetched again in full. The
    /// longer text has 20 characters, more than the file's 10, so the server refuses that range at
    /// first and the download must start over. Under the fault "416" starting over fails too.
    /// </summary>
    [Theory]
    [InlineData("", "", "success")]
    [InlineData("no length", "", "success")]
    [InlineData("", "0123", "success")]
    [InlineData("no ranges", "0123", "success")]
    [InlineData("wrong range", "0123", "success")]
    [InlineData("", "another, longer file", "success")]
    [InlineData("", "old", "success")]
    [InlineData("403", "", "InvalidResponse")]
    [InlineData("404", "0123", "InvalidResponse")]
    [InlineData("500", "", "InvalidResponse")]
    [InlineData("416", "0123", "InvalidResponse")]
    [InlineData("loop", "", "InvalidResponse")]
    [InlineData("short", "", "InvalidResponse")]
    [InlineData("cut", "", "InvalidResponse")]
    [InlineData("stall", "", "TimeOut")]
    [InlineData("unwritable", "", "DiskFull")]
    public void EveryAnswerEndsOnceAndLeavesNoWrongFile(string fault, string earlierPart, string notice)
    {
        Refresh();
        ManifestManager.LocalManifest!.AddFromServerManifest(Name, saveImmediate: false);
        if (earlierPart.Length > 0)
        {
            File.WriteAllText(Local("Temp/" + Name), earlierPart);
        }

        if (fault == "unwritable")
        {
            // A folder in the place of the temporary file makes it impossible to open for writing.
            Directory.CreateDirectory(Local("Temp/" + Name));
        }

        _fault = fault;
        var heard = Start(RequestFactory.CreateRequest(Name));
        Finish();

        Assert.Equal([notice, "end"], heard);
        // After a failure there must be no file at all under the final name, not even a partial
        // one.
        Assert.Equal(notice == "success" ? Text : null, Files.Exists(Name) ? File.ReadAllText(Local(Name)) : null);
        Assert.Equal(notice == "success", ManifestManager.OutdatedFiles.Count == 0);
        // The cookie that signs each request holds "secret", which must not reach the log.
        Assert.DoesNotContain(Logged, static line => line.Contains("secret") || line.StartsWith("Exception"));
    }

    [Theory]
    [InlineData("403")]
    [InlineData("404")]
    [InlineData("416")]
    [InlineData("500")]
    [InlineData("loop")]
    [InlineData("short")]
    [InlineData("cut")]
    [InlineData("stall")]
    [InlineData("silent")]
    public void AFailedUpdateLeavesTheEarlierFileAndCanBeRepeated(string fault)
    {
        const string newer = "a newer text";
        Fetch();
        _served[Name] = newer;
        // Brings in the new hash, which makes the local file outdated.
        Refresh();

        _fault = fault;
        ManifestManager.UpdateFile(Name);
        Finish();
        // The download goes to a temporary file, so the earlier text survives until a complete new
        // one is there.
        Assert.Equal(Text, File.ReadAllText(Local(Name)));
        Assert.Equal([Name], ManifestManager.OutdatedFiles);

        _fault = "";
        ManifestManager.UpdateFile(Name);
        Finish();
        Assert.Equal(newer, File.ReadAllText(Local(Name)));
        Assert.Empty(ManifestManager.OutdatedFiles);
    }

    [Fact]
    public void ADamagedCopyThatCannotBeReplacedNoLongerCountsAsCurrent()
    {
        Fetch();
        // Changes the file without the program's knowledge, so the manifest still holds the right
        // hash.
        File.WriteAllText(Local(Name), "damaged");
        _fault = "500";
        ManifestManager.UpdateFile(Name);
        Finish();
        // Unlike an intact earlier version, a copy that matches no known hash is removed when its
        // replacement fails.
        Assert.False(Files.Exists(Name));
        Assert.Equal([Name], ManifestManager.OutdatedFiles);
    }

    [Fact]
    public void ARefreshEndsWhenTheServerNeverAnswers()
    {
        Refresh();
        _fault = "silent";
        ManifestManager.InitializeManifest();
        // Runs 16 seconds of game time, enough for the unanswered request to be given up. The next
        // refresh must then start a request of its own, as the new entry b.txt shows.
        Frames(16, 1);
        Frames(2);
        _fault = "";
        _served["b.txt"] = Text;
        Refresh();
        Assert.Equal([Name, "b.txt"], ManifestManager.ServerManifest!);
    }

    [Fact]
    public void YieldedRequestsWaitUntilTheyAreResumedAndThenKeepToTheLimit()
    {
        _served["b.txt"] = Text;
        Refresh();
        var downloader = AssetDownloader.Instance;
        downloader.SetMaxConcurrentRequests(1);
        downloader.YieldNewRequests();
        var heard = _served.Keys.Select(static path => Start(RequestFactory.CreateRequest(path))).ToArray();
        Frames(30);
        // Thirty frames start nothing: yielded requests wait for the call to resume, however free
        // the downloader is.
        Assert.All(_served.Keys, path => Assert.Equal(AssetDownloadState.Yielded, downloader.GetRequestState(path)));

        downloader.ResumeYieldedRequests();
        // With one slot, one request starts at once and the other is queued. Sorting makes it
        // irrelevant which is which.
        Assert.Equal(
            [AssetDownloadState.Queued, AssetDownloadState.Downloading],
            _served.Keys.Select(downloader.GetRequestState).Order()
        );
        Finish();
        Assert.All(heard, static notices => Assert.Equal(["success", "end"], notices));
    }

    [Fact]
    public void TheManifestDoesNotWaitForADownloadThatWaitsForIt()
    {
        AssetDownloader.Instance.SetMaxConcurrentRequests(1);
        ManifestManager.InitializeManifest();
        // Started before the manifest has arrived, this request waits for it while it may hold the
        // only slot. If the manifest needed that slot too, neither would end.
        var heard = Start(RequestFactory.CreateRequest(Name));
        Finish();
        Assert.Equal(["success", "end"], heard);
        Assert.True(ManifestManager.IsInitialized);
    }

    [Fact]
    public void QueuedRequestsStartWhenNoParkedOneTakesTheirSlot()
    {
        string[] paths = [Name, "b.txt", "c.txt"];
        Refresh();
        var downloader = AssetDownloader.Instance;
        downloader.SetMaxConcurrentRequests(1);
        var requests = Array.ConvertAll(paths, RequestFactory.CreateRequest);
        var heard = Array.ConvertAll(requests, Start);
        // The first request runs by now and the other two are queued, so they are parked when
        // their turn comes.
        downloader.YieldNewRequests();
        Finish();
        // Takes away the parked request that would have used the slot next. c.txt must start
        // nevertheless.
        downloader.AbortRequest(requests[1]);
        downloader.ResumeYieldedRequests();
        Finish();
        Assert.Equal(["success", "end"], heard[2]);
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void AFileThatIsRemovedDuringItsDownloadStaysAway(bool isInBulk, bool isParked)
    {
        _served["b.txt"] = _served["c.txt"] = Text;
        Refresh();
        var local = ManifestManager.LocalManifest!;
        if (isParked)
        {
            AssetDownloader.Instance.YieldNewRequests();
        }

        if (isInBulk)
        {
            foreach (var path in _served.Keys)
            {
                // Saves nothing yet, as the later removals save the manifest.
                local.AddFromServerManifest(path, saveImmediate: false);
            }

            ManifestManager.UpdateFiles(ManifestManager.OutdatedFiles);
        }
        else
        {
            Start(RequestFactory.CreateRequest(Name));
        }

        // One frame sets the downloads going, or leaves them parked, before their files are
        // removed.
        Frame();
        local.Remove(Name, saveImmediate: true);
        local.Remove("b.txt", saveImmediate: true);
        AssetDownloader.Instance.ResumeYieldedRequests();
        Finish();
        // Only c.txt was listed and not removed. The single request never put its file into the
        // local manifest, so there the list is empty.
        Assert.Equal(isInBulk ? ["c.txt"] : [], local);
        Assert.Equal((false, false, isInBulk), (Files.Exists(Name), Files.Exists("b.txt"), Files.Exists("c.txt")));
        // A removed file must end quietly, and not be reported as missing on the server.
        Assert.DoesNotContain(Logged, static line => line.Contains(nameof(ManifestErrors.ServerMissingFile)));
    }

    [Fact]
    public void AFileThatIsRemovedAndWantedAgainArrives()
    {
        Refresh();
        // In the second round the file is removed and added again while the first round's download
        // may still be running. The end of the old download must not undo the new entry.
        for (var i = 0; i < 2; i++)
        {
            ManifestManager.LocalManifest!.Remove(Name, saveImmediate: true);
            ManifestManager.LocalManifest.AddFromServerManifest(Name, saveImmediate: true);
            ManifestManager.UpdateFile(Name);
            Frame();
        }

        Finish();
        Assert.True(Files.Exists(Name));
        Assert.Empty(ManifestManager.OutdatedFiles);
    }

    [Fact]
    public void ARefreshDuringADownloadKeepsItsMarks()
    {
        Refresh();
        ManifestManager.LocalManifest!.AddFromServerManifest(Name, saveImmediate: true);
        _fault = "stall";
        ManifestManager.UpdateFile(Name);
        Refresh();
        // The download is stalled but not over, so the refresh must not reset its mark in the
        // local manifest.
        Assert.Equal(1, ManifestManager.LocalManifest.ActiveDownloadCount);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheProgressReachesTheEndBeforeTheSuccessWhateverListenersDo(bool isInBulk)
    {
        Refresh();
        var request = isInBulk ? new BulkRequest("one", [Name]) : RequestFactory.CreateRequest(Name);
        var seen = new List<float>();
        // Throws at each step, to show that neither the next listener nor the download is
        // disturbed.
        request.OnProgressUpdated += static _ => throw new InvalidOperationException();
        request.OnProgressUpdated += updated => seen.Add(updated.Progress);
        // The 2 stands for the success. Distinct keeps the order of first appearance, so [1, 2]
        // proves that full progress came before it.
        request.OnSucceeded += _ => seen.Add(2);
        request.StartDownload();
        Finish();
        Assert.Equal([1, 2], seen.Distinct());
    }

    [Fact]
    public void ACutDownloadIsOutdatedAfterARefreshAndResumes()
    {
        Refresh();
        ManifestManager.LocalManifest!.AddFromServerManifest(Name, saveImmediate: true);
        _fault = "cut";
        ManifestManager.UpdateFile(Name);
        Finish();
        _fault = "";
        Refresh();
        ManifestManager.UpdateFiles(ManifestManager.OutdatedFiles);
        Finish();
        // The cut came after 5 of 10 bytes, so the next download asks for the rest from byte 5. A
        // single entry means that one request was enough.
        Assert.Equal(["bytes=5-"], _ranges);
        Assert.Equal(Text, File.ReadAllText(Local(Name)));
        // Loads the manifest from disk again, to check what was saved and not just what is in
        // memory.
        Assert.True(Manifest.CreateOrLoad<LocalManifest>()[Name] is { Exists: true, Downloading: false });
    }

    /// <summary>
    /// The three faults give an error status, a manifest cut after 5 bytes, and text that is not
    /// valid JSON.
    /// </summary>
    [Theory]
    [InlineData("500")]
    [InlineData("short")]
    [InlineData("no number")]
    public void AFailedRefreshKeepsTheLastManifest(string fault)
    {
        Refresh();
        _fault = fault;
        Refresh();
        Assert.Equal([Name], ManifestManager.ServerManifest!);
        Assert.DoesNotContain(Logged, static line => line.StartsWith("Exception"));
    }

    [Fact]
    public void ABulkGoesOnPastPathsThatCannotBeFetchedAndNothingOutsideIsTouched()
    {
        var outside = Path.Combine(DataFolder, "save.txt");
        File.WriteAllText(outside, "mine");
        // A path that climbs out of the folder, an absolute path, and a bundle's path. The server
        // lists all three, but none may be fetched.
        string[] odd = ["../save.txt", outside, "Bundles/Android/maps.bundle"];
        Array.ForEach(odd, path => _served[path] = "theirs");
        // A file of zero bytes is valid and must count as fetched.
        _served["empty.txt"] = "";
        Refresh();
        var local = ManifestManager.LocalManifest!;
        foreach (var path in _served.Keys)
        {
            local.AddFromServerManifest(path, saveImmediate: false);
        }

        ManifestManager.UpdateFiles(ManifestManager.OutdatedFiles);
        Finish();
        Assert.Equal(odd.Order(), ManifestManager.OutdatedFiles);
        // Refused paths must not stay marked as downloading.
        Assert.Equal(0, local.ActiveDownloadCount);
        // Removing an entry deletes its file, so this must not reach the one outside either.
        Array.ForEach(odd, path => local.Remove(path, saveImmediate: false));
        Assert.Equal("mine", File.ReadAllText(outside));
    }

    [Fact]
    public void ABulkDoesNotWaitForARequestQueuedBehindIt()
    {
        _served["b.txt"] = Text;
        Refresh();
        AssetDownloader.Instance.SetMaxConcurrentRequests(1);
        var bulk = Start(new BulkRequest("both", [Name, "b.txt"]));
        // The bulk holds the only slot and will need b.txt itself. If it waited for this queued
        // request, both would wait forever.
        var queued = Start(RequestFactory.CreateRequest("b.txt"));
        // A second request for a queued path joins the first, yet its own listeners must hear the
        // result.
        var merged = Start(RequestFactory.CreateRequest("b.txt"));
        Assert.Equal(AssetDownloadState.Queued, AssetDownloader.Instance.GetRequestState("b.txt"));
        Finish();
        Assert.All([bulk, queued, merged], static heard => Assert.Equal(["success", "end"], heard));
    }

    [Fact]
    public void ABulkDoesNotWaitForAParkedRequestThatWouldBeQueuedBehindIt()
    {
        _served["b.txt"] = Text;
        Refresh();
        var downloader = AssetDownloader.Instance;
        downloader.SetMaxConcurrentRequests(1);
        var request = new BulkRequest("both", [Name, "b.txt"]);
        var bulk = Start(request);
        downloader.YieldNewRequests();
        var parked = Start(RequestFactory.CreateRequest("b.txt"));
        // Runs until the bulk has reached b.txt itself, so that the parked request is resumed at
        // the moment when both want the same file. The second condition ends the loop if the bulk
        // is already over.
        while (request.ActiveRequest?.RelativePath != "b.txt" && request.IsDownloading)
        {
            Frame();
        }

        downloader.ResumeYieldedRequests();
        Finish();
        Assert.All([bulk, parked], static heard => Assert.Equal(["success", "end"], heard));
    }

    [Fact]
    public void WhoeverWaitsForAFileThatIsAlreadyBeingFetchedGoesOn()
    {
        Refresh();
        AssetDownloadRequest? waited = null;
        var bulk = new BulkRequest("one", [Name]);
        bulk.OnFileStartDownload += child =>
        {
            // Acts once, on the first child. The event may also pass null.
            if (child is not null && waited is null)
            {
                // Both requests ask for the file that the bulk is just starting. The second finds
                // another already waiting, and must be released as well.
                RequestFactory.CreateRequest(Name).StartDownload();
                waited = RequestFactory.CreateRequest(Name).StartDownload();
            }
        };
        var heard = Start(bulk);
        Finish();

        Assert.Equal(["success", "end"], heard);
        Assert.False(waited!.KeepWaiting);
    }

    [Fact]
    public void ARequestThatTimedOutCanBeStartedAgain()
    {
        Refresh();
        _fault = "stall";
        var request = RequestFactory.CreateRequest(Name);
        Assert.Equal(["TimeOut", "end"], StartAndFinish());
        _fault = "";
        Assert.Equal(["success", "end"], StartAndFinish());

        List<string> StartAndFinish()
        {
            // Adds new listeners to the same request each time, so the returned list holds only
            // the notices of this run.
            var heard = Start(request);
            Finish();
            return heard;
        }
    }

    [Fact]
    public void EqualBulksAreCancelledEach()
    {
        Refresh();
        _fault = "stall";
        List<string>[] bulks = [Start(new BulkRequest("one", [Name])), Start(new BulkRequest("one", [Name]))];
        // Single requests for one path are merged, but bulks with equal names and files stay
        // separate, each with its own notices.
        Assert.Equal(2, AssetDownloader.Instance.ActiveDownloadRequests.OfType<BulkRequest>().Count());
        AssetDownloader.Instance.AbortAllRequests(suppressUserNotifications: false);
        Finish();
        Assert.All(bulks, static heard => Assert.Equal(["Cancelled", "end"], heard));
    }

    [Fact]
    public void GoingToTheBackgroundCancelsEachRequestOnce()
    {
        Refresh();
        _fault = "stall";
        AssetDownloader.Instance.SetMaxConcurrentRequests(1);
        var bulk = Start(new BulkRequest("one", [Name]));
        var queued = Start(RequestFactory.CreateRequest("b.txt"));
        Frames(10);
        Application.SetPaused(true);
        // Returns at once, so the cancelled requests must not be cancelled or reported a second
        // time.
        Application.SetPaused(false);
        Finish();
        Assert.All([bulk, queued], static heard => Assert.Equal(["Cancelled", "end"], heard));
    }

    /// <summary>
    /// Plays the server. The order of the checks matters: HEAD requests are answered properly
    /// whatever the fault, a status number comes before ranges, and a range request gets a normal
    /// part even under "cut" or "stall".
    /// </summary>
    private HttpResponseMessage Answer(HttpRequestMessage request)
    {
        Assert.Equal("key=secret", request.Headers.GetValues("Cookie").Single());
        var path = request.RequestUri!.LocalPath.Split("/dev/")[1];
        var manifest = new Hashtable();
        foreach (var (name, text) in _served)
        {
            // The hash is computed from the current text, so changing an entry of _served is
            // enough to make older copies outdated.
            manifest[name] = new Hashtable
            {
                ["hash"] = Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text))),
            };
        }

        // A path that is not served gives an empty body with a good status, not an error.
        var body = Encoding.UTF8.GetBytes(
            path == ServerManifest.FileName ? manifest.ToJson()! : _served.GetValueOrDefault(path, "")
        );
        // The tag is the same for each file and text, so it cannot serve as a checksum or reveal a
        // new version.
        var answer = new HttpResponseMessage
        {
            Content = new ByteArrayContent(body),
            Headers = { ETag = new("\"no-checksum\"") },
        };
        if (request.Method == HttpMethod.Head)
        {
            answer.Content.Headers.ContentLength = body.Length;
            return answer;
        }

        if (int.TryParse(_fault, out var status))
        {
            return new((HttpStatusCode)status) { Content = new StringContent("An error page") };
        }

        if (request.Headers.Range is { } range && _fault != "no ranges")
        {
            _ranges.Add(range.ToString());
            // For 10 bytes, a start at 4 returns "456789" as bytes 4 to 9 of 10, and a start at 10
            // or beyond gives status 416. The fault "wrong range" starts at byte 1 whatever was
            // asked.
            var from = _fault == "wrong range" ? 1 : (int)range.Ranges.Single().From!;
            return from >= body.Length
                ? new(HttpStatusCode.RequestedRangeNotSatisfiable)
                : new(HttpStatusCode.PartialContent)
                {
                    Content = new ByteArrayContent(body[from..])
                    {
                        Headers = { ContentRange = new ContentRangeHeaderValue(from, body.Length - 1, body.Length) },
                    },
                };
        }

        // "loop" redirects to the same address. "short" sends 5 bytes and announces no more, so
        // only the content betrays it, while "cut" and "stall" announce the full length and
        // deliver 5 bytes.
        return _fault switch
        {
            "loop" => new(HttpStatusCode.Found) { Headers = { Location = request.RequestUri } },
            "no length" => new() { Content = new ByteArrayContent(body) { Headers = { ContentLength = null } } },
            "short" => new() { Content = new ByteArrayContent(body[..5]) },
            "no number" => new() { Content = new StringContent("{\"a\": -}") },
            "cut" or "stall" => new()
            {
                Content = new StreamContent(new Broken(body[..5], _fault == "cut"))
                {
                    Headers = { ContentLength = body.Length },
                },
            },
            _ => answer,
        };
    }

    /// <summary>A stream that returns its bytes, and then fails or stalls.</summary>
    private sealed class Broken(byte[] start, bool isCut) : MemoryStream(start)
    {
        /// <summary>
        /// Serves the given bytes first. After them a cut throws, and a stall returns a read that
        /// never completes, even when cancelled, so the downloader has to give up by its own time
        /// limit.
        /// </summary>
        public override ValueTask<int> ReadAsync(Memory<byte> buffer, CancellationToken cancellationToken) =>
            Position < Length ? new(Read(buffer.Span))
            : isCut ? throw new IOException("cut off")
            : new(new TaskCompletionSource<int>().Task);
    }
}
