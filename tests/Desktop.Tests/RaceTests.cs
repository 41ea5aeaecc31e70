using System.Diagnostics;
using System.Text.Json;
using System.Text.RegularExpressions;
using Climbrace.Game.App;
using Climbrace.Kit;
using Climbrace.Rules.Data;

namespace Climbrace.Desktop.Tests;

/// <summary>
/// Matches between real client processes over real sockets, from the launch through the lobby to the result. They run
/// in real time, on sheets that shorten the race.
/// </summary>
public sealed class RaceTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    private string Content => Path.Combine(_folder, "content");

    [Fact]
    public async Task TwoClientsAndTheServerAgreeOnBothHeightsOverAnyNetwork()
    {
        UseShortRaces(seconds: 13);
        await Task.WhenAll(
            PlayMatches(network: "", count: 2),
            PlayMatches("--latency 100-700", count: 1),
            PlayMatches("--latency 10-150 --cut-after 9 --cut-for 2", count: 1));
    }

    /// <summary>Two new players find each other and play a match and its rematches.</summary>
    private async Task PlayMatches(string network, int count)
    {
        await Task.Yield();
        string data = Path.Combine(_folder, Path.GetRandomFileName()); // a backend locks its folder
        using var backend = new BackendProcess(
            data,
            ["--test", "--bot-wait", "600", .. network.Split(' ', StringSplitOptions.RemoveEmptyEntries)],
            Content);
        ApiPlayer[] players = [ApiPlayer.NewGuest(backend.Send), ApiPlayer.NewGuest(backend.Send)];
        foreach (var player in players)
            backend.Send(new("POST", $"/test/grant?id={player.Id}&trained=1", ""));

        using var failure = new CancellationTokenSource();
        string[] logs = await Task.WhenAll(players.Select(player => Play(player, backend.Port, count, failure)));
        Assert.False(failure.IsCancellationRequested, string.Join("\n\n", logs));

        // Both clients must report the same heights, from their own simulation and from the server's result.
        string[] patterns = ["seen: (?<who>.+) (?<height>.+)m", "(?:result:|,) (?<who>[0-9]+) (?<height>[0-9]+)m"];
        var reports = logs.SelectMany(log => patterns.Select(pattern => ReadHeights(log, pattern))).ToList();
        Assert.Equal(2 * count, reports[0].Length);
        Assert.All(reports, heights => Assert.Equal(reports[0], heights));

        backend.Kill();
        var audit = BackendProcess.Run("--audit", "--data", data);
        Assert.True(audit.ExitCode == 0, audit.Output + audit.Errors);
    }

    /// <summary>
    /// Runs a client on the player's device until it has shown that many results, and returns its log. If it ends sooner, its
    /// opponent ends too, which would otherwise search forever.
    /// </summary>
    private async Task<string> Play(ApiPlayer player, int port, int resultCount, CancellationTokenSource failure)
    {
        string home = Path.Combine(_folder, player.Udid);
        string settings = Directory.CreateDirectory(Path.Combine(home, "climbrace")).FullName;
        File.WriteAllText(Path.Combine(settings, "preferences.json"), JsonSerializer.Serialize(
            new Dictionary<string, object> { ["device"] = player.Udid, [StoryMgr.cIsPlayedKey] = 1 }));

        string[] options = ["--headless", "--autoplay", "--verbose", "--seconds", "900", "--server", $"127.0.0.1:{port}"];
        string program = Path.Combine(AppContext.BaseDirectory, "Climbrace.Desktop.dll");
        using var game = Process.Start(new ProcessStartInfo("dotnet", [program, .. options])
        {
            RedirectStandardOutput = true,
            Environment =
            {
                ["XDG_CONFIG_HOME"] = home,
                ["XDG_DATA_HOME"] = home,
                ["CLIMBRACE_CONTENT"] = Content,
                ["http_proxy"] = "http://127.0.0.1:1", // nothing listens there
            },
        })!;

        using var end = failure.Token.Register(game.Kill);
        List<string> lines = [];
        while (resultCount > 0 && await game.StandardOutput.ReadLineAsync() is { } line)
        {
            lines.Add(line);
            if (line.Contains("result: "))
                resultCount--;
        }
        if (resultCount > 0)
            await failure.CancelAsync();
        game.Kill();
        await game.WaitForExitAsync();
        return string.Join('\n', lines);
    }

    /// <summary>Each player's heights in the order of the matches.</summary>
    private static string[] ReadHeights(string log, string pattern) =>
    [
        .. Regex.Matches(log, pattern)
            .OrderBy(match => match.Groups["who"].Value)
            .Select(match => $"{match.Groups["who"]} {match.Groups["height"]}"),
    ];

    /// <summary>Makes a copy of the content with a short time limit.</summary>
    private void UseShortRaces(int seconds)
    {
        string shipped = Path.GetDirectoryName(ContentFiles.Locate().GetFilePath("ConfigCSV"))!;
        Directory.CreateDirectory(Path.Combine(Content, "Tables0"));
        foreach (string folder in Directory.GetDirectories(shipped).Where(folder => !folder.EndsWith("Tables0")))
            Directory.CreateSymbolicLink(Path.Combine(Content, Path.GetFileName(folder)), folder);
        foreach (string file in Directory.GetFiles(shipped).Concat(Directory.GetFiles(Path.Combine(shipped, "Tables0"))))
            File.Copy(file, Path.Combine(Content, Path.GetRelativePath(shipped, file)));

        Change(GameConfig.cCSVTablePath, "(?<=TimeAttackMode(TimeLimit|WarningTime),)[0-9]+", _ => $"{seconds}");
        // Lower combo thresholds, so that combo skills occur within the short race.
        Change("SkillTableCSV", "(?<=,Combo,[A-Za-z]+,true,)[0-9]+", combo => $"{int.Parse(combo.Value) / 5}");

        void Change(string sheet, string pattern, MatchEvaluator value)
        {
            string file = Path.Combine(Content, "Tables0", $"{sheet}.csv");
            File.WriteAllText(file, Regex.Replace(File.ReadAllText(file), pattern, value));
        }
    }

    public void Dispose() => Directory.Delete(_folder, recursive: true);
}
