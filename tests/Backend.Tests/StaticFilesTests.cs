/*
 * Checks which paths StaticFiles serves: the pages linked from the game's sheets, and patch files,
 * where one in the operator's folder takes precedence over the built-in one. Each test has its own
 * temporary folder.
 */
using Climbrace.Backend.Platform;
using Climbrace.Rules.Data;

namespace Climbrace.Backend.Tests;

public sealed class StaticFilesTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void EveryPageThatTheSheetsLinkToExists()
    {
        // Just the path of each link is requested, so the host named in the sheet does not matter.
        string[] paths = [.. CSVObject.LoadSheet(GameConfig.cCSVTablePath)
            .Select(row => row.GetStringValue("Value0"))
            .Where(value => value.Contains("/pages/"))
            .Select(url => new Uri(url).AbsolutePath)];

        // Assert.All passes on an empty list, so this guards against a filter that matches
        // nothing.
        Assert.NotEmpty(paths);
        Assert.All(paths, path => Assert.Contains("<h1>", Get(path).Text));
    }

    [Fact]
    public void TheOperatorsPatchFileReplacesTheBuiltInOne()
    {
        Assert.StartsWith("2000-01-01", Get("/patch/maintenancever.txt").Text);

        File.WriteAllText(Path.Combine(_folder, "maintenancever.txt"), "tonight");

        Assert.Equal("tonight", Get("/patch/maintenancever.txt").Text);
    }

    [Theory]
    [InlineData("/patch/secret.txt")]
    [InlineData("/patch/..%2Fbackend.db")]
    [InlineData("/pages/..")]
    [InlineData("/portrait/nobody.png")]
    public void OtherFilesAreNotServed(string path)
    {
        // The file exists, so its 404 shows a refusal and not a missing file.
        File.WriteAllText(Path.Combine(_folder, "secret.txt"), "secret");

        Assert.Equal(404, Get(path).Status);
    }

    private HttpReply Get(string path) => new StaticFiles(_folder).TryHandle(new("GET", path))!;
}
