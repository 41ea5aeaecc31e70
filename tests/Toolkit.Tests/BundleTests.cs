/*
 * Checks how asset bundles are downloaded, stored and loaded, with an in-memory HTTP handler as
 * the server and a temporary folder as the disk. Publish puts a bundle, its info and the list on
 * that server, and Damage then spoils the published archive, so it has to come after Publish. From
 * there a test takes one of two paths: Synchronise taps the demo's button and returns its log,
 * while Download runs an AssetManager's own loading routine. The outcome is read from the log, the
 * width of the shown sprite, the recorded requests and the files left on disk.
 */
using System.IO.Compression;
using System.Net;
using System.Text;

namespace Climbrace.Toolkit.Tests;

public sealed class BundleTests : DemoFixture, IDisposable
{
    private sealed class FileHost : HttpMessageHandler
    {
        public Dictionary<string, byte[]> Files { get; } = [];
        public List<string> Requests { get; } = [];
        public bool IsDown { get; set; }
        public string? Silent { get; set; }

        /// <summary>
        /// The name is recorded before the outcome is chosen, so refused and unanswered requests
        /// count in Requests too. Silent is tested before IsDown and therefore wins if both are
        /// set.
        /// </summary>
        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken token)
        {
            string name = request.RequestUri!.Segments[^1];
            Requests.Add(name);
            // This task never completes by itself. WaitAsync ends it only when the token is
            // cancelled, so the caller's own time limit has to end the wait.
            if (name == Silent)
                return new TaskCompletionSource<HttpResponseMessage>().Task.WaitAsync(token);
            if (IsDown)
                return Task.FromException<HttpResponseMessage>(new HttpRequestException("refused"));
            return Task.FromResult(Files.TryGetValue(name, out byte[]? file)
                ? new HttpResponseMessage { Content = new ByteArrayContent(file) }
                : new HttpResponseMessage(HttpStatusCode.NotFound));
        }
    }

    private const string Bundle = "atlas_banner";

    private readonly FileHost _server = new();
    private readonly DirectoryInfo _disk = Directory.CreateTempSubdirectory();

    /// <summary>
    /// The handler and the cache folder are replaced before a test body runs, so no test reaches a
    /// real server or shares stored files with another. Version 10 is the starting point that the
    /// tests compare with.
    /// </summary>
    public BundleTests() : base(AssetDemo.cScene)
    {
        Http.Handler = _server;
        DownloadCache.Root = Path.Combine(_disk.FullName, "Cache");
        Publish(version: 10);
    }

    // Each version's sprite is as wide as its version number.
    private float ShownVersion => Find<Image>("Preview").Sprite!.Size.X;

    /// <summary>
    /// Listing IDisposable again on the class makes a call through the interface land here. The
    /// inner Dispose() binds to the inherited method, since an explicit implementation can't be
    /// called by its plain name, so this does not recurse.
    /// </summary>
    void IDisposable.Dispose()
    {
        _disk.Delete(recursive: true);
        Dispose();
    }

    [Fact]
    public void ABundleIsDownloadedOnlyWhenItsHashChangesOrItsCopyIsLost()
    {
        Assert.Contains("Bundle Changed =>>atlas_banner", Synchronise());
        Assert.Equal(10, ShownVersion);
        Assert.DoesNotContain("Changed", Synchronise());

        Publish(version: 20);
        Synchronise();
        // One request fetched version 10 and one version 20; the run in between made none. The
        // info file is requested as atlas_banner.data and so isn't counted.
        Assert.Equal((20, 2), (ShownVersion, _server.Requests.Count(name => name == Bundle)));

        // Single also proves that one copy is stored. The published hash stays 20, so the missing
        // file alone has to cause the next download.
        _disk.GetFiles(Bundle, SearchOption.AllDirectories).Single().Delete();
        Assert.Contains("Changed", Synchronise());
    }

    [Fact]
    public void AHostThatIsDownLeavesTheLocalListAndBundlesUsable()
    {
        // Nothing is stored yet, so neither the list nor the bundle has a local copy to fall back
        // on and both failures are logged.
        _server.IsDown = true;
        Assert.Matches("(?s)접속실패 refused.*Bundle Load Fail", Synchronise());
        _server.IsDown = false;
        Synchronise();

        _server.IsDown = true;
        Assert.DoesNotContain("Load Fail", Synchronise());
        _server.IsDown = false;
        // The failed run in between must not have dropped the stored hash, or the bundle would be
        // downloaded again here.
        Assert.DoesNotContain("Changed", Synchronise());
    }

    [Fact]
    public void AFileThatNeverArrivesIsGivenUpAndTheOthersAreStillFetched()
    {
        // The names are separated by a comma here, whereas Publish ends its single name with a
        // line break; the list reader has to accept both.
        _server.Files["AssetBundleList.data"] = "silent,atlas_banner"u8.ToArray();
        _server.Silent = "silent.data";
        Synchronise();
        // The names are handled one after the other: while the info for the first is pending, the
        // second bundle hasn't been requested.
        Assert.DoesNotContain(Bundle, _server.Requests);

        Host.Run(121);

        Assert.Matches("(?s)접속실패 timed out.*Bundle Changed =>>atlas_banner", TextOf("Log"));
        Assert.Equal(10, ShownVersion);
    }

    [Fact]
    public void TheNewestManagerIsTheInstanceAndAMissingOneIsReported()
    {
        Assert.Null(AssetBundleMgr.Instance);
        Assert.Equal(["cSingleton == null"], TakeErrors());

        Synchronise();
        Synchronise();

        Assert.Same(Scenes.FindOfType<AssetBundleMgr>(), AssetBundleMgr.Instance);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADamagedArchiveDoesNotReplaceTheStoredOneAndIsRequestedAgain(bool isTruncated)
    {
        Synchronise();
        Publish(version: 20);
        Damage(isTruncated);

        Assert.Contains("damaged", Synchronise());
        Assert.Equal(10, ShownVersion);

        // The hash is 20 again, as it was for the damaged archive. The bundle is fetched only if
        // the failed attempt did not record that hash.
        Publish(version: 20);
        Synchronise();
        Assert.Equal(20, ShownVersion);
    }

    /// <summary>
    /// The first row has the bad name in the list, the others in the key of the info file. The last
    /// one looks as if it began inside the folder, but a/../../ ends one level above it.
    /// </summary>
    [Theory]
    [InlineData("../atlas_banner", "atlas_banner")]
    [InlineData("atlas_banner", "../atlas_banner")]
    [InlineData("atlas_banner", "..")]
    [InlineData("atlas_banner", "a/../../atlas_banner")]
    public void ANameThatLeavesTheFolderIsNeitherRequestedNorStored(string listed, string key)
    {
        Publish(version: 10, listed, key);

        Assert.Contains("Invalid file name", Synchronise());
        // Uri resolves the dots before the handler sees the address, so a request for
        // ../atlas_banner would be recorded under the plain bundle name and be noticed here.
        Assert.DoesNotContain(Bundle, _server.Requests);
        Assert.Equal(["AssetBundleList.data"], StoredFiles());
    }

    /// <summary>
    /// The hash's value is the word key and stands before the real key field, and the key's value
    /// contains crc. Searching for the bare words would pick up the wrong text.
    /// </summary>
    [Fact]
    public void AnInfoValueMayContainAFieldName() =>
        Assert.Equal(new("monkey_crc", "1", "key"),
            AssetBundleMgr.AssetBundleInfo.Parse("{\r\n \"hash\": \"key\", \"key\": \"monkey_crc\", \"crc\": \"1\" }"));

    [Fact]
    public void TheManagerLoadsFromDownloadedBundlesAndReusesThemUntilAVersionChanges()
    {
        var manager = BundleManager();
        var progress = new List<(int, int, bool)>();
        Download(manager, (_, number, count, request) => progress.Add((number, count, request is not null)));
        // The callback comes twice for the single bundle, first without a request and then with
        // one.
        Assert.Equal([(1, 1, false), (1, 1, true)], progress);
        Assert.Equal("TOUCH", manager.Load<AudioClip>(new(0, "TOUCH"))!.Name);
        Assert.Equal("version 10", manager.LoadText(new(0, "Notes")));

        // Publishes a new version, applies one change to the manager and downloads again. The
        // sprite's width tells which version the manager then holds.
        int LoadedVersionAfter(int published, Action change)
        {
            Publish(published);
            change();
            Download(manager);
            return (int)manager.Load<Sprite>(new(0, "Stage/multi_icon_big_2"))!.Size.X;
        }
        // Without a change the manager keeps version 10 although the server already has 20. Each
        // later call changes one setting, and that has to be enough to fetch the new version.
        Assert.Equal(10, LoadedVersionAfter(20, () => { }));
        Assert.Equal(30, LoadedVersionAfter(30, () => manager.vCacheVersion++));
        Assert.Equal(40,
            LoadedVersionAfter(40, () => manager.vAssetBundleLoader.vAssetBundleInfos = [new("Images0", Bundle, 2)]));
        Assert.Equal(50, LoadedVersionAfter(50, () => manager.vIsCleanCache = true));
    }

    /// <summary>
    /// The reason selects how the download is made to fail and is also the text expected in the
    /// message.
    /// </summary>
    [Theory]
    [InlineData("refused")]
    [InlineData("timed out")]
    [InlineData("damaged")]
    [InlineData("plain file name")]
    public void AFailedDownloadThrowsAndCachesNothing(string reason)
    {
        var manager = BundleManager(reason == "plain file name" ? "../" + Bundle : Bundle);
        _server.IsDown = reason == "refused";
        _server.Silent = reason == "timed out" ? Bundle : null;
        if (reason == "damaged")
            Damage(isTruncated: false);

        Assert.Matches($"^WWW download had an error:.*{reason}",
            Assert.Throws<IOException>(() => Download(manager)).Message);
        Assert.Empty(StoredFiles());
    }

    [Fact]
    public void ALocalFolderIsReadWithoutRequests()
    {
        // The bundle is put directly into the temporary folder, which the manager is then told to
        // read as its local server. The path is given relative to the application's folder and
        // between slashes.
        File.WriteAllBytes(Path.Combine(_disk.FullName, Bundle), _server.Files[Bundle]);
        var manager = BundleManager();
        manager.vFileServerType = AssetManager.FileServerType.Local;
        manager.vLocalFileServerUrl = $"/{Path.GetRelativePath(AppContext.BaseDirectory, _disk.FullName)}/";

        Download(manager);

        Assert.Equal("version 10", manager.LoadText(new(0, "Notes")));
        Assert.Empty(_server.Requests);
    }

    /// <summary>
    /// Flips the lowest bit, the highest bit and then all bits of each byte in turn. A damaged
    /// archive may be refused or lose the entry, giving null, or still give the intact text where
    /// the byte doesn't matter, but it may neither throw nor give other text.
    /// </summary>
    [Fact]
    public void NoSingleDamagedByteThrowsOrAltersAnAsset()
    {
        using var stream = new MemoryStream();
        // The archive must be disposed before the bytes are taken, because its directory is
        // written at that point. ToArray still works on the stream that this closes.
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create))
        using (var entry = zip.CreateEntry("Notes.txt").Open())
            entry.Write("notes, notes, notes"u8);
        byte[] intact = stream.ToArray();
        Assert.NotNull(AssetArchive.Open(intact)?.Load<string>("Notes"));

        for (int index = 0; index < intact.Length; index++)
        {
            foreach (byte flip in (byte[])[1, 0x80, 0xFF])
            {
                byte[] damaged = [.. intact];
                damaged[index] ^= flip;
                string? text = AssetArchive.Open(damaged)?.Load<string>("Notes");
                Assert.True(text is null or "notes, notes, notes", $"byte {index} gave '{text}'");
            }
        }
    }

    private static AssetManager BundleManager(string url = Bundle)
    {
        var manager = PresentationTemplates.AssetManager();
        manager.vIsResourceMode = false;
        manager.vFtpFileServerUrl = "http://localhost/";
        manager.vAssetBundleLoader.vAssetBundleInfos = [new("Images0", url, 1)];
        return Scenes.Place(manager);
    }

    /// <summary>
    /// Steps the host until the loading routine ends, for at most 121 seconds, which leaves time
    /// for an unanswered request to be given up. An error in the routine comes out of this call as
    /// an exception.
    /// </summary>
    private void Download(AssetManager manager, AssetBundleLoader.OnLoadingDelegate? progress = null)
    {
        var routine = manager.Run(manager.LoadAssetBundles(progress));
        Host.RunUntil(() => routine.IsDone, seconds: 121);
    }

    /// <summary>
    /// A fifth of a second is enough for answers that FileHost gives at once, while a silent
    /// request is still pending on return. Tests also check that earlier text is absent, so they
    /// rely on the log starting afresh with each tap.
    /// </summary>
    private string Synchronise()
    {
        Tap("Synchronise");
        Host.Run(.2);
        return TextOf("Log");
    }

    private string[] StoredFiles() => [.. _disk.GetFiles("*", SearchOption.AllDirectories).Select(file => file.Name)];

    /// <summary>
    /// The hash is simply the version's text and isn't computed from the archive. Publishing the
    /// same version again therefore keeps the hash, and damaging the archive leaves it unchanged.
    /// </summary>
    private void Publish(int version, string listed = Bundle, string key = Bundle)
    {
        using var archive = new MemoryStream();
        using (var zip = new ZipArchive(archive, ZipArchiveMode.Create))
        {
            void Add(string name, byte[] content)
            {
                // Stored without compression, a changed content byte still reads back without a
                // decoding error, so only a checksum can reveal it. The entry is closed when Add
                // returns, as an archive being created allows one open entry at a time.
                using var entry = zip.CreateEntry(name, CompressionLevel.NoCompression).Open();
                entry.Write(content);
            }
            Add("Stage/multi_icon_big_2.svg", Encoding.UTF8.GetBytes(
                $"""<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 {version} 8" width="{version}" height="8"/>"""));
            Add("Notes.txt", Encoding.UTF8.GetBytes($"version {version}"));
            Add("TOUCH.wav", ContentFiles.Current.Read("Sounds0/TOUCH")!);
        }
        _server.Files[Bundle] = archive.ToArray();
        _server.Files["AssetBundleList.data"] = Encoding.UTF8.GetBytes(listed + "\r\n");
        _server.Files[Bundle + ".data"] =
            Encoding.UTF8.GetBytes($$"""{"key": "{{key}}", "crc": "0", "hash": "{{version}}"}""");
    }

    private void Damage(bool isTruncated)
    {
        byte[] archive = _server.Files[Bundle];
        // A zip file ends with a record of at least 22 bytes that leads to its directory, so
        // cutting 30 removes it. The other branch changes one bit in the middle, in place, in the
        // array the server already holds.
        if (isTruncated)
            _server.Files[Bundle] = archive[..^30];
        else
            archive[archive.Length / 2] ^= 1;
    }
}
