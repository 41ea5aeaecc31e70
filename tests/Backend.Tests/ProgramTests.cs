/*
 * Checks the backend mostly from outside: BackendProcess runs it on a temporary folder, and the
 * tests judge its replies, exit code, output and files. Others call Store, BackendLog or
 * SheetLoader directly, where a blocked or damaged file is easier to arrange. xUnit creates a new
 * instance for each test, so _data is a fresh folder each time and Dispose deletes it. Files that
 * the start depends on must be written before the process is created. Using locals end before
 * Dispose runs, so processes and stores have let go of the folder by then.
 */
using System.Net;
using Climbrace.Backend.Startup;
using Climbrace.Backend.Storage;
using Climbrace.Backend.Transport;
using Climbrace.Kit;
using Microsoft.Extensions.Logging;
using Microsoft.Extensions.Logging.Abstractions;

namespace Climbrace.Backend.Tests;

/// <summary>The real program, with its data folder, sockets and exit codes.</summary>
public sealed class ProgramTests : IDisposable
{
    private readonly string _data = Directory.CreateTempSubdirectory("climbrace-").FullName;

    /// <summary>
    /// Tests that prepare or inspect the database open it here, and rely on the backend using the
    /// same file when it gets _data as its --data folder.
    /// </summary>
    private string Database => Path.Combine(_data, "backend.db");

    [Fact]
    public void ANewBackendServesAPlayerAndKeepsSecretsOutOfItsFiles()
    {
        File.WriteAllText(Path.Combine(_data, "notices.json"), """{"lobby":{"english":"Hello","korean":"안녕"}}""");
        using var backend = new BackendProcess(_data, "--verbose", "--clock", "2031-05-06T07:00:00Z");
        var ann = new ApiPlayer(backend.Send);
        ann.SignIn();

        Assert.StartsWith("2031-05-06T07:", ann.LogIn().Text("quests.servertime"));
        Assert.Equal("안녕", ann.Do("lobbynotice", "lang=korean&latencys=[]").Text("message"));
        // The notice file has no Thai text, so the English one has to serve as the fallback.
        Assert.Equal("Hello", ann.Do("lobbynotice", "lang=thai&latencys=[]").Text("message"));
        Assert.NotEmpty(ann.Do("reqCouponReward", "coupon_id=WELCOME").Items("list"));
        Assert.Equal(404, ann.Post($"test/grant?id={ann.Id}&gold=1", "").Status);
        // Each 'a' is one byte in the body, so this is exactly one byte over the limit.
        Assert.Equal(413, ann.Post("alive", new string('a', HttpServer.MaxBodyBytes + 1)).Status);
        ann.Post("logout", "httpseq=9");
        Assert.NotEqual(0, (int)ann.Try("userinfo").Code);

        // The process has to end before its files are read, so that its last log lines are among
        // them. Standard output stays empty even with --verbose; the messages go to the log.
        var (exitCode, output, log) = backend.Terminate();
        Assert.Equal((0, ""), (exitCode, output));
        // Finding the ID shows that the log does cover this player, without which the search for
        // secrets below would prove little.
        Assert.Contains(ann.Id, log);
        // The database is read as text too. SQLite stores strings uncompressed, so a secret saved
        // there in plain form would be found.
        string written = log + string.Concat(Directory.GetFiles(_data).Select(File.ReadAllText));
        Assert.All([ann.Udid, ann.SessionId, ann.Cookie![4..36]], secret => Assert.DoesNotContain(secret, written));
    }

    [Fact]
    public async Task AMaintenanceWindowIsDatedByTheBackendsCalendar()
    {
        using var backend = new BackendProcess(_data, "--clock", "2031-05-06T07:00:00Z");
        using var http = new HttpClient();

        using var window = await http.GetAsync(
            $"http://127.0.0.1:{backend.Port}/patch/maintenancever.txt", TestContext.Current.CancellationToken);

        // The Date header has to follow --clock and not the machine's time. Only the day is
        // compared, because the clock may have moved on by some seconds since the start.
        Assert.Equal(new(2031, 5, 6), window.Headers.Date?.Date);
    }

    [Fact]
    public void AWebPageCannotUseTheRoutesForProgramsOnThisMachine()
    {
        using var backend = new BackendProcess(_data);
        using var http = new HttpClient();

        // This request differs from the next two only in its header, so its success shows that
        // their 404 comes from the Origin or Host value and not from a missing route.
        Assert.Equal(HttpStatusCode.OK, Get("Accept", "*/*"));
        Assert.Equal(HttpStatusCode.NotFound, Get("Origin", "http://127.0.0.1"));
        Assert.Equal(HttpStatusCode.NotFound, Get("Host", $"page.example:{backend.Port}"));

        HttpStatusCode Get(string header, string value)
        {
            using var request = new HttpRequestMessage(HttpMethod.Get, $"http://127.0.0.1:{backend.Port}/facebook/users");
            request.Headers.Add(header, value);
            return http.Send(request).StatusCode;
        }
    }

    [Fact]
    public void ALargeLogBeginsAgainWhileTheBackendRuns()
    {
        string log = Path.Combine(_data, "backend.log");
        // The file is one byte short of 4 MiB (4,194,303 bytes), so the first line that the
        // backend adds crosses that size.
        File.WriteAllText(log, new string('x', (4 << 20) - 1));
        using var backend = new BackendProcess(_data);
        ApiPlayer.NewGuest(backend.Send).LogIn();

        // The lower bound shows that logging went on after the file was emptied, the upper one
        // that the old text is gone.
        Assert.InRange(new FileInfo(log).Length, 1, 1000);
    }

    [Fact]
    public void AFullDiskDropsLogLines()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "needs /dev/full, which refuses every write");
        using var log = new BackendLog("/dev/full", LogLevel.None);

        // There is nothing to assert: the test fails if the refused write surfaces as an
        // exception.
        log.CreateLogger("test").LogError("the disk is full");
    }

    [Fact]
    public void ASecondBackendCanTakeNeitherTheFolderNorThePortOfAQuietFirstOne()
    {
        using var first = new BackendProcess(_data, "--room", "hill", "--accounts", "ann");

        // Each attempt collides in one respect only. Port 0 lets the system pick a free port, so
        // here just the folder is shared; the next attempt has its own folder and shares just the
        // port.
        AssertStopsWithOneLine(3, "another backend", "--port", "0", "--data", _data);
        AssertStopsWithOneLine(2, "in use", "--port", $"{first.Port}", "--data", Path.Combine(_data, "other"));
        Assert.Equal((0, "", ""), first.Terminate());
    }

    /// <summary>The backend looks at the log 20 times a second while it is written to, and otherwise only once.</summary>
    [Fact]
    public void ACheckpointReportsWhetherTheLogHasChanged()
    {
        using var store = Store.Open(Database);
        using var checkpoints = Store.Open(Database);
        // Opening the stores may itself have written to the log, so this call absorbs that and
        // gives the next one a known starting point.
        checkpoints.Checkpoint();
        Assert.False(checkpoints.Checkpoint());

        store.Execute("INSERT INTO account (nickname) VALUES ('Ann')");

        // The change came from the other connection. It is reported once, and the call after this
        // one must return false again.
        Assert.True(checkpoints.Checkpoint());
        Assert.False(checkpoints.Checkpoint());
    }

    [Fact]
    public async Task ADatabaseThatAnotherProgramLocksForAMomentIsOpenedAfterwards()
    {
        using var globals = new GlobalSet().Enter();
        List<LogLine> lines = [];
        Log.Capture(lines);
        // Creates the database in advance. Closing the last connection also removes SQLite's -wal
        // file, which frees that name for the directory below.
        Store.Open(Database).Dispose();
        var log = Directory.CreateDirectory($"{Database}-wal"); // cannot be opened, like a locked file on Windows

        var opening = Task.Run(() => Store.Open(Database));
        // The first log line shows that the opening has met the obstacle, and only then is it
        // removed. Checking for completion as well keeps the test from hanging if Open ends
        // without logging.
        SpinWait.SpinUntil(() => lines.Count > 0 || opening.IsCompleted);
        log.Delete();

        using var store = await opening;
        Assert.Equal(1, store.Execute("INSERT INTO account (nickname) VALUES ('Ann')"));
        // However long the wait lasted, it is announced in a single line.
        Assert.StartsWith("waiting for ", Assert.Single(lines).Text);
    }

    /// <summary>
    /// A null change means that the file is not made by Store at all but filled with plain text.
    /// </summary>
    [Theory]
    [InlineData("PRAGMA user_version = 999", "newer")]
    [InlineData("PRAGMA user_version = 0", "another program")]
    [InlineData(null, "not a database")]
    public void AnUnusableDatabaseStopsTheStartAndIsLeftUntouched(string? change, string reason)
    {
        if (change is null)
        {
            File.WriteAllText(Database, new string('x', 5000));
        }
        else
        {
            // This store is disposed at the end of the else block, before the bytes are read for
            // the comparison.
            using var store = Store.Open(Database);
            store.Execute(change);
        }
        byte[] before = File.ReadAllBytes(Database);

        AssertStopsWithOneLine(2, reason, "--port", "0", "--data", _data);

        Assert.Equal(before, File.ReadAllBytes(Database));
    }

    // Some mistakes in a migration show only in tables that have rows.
    [Fact]
    public void ADatabaseOfTheFirstSchemaIsMigratedWithItsRows()
    {
        // Without migrations the store starts with no tables, so the first script can create the
        // old schema. The version is then set to 1 by hand, which tells the next Open where to
        // begin.
        using (var store = Store.Open(Database, migrates: false))
        {
            store.ExecuteScript(Migrations.Scripts[0]);
            // The rows agree with each other, so the audit at the end can expect no findings:
            // account 61 holds 70 gold, its seat in race 9 changed by 70, and the ledger records a
            // prize of 70 for that race.
            store.ExecuteScript("""
                PRAGMA user_version = 1;
                INSERT INTO account (number, nickname, gold) VALUES (61, 'Ann', 70), (62, 'Bob', 0);
                INSERT INTO member (id, country, created, account) VALUES
                    (1000000061, 'KR', '2026-03-02', 61), (1000000062, 'KR', '2026-03-02', 62);
                INSERT INTO device (udid_hash, member) VALUES (x'01', 1000000061), (x'02', 1000000062);
                INSERT INTO session VALUES (1000000061, x'03', x'04', x'01', 4, '2026-03-02');
                INSERT INTO receipt (member, digest, reply) VALUES (1000000061, x'05', '{}');
                INSERT INTO race (id, mode, map, seed, stake, state, result) VALUES (9, 0, 2, 0, 100, 'settled', '{}');
                INSERT INTO seat (race, account, gold_change) VALUES (9, 61, 70);
                INSERT INTO ledger VALUES (61, '2026-03-02', 'Gold', 70, 'Prize', 9);
                INSERT INTO friendship VALUES (61, 62, 1, '2026-03-02'), (62, 61, 1, '2026-03-02');
                INSERT INTO coupon_use (code, account) VALUES ('WELCOME', 61);
                """);
        }

        using var migrated = Store.Open(Database);

        Assert.Equal(70, migrated.QueryNumber("SELECT gold FROM account WHERE nickname = 'Ann'"));
        Assert.Empty(Audit.Run(migrated));
    }

    /// <summary>
    /// An empty file counts as a missing one and gets the default coupons, whereas a file with
    /// wrong content stops the start, as the next test shows.
    /// </summary>
    [Fact]
    public void ACouponFileThatAFullDiskLeftEmptyIsReplacedAtTheFirstStart()
    {
        string coupons = Path.Combine(_data, "coupons.json");
        File.WriteAllText(coupons, "");

        using var backend = new BackendProcess(_data);

        Assert.Contains("WELCOME", File.ReadAllText(coupons));
    }

    /// <summary>
    /// The first coupon has no gifts, the second a negative gift count. Both are valid JSON, so it
    /// is the content that must be checked.
    /// </summary>
    [Theory]
    [InlineData("""[{"code":"A","kind":"word"}]""")]
    [InlineData("""[{"code":"A","kind":"word","gifts":[{"gift_type":0,"gift_count":-5}]}]""")]
    public void AMalformedCouponFileStopsTheStart(string json)
    {
        File.WriteAllText(Path.Combine(_data, "coupons.json"), json);

        AssertStopsWithOneLine(2, "coupons.json", "--port", "0", "--data", _data);
    }

    [Theory]
    [InlineData("FE_CashStoreCSV")]
    [InlineData("GameConfigTableCSV")]
    public void ASheetThatIsCutOffStopsTheStart(string sheet)
    {
        using var globals = new GlobalSet().Enter();
        string path = $"Tables0/{sheet}";
        string text = ContentFiles.Current.ReadText(path)!;
        // The first half of the sheet is still intact, so the loader has to notice that the end is
        // missing.
        ContentFiles.Current.With(path, text[..(text.Length / 2)]);

        var ex = Assert.Throws<InvalidDataException>(new SheetLoader(NullLogger.Instance).LoadAll);

        Assert.Contains(sheet, ex.Message);
    }

    [Fact]
    public void TheAuditNamesBalancesAndRacesThatTheLedgerDoesNotExplain()
    {
        // Neither the 5 diamonds nor the 90 gold has a ledger row, so the audit prints one line
        // for each and exits with 1. The block closes the store before the audit process opens the
        // file.
        using (var store = Store.Open(Database))
        {
            store.Execute("INSERT INTO account (number, nickname, paid_diamonds) VALUES (61, 'Ann', 5)");
            store.Execute("INSERT INTO race (id, mode, map, seed, stake, state) VALUES (9, 0, 2, 0, 100, 'settled')");
            store.Execute("INSERT INTO seat (race, account, gold_change) VALUES (9, 61, 90)");
        }

        var (exitCode, output, _) = BackendProcess.Run("--audit", "--data", _data);

        Assert.Equal(1, exitCode);
        Assert.Collection(
            output.TrimEnd().Split('\n'),
            line => Assert.StartsWith("account 61 holds 5 PaidDiamonds", line),
            line => Assert.StartsWith("race 9 awards account 61 90 gold", line));
    }

    [Fact]
    public void TheAuditLeavesAnOlderDatabaseToTheBackendThatMayBeUsingIt()
    {
        using (var store = Store.Open(Database))
            store.Execute("PRAGMA user_version = 1");

        // For an older version the audit reports nothing and exits with 0, so success here does
        // not mean that the balances were checked.
        Assert.Equal((0, "", ""), BackendProcess.Run("--audit", "--data", _data));
    }

    [Fact]
    public void AKilledBackendNeitherLosesNorRepeatsAPurchase()
    {
        using var load = new PurchaseLoad(playerCount: 4);

        load.KillAndRestart(afterPurchases: 50);
        // The second kill hits a backend that has already recovered once.
        load.KillAndRestart(afterPurchases: 50);

        Assert.Equal(0, load.CountDiscrepancies());
    }

    public void Dispose() => Directory.Delete(_data, recursive: true);

    /// <summary>
    /// Runs the backend until it exits by itself and expects empty output and exactly one error
    /// line, so a stack trace fails the test. If nothing is printed, Split still yields one empty
    /// string, and the search for the reason fails instead.
    /// </summary>
    private static void AssertStopsWithOneLine(int exitCode, string reason, params string[] options)
    {
        var result = BackendProcess.Run(options);
        Assert.Equal((exitCode, ""), (result.ExitCode, result.Output));
        Assert.Contains(reason, Assert.Single(result.Errors.TrimEnd().Split('\n')));
    }
}
