using System.Diagnostics;
using System.Net.Http.Json;
using System.Text.Json;
using System.Text.RegularExpressions;
using Climbrace.Rules.Data;

namespace Climbrace.Desktop.Tests;

/// <summary>Races between real client processes. They run in real time, on sheets that shorten the race.</summary>
public sealed class RaceTests : IDisposable
{
    private static readonly string[] Accounts = ["ann", "bob"];

    // The first character's combo skill needs taps; the second one's ends on a platform.
    private const string Players = "ann:2001,bob:5001";

    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    [Fact]
    public async Task TwoClientsAndTheServerAgreeOnBothHeightsOverAnyNetwork()
    {
        UseShortRaces(seconds: 13);
        string[] networks = ["", "--latency 100-700", "--latency 10-150 --cut-after 9 --cut-for 2"];
        string[][] reports = await Task.WhenAll(networks.Select(Race));
        // Both clients must report the same heights, from their own simulation and from the server's result.
        Assert.All(reports, heights => Assert.Single(heights.Distinct()));
    }

    /// <summary>Runs a race and returns every report of the two heights, each in account order.</summary>
    private async Task<string[]> Race(string network)
    {
        string data = Path.Combine(_folder, Path.GetRandomFileName()); // a backend locks its folder
        using var servers = new LocalBackend(
            data, TimeSpan.FromMinutes(1), network.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        var address = await servers.Address;
        using var http = new HttpClient();
        var opened = await http.PostAsync(new Uri(address, $"/stage/rooms?map=1&accounts={Players}"), null);
        string room = (await opened.Content.ReadFromJsonAsync<JsonElement>()).GetProperty("roomid").GetString()!;
        string[] logs = await Task.WhenAll(Accounts.Select(account => Play(account, address.Authority, room)));
        string[] patterns = ["seen: (?<who>.+) (?<height>.+)m", "(?:result:|,) +(?<who>[^ ]+) +(?<height>[0-9]+)m"];
        return [.. logs.SelectMany(log => patterns.Select(pattern => ReadHeights(log, pattern)))];
    }

    private async Task<string> Play(string account, string server, string room)
    {
        string[] options =
        [
            "--headless", "--autoplay", "--verbose", "--seconds", "90",
            "--map", "1", "--account", account, "--server", server, "--room", room,
        ];
        string program = Path.Combine(AppContext.BaseDirectory, "Climbrace.Desktop.dll");
        using var game = Process.Start(new ProcessStartInfo("dotnet", [program, .. options])
        {
            RedirectStandardOutput = true,
            Environment = { ["XDG_CONFIG_HOME"] = Path.Combine(_folder, room) },
        })!;
        return await game.StandardOutput.ReadToEndAsync();
    }

    private static string ReadHeights(string log, string pattern)
    {
        var heights = Regex.Matches(log, pattern)
            .ToDictionary(match => match.Groups["who"].Value, match => match.Groups["height"].Value);
        return Accounts.All(heights.ContainsKey)
            ? string.Join(" : ", Accounts.Select(account => heights[account]))
            : log;
    }

    /// <summary>Gives the child processes a copy of the content with a short time limit.</summary>
    private void UseShortRaces(int seconds)
    {
        string shipped = Path.GetDirectoryName(ContentFiles.Locate().GetFilePath("ConfigCSV"))!;
        string content = Path.Combine(_folder, "content");
        Directory.CreateDirectory(Path.Combine(content, "Tables0"));
        foreach (string folder in Directory.GetDirectories(shipped).Where(folder => !folder.EndsWith("Tables0")))
            Directory.CreateSymbolicLink(Path.Combine(content, Path.GetFileName(folder)), folder);
        foreach (string file in Directory.GetFiles(shipped).Concat(Directory.GetFiles(Path.Combine(shipped, "Tables0"))))
            File.Copy(file, Path.Combine(content, Path.GetRelativePath(shipped, file)));

        Change(GameConfig.cCSVTablePath, "(?<=TimeAttackMode(TimeLimit|WarningTime),)[0-9]+", _ => $"{seconds}");
        // Lower combo thresholds, so that combo skills occur within the short race.
        Change("SkillTableCSV", "(?<=,Combo,[A-Za-z]+,true,)[0-9]+", combo => $"{int.Parse(combo.Value) / 5}");
        Environment.SetEnvironmentVariable("CLIMBRACE_CONTENT", content);

        void Change(string sheet, string pattern, MatchEvaluator value)
        {
            string file = Path.Combine(content, "Tables0", $"{sheet}.csv");
            File.WriteAllText(file, Regex.Replace(File.ReadAllText(file), pattern, value));
        }
    }

    public void Dispose()
    {
        Environment.SetEnvironmentVariable("CLIMBRACE_CONTENT", null);
        Directory.Delete(_folder, recursive: true);
    }
}
