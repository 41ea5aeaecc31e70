/*
 * Starts LocalBackend clients on a temporary data folder and checks that they share one backend
 * process, replace it when it dies and report why it cannot start. FindBackends looks for the
 * processes that belong to the folder, and the tests poll it, since backends start and end on
 * their own time. Each test waits for its backend to end before Dispose deletes the folder, except
 * where the backend never starts.
 */
using System.Diagnostics;

namespace Climbrace.Desktop.Tests;

/// <summary>Real backend processes, shared through a data folder.</summary>
public sealed class LocalBackendTests : IDisposable
{
    private static readonly TimeSpan Patience = TimeSpan.FromMinutes(2);

    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task TwoClientsShareOneBackendWhichEndsAfterTheLast()
    {
        using var first = new LocalBackend(_folder);
        using var second = new LocalBackend(_folder);
        var address = await first.Address;
        Assert.Equal(address, await second.Address);

        // The using declaration disposes the client again at the end, so a second Dispose has to
        // be harmless.
        first.Dispose();
        // Succeeds by timing out: for three seconds the backend must outlive the first client,
        // because the second still uses it.
        Assert.False(SpinWait.SpinUntil(() => FindBackends().Length == 0, TimeSpan.FromSeconds(3)));
        Assert.Equal(address, await second.Address);

        second.Dispose();
        Assert.True(SpinWait.SpinUntil(() => FindBackends().Length == 0, Patience), "a backend is still running");
    }

    [Fact]
    public async Task AKilledBackendIsReplaced()
    {
        using (var client = new LocalBackend(_folder))
        {
            // Address is a task that is exchanged when a new backend is started, so comparing
            // references later reveals the replacement even if the address were equal.
            var firstLease = client.Address;
            await firstLease;

            Assert.Single(FindBackends()).Kill();

            Assert.True(SpinWait.SpinUntil(() => client.Address != firstLease, Patience), "no new backend was started");
            using var http = new HttpClient();
            var page = new Uri(await client.Address, "pages/help");
            Assert.Contains("Help", await http.GetStringAsync(page, TestContext.Current.CancellationToken));
        }
        Assert.True(SpinWait.SpinUntil(() => FindBackends().Length == 0, Patience), "a backend is still running");
    }

    [Fact]
    public async Task AReplacementThatCannotStartIsTriedAgain()
    {
        using var host = Host.TestHost.Start(); // captures the logged errors
        string coupons = Path.Combine(_folder, "coupons.json");
        using (var client = new LocalBackend(_folder))
        {
            var firstLease = client.Address;
            await firstLease;
            // Written after the first backend is up, so the damage affects its replacement alone.
            File.WriteAllText(coupons, "damaged");

            Assert.Single(FindBackends()).Kill();
            Assert.True(SpinWait.SpinUntil(HasLoggedAnError, Patience));
            File.Delete(coupons);

            Assert.True(SpinWait.SpinUntil(() => client.Address != firstLease, Patience), "no new backend was started");
        }
        Assert.True(SpinWait.SpinUntil(() => FindBackends().Length == 0, Patience), "a backend is still running");

        bool HasLoggedAnError()
        {
            // Errors are logged from another thread while this one polls, so the list is read
            // under its lock.
            lock (host.Lines)
                return host.Lines.Count > 0;
        }
    }

    [Fact]
    public async Task ABackendThatCannotStartGivesItsReason()
    {
        File.WriteAllText(Path.Combine(_folder, "backend.db"), "not a database");
        using var client = new LocalBackend(_folder);

        var failure = await Assert.ThrowsAsync<IOException>(() => client.Address);

        Assert.Contains("backend.db", failure.Message);
    }

    private Process[] FindBackends()
    {
        Assert.SkipUnless(OperatingSystem.IsLinux(), "reads command lines from /proc");
        Thread.Sleep(50); // it is polled
        return [.. Process.GetProcessesByName("Climbrace.Backend").Where(UsesFolder)];

        bool UsesFolder(Process process)
        {
            try
            {
                // The folder's name is unique to the test, so backends of other tests or of a
                // running game are not counted.
                return File.ReadAllText($"/proc/{process.Id}/cmdline").Contains(_folder);
            }
            catch (IOException)
            {
                return false; // it has just ended
            }
        }
    }
}
