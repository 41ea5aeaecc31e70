/*
 * Checks how the patch manager loads the data tables and which server certificates it accepts. The
 * loading tests work on the list cDataTableJobs itself, so a table added there is covered without
 * a change here. One test follows the progress reports of a whole load over several frames,
 * another loads a single damaged sheet directly. The certificate test calls the validation
 * callback with a chain of its own and needs neither host nor network.
 */
using System.Net.Security;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Climbrace.Game.App;
using Climbrace.Game.Tests.Presentation;

namespace Climbrace.Game.Tests.App;

public class GamePatchManagerTests
{
    private static GamePatchManager Place()
    {
        EmptyScreen.Show();
        return GameManager.main.vPatchMgr;
    }

    [Fact]
    public void EachSheetReportsItsProgressInTurn()
    {
        using var host = TestHost.Start();
        var reports = new List<(int, int)>();
        Place().StartLoadDataTable((done, count) => reports.Add((done, count)));
        // The first report, with nothing done yet, comes during the call itself. The others need
        // frames to run.
        Assert.Single(reports);
        host.Run(seconds: 2);

        int jobs = GamePatchManager.cDataTableJobs.Length;
        // One report more than there are jobs: with three jobs it would be (0, 3), (1, 3), (2, 3)
        // and (3, 3).
        Assert.Equal(Enumerable.Range(0, jobs + 1).Select(done => (done, jobs)), reports);
        Assert.Empty(host.ProcessCalls);
    }

    public static TheoryData<string> Sheets => [.. GamePatchManager.cDataTableJobs.Select(job => job.vTableName)];

    [Theory]
    [MemberData(nameof(Sheets))]
    public void ASheetThatWasCutOffIsNamedInTheLog(string sheet)
    {
        using var host = TestHost.Start();
        // The table at cCSVTablePath is named by its whole path, the other sheets lie below
        // Tables0.
        string path = sheet == Config.cCSVTablePath ? sheet : "Tables0/" + sheet, text = Resources.Load<string>(path)!;
        ContentFiles.Current.With(path, text[..(text.Length / 2)]);

        GamePatchManager.LoadDataTable(GamePatchManager.cDataTableJobs.Single(job => job.vTableName == sheet));

        Assert.Contains(host.Lines, line => line.Level >= LogSeverity.Error && line.Text.Contains(sheet));
    }

    [Theory]
    [InlineData(SslPolicyErrors.RemoteCertificateChainErrors, true, true)]
    [InlineData(SslPolicyErrors.RemoteCertificateChainErrors, false, false)]
    [InlineData(SslPolicyErrors.RemoteCertificateNameMismatch, true, false)]
    [InlineData(SslPolicyErrors.RemoteCertificateNotAvailable, true, false)]
    public void ACertificateNeedsATrustedRootAndTheRightName(SslPolicyErrors errors, bool isTrusted, bool isAccepted)
    {
        using var key = ECDsa.Create();
        // A self-signed certificate is its own root, so putting it into the custom trust store is
        // enough to complete the chain. It is valid from 1970 to 2170, which keeps its age out of
        // the result.
        using var certificate = new CertificateRequest("CN=patch.test", key, HashAlgorithmName.SHA256)
            .CreateSelfSigned(DateTimeOffset.UnixEpoch, DateTimeOffset.UnixEpoch.AddYears(200));
        using var chain = new X509Chain { ChainPolicy = { TrustMode = X509ChainTrustMode.CustomRootTrust } };
        if (isTrusted)
            chain.ChainPolicy.CustomTrustStore.Add(certificate);

        Assert.Equal(isAccepted, GamePatchManager._ServerCertificateValidationCallback(this, certificate, chain, errors));
    }
}
